/*
 * Plays a CUPS server on a local socket, so that tests can check what is printed. The constructor
 * starts a thread for the socket and points CUPS to it; the destructor undoes both. Each
 * connection collects bytes until a request is complete, and answer() then replies with the
 * printer's description or an IPP message and records jobs. The jobs and the refusal flag are
 * touched only in the server's thread, through inThread(), and therefore need no lock.
 */
#pragma once

#include <QLibrary>
#include <QLocalServer>
#include <QLocalSocket>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QThread>
#include <QtEndian>

// A print server with one printer, "Office". While an object of this class exists, Qt prints there. It understands only
// the requests that Qt and CUPS send for this.
class PrintServer
{
public:
    PrintServer()
    {
        m_server.setMaxPendingConnections(100);
        m_server.moveToThread(&m_thread);
        m_thread.start();
        // The server must listen in the thread that it was moved to, as its socket is watched
        // there. The call blocks, so the socket exists before use() names it.
        inThread([this] {
            QObject::connect(&m_server, &QLocalServer::newConnection, &m_server, [this] { serveNextConnection(); });
            m_server.listen(m_folder.filePath("socket"));
        });
        use(m_folder.filePath("socket").toUtf8());
    }
    ~PrintServer()
    {
        // Must come before quit(): inThread() needs a running event loop and would otherwise wait
        // forever. It does no harm if the test has already called stop().
        stop();
        m_thread.quit();
        m_thread.wait();
        use(m_former);
    }

    void refuseJobs() { inThread([this] { m_refusesJobs = true; }); }
    void stop()
    {
        inThread([this] {
            m_server.close();
            // close() only ends listening. Connections that are already open would still be
            // answered, so their sockets are deleted, too, in the thread that they belong to.
            qDeleteAll(m_server.findChildren<QLocalSocket *>());
        });
    }

    // Returns the requests to print something since the last call. Each begins with the options of the job.
    QList<QByteArray> takeJobs()
    {
        QList<QByteArray> jobs;
        inThread([&] { jobs.swap(m_jobs); });
        return jobs;
    }

private:
    enum Operation { CreateJob = 0x5, SendDocument = 0x6 };
    enum Status { Done = 0, NotAcceptingJobs = 0x506 };
    static inline const QByteArray endOfHead = "\r\n\r\n";

    // Runs `work` in the server's thread and waits for its end, so `work` can refer to the
    // caller's local variables. Never call this from the server's thread, which would then wait
    // for itself.
    void inThread(const std::function<void()> &work)
    {
        QMetaObject::invokeMethod(&m_server, work, Qt::BlockingQueuedConnection);
    }

    static void use(const QByteArray &server)
    {
        qputenv("CUPS_SERVER", server);
        // CUPS remembers its server after the first use, so the variable alone might come too
        // late. If the library can't be loaded, only the variable is set.
        if (const auto set = reinterpret_cast<void (*)(const char *)>(QLibrary::resolve("cups", 2, "cupsSetServer")))
            set(nullptr); // reads the variable again
    }

    void serveNextConnection()
    {
        QLocalSocket *socket = m_server.nextPendingConnection();
        // A request can arrive in several pieces. Each connection keeps its own buffer in the
        // lambda, which is mutable for this reason.
        QObject::connect(socket, &QLocalSocket::readyRead, socket, [this, socket, request = QByteArray()]() mutable {
            request += socket->readAll();
            const bool isHeadOnly = request.indexOf(endOfHead) + endOfHead.size() == request.size();
            // The client holds the body back until it gets this reply. If the end of the head
            // hasn't come yet, indexOf() gives -1 and the sum is 3, but three bytes can't contain
            // the searched header.
            if (isHeadOnly && request.contains("Expect: 100-continue"))
                socket->write("HTTP/1.1 100 Continue\r\n\r\n");
            // Emptying the buffer lets the next request on the same connection start afresh.
            if (isComplete(request))
                socket->write(answer(std::exchange(request, {})));
        });
    }

    static bool isChunked(const QByteArray &request) { return request.contains("Transfer-Encoding: chunked"); }

    static bool isComplete(const QByteArray &request)
    {
        const qsizetype head = request.indexOf(endOfHead);
        if (head < 0)
            return false;
        if (isChunked(request))
            return request.endsWith("\r\n0\r\n\r\n"); // an empty chunk
        static const QRegularExpression length("Content-Length: (\\d+)");
        // Without this header, as in a GET, the number is 0 and the request ends with its head.
        // With a head of 200 bytes and a length of 50, it is complete at 200 + 4 + 50 = 254 bytes.
        const int bodySize = length.match(QString::fromLatin1(request.first(head))).captured(1).toInt();
        return request.size() >= head + endOfHead.size() + bodySize;
    }

