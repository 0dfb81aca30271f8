/*
 * Raises a character's bonuses and rank and shows what that brings. Once the bundles and master
 * data have been waited for, Init sets up the page, and OnEndSnap refreshes rank, totals and
 * buttons for the character in view. A press puts the chosen kinds into the blackboard's listType,
 * the confirmation window shows the totals before and after, and its answer sends the request.
 * OnResult plays the effects and reloads the page. OnTapping blocks further presses while the
 * window is open, and isRankUp keeps a second request from going out before the reload.
 */
#include "avatar/characters/AvatarCharacterRankup.h"

#include "avatar/requests/AvatarRequests.h"
#include "cards/CardScreens.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/PageView.h"
#include "home/HomePages.h"
#include "home/ZT_HomeBg.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "ui/widgets/UiParts.h"
#include "ui/widgets/ZT_Number.h"

REGISTER(AvatarCharacterRankup)

namespace {
// Both ends belong to the range: getMaterialList takes item 400 as well as item 499.
constexpr int firstRankMaterial = 400, lastRankMaterial = 499;
constexpr int rankMaterialLacks = 301;  // the server's code
constexpr float rankEffectTime = 1, flyTextTime = 0.5f;
constexpr char rankDigitsBundle[] = "boxgacha_menu";
}  // namespace

void AvatarCharacterRankup::onPageStart() {
    openScrollView(0.5f);
    scrollView->nextButton = child("Right");
    scrollView->previousButton = child("Left");
    if (Ref<Object> stand = home().background().child("Stand")) stand->setPosition({0, -200, 0});
    connect(_updateConnecting());
}

/// The page can do without its effects, if they are not to be had.
Routine AvatarCharacterRankup::_updateConnecting() {
    // The rank's digits are drawn from the second bundle, so Init, which sets up that number, has
    // to come after this wait.
    const std::vector<Text> bundles{sCharacterAssetName, rankDigitsBundle};
    co_await ZT_ApiAssetMng::arrival(this, bundles);
    co_await ZT_ApiMng::answer<GetMasterAvatarCharacterRankUpAPI>(this);
    Init();
}

// Runs at the start and again on each Reload. It writes no totals itself: they come from
// changeRankUpStatus, which OnEndSnap calls.
void AvatarCharacterRankup::Init() {
    loadModels();
    write("NavigationBar/Text", ZT_CommonText::Get("AvatarRankUpMenuTitle"));
    if (!isReload) dressIconsAndArrows();
    dress({{"RankUpStatus", "skill_bg"}, {"Rank", "RANK_bg"}, {"Backdrop/Podium", "Costume_ChangeOfClothes_Stand"}});
    for (auto& kind : RankKinds::all) UiParts::dress(child(format("RankUpStatus/{0}/Icon", kind.row)), format("Icon_{0}_s", kind.bonus));
    child("Rank/Num")->get<ZT_Number>()->setup_assetBundle("number_on", "ZT_SP_BoxGacha", rankDigitsBundle);
    // Pages count from 0 and characters from 1, so character 3 is on page 2.
    scrollView->goTo(nCharacterId - 1);
    avatarController->avatarView(true);
}

void AvatarCharacterRankup::Reload() {
    home().UpdateUserStatus();
    // Init reads this flag to leave the icons and arrows as they are, so it has to be set before
    // the call and cleared after it.
    isReload = true;
    Init();
    isRankUp = isReload = OnTapping = false;
}

void AvatarCharacterRankup::hideParts() {
    resetEffectObjectList();
    CharacterRowPage::hideParts();
}

// --- what she has ---

Ref<AvatarCharacterRankup::RankRow> AvatarCharacterRankup::GetUserAvatarCharacterRank(const ListOf<M_AVATAR_CHARACTER_RANK_UP_EFFECT>& effects,
                                                                                     const RankRow& row) {
    auto totals = make<RankRow>();
    // Ranks below the row's count in full; the row's own rank counts only for a kind whose column
    // is 1. With effects of 2, 3 and 4 for ranks 1 to 3 and a row of rank 3, a raised kind gives 2
    // + 3 + 4 = 9 and one not yet raised gives 5. A rank without an effect row adds nothing.
    for (auto& kind : RankKinds::all) {
        int present = 0;
        for (auto& effect : effects) {
            if (effect->RANK < row.RANK) totals.get()->*kind.column += effect.get()->*kind.column;
            if (effect->RANK == row.RANK) present = effect.get()->*kind.column;
        }
        if (row.*kind.column == 1) totals.get()->*kind.column += present;
    }
    return totals;
}

