// What the quest has earned, one thing after the other.

#include <algorithm>

#include "battle/ZT_BattleMaster.h"
#include "cards/rewards/RewardIcon.h"
#include "core/AudioMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Math.h"
#include "data/records/Avatar.h"
#include "data/records/Gains.h"
#include "data/records/Quests.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/input/Pointer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/object/Time.h"
#include "engine/ui/controls/ScrollView.h"
#include "quest/result/QuestResult.h"
#include "quest/result/ResultSounds.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/widgets/UiParts.h"
#include "ui/windows/ZT_IconConnect.h"

namespace {
constexpr int itemsInRow = 5, rowsInView = 2;

// The goal of the show. cUStatus holds what is on view, and its level is raised step by step until
// it meets this one.
const U_STATUS& statusAfterQuest() { return *ZT_GameMaster::getInstance().cUserEventQuestUStatus; }

// Only emitters that are active in the tree count, so the sparkle that is switched off for a
// common chest cannot keep it from finishing.
bool hasParticles(Object& tree) {
    bool isPlaying = false;
    tree.walk([&isPlaying](Object& go) {
        const ParticleSystem* particles = go.peek<ParticleSystem>();
        isPlaying |= particles && go.activeInTree() && particles->playing();
        return true;
    });
    return isPlaying;
}

/// What it tells of stands above the message, if the row names a picture.
void openServerDialog(const L_DIALOG& row, const ZT_WindowMng::OnButtonClick& onClick) {
    using namespace ZT_WindowMng;
    constexpr float pictureSize = 130, heightWithPicture = 480;
    const bool hasPicture = !row.ASSET_NAME.empty();
    WinParams params{{KEY_TITLE, row.TITLE}, {KEY_MESSAGE, row.DESCRIPTION}, {KEY_C_BTN, "ＯＫ"}, {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK}};
    // The text is set at the bottom of the taller window, which leaves the space above it to the
    // picture.
    if (hasPicture) params.set(KEY_MESSAGE_ALIGNMENT, toText(int(Align::lowerCenter)));
    const Ref<Object> window = getWindow(addCommonPrefab(CHANGE, "Win_SpDialog", params, ONE, {.center = onClick}, hasPicture ? heightWithPicture : 0));
    AudioMng::playSE(ResultSounds::news);
    // There may be no window to dress, so this is checked before its children are looked up. The
    // sound has been played in either case.
    if (!window || !hasPicture) return;
    const Ref<Object> picture = window->child("Image");
    picture->setActive(true);
    picture->setSize(vec2(pictureSize));
    RewardIcon::show(picture, row);
}
}  // namespace

// --- a chest, or the sum of an event's points ---

QuestResult::GetItem::GetItem(Object& grid, int index, const L_TEMP_RESULT_ITEM& row)
    : goItem(Object::make(format("item_{0}", index), &grid)), isRare(row.ITEM_RANK == ZT_QuestDef::E_ITEM_RANK::GOLD) {
    goItem->makeRect();
    goGetItem = instantiate("Graphics/Result/Prefab/ItemGet", goItem);
    goBubbleFlash = instantiate("Graphics/Result/Prefab/Effect_ItemGet", goItem);
    goBubbleFlash->child("Particle_Bubble/Particle_kira")->setActive(isRare);
    goGetItem->child("Shine")->setActive(false);
    UiParts::dress(goGetItem->child("Icon"), row.ICON_ASSET_NAME, lower(row.ICON_ASSET_PATH));
    RewardIcon::show(goGetItem->child("Item"), row);
    showContent(false);
}

void QuestResult::GetItem::showContent(bool isShown) {
    goGetItem->child("Icon")->setActive(!isShown);
    goGetItem->child("Item")->setActive(isShown);
    goGetItem->child("Shine")->setActive(isShown && isRare);
}

// Starts the clip of the closed chest and the clock. The content stays hidden until update() finds
// that ANIM_TIME has passed.
void QuestResult::GetItem::open() {
    goBubbleFlash->setActive(true);
    goGetItem->child("Icon")->get<ClipPlayer>()->play();
    fStartTime = Time::now();
    eState = OPENING;
}

// Leads from OPENING to SHOWN and on to FINISHED once the bubbles are gone. The end is tested
// first, so a chest that has just shown its content is not tested for it before the next call.
void QuestResult::GetItem::update() {
    if (eState == SHOWN && !hasParticles(*goBubbleFlash)) eState = FINISHED;
    if (eState != OPENING || ZT_Math::elapsed(fStartTime, ANIM_TIME) <= 1) return;
    showContent(true);
    AudioMng::playSE(isRare ? ResultSounds::rareChest : ResultSounds::chest);
    eState = SHOWN;
}

// --- the order of things ---

