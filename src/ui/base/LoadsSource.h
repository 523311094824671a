#pragma once

#include <QStringList>

struct Zone;

// A tool window whose results the loads windows take into their selected zones.
class LoadsSource
{
public:
    virtual ~LoadsSource() = default;
    virtual bool hasLoads() const = 0;
    virtual bool oneSide() const = 0; // the user is asked whether the result is a cooling or a heating load
    virtual QStringList transferTo(Zone &zone, int side) const = 0; // returns what is to be said
};