Ref<AvatarCharacterRankup::RankRow> AvatarCharacterRankup::totalsOf(const RankRow& row) const {
    const auto effects = ZT_LocalData::loadOrEmpty<M_AVATAR_CHARACTER_RANK_UP_EFFECT>({{"CHARACTER_ID", nCharacterId}});
    return GetUserAvatarCharacterRank(*effects, row);
}

// Only the rank and the five bonus columns are copied, so the other fields of the result keep
// their defaults. As it is a copy, getRankUpStatus can alter it without touching the stored rows.
Ref<AvatarCharacterRankup::RankRow> AvatarCharacterRankup::presentRow(const Ref<ListOf<RankRow>>& rows) const {
    auto present = make<RankRow>();
    for (auto& row : rows) {
        // Rows below rank 1 are passed over, and so are those below the best found so far. Ranks
        // 1, 3, 2 end with 3; of two equal ranks the later row wins.
        if (row->CHARACTER_ID != nCharacterId || row->RANK < std::max(present->RANK, 1)) continue;
        present->RANK = row->RANK;
        for (auto& kind : RankKinds::all) present.get()->*kind.column = row.get()->*kind.column;
    }
    return present;
}

Ref<AvatarCharacterRankup::RankRow> AvatarCharacterRankup::getRankUpStatus(bool isAfter) const {
    const Ref<RankRow> row = presentRow(ZT_LocalData::loadOrEmpty<RankRow>());
    if (!isAfter) return totalsOf(*row);
    // The chosen kinds are marked as if already raised. A number that names none of the five kinds
    // is skipped.
    for (int number : ZT_GameMaster::getInstance().listType)
        if (const RankKinds::Kind* kind = RankKinds::find(number)) row.get()->*kind->column = 1;
    // Without a row of her own she is at rank 0, which matches no effect of rank 1. Lifted to 1,
    // her first raise shows up in the totals.
    row->RANK = std::max(row->RANK, 1);
    return totalsOf(*row);
}

CharacterRank::Materials AvatarCharacterRankup::getMaterialList() {
    CharacterRank::Materials materials;
    for (auto& item : ZT_LocalData::loadData<L_ITEM_LIST>())
        if (item->ITEM_ID >= firstRankMaterial && item->ITEM_ID <= lastRankMaterial) materials.set(item->ITEM_ID, item);
    return materials;
}

void AvatarCharacterRankup::changeRankUpStatus() {
    const Ref<RankRow> row = presentRow(gameData().listL_UserAvatarCharacterRankUp);
    // A character without a row counts as rank 1 for the display and the buttons. This must
    // precede showRank and showButtons, which both read nRank.
    ZT_GameMaster::getInstance().nRank = nRank = std::max(row->RANK, 1);
    showRank(*row);
    showButtons();
}

void AvatarCharacterRankup::showRank(const RankRow& row) {
    const Ref<RankRow> totals = totalsOf(row);
    for (auto& kind : RankKinds::all) write(format("RankUpStatus/{0}/Text", kind.row), format("{0} %", totals.get()->*kind.column));
    child("Rank/Num")->get<ZT_Number>()->setNum(nRank);
}

// Sorts the five kinds into done, ready and lacking, and derives from them what the large button
// does. The ready kinds are kept in the blackboard's rankUpType, which OnRankUpButton sends when
// the button only powers up.
void AvatarCharacterRankup::showButtons() {
    using enum CharacterRank::State;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const CharacterRank rank(nCharacterId, nRank);
    const CharacterRank::Materials materials = getMaterialList();
    bool isAnyLacking = false;
    master.rankUpType.clear();
    for (auto& kind : RankKinds::all) {
        const CharacterRank::State state = rank.stateOf(kind, materials);
        UiParts::dress(child(kind.bonus), format("Status_{0}_{1}", state == done ? "max" : state == ready ? "plus" : "grey", kind.bonus));
        // A lacking kind turns grey but can still be pressed; only a finished one is blocked.
        setPressable(kind.bonus, state != done);
        if (state == ready) master.rankUpType.push_back(kind.number);
        isAnyLacking |= state == lacking;
    }
    const bool isAnyReady = !master.rankUpType.empty();
    // One lacking kind rules out the whole rank. Three done, one ready and one lacking give
    // POWER_UP; all five done give RANK_UP if there is a next rank, and NOTHING if not. At the
    // last rank, kinds that are still ready with none lacking also give RANK_UP.
    master.nRankUpType = !isAnyLacking && (rank.hasNext() || isAnyReady) ? RANK_UP : isAnyReady ? POWER_UP : NOTHING;
    // Indexed by nRankUpType, so the order must follow E_EXEC: NOTHING, POWER_UP, RANK_UP.
    constexpr const char* sprites[] = {"btn_powerup_gray", "btn_powerup", "btn_rankup"};
    SetExecButton(master.nRankUpType != NOTHING, UiParts::sprite(sprites[master.nRankUpType]));
}

