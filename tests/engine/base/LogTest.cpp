/*
 * Checks which lines reach a listener: of four kinds two pass with debug off and four with it on.
 * Content faults are told once for each place.
 */
#include "engine/base/Log.h"

#include <gtest/gtest.h>

#include <thread>
#include <vector>

TEST(Log, TellsWhatTheVersionMayShow) {
    std::vector<std::string> lines;
    int id = Log::listen([&](const LogLine& line) { lines.push_back(line.message + " " + line.where); });
    auto logAll = [] {
        logInfo("info");
        logWarning("warning");
        logError("error");
        logException("exception");
    };
    // The setting is shared with other tests, so it is put back below.
    bool debug = Log::debug();
    Log::setDebug(false);
    logAll();
    EXPECT_EQ(lines.size(), 2);
    Log::setDebug(true);
    logAll();
    ASSERT_EQ(lines.size(), 6);
    EXPECT_TRUE(lines[2].starts_with("info ") && lines[2].find("LogTest.cpp:") != std::string::npos) << lines[2];
    Log::setDebug(debug);

    lines.clear();
    for (int i = 0; i < 2; ++i) logContent("Window.xml", 7, "no such picture");
    // Comes from another thread, and must be among the lines once writeLate has run.
    std::thread([] { logContent("Window.xml", 8, "no such picture"); }).join();
    Log::writeLate();
    EXPECT_EQ(lines, (std::vector<std::string>{"no such picture Window.xml:7", "no such picture Window.xml:8"}));
    Log::unlisten(id);
    logError("unheard");
    EXPECT_EQ(lines.size(), 2);
}
