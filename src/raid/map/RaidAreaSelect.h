#pragma once
#include <map>

#include "data/records/Social.h"
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

/// The map of the guild's raid, and the way into each of its battles: the bosses of this loop, what the player has left for today,
/// and the results that he has not seen yet.
class RaidAreaSelect : public PageBase {
    COMPONENT(RaidAreaSelect)
public:
    enum E_RAID_AREA_SELECT_ERROR_CODE { GetUserRaidError = -1, GetUserRaidDetailError = -2, GetMasterEventError = -3, GetMasterMusicError = -4 };
    static constexpr char AreaPrefabAssetPath[] = "raid_", AreaSelectAssetPath[] = "raidselect", AreaAssetName[] = "RaidMap";
    static constexpr char UIAssetPath[] = "uiparts", AreaPrefabsPath[] = "Graphics/Home/Prefab/RaidAreaContent";
    static constexpr char AreaAssetPath[] = "raidprefab";  // for a map that is no single raid's own; there is none
    static constexpr char AreaNormalScrollViewObjectName[] = "NormalView", PreAreaName[] = "Boss_";
    static constexpr char BossZoneObjectName[] = "BossZone", BossZoneAttributeObjectName[] = "Attribute";
    static constexpr char BossZoneLabelObjectName[] = "BossLabel", BossZoneHpObjectName[] = "Hp", BossEnemyObjectName[] = "Enemy";
    static constexpr char BossComboObjectName[] = "Combo", BossClearObjectName[] = "Clear", BossSquareObjectName[] = "Square";
    static constexpr char BossZoneBackgroundObjectName[] = "Background", BossZoneFillAreaObjectName[] = "Fill Area";
    static constexpr char BossZoneFillObjectName[] = "Fill";
    static constexpr char BossIconObjectName[] = "Icon", BossArrowObjectName[] = "Arrow", BossChestBoxObjectName[] = "ChestBox";
    static constexpr char PrefabsBackground[] = "Graphics/Raid/Prefab/BackgroundRaid";
    /// The sprites of "raidselect".
    struct ResourceName {
        static constexpr char Raid_root_off[] = "root_off", Raid_root_on[] = "root_on", Raid_boss_off[] = "boss_off", Raid_boss_on[] = "boss_on";
        static constexpr char Raid_star_off[] = "star_off", Raid_star_on[] = "star_on", Raid_hp_off[] = "hp_off", Raid_hp_on[] = "hp_on";
        static constexpr char Raid_main_box2[] = "main_box2", Raid_main_menu[] = "main_menu", Raid_sub_menu[] = "sub_menu";
        static constexpr char Raid_btn_card[] = "btn_card", Raid_btn_detail[] = "btn_detail", Raid_btn_howto[] = "btn_howto";
        static constexpr char Raid_btn_i[] = "btn_i", Raid_btn_log[] = "btn_log", Raid_btn_reward[] = "btn_reward";
        static constexpr char Raid_heading_result[] = "heading_result", Raid_heading_reward[] = "heading_reward";
        static constexpr char Raid_sub_box[] = "sub_box", Raid_win[] = "win", Raid_pop_up[] = "pop_up";
        static constexpr char Raid_reward[] = "reward", Raid_clear[] = "clear", Raid_gauge[] = "gauge", Raid_gauge_on[] = "gauge_on";
        static constexpr char Raid_main_box[] = "main_box", Raid_number[] = "number";
        static constexpr char QuestSelectClearMark[] = "QuestSelect_Text_Clear";  // of the islands' map
    };

    /// Page and map make room for a list of cards, and come back.
    void SetNormalView(bool isShow);
    OPERATION(SetNormalView);
    void moveToRaidScene();
    OPERATION(moveToRaidScene);

    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void OnClickAreaImage();  // the boss is `UserSelectRaidInfo::SelectEnemyId`
    void OnClickDeckSelect();
    void OnRaidBossResult(Text sRaidEnemyId);
    OPERATION(OnRaidBossResult);
    void OnRaidBossResult2(Text sRaidEnemyId);
    OPERATION(OnRaidBossResult2);

    void HowToPlayButtonClick();
    OPERATION(HowToPlayButtonClick);
    void RewardButtonClick();
    OPERATION(RewardButtonClick);
    void RankingButtonClick();
    OPERATION(RankingButtonClick);
    void ShowChallengeCountInfo();
    OPERATION(ShowChallengeCountInfo);
    void ShowUseCardList();
    OPERATION(ShowUseCardList);
    void ShowBattleLog();
    OPERATION(ShowBattleLog);

    void ShowArea();
    void InitializeScene();
    OPERATION(InitializeScene);
    void ViewSelectArea();
    void ClearAreaObjects();
    static void SetGrayOutEnemy(const Ref<Object>& enemy, bool isGrayOut);
    /// Shows a boss's name and gauge once its clip has ended.
    Routine ChangeAreaIcon(Ref<Object> areaObj);
    void SetActOut();
    OPERATION(SetActOut);

    void onPageStart() override;
    void onPageIn() override;
    void update() override;
    void onDestroy() override;

private:
    Routine _updateConnecting();
    Text mapBundle() const;
    void showHeader();
    void showFooter();
    void showPending();
    void tellRaidCode();
    bool isBusy() const;
    void openWeb(const Text& sUrl);
    void _createErrorDialog(E_RAID_AREA_SELECT_ERROR_CODE eError);

    void createAreaData();
    void showBoss(Object& node, const L_GUILD_RAID_ENEMY& boss);
    void closeMap();

    Ref<L_GUILD_RAID_STATUS> cStatus;  // none for a player who has never been in a guild
    std::map<int, Ref<L_GUILD_RAID_ENEMY>> dicL_GuildRaidEnemy;  // by ORDER_NO
    int nRoadNum = 0;                                            // that have been passed
    // The camera is the islands' map's too, which finds it where it has left it.
    Ref<Object> QuestCameraObj;
    vec3 vcameraPos{0};
    Ref<Object> backgroundObj, normalViewObj, mapObj, effectObj;
    std::vector<Ref<Object>> areaObjects;
};