void QuestResult::setupItems() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const Ref<Object> grid = goQuestResult->child("DropItem/Item/Grid");
    // The index is the size before the insertion, so names run from item_0. In a grid that starts
    // empty, three chests are followed by seven NoItem cells to make ten. Without chests there is
    // no filling, and "Nothing" is shown instead.
    for (auto& row : master.cUserEventQuestResultItem) listGetItem.emplace_back(*grid, int(listGetItem.size()), *row);
    while (!listGetItem.empty() && grid->childCount() < itemsInRow * rowsInView) instantiate("Graphics/Result/Prefab/NoItem", grid);
    goQuestResult->child("DropItem/Nothing")->setActive(listGetItem.empty());
    // The show moves the list itself. Scrolling by hand is allowed at the end, in GET_CARD_MOVE,
    // if there are more than ten items.
    itemList()->vertical = false;
    // Each character is noted once, in the order of first appearance, however many of the avatars
    // belong to it.
    for (auto& avatar : master.listU_Avatar)
        if (std::ranges::count(listReleaseCharaId, avatar->CHARACTER_ID) == 0) listReleaseCharaId.push_back(avatar->CHARACTER_ID);
}

void QuestResult::_updateResult() {
    using enum E_SUB_RESULT_PHASE;
    // Nothing moves while one of these is open, not even the chests below. This is how the phases
    // that open a window wait for the player to close it.
    if (ZT_Navigation::isLoading() || ZT_TipsMng::isDraw() || ZT_WindowMng::isDrawWindow() || ZT_IconConnect::isDraw()) return;
    if (goLvUPTelop && goLvUPTelop->active() && !goLvUPTelop->child("Font")->get<ClipPlayer>()->playing()) goLvUPTelop->setActive(false);
    switch (eSubResultPhase) {
        case SETUP: startGauge(); break;
        case LV_UP: updateGauge(); break;
        case GET_CARD:
            if (scrollItems()) openNextItem();
            break;
        case GET_CARD_WAIT:
            // The list cannot be empty here, as endGauge() passes over the chests if there are
            // none.
            if (listGetItem.back().isFinished()) _checkReleaseChara();
            break;
        case RELEASE_CHARA: _checkReleaseChara(); break;
        // Both phases go on with the next server dialog. With no new area to tell of, this happens
        // on the following pass.
        case RELEASE_AREA:
        case SP_WINDOW: _checkSpWindow(); break;
        case GET_CARD_MOVE:
            if (!scrollItems()) break;
            itemList()->vertical = listGetItem.size() > itemsInRow * rowsInView;
            eSubResultPhase = RESULT_WAIT;
            break;
        default: break;
    }
    for (GetItem& item : listGetItem) item.update();
}

// --- experience ---

float QuestResult::expRatio(const U_STATUS& status) {
    const int span = status.END_EXP - status.BEGIN_EXP;
    // From 100 to 300, 150 points give 0.25. A span below one would divide by zero or turn the
    // sign, so it counts as an empty bar.
    return span < 1 ? 0 : std::clamp(float(status.EXP - status.BEGIN_EXP) / float(span), 0.f, 1.f);
}

void QuestResult::setGauge(float share) const {
    goQuestResult->child("QuestInfo/Info/PlayerStatus/EXP_Bar/Bar/GaugeBack/Gauge")->setScale({share, 1, 1});
}

/// One run for each level that is gained, and a last one to where the player stands now.
void QuestResult::startGauge() {
    // The first run starts where the bar stood before the quest, later ones at zero. From level 3
    // at 0.5 to level 5 at 0.2 the runs are 0.5 to 1, 0 to 1 and 0 to 0.2. The phase may change
    // only after this test.
    fExpStart = eSubResultPhase == E_SUB_RESULT_PHASE::SETUP ? expRatio(*cUStatus) : 0;
    fExpEnd = cUStatus->LV < statusAfterQuest().LV ? 1 : expRatio(statusAfterQuest());
    fMoveStartTime = Time::now();
    // A bar that does not grow makes no sound.
    if (fExpEnd > fExpStart) AudioMng::playSE(ResultSounds::gauge);
    eSubResultPhase = E_SUB_RESULT_PHASE::LV_UP;
}

void QuestResult::updateGauge() {
    const float share = std::min(ZT_Math::elapsed(fMoveStartTime, MOVE_TIME), 1.f);
    setGauge(std::lerp(fExpStart, fExpEnd, share));
    if (share < 1) return;
    if (cUStatus->LV >= statusAfterQuest().LV) return endGauge();
    // Raises the level in cUStatus, so it has to come before startGauge(), which takes the end of
    // the next run from it.
    showLevelUp(cUStatus->LV + 1);
    startGauge();
}

void QuestResult::skipGauge() {
    setGauge(expRatio(statusAfterQuest()));
    // scrollItems() measures from this time too. Set anew, it lets the first chest wait its full
    // turn after the skip.
    fMoveStartTime = Time::now();
    endGauge();
}

void QuestResult::endGauge() {
    _drawStatusValue();
    eSubResultPhase = listGetItem.empty() ? E_SUB_RESULT_PHASE::RELEASE_CHARA : E_SUB_RESULT_PHASE::GET_CARD;
}

// After a full show the levels are equal already. After a skip they may differ, and the last level
// is then shown in one step.
void QuestResult::_drawStatusValue() {
    if (cUStatus->LV != statusAfterQuest().LV) showLevelUp(statusAfterQuest().LV);
    goQuestResult->child("QuestInfo/Info/NextLv/Value")->setActive(true);
}