    QByteArray answer(const QByteArray &request)
    {
        if (request.startsWith("GET"))
            return response("application/vnd.cups-ppd", description);
        qsizetype start = request.indexOf(endOfHead) + endOfHead.size();
        if (isChunked(request))
            start = request.indexOf("\r\n", start) + 2; // after the length of the first chunk
        const QByteArray message = request.mid(start);
        // Bytes 0 and 1 hold the version, 2 and 3 the operation, and 4 to 7 the number of the
        // request. The bytes 00 05 thus mean CreateJob.
        const int operation = qFromBigEndian<quint16>(message.data() + 2);
        const bool refused = operation == CreateJob && m_refusesJobs;
        if (operation == CreateJob && !refused)
            m_jobs.append(message);
        // The document belongs to the job created last; the job's number isn't compared. If
        // takeJobs() has emptied the list in between, the document isn't recorded.
        if (operation == SendDocument && !m_jobs.isEmpty())
            m_jobs.last() += message;
        // The version of the protocol, the status, the number of the request, and then groups of attributes
        const Status status = refused ? NotAcceptingJobs : Done;
        // Every operation gets the same attributes. The request's number is returned unchanged, so
        // that the client can match the answer. A refusal shows only in the IPP status, not in the
        // HTTP status.
        return response("application/ipp",
                        QByteArray("\2\0", 2) + bigEndian(quint16(status)) + message.mid(4, 4)
                            + '\1' + attribute(0x47, "attributes-charset", "utf-8")
                            + attribute(0x48, "attributes-natural-language", "en")
                            + '\2' + attribute(0x21, "job-id", bigEndian(1))
                            + '\4' + attribute(0x42, "printer-name", "Office")
                            + attribute(0x45, "printer-uri-supported", "ipp://localhost/printers/Office")
                            + '\3');
    }

    static QByteArray response(const QByteArray &type, const QByteArray &content)
    {
        return "HTTP/1.1 200 OK\r\nContent-Type: " + type + "\r\nContent-Length: " + QByteArray::number(content.size())
            + "\r\n\r\n" + content;
    }

    // The type of the argument decides the length: a quint16 gives 2 bytes, an int 4. Hence the
    // casts for lengths and the status, and none for the job's number.
    template <class Number>
    static QByteArray bigEndian(Number number)
    {
        const Number swapped = qToBigEndian(number);
        return QByteArray(reinterpret_cast<const char *>(&swapped), sizeof swapped);
    }

    // Both lengths take 2 bytes. For "job-id" with its 4-byte value, this gives 1 + 2 + 6 + 2 + 4
    // = 15 bytes.
    static QByteArray attribute(char type, const QByteArray &name, const QByteArray &value)
    {
        return type + bigEndian(quint16(name.size())) + name + bigEndian(quint16(value.size())) + value;
    }

    // Sizes are in points. The printable area leaves a margin of 12 on each side of A4: 595 - 583
    // and 842 - 830.
    static constexpr char description[] = R"ppd(*PPD-Adobe: "4.3"
*FormatVersion: "4.3"
*FileVersion: "1.0"
*LanguageVersion: English
*LanguageEncoding: ISOLatin1
*PCFileName: "OFFICE.PPD"
*Manufacturer: "Office"
*Product: "(Office)"
*ModelName: "Office"
*ShortNickName: "Office"
*NickName: "Office"
*PSVersion: "(3010.000) 0"
*OpenUI *PageSize: PickOne
*DefaultPageSize: A4
*PageSize A4: ""
*CloseUI: *PageSize
*DefaultImageableArea: A4
*ImageableArea A4: "12 12 583 830"
*DefaultPaperDimension: A4
*PaperDimension A4: "595 842"
)ppd";

    const QTemporaryDir m_folder{"/tmp/XXXXXX"}; // short, because the path of a socket has at most about 100 characters
    // Read before the constructor's body changes the variable.
    const QByteArray m_former = qgetenv("CUPS_SERVER");
    QThread m_thread;
    QLocalServer m_server; // works in its own thread, because CUPS waits for the answers
    bool m_refusesJobs = false;
    QList<QByteArray> m_jobs;
};