// A null sprite leaves the present picture in place.
void AvatarCharacterRankup::SetExecButton(bool isView, const Ref<Sprite>& sprite) {
    setPressable("ButtonExecRankUp", isView);
    if (sprite) child("ButtonExecRankUp")->get<Image>()->setSprite(sprite);
}

// --- the character in view ---

void AvatarCharacterRankup::OnEndSnap(int screen) {
    CharacterRowPage::OnEndSnap(screen);
    changeRankUpStatus();
}

void AvatarCharacterRankup::OnButtonCharacterIconClick(int characterId) {
    if (OnTapping) return;
    home().playSe_Button(true);
    // Running effects belong to the last raise and are cleared even if the tap is on the character
    // already in view.
    resetEffectObjectList();
    if (characterId != nCharacterId) scrollView->goTo(characterId - 1);
}

void AvatarCharacterRankup::flick(bool toRight) {
    home().playSe_Button(true);
    resetEffectObjectList();
    toRight ? scrollView->next() : scrollView->previous();
}

// --- raising ---

void AvatarCharacterRankup::OnRankUpButton(int kind) {
    // While the view glides the buttons are still those of the one before, and the answer would be for the next.
    if (OnTapping || scrollView->page() + 1 != nCharacterId) return;
    // Stays set while the confirmation is open; onWindowClick or Reload releases it.
    OnTapping = true;
    home().playSe_Button(true);
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const bool isWholeRank = kind == 0 && master.nRankUpType == RANK_UP;
    // For a whole rank all five kinds are listed at first, so that the window and the totals after
    // the raise cover each of them. Otherwise the large button takes the ready kinds, and a small
    // one just its own.
    if (isWholeRank)
        master.listType = {1, 2, 3, 4, 5};
    else if (kind != RankKinds::rankUp)
        master.listType = kind == 0 ? master.rankUpType : std::vector{kind};
    openConfirmation();
    if (isWholeRank) master.listType = {RankKinds::rankUp};  // the window has read its price by now
}

void AvatarCharacterRankup::openConfirmation() {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Both totals are left for the window to read. The second depends on listType, which must
    // therefore be filled before this method is called.
    master.lBeforeRankUp = getRankUpStatus(false);
    master.lAfterRankUp = getRankUpStatus(true);
    master.nRank = nRank;
    // Grouped by thousands: 12500 becomes "12,500".
    const Text gold = format("{0:#,0}", ZT_User::Status()->GOLD);
    const WinParams params{{KEY_TITLE, Get("AvatarRankUpConfirmTitle")},
                           {"BeforeGp", gold},
                           {"AfterGp", gold},
                           {"GetText", Get("AvatarRankUpConfirmGetText")},
                           {"UseItem", Get("AvatarRankUpConfirmUseItem")},
                           {"NotEnough", Get("AvatarRankUpConfirmNotEnough")},
                           {KEY_R_BTN, Get("Yes")},
                           {KEY_L_BTN, Get("No")},
                           {KEY_C_BTN, Get("OK")}};
    addLoadPrefab(CHANGE, "Win_CharacterRankUpConfirm", COMMON_PREFAB_PATH, params, windowButtons());
}

void AvatarCharacterRankup::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eType) {
    // The object can be null, so the name falls back to an empty text that matches none of the
    // windows.
    const Text name = go ? go->name() : Text();
    if (name == "Message_NoSelectCard" || name == "RankUpError") ZT_WindowMng::closeWindow(0);
    if (name == "RankUpResult") {
        ZT_WindowMng::closeWindow(0);
        Reload();
    }
    if (name == "Win_CharacterRankUpConfirm") {
        ZT_WindowMng::closeWindow(0);
        if (eType == ZT_WindowMng::ONE) SetAvatarCharacterRankUpApi();
    }
    if (!go || name == "Win_CharacterRankUpConfirm") OnTapping = false;  // without an object that window has closed itself
}

