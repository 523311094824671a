#pragma once

#include <csignal>
#include <sys/resource.h>

// Simulates a full disk. While an object of this class exists, no file can grow beyond 1000 bytes.
class FullDisk
{
public:
    FullDisk()
    {
        getrlimit(RLIMIT_FSIZE, &m_former);
        const rlimit full{1000, m_former.rlim_max};
        signal(SIGXFSZ, SIG_IGN);
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_former); }

private:
    rlimit m_former;
};
