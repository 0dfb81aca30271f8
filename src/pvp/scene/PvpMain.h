#pragma once
#include "core/SceneBase.h"
#include "core/ScenePages.h"
#include "core/ZT_GameMain.h"
#include "data/records/Social.h"
#include "pvp/ZT_PvPDef.h"

class Bundle;

enum class E_PVP_PAGE { NONE, DEBUG_EDIT, CARD_BATTLE, RESULT, MAX };

/// The scene that shows a match which has been fought out already. It always plays from the stored tables, so a resumed match is
/// like a new one. See docs/matches.md.
class PvpMain : public SceneBase, public ScenePages<E_PVP_PAGE> {
    COMPONENT(PvpMain)
public:
    enum class E_PHASE { SETUP, CONFIGURE, FADE_IN, PAGE_DRAW, FADE_OUT, MAX };
    enum class E_SUB_PHASE_SETUP { LOCAL_DATA, ASSET_BUNDLE, RESOURCE, DECK_AREA, COMPLETE };

    E_PHASE ePhase = E_PHASE::SETUP;
    Ref<Object> goCanvasBg;

    // Once they are loaded no list is none. The status is the registry's.
    Ref<ListOf<L_TEMP_PVP_DECK>> listPvpDeck;
    Ref<ListOf<L_TEMP_PVP_USER>> listPvpUser;
    Ref<ListOf<L_TEMP_PVP_LOG>> listPvpLog;
    ZT_PvPDef::E_ISSUE_STATE eIssie = ZT_PvPDef::E_ISSUE_STATE::DRAW;  // known when the replay has ended

    void start() override;
    void update() override;

    void setNextScene(ZT_GameMain::E_SCENE eScene);
    void showBackground(std::string_view name);  // "live_background" or "ZT_SP_PvpBackground"
    /// The row of the opponents on offer against whom the match is played, if that is still known.
    Ref<L_TEMP_PVP_OPPENENT> opponent() const;
    void _onGetAssetBundleAPI(const Text&, const Ref<Bundle>&) {}  // the scene waits until the queue is idle instead

private:
    void _updateSetup();
    bool _loadLocalData();
    void _askForBundles();
    Ref<Object> _makePage(E_PAGE eKind) override;

    E_SUB_PHASE_SETUP eSubPhaseSetup = E_SUB_PHASE_SETUP::LOCAL_DATA;
    ZT_GameMain::E_SCENE eNextScene = ZT_GameMain::HOME;
};
