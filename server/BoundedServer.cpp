/*
 * Serves HTTP and HTTPS connections through a stream that limits how much a client may send in
 * single-byte reads, which is how the first line and the headers arrive. process_and_close_socket
 * makes a Wire for the socket and takes turns between awaitRequest and the library's
 * process_request until one of them ends the connection. With a TLS context the Wire lays an SSL
 * BIO over the socket's BIO, so the same loop serves both kinds.
 */
#include "server/BoundedServer.h"

#include <poll.h>

#include "server/Certificate.h"

namespace {
/// One connection, enciphered or not. The library has given its socket the time limits for reading and writing.
class Wire : public httplib::Stream {
public:
    Wire(socket_t socket, SSL_CTX* tls) : socket_(socket), bytes_(BIO_new_socket(socket, BIO_NOCLOSE)) {
        // BIO_push returns the head of the chain, so from here on bytes_ enciphers on top of the
        // socket; the 0 makes this the server's end.
        if (tls) bytes_ = BIO_push(BIO_new_ssl(tls, 0), bytes_);
    }
    Wire(const Wire&) = delete;
    ~Wire() override {
        // Goes before the closing, as the SSL layer may still write to the socket while it is
        // freed. BIO_NOCLOSE leaves the socket itself to the lines below.
        BIO_free_all(bytes_);
        shutdown(socket_, SHUT_RDWR);
        close(socket_);
    }

    void beginRequest() { lineBytes_ = 0; }
    bool isOverrun() const { return lineBytes_ > mostLineBytes; }

    /// Lines are what the library reads byte by byte.
    ssize_t read(char* to, size_t size) override {
        if (isOverrun()) return -1;
        // A line's end doesn't reset the count, only a larger read or beginRequest does. Byte
        // 65537 in a row is still read, then reads fail.
        lineBytes_ = size == 1 ? lineBytes_ + 1 : 0;
        return BIO_read(bytes_, to, int(size));
    }
    ssize_t write(const char* from, size_t size) override {
        const int written = BIO_write(bytes_, from, int(size));
        return written > 0 || size == 0 ? written : -1;
    }
    bool is_readable() const override {
        constexpr int milliseconds = 50;
        pollfd wanted{socket_, POLLIN, 0};
        // Bytes that the SSL layer has already taken off the socket don't show in poll, so they
        // are asked for first.
        return BIO_pending(bytes_) > 0 || poll(&wanted, 1, milliseconds) > 0;
    }
    bool is_writable() const override { return true; }                 // writing itself waits
    void get_remote_ip_and_port(std::string&, int&) const override {}  // it is always this machine
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return socket_; }

private:
    static constexpr size_t mostLineBytes = 64 << 10;

    socket_t socket_;
    BIO* bytes_;
    size_t lineBytes_ = 0;
};
}  // namespace

BoundedServer::BoundedServer(const Certificate& certificate) : tls_(SSL_CTX_new(TLS_server_method()), SSL_CTX_free) {
    if (!tls_ || !SSL_CTX_use_certificate(tls_.get(), certificate.certificate()) ||
        !SSL_CTX_use_PrivateKey(tls_.get(), certificate.key()))
        throw std::runtime_error("the certificate can't be used");
}

int BoundedServer::bind(const char* host, int port) {
    const int bound = port == 0 ? bind_to_any_port(host) : bind_to_port(host, port) ? port : -1;
    ::listen(svr_sock_, SOMAXCONN);
    return bound;
}

bool BoundedServer::process_and_close_socket(socket_t socket) {
    Wire wire(socket, tls_.get());
    bool isClosed = false;
    // Generic, so that the requires test depends on a template parameter and the call that doesn't
    // fit the installed library is discarded instead of failing to compile.
    auto process = [&](auto& stream) {
        if constexpr (requires { process_request(stream, false, isClosed, nullptr); })
            return process_request(stream, false, isClosed, nullptr);
        else  // newer versions of the library want both ends' addresses
            return process_request(stream, "", 0, "", 0, false, isClosed, nullptr);
    };
    while (!isClosed && awaitRequest(wire)) {
        wire.beginRequest();
        // After an overrun the rest of the line is still unread and would be taken for the next
        // request, so the connection ends whatever process_request says.
        if (!process(wire) || wire.isOverrun()) return false;
    }
    return true;
}

bool BoundedServer::awaitRequest(const httplib::Stream& stream) const {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(keep_alive_timeout_sec_);
    // is_readable waits 50 ms at most, so a stopped server is noticed soon.
    while (svr_sock_ != INVALID_SOCKET && std::chrono::steady_clock::now() < end)
        if (stream.is_readable()) return true;
    return false;
}
