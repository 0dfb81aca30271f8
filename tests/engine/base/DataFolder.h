#pragma once
#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"

/// Gives each test an empty data folder and notes what is logged.
class DataFolder : public testing::Test {
protected:
    void SetUp() override {
        char name[] = "/tmp/ringdeck-test-XXXXXX";
        folder = mkdtemp(name);
        Files::setFolder(folder.string() + "/data");
        Preferences::reload();
        listener = Log::listen([this](const LogLine& line) { log.push_back(line.where + " " + line.message); });
    }
    void TearDown() override {
        Log::unlisten(listener);
        Preferences::reload();
        Files::setFolder("");  // later tests must not bring it back
        std::filesystem::remove_all(folder);
    }

    std::filesystem::path folder;
    std::vector<std::string> log;

private:
    int listener = 0;
};
