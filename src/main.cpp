#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/assets/Resources.h"
#include "engine/base/Files.h"
#include "net/LocalServer.h"

namespace {
/// A prepared player does not take the place of one's own. A tour has a new folder anyway.
Text usePlayersFolder() {
    const Text& player = Settings::text("player");
    if (player.find_first_not_of("abcdefghijklmnopqrstuvwxyz") != player.npos) return "There is no prepared player " + player + ".";
    if (!player.empty() && Settings::text("tour").empty()) Files::setFolder(Files::folder() + "/Players/" + player);
    return "";
}
}  // namespace

int main(int count, char** arguments) {
    Text problem = Settings::read(App::folder() + "ringdeck.conf", {arguments + 1, size_t(count - 1)});
    if (problem.empty()) problem = App::prepare();
    if (problem.empty()) problem = usePlayersFolder();
    if (problem.empty()) problem = LocalServer::start();
    if (problem.empty()) {
        // The server and the first scene get ready while the window opens.
        Resources::source().prepare("Scenes/" + Settings::text("first-scene"));
        problem = App::start("Start");
    }
    if (!problem.empty()) return LocalServer::stop(), App::complain(problem), 2;

    App::run({arguments, size_t(count)});
    LocalServer::stop();
    return App::end();
}
