/*
 * Fills the match page and keeps its battle points up to date. _build appends the blocks from top
 * to bottom through _addScrollArea, where the height of the content so far is the position of the
 * next block. The figures come from the last status in the game data and from the locally stored
 * deck. After the build, _updateBpCount works the gauge out anew from the server's time on each
 * update of the page.
 */
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/Button.h"
#include "pvp/MatchLook.h"
#include "pvp/menu/BattlePoints.h"
#include "pvp/menu/PvPMenu.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/ZT_ImageLoader.h"
#include "ui/widgets/ZT_MouseEvent.h"

namespace {
constexpr char SCROLL_CONTENT[] = "Scroll View/Content";

void showDeckLeader(Object& goCard, int nDeckId) {
    // Slot 1 supplies the picture. An empty deck and a card id missing from the list end alike,
    // with the loader giving up before the card is read.
    const auto slot = ZT_LocalData::loadFirst<U_PVP_DECK>({{"DECK_ID", nDeckId}, {"DECK_ORDER", 1}});
    const auto card = slot ? gameData().listL_Card->find(&L_CARD::ID, slot->ID_CARD_ID) : nullptr;
    if (!card) return goCard.get<ZT_ImageLoader>()->giveUp();
    goCard.get<ZT_ImageLoader>()->setup_assetBundle(lower(card->ASSET_PATH + "_S"), card->ASSET_NAME);
    MatchLook::showAttribute(goCard, card->ATTRIBUTE_TYPE);
}

int64_t powerOfDeck(int nDeckId) {
    int64_t total = 0;
    // The cast on the first term carries the sum in 64 bits. Groups of 100, 50, 200 and 80, 40,
    // 150 come to 620; a deck without rows gives 0.
    for (auto& group : ZT_LocalData::loadData<U_PVP_DECK_STATUS>({{"DECK_ID", nDeckId}}))
        total += int64_t(group->ATT_TOTAL) + group->DEF_TOTAL + group->HP_TOTAL;
    return total;
}
}  // namespace

void PvPMenu::_build() {
    const Ref<Object> goContent = child(SCROLL_CONTENT);
    const auto block = [&](const char* sName) { return instantiate(Text("Graphics/Pvp/Prefab/") + sName, goContent); };
    _addScrollArea(GX_wxUtility::createImage("Title", goContent, MatchLook::sprite("title_img")), 0);
    // Has to be set before _setBpCount, which draws into it. From then on update refreshes the
    // gauge as well.
    goBpCount = _addScrollArea(block("PvpBpCount"), 0);
    _setBpCount();
    _setPvpStatus(*_addScrollArea(block("PvpStatus"), 8));
    for (int i = 0; auto& row : gameData().listL_TempPvpOppenent) {
        const Ref<Object> goItem = _addScrollArea(block("PvpListObj"), 0);
        // The index is the only link from an item back to its row: askToPlay reads it from the
        // name, so the list must keep this order.
        goItem->setName(toText(i++));
        _setOppenentData(*goItem, *row);
    }
}

Ref<Object> PvPMenu::_addScrollArea(const Ref<Object>& goPart, float fMargin) {
    const Ref<Object> goContent = child(SCROLL_CONTENT);
    const vec2 size = goPart->sizeDelta(), filled = goContent->sizeDelta(), top{0.5f, 1};
    // The part hangs from the top edge, below what is already there. With a content height of 300,
    // a part 120 high and a margin of 8, it goes to -300, the content grows to 428, and the next
    // part starts at -428.
    goPart->setRect({.anchorMin = top, .anchorMax = top, .pivot = top, .position{0, -filled.y}, .sizeDelta = size});
    goContent->setSizeDelta({filled.x, filled.y + size.y + fMargin});
    return goPart;
}

void PvPMenu::_setBpCount() {
    // A setting that can't be read counts as 0: no icons are made without a maximum, and nothing
    // is regained without a period.
    nBpMax = readInt(ZT_CommonSetting::Get("BP_MAX")).value_or(0);
    nBpHealSeconds = int64_t(readInt(ZT_CommonSetting::Get("BP_HEAL_MINUTE")).value_or(0)) * 60;
    MatchLook::dress(*goBpCount, "Count/Image", "bp_icon");
    // The names 0, 1, 2 and so on are the paths by which _updateBpCount finds the icons again, so
    // they are created here before its first call.
    for (int i = 0; i < nBpMax; ++i) GX_wxUtility::createImage(toText(i), goBpCount->child("Count"), MatchLook::sprite("bp_off"));
    _updateBpCount();
}