void QuestResult::showLevelUp(int level) {
    cUStatus->LV = level;
    write("QuestResult/QuestInfo/Info/PlayerStatus/EXP_Bar/Lv/Value", toText(level));
    goQuestResult->child("QuestInfo/Info/PlayerStatus/EXP_Bar/Lv")->get<ClipPlayer>()->play();
    ZT_BattleMaster::playM_BattleSound(ZT_QuestDef::E_BATTLE_SE::V_LV_UP, 0);
    AudioMng::playSE(ResultSounds::levelUp);
    if (!goLvUPTelop) return;
    goLvUPTelop->setActive(false);  // it begins anew for each level
    goLvUPTelop->setActive(true);
}

// --- all of them ---

Ref<ScrollView> QuestResult::itemList() const { return goQuestResult->child("DropItem/Item")->get<ScrollView>(); }

/// True once the list has arrived.
bool QuestResult::scrollItems() {
    // The position stops at a share of 1, while the result turns true only beyond it.
    const float share = ZT_Math::elapsed(fMoveStartTime, GET_ITEM_OPEN_TIME);
    const float end = fGetItemNormalizedPosYEnd;
    itemList()->setVerticalPosition(ZT_Math::getBezPoint(fGetItemNormalizedPosYStart, end, end, std::min(share, 1.f)));
    return share > 1;
}

void QuestResult::openNextItem() {
    // Rows are rounded up: 12 items give 16 / 5 = 3 rows.
    const int count = int(listGetItem.size()), rows = (count + itemsInRow - 1) / itemsInRow;
    if (nOpenGetItemCount >= count) {
        eSubResultPhase = E_SUB_RESULT_PHASE::GET_CARD_WAIT;
        return;
    }
    fGetItemNormalizedPosYStart = fGetItemNormalizedPosYEnd;
    // The first ten chests are in view without scrolling. After that the list moves on by a row at
    // the 11th, 16th and 21st chest and so on. With 23 items there are five rows, and each step is
    // a third of the way. Whoever gets here has at least eleven items and so three rows, which
    // keeps the divisor above zero.
    if (nOpenGetItemCount >= itemsInRow * rowsInView && nOpenGetItemCount % itemsInRow == 0)
        fGetItemNormalizedPosYEnd -= 1.f / float(rows - rowsInView);
    // Restarted even if the list stays where it is, as this time also spaces the chests.
    fMoveStartTime = Time::now();
    listGetItem[nOpenGetItemCount++].open();
}

void QuestResult::skipItems() {
    for (GetItem& item : listGetItem) item.skip();
    eSubResultPhase = E_SUB_RESULT_PHASE::RELEASE_CHARA;
}

// --- what is new ---

void QuestResult::_checkReleaseChara() {
    write("OkButton/Text", BUTTON_TEXT_OK);
    Pointer::ignoreRepeats();  // who skips the show has not seen yet what it ends with
    if (listReleaseCharaId.empty()) return _checkReleaseArea();
    // One character for each call. The phase set below brings _updateResult() back here when the
    // guidance is closed, until the list is empty and the new area has its turn.
    ZT_Navigation::drawNavigation("QuestResult", toText(listReleaseCharaId.front()));
    listReleaseCharaId.erase(listReleaseCharaId.begin());
    eSubResultPhase = E_SUB_RESULT_PHASE::RELEASE_CHARA;
}

void QuestResult::_checkReleaseArea() {
    // Set before the early return, as otherwise the show would stay with the characters if no area
    // is new.
    eSubResultPhase = E_SUB_RESULT_PHASE::RELEASE_AREA;
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const Ref<U_QUEST> reached = master.cUserEventQuestUQuest;
    // Coming from area 3, reaching area 4 is told and staying in 3 is not.
    if (!reached || reached->AREA_ID <= master.nBeforeQuestAreaId) return;
    AudioMng::playSE(ResultSounds::news);
    ZT_WindowMng::tell("Win_ReBattleRetire", "", ZT_CommonText::Get("Message_New_QuestArea"),
                       bind(this, &QuestResult::_onWindowClick), "Close");
}

void QuestResult::_checkSpWindow() {
    const auto& dialogs = ZT_GameMaster::getInstance().cClearUserLDialog;
    if (!dialogs || dialogs->empty()) {
        // With the last dialog gone, the list travels from wherever it stands to 1.
        fGetItemNormalizedPosYStart = itemList()->verticalPosition();
        fGetItemNormalizedPosYEnd = 1;
        fMoveStartTime = Time::now();
        eSubResultPhase = E_SUB_RESULT_PHASE::GET_CARD_MOVE;
        return;
    }
    openServerDialog(*dialogs->front(), bind(this, &QuestResult::_onWindowClick));
    // Removed only after it was used, since the window is filled through a reference to this row.
    // The shared list shrinks by one for each dialog, which ends the round.
    dialogs->erase(dialogs->begin());
    eSubResultPhase = E_SUB_RESULT_PHASE::SP_WINDOW;
}
