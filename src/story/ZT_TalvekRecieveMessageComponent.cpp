/*
 * Answers the messages that a script sends to the game. OnDoCommand finds the handler by name in a
 * table; the handler reads its arguments from the message, asks the quest, the stored data or the
 * sound system, and where a result is wanted passes it back to the script. With bIsScenariosEditor
 * set, neither quest nor stored data is asked, and handlers use fixed values or do nothing. For
 * text input, OnWait holds the script until OnEndEditInputFiled has stored the text and hidden the
 * field.
 */
#include "story/ZT_TalvekRecieveMessageComponent.h"

#include "core/Debug.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Battle.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/assets/Scene.h"
#include "engine/ui/controls/InputField.h"
#include "quest/board/Quest.h"

REGISTER(ZT_TalvekRecieveMessageComponent)

namespace {
using Receiver = ZT_TalvekRecieveMessageComponent;

// The table and OnWait both compare with this exact spelling.
constexpr char INPUT_MESSAGE[] = "InputFileld";
constexpr int INACTIVE_TIMEZONE = 4;

bool isQuestScene() { return Scene::active() == "Quest"; }

// Without a row the zone is 0, which getBgIdExt answers with its default and checkActivePlanet
// counts as active.
int selectedTimeZone() {
    const auto picture = ZT_LocalData::loadFirst<L_STAGE_PICTURE_STATUS>({{"AREA_ID", UserSelectQuestInfo::SelectAreaId}});
    return picture ? picture->TIMEZONE : 0;
}

bool isSelectedAreaCleared() {
    const auto area = ZT_LocalData::loadFirst<L_AREA_STATUS>({{"AREA_ID", UserSelectQuestInfo::SelectAreaId}});
    return area && area->AREA_IS_CLEAR != 0;
}
}  // namespace

// Null in the editor, outside the quest scene and without a quest, so each caller needs a
// fallback.
Ref<L_TEMP_STAGE> Receiver::stage() const {
    const Ref<Quest> quest = !bIsScenariosEditor && isQuestScene() ? Quest::find() : nullptr;
    return quest ? quest->cLTempStage : nullptr;
}

// The column is a pointer to member fixed at compile time, so one body serves all the table's
// stage entries; without a stage the answer is 0.
template <auto column>
void Receiver::getStageValue(Message command) {
    const auto record = stage();
    answer(command, record ? (*record).*column : 0);
}

template <auto column>
void Receiver::getEventValue(Message command) {
    const auto event = readInt(command.arg3), quest = readInt(command.arg4), sub = readInt(command.arg5);
    // An unreadable id gives no answer at all, whereas a missing row below is answered with 0.
    if (!event || !quest || !sub) return;
    if (bIsScenariosEditor) return answer(command, 0);
    const auto detail = ZT_LocalData::loadFirst<U_EVENT_DETAIL>({{"EVENT_ID", *event}, {"EVENT_QUEST_ID", *quest}, {"EVENT_QUEST_SUB_ID", *sub}});
    answer(command, detail ? (*detail).*column : 0);
}

void Receiver::OnDoCommand(ScenarioMessage& command) {
    using Handler = void (Receiver::*)(Message);
    // Built once, at the first message. INPUT_MESSAGE is listed with doNothing only so that it is
    // not logged as unknown; its effect lies in OnWait.
    static const Dict<Text, Handler> handlers{
        {"ZT_ChangeBgm", &Receiver::changeBgm},
        {"ZT_ChangeBgmExt", &Receiver::changeBgmExt},
        {"ZT_PlaySe", &Receiver::playSe},
        {"ZT_CheckAllGetNote", &Receiver::checkAllGetNote},
        {"ZT_GetBgId", &Receiver::getBgId},
        {"ZT_GetBgIdExt", &Receiver::getBgIdExt},
        {"ZT_CheckActivePlanet", &Receiver::checkActivePlanet},
        {"ZT_GetAreaId", &Receiver::getStageValue<&L_TEMP_STAGE::AREA_ID>},
        {"ZT_GetStageId", &Receiver::getStageValue<&L_TEMP_STAGE::STAGE_ID>},
        {"ZT_GetQuestId", &Receiver::getStageValue<&L_TEMP_STAGE::QUEST_ID>},
        {"ZT_GetQuestSubId", &Receiver::getStageValue<&L_TEMP_STAGE::QUEST_SUB_ID>},
        {"ZT_GetQuestMapId", &Receiver::getStageValue<&L_TEMP_STAGE::QUEST_MAP_ID>},
        {"ZT_GetSceneName", &Receiver::getSceneName},
        {"ZT_GetUserName", &Receiver::getUserName},
        {"ZT_GetClearCountByEventId", &Receiver::getEventValue<&U_EVENT_DETAIL::CLEAR_COUNT>},
        {"ZT_CheckKeyByEventId", &Receiver::getEventValue<&U_EVENT_DETAIL::KEY_IS_GET>},
        {"ZT_CheckUnlockByEventId", &Receiver::getEventValue<&U_EVENT_DETAIL::UNLOCK_PRODUCTION_FLAG>},
        {"ZT_CheckRead", &Receiver::checkRead},
        {"DebugTestLog", &Receiver::debugTestLog},
        {"DebugLog", &Receiver::debugLog},
        {INPUT_MESSAGE, &Receiver::doNothing},
    };
    const Handler* handler = handlers.find(command.name);
    handler ? (this->**handler)(command) : Debug::Log("Unknown Message:" + command.name);
}

