#include "engine/app/Launch.h"

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/object/Routine.h"

namespace {
Routine awaitEnd(pid_t program, std::function<void(int)> onEnd) {
    int status = 0;
    while (waitpid(program, &status, WNOHANG) == 0) co_await seconds(0.1f);
    onEnd(WIFEXITED(status) ? WEXITSTATUS(status) : -1);
}
}  // namespace

bool launch(const std::vector<Text>& command, std::function<void(int)> onEnd) {
    std::vector<char*> arguments;
    for (const Text& part : command) arguments.push_back(const_cast<char*>(part.c_str()));
    arguments.push_back(nullptr);

    int report[2];  // closes by itself when the program starts, else carries a byte
    if (pipe2(report, O_CLOEXEC) != 0) return false;
    const pid_t child = fork();
    if (child == 0) {
        // A grandchild belongs to nobody here, so nobody has to wait for its end. All may outlive the game.
        if (!onEnd && fork() != 0) _exit(0);
        setsid();
        const int nothing = open("/dev/null", O_RDWR);
        for (int stream : {0, 1, 2}) dup2(nothing, stream);
        close_range(3, ~0u, CLOSE_RANGE_CLOEXEC);
        execvp(arguments[0], arguments.data());
        (void)!write(report[1], "!", 1);
        _exit(1);
    }
    close(report[1]);
    char failed;
    const bool started = child > 0 && read(report[0], &failed, 1) == 0;
    close(report[0]);
    if (started && onEnd) awaitEnd(child, std::move(onEnd));
    else if (child > 0) waitpid(child, nullptr, 0);
    return started;
}
