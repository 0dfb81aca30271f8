/*
 * Receives the messages of a running scenario script through the two ScenarioReceiver overrides
 * and has one handler for each kind of reaction. The handlers that take a message share one
 * signature, so they are interchangeable wherever a message is passed on. A result goes back to
 * the script through answer(), which writes it into the parameters of the engine, so engine must
 * be set before such a message comes.
 */
#pragma once
#include "engine/scenario/ScenarioPlayer.h"

class InputField;
struct L_TEMP_STAGE;
struct U_EVENT_DETAIL;

/// Answers the messages of scripts: changes the music, plays effects, and copies the state of the game into their parameters.
class ZT_TalvekRecieveMessageComponent : public Component, public ScenarioReceiver {
    COMPONENT(ZT_TalvekRecieveMessageComponent)
public:
    // These ids are texts and keep their leading zero, while the _EXT and HOME ids are plain
    // numbers; the two kinds cannot stand in for each other.
    static constexpr char DEFAULT_BG_ID[] = "02";
    static constexpr char QUEST_ACTIVE_PLANET_INCLEAR_BG_ID[] = "02", QUEST_INACTIVE_PLANET_INCLEAR_BG_ID[] = "04";
    // A cleared planet changes the first digit and an inactive one the second: "02" becomes "12"
    // when cleared and "04" when inactive.
    static constexpr char QUEST_ACTIVE_PLANET_CLEARED_BG_ID[] = "12", QUEST_INACTIVE_PLANET_CLEARED_BG_ID[] = "14";
    static constexpr int DEFAULT_BG_ID_EXT = 0;
    static constexpr int HOME_ACTIVE_PLANET_INCLEAR_BG_ID = 0, HOME_INACTIVE_PLANET_INCLEAR_BG_ID = 1;
    // Cleared adds 2 and inactive adds 1, so an inactive cleared planet is 3.
    static constexpr int HOME_ACTIVE_PLANET_CLEARED_BG_ID = 2, HOME_INACTIVE_PLANET_CLEARED_BG_ID = 3;

    Ref<ScenarioPlayer> engine;
    FIELD(engine);
    Ref<InputField> inputFiled;
    FIELD(inputFiled);
    bool bIsScenariosEditor = false;  // scripts run without the game around them, and get fixed answers
    FIELD(bIsScenariosEditor);

    void OnDoCommand(ScenarioMessage& command) override;
    void OnWait(ScenarioMessage& command) override;
    void OnEndEditInputFiled(const Text& paramName, const Text& text);

private:
    using Message = const ScenarioMessage&;

    void changeBgm(Message command);
    void changeBgmExt(Message command);
    void playSe(Message command);
    void checkAllGetNote(Message command);
    void getBgId(Message command);
    void getBgIdExt(Message command);
    void checkActivePlanet(Message command);
    // The column is a template argument, so each instance keeps the plain handler signature.
    template <auto column>
    void getStageValue(Message command);
    void getSceneName(Message command);
    void getUserName(Message command);
    template <auto column>
    void getEventValue(Message command);
    void checkRead(Message command);
    void debugTestLog(Message command);
    void debugLog(Message command);
    void doNothing(Message) {}

    Ref<L_TEMP_STAGE> stage() const;  // none outside of a quest
    // Precondition: engine is set, and arg2 holds the name of the parameter that the script reads
    // afterwards.
    void answer(Message command, const ScenarioParameters::Value& value) { engine->parameters.set(command.arg2, value); }
};
