#pragma once
#include "../engine/base/DataFolder.h"
#include "cards/UserCard.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/app/Settings.h"
#include "engine/sound/Sound.h"

/// Gives each test no stored tables, and whatever the game keeps in memory as it is at its start: the registry, the blackboards, texts
/// and settings, and a clock that goes by the device's.
class Tables : public DataFolder {
protected:
    void SetUp() override {
        DataFolder::SetUp();
        Settings::set("cipher-key", "0123456789abcdefghijklmnopqrstuv");
        Settings::set("cipher-vector", "ZYXWVUTSRQPONMLKJIHGFEDCBA987654");
        Settings::set("share-account", "");  // one of the built-in texts
        data.init();
        ZT_GameMaster::getInstance() = ZT_GameMaster();
        ZT_Config::getInstance() = ZT_Config();
        ZT_Guild::getInstance() = ZT_Guild();
        forgetQuest();
        ZT_User::loadUserStatus();
        ZT_CommonText::init();
        ZT_CommonSetting::init();
        ZT_Clock::setClock(ZT_Clock::getClientTime());
    }

    /// Reads a reply's part; its values hold until the next call.
    JsonValue json(std::string_view text) {
        document_ = Json::parse(text);
        EXPECT_TRUE(document_) << text;
        return document_.root();
    }

    ZT_GameData& data = ZT_GameData::getInstance();

private:
    static void forgetQuest() {
        using namespace UserSelectQuestInfo;
        QuestType = NormalQuest;
        SelectDeckId = 1;
        for (int* id : {&SelectAreaId, &SelectStageId, &SelectQuestId, &SelectQuestSubId, &SelectQuestMapId, &SelectFriendId, &FirstUserId,
                        &UserRaidBossId, &TIMEZONE})
            *id = 0;
        for (Text* name : {&sStartVoice, &SelectMusicAssetPath, &SelectMusicAssetFileName, &SelectSeAssetPath, &SelectSeAssetFileName}) *name = "";
        SelectFriendCardData.clear();
        AreaMusicClip.clear();
        AreaCharacterTypes.reset();
    }

    Json document_;
};
