#pragma once
#include <memory>
#include <thread>

#include "server/Certificate.h"
#include "server/Faults.h"

class BoundedServer;
class Game;
namespace httplib {
struct Request;
struct Response;
}  // namespace httplib

/// How clients of this machine reach the game: by HTTPS for requests, asset bundles and the time, by HTTP for the web pages, since
/// no browser trusts the certificate.
class Network {
public:
    Network(Game& game, Text content, bool control);
    ~Network();

    /// With 0 on any free port. False if one is taken.
    bool start(int port, int webPort = 0);
    const Certificate& certificate() const { return certificate_; }

private:
    void answer(const std::string& path, const std::string& body, httplib::Response& response);
    void sendBundle(const Text& path, httplib::Response& response);
    void obey(const httplib::Request& order, httplib::Response& response);
    void sendPage(const httplib::Request& request, httplib::Response& response);
    /// Sends the body as it is, or as the fault has it.
    void deliver(std::string body, const Faults::Fault& fault, httplib::Response& response, const char* type = "application/octet-stream");

    Game& game_;
    Text content_;
    Certificate certificate_;
    Faults faults_;
    std::unique_ptr<BoundedServer> secure_, open_;
    std::thread secureThread_, openThread_;
};
