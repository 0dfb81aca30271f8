#pragma once
#include "engine/scenario/ScenarioPlayer.h"

/// The command "DebugLog": writes the text of its row to the log.
class ZT_TalvekAdvCommandDebugLog : public ScenarioCommand {
public:
    explicit ZT_TalvekAdvCommandDebugLog(const ScenarioRow& row) : log(row.text) {}
    void run() override;

private:
    Text log;
};

/// Brings the game's own commands to the scenario player.
class ZT_TalvekCustomCommandComponent : public Component, public ScenarioCommands {
    COMPONENT(ZT_TalvekCustomCommandComponent)
public:
    void onClear() override {}
    void onBoot(ScenarioPlayer& player) override;
};