/// Every reply that tells their number also moves the time from which the next ones count.
void PvPMenu::_updateBpCount() {
    const L_TEMP_PVP_STATUS& status = *gameData().cL_TempPvpStatus;
    const DateTime now = ZT_Clock::getServerTime();
    // A time that can't be parsed is replaced by now, so nothing has elapsed and the stored count
    // stands.
    const double elapsed = (now - DateTime::parse(status.BP_HEAL_TIME).value_or(now)).totalSeconds();
    // With 2 stored, 5 at most, a period of 300 and 700 seconds gone, 2 are regained: count is 4
    // and left is 200, shown as 3 and 20.
    const auto [count, left] = BattlePoints::after(elapsed, status.BP_COUNT, nBpMax, nBpHealSeconds);
    for (int i = 0; i < nBpMax; ++i) MatchLook::dress(*goBpCount, "Count/" + toText(i), i < count ? "bp_on" : "bp_off");
    // left is 0 both when the gauge is full and when there is no period, and the time is hidden in
    // either case.
    goBpCount->child("Time")->setActive(left > 0);
    MatchLook::write(*goBpCount, "Time", format(ZT_PvPDef::MESS_HEAL_TIME, left / 60, left % 60));
}

void PvPMenu::_setPvpStatus(const Object& goBlock) {
    using namespace ZT_PvPDef;
    for (auto [path, sprite] : {std::pair{"Bg", "main_bg"}, {"DeckEdit", "btn_1"}, {"HowToPlay", "btn_2"}, {"Total/Label", "st_total"},
                                {"Win/Label", "st_win"}, {"Lose/Label", "st_lose"}, {"WinningStreak/Label", "st_winning"},
                                {"WinningStreakMax/Label", "st_win_maximum"}})
        MatchLook::dress(goBlock, path, sprite);
    for (const char* name : {"DeckEdit", "HowToPlay"}) {
        const Ref<Object> go = goBlock.child(name);
        // The button's event passes no object, so go is captured by value for onClick to read its
        // name.
        go->get<Button>()->onClick.add(bind(this, [this, go] { onClick(go); }));
    }
    const int nDeckId = ZT_GameMaster::getInstance().LastSelectedPvPDeckId;
    const L_TEMP_PVP_STATUS& status = *gameData().cL_TempPvpStatus;
    showDeckLeader(*goBlock.child("Card"), nDeckId);
    MatchLook::write(goBlock, "Total/Text", toText(powerOfDeck(nDeckId)));
    MatchLook::write(goBlock, "Win/Text", format(MESS_WIN_COUNT, status.WIN_COUNT));
    MatchLook::write(goBlock, "Lose/Text", format(MESS_LOSE_COUNT, status.LOSE_COUNT));
    MatchLook::write(goBlock, "WinningStreak/Text", format(MESS_WINNING_STREAK, status.WINNING_STREAK, status.WINNING_STREAK_MAX));
}

void PvPMenu::_setOppenentData(const Object& goItem, const L_TEMP_PVP_OPPENENT& row) {
    constexpr const char* STRENGTH_ICON[] = {"easy_icon", "normal_icon", "hard_icon"};
    const WinParams dicParam = MatchLook::paramsOf(row);
    MatchLook::showOpponent(goItem, dicParam);
    MatchLook::dress(goItem, "Reward/Label", "remuneration_icon");
    MatchLook::showReward(*goItem.child("Reward"), dicParam);
    // Strengths 1 to 3 map to the indexes 0 to 2, so 2 gives normal_icon. Values outside that
    // range hide the icon instead of reading past the array.
    const bool hasStrength = row.STRENGTH >= 1 && row.STRENGTH <= int(std::size(STRENGTH_ICON));
    goItem.child("Strength")->setActive(hasStrength);
    if (hasStrength) MatchLook::dress(goItem, "Strength", STRENGTH_ICON[row.STRENGTH - 1]);

    // The handlers take the parent of the tapped object as the item, so Background must stay
    // directly below goItem.
    const Ref<ZT_MouseEvent> taps = goItem.child("Background")->get<ZT_MouseEvent>();
    taps->onShortTap = bind(this, &PvPMenu::onClick);
    if (ZT_Master::isVersion({ZT_Master::E_VERSION::V_0_0_60})) taps->onLongTap = bind(this, &PvPMenu::onClick_long);
}