// Any other message gets false here, so only an input field that is still shown can hold the
// script.
void Receiver::OnWait(ScenarioMessage& command) { command.isWait = command.name == INPUT_MESSAGE && inputFiled && inputFiled->object().active(); }

void Receiver::OnEndEditInputFiled(const Text& paramName, const Text& text) {
    // Stored before the field is hidden, because hiding it ends the wait and the script may read
    // the parameter next. An unknown name is logged, and the field is hidden all the same, or the
    // script would wait on.
    if (!engine->parameters.set(paramName, text)) Debug::LogError(paramName + "is not found");
    if (inputFiled) inputFiled->object().setActive(false);
}

void Receiver::changeBgm(Message command) {
    const auto level = readInt(command.arg2);
    if (!level) return;
    // The editor has no quest to ask, so level 3 plays the resource "Music_3" directly.
    if (bIsScenariosEditor) return ScenarioPlayer::playMusic(Resources::load<Sound>("Music_" + toText(*level)));
    if (Ref<Quest> quest = Quest::find()) quest->changeBgm(*level);
}

void Receiver::changeBgmExt(Message command) {
    const auto level = readInt(command.arg2);
    if (!level || bIsScenariosEditor) return;
    // ZT_TalvekMng sends this level along with the record of a talk and sets it back to 0 once the
    // server has taken it.
    ZT_GameMaster::getInstance().nNoteLv = *level;
    ZT_Sound::loadPlayBGM(command.arg3, command.arg4, 0.5f);
}

void Receiver::playSe(Message command) {
    if (!bIsScenariosEditor) ZT_Sound::loadPlaySE(command.arg2, command.arg3);
}

void Receiver::checkAllGetNote(Message command) {
    // With an empty arg2 nothing is answered; a missing quest, by contrast, is answered with
    // false.
    if (bIsScenariosEditor || command.arg2.empty()) return;
    const Ref<Quest> quest = Quest::find();
    answer(command, quest && quest->isAllgetNote());
}

void Receiver::getBgId(Message command) {
    const auto record = stage();
    answer(command, record ? record->BG_ID : Text(DEFAULT_BG_ID));
}

void Receiver::getBgIdExt(Message command) {
    if (bIsScenariosEditor || isQuestScene()) return answer(command, DEFAULT_BG_ID_EXT);
    const int zone = selectedTimeZone();
    const bool isCleared = isSelectedAreaCleared();
    // Zone 4 in a cleared area gives HOME_INACTIVE_PLANET_CLEARED_BG_ID; zones 1 and 2 choose
    // between the active pair in the same way, and others, such as 0 or 3, get the default.
    if (zone == INACTIVE_TIMEZONE) return answer(command, isCleared ? HOME_INACTIVE_PLANET_CLEARED_BG_ID : HOME_INACTIVE_PLANET_INCLEAR_BG_ID);
    if (zone == 1 || zone == 2) return answer(command, isCleared ? HOME_ACTIVE_PLANET_CLEARED_BG_ID : HOME_ACTIVE_PLANET_INCLEAR_BG_ID);
    answer(command, DEFAULT_BG_ID_EXT);
}

void Receiver::checkActivePlanet(Message command) {
    if (bIsScenariosEditor) return answer(command, true);
    if (!isQuestScene()) return answer(command, selectedTimeZone() != INACTIVE_TIMEZONE);
    const auto record = stage();
    // Inside a quest the background decides instead of the time zone, and a missing stage counts
    // as active.
    answer(command, !record || record->BG_ID == QUEST_ACTIVE_PLANET_INCLEAR_BG_ID || record->BG_ID == QUEST_ACTIVE_PLANET_CLEARED_BG_ID);
}

void Receiver::getSceneName(Message command) { answer(command, bIsScenariosEditor ? Text() : Scene::active()); }

void Receiver::getUserName(Message command) {
    const auto status = bIsScenariosEditor ? nullptr : ZT_User::Status();
    // Without a user status the name is an empty text, so the script still gets an answer.
    answer(command, status ? status->USER_NAME : Text());
}

void Receiver::checkRead(Message command) {
    if (bIsScenariosEditor) return;
    auto talk = ZT_LocalData::loadFirst<M_TALK>({{"SHEET_NAME", command.arg2}});
    // arg2 may be a sheet or a label name; the sheet is tried first, so it wins where both would
    // match.
    if (!talk) talk = ZT_LocalData::loadFirst<M_TALK>({{"LABEL_NAME", command.arg2}});
    // A talk counts as read when L_TALK has a row with its id; an unknown name gives false.
    engine->parameters.set(command.arg3, talk && ZT_LocalData::loadFirst<L_TALK>({{"TALK_ID", talk->TALK_ID}}));
}

// The two arguments are joined without a space between them.
void Receiver::debugTestLog(Message command) { Debug::Log(command.arg2 + command.arg3); }
void Receiver::debugLog(Message command) { Debug::Log(command.arg2); }
