#include <cstdio>

#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/assets/Resources.h"
#include "net/LocalServer.h"

int main(int count, char** arguments) {
    Text problem = Settings::read(App::folder() + "ringdeck.conf", {arguments + 1, size_t(count - 1)});
    if (problem.empty()) problem = App::prepare();
    if (problem.empty()) {
        // Both get ready while the window opens.
        LocalServer::start();
        Resources::source().prepare("Scenes/" + Settings::text("first-scene"));
        problem = App::start("Start");
    }
    if (!problem.empty()) return LocalServer::stop(), std::fprintf(stderr, "%s\n", problem.c_str()), 2;

    App::run();
    LocalServer::stop();
    return App::end({arguments, size_t(count)});
}
