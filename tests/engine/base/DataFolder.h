#pragma once
#include <gtest/gtest.h>
#include <stdlib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <functional>
#include <random>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"

/// Gives each test an empty data folder and gathers what is logged, as "place: message".
class DataFolder : public testing::Test {
protected:
    void SetUp() override {
        char name[] = "/tmp/ringdeck-test-XXXXXX";
        folder = mkdtemp(name);
        Files::setFolder(folder.string() + "/data");
        Preferences::reload();
        listener = Log::listen([this](const LogLine& line) { log.push_back(line.where + ": " + line.message); });
    }
    void TearDown() override {
        Log::unlisten(listener);
        Preferences::reload();
        Files::setFolder("");  // later tests must not bring it back
        std::filesystem::remove_all(folder);
    }

    /// Runs `work` over and over in a child process that is killed at a random moment, and then `check`, a few dozen times.
    static void killDuring(const std::function<void(int)>& work, const std::function<void()>& check) {
        std::mt19937 random(7);
        for (int round = 0; round < 40; ++round) {
            int ready[2];
            ASSERT_EQ(pipe(ready), 0);
            pid_t child = fork();
            for (int i = 0;; ++i) {
                if (child != 0) break;
                work(i);
                if (i < 2 && write(ready[1], "", 1) != 1) _exit(1);
            }
            close(ready[1]);
            char done;  // a busy machine or a slow disk may take long until then
            for (int i = 0; i <= round % 2; ++i) ASSERT_EQ(read(ready[0], &done, 1), 1);
            close(ready[0]);
            usleep(random() % 25000);
            kill(child, SIGKILL);
            waitpid(child, nullptr, 0);
            check();
        }
    }

    std::filesystem::path folder;
    std::vector<std::string> log;

private:
    int listener = 0;
};
