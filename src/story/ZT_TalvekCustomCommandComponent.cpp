/*
 * Adds the command "DebugLog" to the scenario player through a maker that returns null for any
 * other id.
 */
#include "story/ZT_TalvekCustomCommandComponent.h"

#include "core/Debug.h"

REGISTER(ZT_TalvekCustomCommandComponent)

void ZT_TalvekAdvCommandDebugLog::run() { Debug::Log(log); }

void ZT_TalvekCustomCommandComponent::onBoot(ScenarioPlayer& player) {
    player.addCommandMaker(bind(this, [](const Text& id, const ScenarioRow& row) -> Ref<ScenarioCommand> {
        if (id != "DebugLog") return {};
        return make<ZT_TalvekAdvCommandDebugLog>(row);
    }));
}
