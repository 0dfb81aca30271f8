/*
 * Starts a program in a session of its own with its three standard streams on /dev/null, then asks
 * every tenth of a second whether it has ended. The asking goes on even without an `onEnd`,
 * because an ended child stays in the process table until somebody waits for it.
 */
#include "engine/app/Launch.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/object/Routine.h"

namespace {
Routine awaitEnd(pid_t program, std::function<void(int)> onEnd) {
    int status = 0;
    do co_await seconds(0.1f);
    while (waitpid(program, &status, WNOHANG) == 0);
    // A program that was ended by a signal has no exit code and reports -1.
    if (onEnd) onEnd(WIFEXITED(status) ? WEXITSTATUS(status) : -1);
}
}  // namespace

bool launch(const std::vector<Text>& command, std::function<void(int)> onEnd) {
    std::vector<char*> arguments;
    for (const Text& part : command) arguments.push_back(const_cast<char*>(part.c_str()));
    arguments.push_back(nullptr);

    // It gets no file of the game's and may outlive it.
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    for (int stream : {0, 1, 2}) posix_spawn_file_actions_addopen(&files, stream, "/dev/null", O_RDWR, 0);
    // Streams 0 to 2 have just been opened, so closing begins at 3.
    posix_spawn_file_actions_addclosefrom_np(&files, 3);
    posix_spawnattr_t manner;
    posix_spawnattr_init(&manner);
    posix_spawnattr_setflags(&manner, POSIX_SPAWN_SETSID);
    pid_t program = 0;
    const bool started = posix_spawnp(&program, arguments[0], &files, &manner, arguments.data(), environ) == 0;
    posix_spawnattr_destroy(&manner);
    posix_spawn_file_actions_destroy(&files);
    if (started) awaitEnd(program, std::move(onEnd));
    return started;
}
