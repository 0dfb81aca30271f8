#include "engine/app/Launch.h"

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

bool launch(const std::vector<Text>& command) {
    std::vector<char*> arguments;
    for (const Text& part : command) arguments.push_back(const_cast<char*>(part.c_str()));
    arguments.push_back(nullptr);

    int report[2];  // closes by itself when the program starts, else carries a byte
    if (pipe2(report, O_CLOEXEC) != 0) return false;
    const pid_t between = fork();
    if (between == 0) {
        // A grandchild belongs to nobody here: it may outlive the game, and nobody has to wait for its end.
        if (fork() != 0) _exit(0);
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
    const bool started = between > 0 && read(report[0], &failed, 1) == 0;
    close(report[0]);
    if (between > 0) waitpid(between, nullptr, 0);
    return started;
}
