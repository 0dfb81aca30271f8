#pragma once
#include "core/SceneBase.h"
#include "core/ScenePages.h"
#include "core/ZT_GameMain.h"
#include "data/records/Battle.h"

class Bundle;
struct L_USER_AVATAR;

enum class E_RAID_PAGE { NONE, RAID_BATTLE, RESULT, MAX };

/// The scene of a fight against a guild's boss. It always plays from the stored tables, so a resumed raid is like a new one. See
/// docs/battle.md.
class RaidMain : public SceneBase, public ScenePages<E_RAID_PAGE> {
    COMPONENT(RaidMain)
public:
    enum class E_PHASE { SETUP, CONFIGURE, FADE_IN, DRAW, FADE_OUT, MAX };
    enum class E_SUB_PHASE_SETUP { LOCAL_DATA, ASSET_BUNDLE, RESOURCE, COMPLETE };
    enum class E_RANKING { NONE, HI_SCORE, KILL_COUNT, SUPPORT };
    template <class T>
    using List = Ref<ListOf<T>>;

    /// The running scene, or none.
    static Ref<RaidMain> find();

    E_PHASE ePhase = E_PHASE::SETUP;
    Ref<Object> goCanvasBg;
    float fGraohucScaleGap = 1;  // of countdown and telops, by the screen's shape
    bool IS_SKILL_COMBO = false;
    ATTRIBUTE("skill-combo", IS_SKILL_COMBO);

    // The live state of the battle, whose parts change the rows in place. Once they are loaded no list is none.
    Ref<L_TEMP_RAID_STATUS> cStatus;
    List<L_TEMP_AVATAR_SKILL> listAvatarSkill;
    List<L_TEMP_BATTLE_DAMAGED> listBattleDamage;  // a row for each hit on an enemy
    List<L_TEMP_BATTLE_SKILL> listBattleSkill;
    List<L_TEMP_BATTLE_SYMBOL> listBattleSymbol;
    List<L_TEMP_BONUS_SYMBOL> listBonusSymbol;
    List<L_TEMP_BONUS_VOLUME> listBonusVolume;
    List<L_TEMP_CAST_STATUS> listCastStatus;
    List<L_TEMP_DECK> listDeck;
    List<L_TEMP_ENEMY_DETAIL> listEnemy;
    List<L_TEMP_GET_ITEM> listGetItem;
    List<L_TEMP_SKILL> listSkill;
    List<L_USER_AVATAR> listUserAvatar;

    void wake() override;
    void start() override;
    void update() override;

    void setNextScene(ZT_GameMain::E_SCENE eScene);
    void gotoPage(int nPage) { changePage(E_PAGE(nPage)); }  // for templates and tours
    OPERATION(gotoPage);
    void giveUp(const Text& sReason);  // the raid can't be played: tells the player, and leaves
    Text getStatusHp_toString() const;
    void _onGetAssetBundleAPI(const Text&, const Ref<Bundle>&) {}  // scene and page wait for the whole queue instead

private:
    void _updateSetup();
    bool _loadLocalData();
    Ref<Object> _makePage(E_PAGE eKind) override;
    void _updateFadeOut();

    ZT_GameMain::E_SCENE eNextScene = ZT_GameMain::HOME;
    E_SUB_PHASE_SETUP eSubPhaseSetup = E_SUB_PHASE_SETUP::LOCAL_DATA;
};