void AvatarCharacterRankup::SetAvatarCharacterRankUpApi() {
    // Lets one request through at a time; Reload clears the flag.
    if (std::exchange(isRankUp, true)) return;
    resetEffectObjectList();
    const auto onAnswer = bind(this, &AvatarCharacterRankup::_onSetAvatarCharacterRankUpApi);
    ZT_ApiMng::send("SetAvatarCharacterRankUpAPI", make<SetUserAvatarCharacterRankUpAPI>(nCharacterId, ZT_GameMaster::getInstance().listType, onAnswer));
}

void AvatarCharacterRankup::_onSetAvatarCharacterRankUpApi(bool bConnect) {
    if (bConnect) OnResult();
}

void AvatarCharacterRankup::OnResult() {
    using ZT_CommonText::Get;
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Here the page isn't reloaded at once, but when the player closes this window: onWindowClick
    // knows it by the name "RankUpResult".
    if (master.nCharaCode == rankMaterialLacks)
        return ZT_WindowMng::tell("RankUpResult", Get("Avatar_RankUp") + Get("Error"), Get("AvatarRankUpErrCodeNonMaterial"),
                                  bind(this, &AvatarCharacterRankup::onWindowClick), "OK", false);
    float delay = 0;
    // The ranks are compared before Reload, since changeRankUpStatus writes nRank anew.
    if (master.nRankUpFlag == 1 && master.nRank != master.nNextRank) {
        showEffect(sCharacterRankUpAssetName, rankEffectTime, {{"Min", toText(master.nRank)}, {"Max", toText(master.nNextRank)}});
        delay = rankEffectTime;
    }
    for (auto& kind : RankKinds::all)
        if (master.*kind.gained > 0) flyTexts.push_back(createFlyText(kind.number, delay += flyTextTime));
    ZT_Sound::loadPlayCharaSE("vo_costume_change");
    avatarController->rankupAvatarAnimation(nCharacterId);
    Reload();
}

// --- effects ---

Routine AvatarCharacterRankup::createFlyText(int kind, float delay) {
    // The gain is read from the blackboard after the wait, not when the routine starts. The kind
    // must be one of the five, as the result of find is used without a check.
    co_await seconds(delay);
    const RankKinds::Kind& raised = *RankKinds::find(kind);
    showEffect(sCharacterPowerUpAssetName, flyTextTime, {{"Text", format("{0}{1}%", raised.label, ZT_GameMaster::getInstance().*raised.gained)}});
}

void AvatarCharacterRankup::showEffect(const char* name, float lifetime, std::initializer_list<std::pair<const char*, Text>> texts) {
    const Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(sCharacterAssetName);
    const Ref<Template> stored = bundle ? bundle->load<Template>(format("{0}.prefab", name)) : nullptr;
    // Without the bundle or the template the effect is simply left out, and the raise goes on as
    // usual.
    if (!stored) return;
    const Ref<Object> effect = EffectObjList.emplace_back(stored->instantiate(home().goCanvasUI));
    effect->setScale(1);
    effect->setPosition(EffectPosition);
    for (auto& [label, text] : texts) CardScreens::setLabelText(effect->child(Text("Font/") + label), text);
    // The object goes after its lifetime, but its entry stays in EffectObjList until
    // resetEffectObjectList empties the list.
    effect->destroy(lifetime);
}

void AvatarCharacterRankup::resetEffectObjectList() {
    // Waiting texts are stopped before the effects are destroyed, so that none of them adds a new
    // effect afterwards.
    for (Routine& routine : std::exchange(flyTexts, {})) routine.stop();
    for (auto& effect : std::exchange(EffectObjList, {}))
        if (effect) effect->destroy();
}

// --- elsewhere ---

void AvatarCharacterRankup::AvatarRankUpInfoButtonClick() {
    using namespace ZT_WindowMng;
    // While a window is open the help page isn't put on top of it.
    if (isDrawWindow()) return;
    addLoadPrefab(CHANGE, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", ZT_CommonText::Get("AvatarRankUpUrl", ZT_Config::getInstance().sWebUrl + "/")}});
}

void AvatarCharacterRankup::OnBackButtonClick() {
    // Only the first press counts, so the page change is asked for once.
    if (std::exchange(isBackButton, true)) return;
    home().playSe_Button(true);
    home().changePage(Home::AVATAR_MENU);
}

void AvatarCharacterRankup::SetEnd(bool) {
    // An empty Type means there is no object to bring back; otherwise the one of that name returns
    // to the origin before this page destroys itself.
    if (Ref<Object> former = Type.empty() ? nullptr : Object::find(Type)) former->setPosition(vec3(0));
    object().destroy();
}
