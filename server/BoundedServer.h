#pragma once
#include <httplib.h>

class Certificate;

/// The library's server, but for its connections: left to itself, it gathers a request's first line and its headers without
/// limit, and lets only five connections wait to be accepted.
class BoundedServer : public httplib::Server {
public:
    BoundedServer() = default;                               // for HTTP
    explicit BoundedServer(const Certificate& certificate);  // for HTTPS

    /// Gives the port, which is any free one for 0; -1 if it is taken.
    int bind(const char* host, int port);

private:
    bool process_and_close_socket(socket_t socket) override;
    /// False once the connection has been idle for too long, or the server stops.
    bool awaitRequest(const httplib::Stream& stream) const;

    std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> tls_{nullptr, SSL_CTX_free};
};
