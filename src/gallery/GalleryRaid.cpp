/*
 * Builds a deck, the enemies and a raid status as JSON text, turns them into records and saves
 * those as local tables, then changes to the raid battle scene. The boss's name decides the number
 * of enemies, the hit points and the asset names. The scene changes last, so the battle finds the
 * tables already saved.
 */
#include "core/ZT_GameMain.h"
#include "core/ZT_Master.h"
#include "data/Filler.h"
#include "data/ZT_LocalData.h"
#include "data/records/Battle.h"
#include "engine/base/Format.h"
#include "engine/object/Component.h"

/// Stores the tables of a short raid, as a prepare request would, and enters it.
class GalleryRaid : public Component {
    COMPONENT(GalleryRaid)
public:
    /// The robot has two arms, which fall with it. Only the cake can be beaten in time.
    void begin(Text sBoss) {
        const int nHelpers = sBoss == "robot" ? 2 : 0, nHp = sBoss == "cake" ? 3000 : 30000;
        std::vector<Text> cards, enemies;
        // The ids run from 101 to 109, which works while i has one digit. The attribute cycles
        // through 1 to 5: card 4 gets 5, card 5 gets 1. Nine cards of 900 HP make up the 8100 in
        // the raid status below.
        for (int i = 1; i <= 9; ++i)
            cards.push_back(format(R"({"DECK_ORDER": {0}, "CARD_ID": 10{0}, "IS_LEADER": {1}, "ATTRIBUTE_TYPE": {2}, "HP": 900, "ATT": 700,
                                       "DEF": 20, "COOL_TIME": 1, "SKILL_ID": 0})", i, int(i == 1), 1 + i % 5));
        for (int i = 0; i <= nHelpers; ++i) {
            // With two helpers the boss is i == 1, between its arms; with none, the single pass
            // has i == 0 and is the boss. The arms' PARENT_ID of 1 is the boss's ENEMY_ID.
            const bool isBoss = i == nHelpers / 2;
            enemies.push_back(format(R"({"ENEMY_ID": {0}, "PARENT_ID": {1}, "APPEAR_POSITION": {2}, "ASSET_PATH": "enemy_{3}",
                                         "ASSET_NAME": "{3}{6}_1", "ATTRIBUTE_TYPE": 1, "HP": {4}, "HP_MAX": {4}, "ATT": 600, "DEF": 10,
                                         "COOL_TIME": {1}, "TEMP_COOL_TIME": 0, "FIRST_ATTACK": {5}})",
                                     isBoss ? 1 : 2, int(!isBoss), i + 1, sBoss, isBoss ? nHp : 5000, int(isBoss),
                                     !nHelpers ? "" : isBoss ? "_core" : i ? "_right" : "_left"));
        }
        store<L_TEMP_DECK>(cards);
        store<L_TEMP_ENEMY_DETAIL>(enemies);
        store<L_TEMP_RAID_STATUS>({format(R"({"ID": 1, "HP": 8100, "HP_TOTAL": 8100, "START_FLAG": 1, "TURN_MAX": 3, "COMBO_RATE": 1.5,
                                              "ASSET_BG_PATH": "raid_bg_{0}", "ASSET_BG_NAME": "Raid_Bg", "ASSET_BGM_PATH": "bgm_raid",
                                              "ASSET_BGM_NAME": "BGM_Raid"})", sBoss)});
        ZT_GameMain::changeScene(ZT_GameMain::RAID_BATTLE);
    }
    OPERATION(begin);

private:
    template <class T>
    static void store(const std::vector<Text>& rows) {
        ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<T>(Json::parse("[" + join(rows, ",") + "]").root()));
    }
};
REGISTER(GalleryRaid)
