/*
 * Draws every kind of login sheet in one window class and reports its close to Home. setParam
 * settles the kind from a flag, and the kind decides the bundle, the texts and the records that
 * fill the cells. _draw waits for the bundle, fills the sheet and stamps today's cell; sheets for
 * beginners and for those who return leave the stamp to the player's presses. CloseDialog moves
 * through the phases, and at the last one tells Home first and then closes the window.
 */
#include "home/login/LoginBonusDialog.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/Gains.h"
#include "engine/base/Format.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/Home.h"
#include "home/login/LoginBonusDialog_PartsComponent.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/widgets/UiParts.h"

REGISTER(LoginBonusDialog)

namespace {
// The values are compared with GET_STATUS of the records, so their order and numbers must stay.
enum GetStatus { notYet, earlier, today };
constexpr int MaxLoginBonus = 30;

void showOn(const Ref<Object>& label, const Text& text) {
    if (label) label->get<Label>()->setText(text);
}

// Fills the kind's template once per item and joins the pieces: two items with " , " between them
// give one line, and no items give an empty text.
template <class Item>
Text rewardText(const Text& kind, std::string_view between) {
    std::vector<Text> pieces;
    for (auto& item : ZT_LocalData::loadData<Item>())
        pieces.push_back(ZT_CommonText::Get("Dialog_Message_" + kind + "_OutputTemplate", item->ITEM_NAME, item->ITEM_COUNT));
    return join(pieces, between);
}
}  // namespace

/// What the sheets of beginners and of those who return differ in.
struct LoginBonusDialog::Course {
    Text name;  // in the ids of its texts
    int loginCount;
    Text background, today, tomorrow, rewards, nextRewards;
};

// Anything but rookie gets the values for those who return, so this is only to be called for these
// two kinds, as drawCourse and drawTomorrow do.
LoginBonusDialog::Course LoginBonusDialog::course() const {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    if (eKind == rookie)
        return {"RookieBonus", master.nRookieBonusLoginCount, master.sRookieBonusBackground, master.sRookieBonusBackgroundToday,
                master.sRookieBonusBackgroundTomorrow, rewardText<L_ROOKIE_LOGIN_BONUS_ITEM_INFO>("RookieBonus", " , "),
                rewardText<L_ROOKIE_LOGIN_BONUS_ITEM_INFO_NEXT>("RookieBonus", " / ")};
    return {"ComebackBonus", master.nComebackBonusLoginCount, master.sComebackBonusBackground, master.sComebackBonusBackgroundToday,
            master.sComebackBonusBackgroundTomorrow, rewardText<L_COMEBACK_LOGIN_BONUS_ITEM_INFO>("ComebackBonus", " , "),
            rewardText<L_COMEBACK_LOGIN_BONUS_ITEM_INFO_NEXT>("ComebackBonus", " / ")};
}

void LoginBonusDialog::setParam(const WinParams& dicParam) {
    constexpr const char* flags[] = {"LoginBonusFlag", "7daysBonusFlag", "RookieBonusFlag", "ComebackBonusFlag", "PaymentLoginBonusFlag"};
    // The place of the first flag that is true becomes the kind, so the names must stand in the
    // order of Kind's values. "RookieBonusFlag" gives 2; with no flag set the search ends at 5,
    // one past the last name.
    eKind = Kind(std::ranges::find_if(flags, [&](const char* flag) { return readBool(dicParam.get(flag)).value_or(false); }) - flags);
}

const char* LoginBonusDialog::bundle() const {
    return eKind == rookie ? "rookie_bonus" : eKind == comeback ? "comeback_bonus" : eKind == pass ? "payment_login_bonus" : "uiparts02";
}

void LoginBonusDialog::dress(const Ref<Object>& picture, const Text& name) {
    // Without a picture, a name or a sprite everything stays as it was, so an empty name from the
    // server keeps the picture already there.
    const Ref<Sprite> sprite = picture && !name.empty() ? UiParts::sprite(name, bundle()) : nullptr;
    if (!sprite) return;
    picture->get<Image>()->setSprite(sprite);
    picture->get<Image>()->setAlpha(1);
}

Routine LoginBonusDialog::_draw() {
    const std::vector<Text> bundles{bundle()};
    // Sprites are looked up in the bundle below, so it has to be there first. Until then the phase
    // stays SETUP and presses do nothing.
    co_await ZT_ApiAssetMng::arrival(this, bundles);
    UiParts::dress(OKButton, "_UI_Dialog_Button_No");
    if (const Ref<Object> avatar = Object::find("QuestUserAvatar")) avatar->setActive(false);
    showOn(TitleLabel, ZT_CommonText::Get("Dialog_Title_LoginBonus", ZT_GameMaster::getInstance().nLoginBonusLoginMonth));
    ePhase = ANIM;
    switch (eKind) {
        case monthly: drawMonthly(); break;
        case sevenDays: drawSevenDays(); break;
        case rookie:
        // Leaves before the stamps: these sheets first show today's bonus, and CloseDialog sets
        // the stamp at a later press.
        case comeback: co_return drawCourse();
        case pass: drawPass(); break;
        case noKind: break;
    }
    // Both are filled by SetBonusIcons, and only for a cell whose status is today; otherwise
    // nothing is stamped.
    for (auto& cell : {todayBonus, monthBonus})
        if (cell) cell->PushStamp();
}

// Rows and cells are paired by their order. Rows beyond the last cell are dropped, and cells
// without a row are left as they are. The member pointer says which field holds the number to
// show.
template <class Row>
void LoginBonusDialog::fillCells(int32_t Row::*count) {
    const auto cells = BonusSheet->getBelow<LoginBonusDialog_PartsComponent>(true);
    size_t place = 0;
    for (auto& row : ZT_LocalData::loadData<Row>())
        if (place < cells.size()) SetBonusIcons(cells[place++], row.get()->*count, {}, row->GET_STATUS, false);
}

void LoginBonusDialog::SetBonusIcons(const Ref<LoginBonusDialog_PartsComponent>& cell, int bonusCount, const Ref<Sprite>& iconSprite,
                                     int getStatus, bool bMonthBonus) {
    // On the pass a status outside 0 to 2 leaves the cell untouched; the other sheets show it all
    // the same.
    if (!cell || (eKind == pass && (getStatus < notYet || getStatus > today))) return;
    cell->object().setActive(true);
    cell->setBonusCount(bonusCount);
    cell->setBonusIcon(iconSprite);
    // The month's cell is kept apart on the week's sheet, so that it does not replace today's and
    // both can be stamped.
    if (getStatus == today) (bMonthBonus && eKind == sevenDays ? monthBonus : todayBonus) = cell;
    // Days to come bear no stamp, except on the pass, which has a picture of its own for them.
    if (eKind != pass && getStatus == notYet) return;
    const char* stamp = eKind != pass ? "LoginBonus_Stamp" : getStatus == notYet ? "Zantrapass_Stamp_off" : "Zantrapass_Stamp_on";
    cell->setBonusStamp(UiParts::sprite(stamp, bundle()), getStatus == today);
}

void LoginBonusDialog::drawMonthly() {
    dress(BackGroundSprite, ZT_GameMaster::getInstance().sLoginBonusBackground);
    showOn(OKButton->child("Text"), ZT_CommonText::Get("OkButtonText"));
    fillCells<L_LOGIN_BONUS>(&L_LOGIN_BONUS::LOGIN_COUNT);
    showOn(TodayMessageLabel, ZT_CommonText::Get("Dialog_Message_LoginBonus", "\n" + rewardText<L_LOGIN_BONUS_ITEM_INFO>("LoginBonus", " , ")));
}

void LoginBonusDialog::drawSevenDays() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    dress(BackGroundSprite, "background");
    dress(child("7daysBonus/Title"), "login_title");
    dress(child("7daysBonus/BonusSheet"), "login_sheet_bg");
    dress(child("7daysBonus/BonusSheet/BG"), master.sLoginBonus7DaysBackground);
    showOn(OKButton->child("Text"), ZT_CommonText::Get("LoginBonus7Days_OkButtonText"));
    setText("7daysBonus/Attention/Text", ZT_CommonText::Get("Message_LoginBonus7Days_Attention"));
    fillCells<L_LOGIN_BONUS_7DAYS>(&L_LOGIN_BONUS_7DAYS::LOGIN_COUNT);
    // Without a reward for the month, the week's sheet and the button are moved and the month's
    // part is hidden.
    if (!master.sLoginMonthTotalRewardName.empty()) return drawMonthTotal();
    child("7daysBonus")->setAnchoredPosition({0, 85});
    OKButton->setAnchoredPosition({0, 300});
    child("MonthTotalBonus")->setActive(false);
}

void LoginBonusDialog::drawMonthTotal() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const int days = master.nLoginMonthTotalRewardDays;
    dress(child("MonthTotalBonus/Title"), "sheet_bonus_title");
    dress(child("MonthTotalBonus/BonusDetail"), "login_sheet_bg");
    auto tell = [this](const Text& line, const Text& text) { setText("MonthTotalBonus/BonusDetail/" + line + "/Text", text); };
    tell("BonusComboText", ZT_CommonText::Get("LoginBonus7Days_LoginComboText", master.nLoginComboCount));
    tell("BonusMonthTotalText", ZT_CommonText::Get("LoginBonus7Days_LoginMonthTotalText", master.nLoginMonthTotalCount, days));
    tell("BonusDetailText", ZT_CommonText::Get("Message_LoginBonus7Days_MonthBonus", days, master.sLoginMonthTotalRewardName));

    const Ref<Object> cell = child("MonthTotalBonus/BonusSheet/LoginBonus_ItemParts");
    // This picture comes from the reward's own bundle, which Home's chain fetched in the step
    // before; _draw does not wait for it.
    const Ref<Sprite> icon = UiParts::sprite(lower(master.sLoginMonthTotalRewardAssetName), lower(master.sLoginMonthTotalRewardAssetPath));
    const auto row = ZT_LocalData::loadFirst<L_LOGIN_BONUS>();
    // Without a record the cell shows the number of days that are needed, and notYet keeps it
    // unstamped.
    SetBonusIcons(cell->get<LoginBonusDialog_PartsComponent>(), row ? row->LOGIN_COUNT : days, icon, row ? row->GET_STATUS : notYet, true);
    // A negative number means that there is no attribute to show.
    if (const int attribute = master.nLoginMonthTotalRewardCardAttributeType; attribute >= 0)
        ZT_Master::createAttributeIcon(attribute, "m", *cell->child("BonusIcon"), Align::upperLeft, {0, 0}, 40);
}

void LoginBonusDialog::drawCourse() {
    const Course sheet = course();
    dress(child("BG"), sheet.background);
    dress(BackGroundSprite, sheet.today);
    dress(child("BonusDetail/RurovoImg/Image"), "Zurerer_Happy");
    showOn(OKButton->child("Text"), ZT_CommonText::Get(sheet.name + "_NextButtonText"));
    showOn(TodayMessageLabel, ZT_CommonText::Get("Dialog_Title_" + sheet.name + "_Today", sheet.loginCount, sheet.rewards));
    setText("Attention/Text", ZT_CommonText::Get("Dialog_Title_" + sheet.name + "_Attention"));
    setText("BonusDetail/BonusTitle/Text", "今回のボーナスは…");
    setText("BonusDetail/BonusMessage/Text", sheet.rewards);
    eKind == rookie ? fillCells<L_ROOKIE_BONUS>(&L_ROOKIE_BONUS::BONUS_COUNT) : fillCells<L_COMEBACK_BONUS>(&L_COMEBACK_BONUS::BONUS_COUNT);
    // Replaces the ANIM set by _draw, so that the presses lead through the phases one by one.
    ePhase = TODAY;
}

void LoginBonusDialog::drawTomorrow() {
    const Course sheet = course();
    dress(child("BonusDetail/RurovoImg/Image"), "Zurerer_Fan");
    // No picture for tomorrow marks the last day: the text says so, and today's background and
    // rewards stay.
    if (sheet.tomorrow.empty()) {
        showOn(TodayMessageLabel, ZT_CommonText::Get("Dialog_Title_" + sheet.name + "_Lastday"));
    } else {
        dress(BackGroundSprite, sheet.tomorrow);
        showOn(TodayMessageLabel, ZT_CommonText::Get("Dialog_Title_RookieBonus_Tomorrow", sheet.nextRewards));
        setText("BonusDetail/BonusTitle/Text", "次回のボーナスは…");
        setText("BonusDetail/BonusMessage/Text", sheet.nextRewards);
    }
    child("Attention/Text")->setActive(false);
    child("MessageToday")->setAnchoredPosition({-82, 228});
    child("MessageToday")->setSize({400, 120});
    showOn(OKButton->child("Text"), ZT_CommonText::Get(sheet.name + "_OkButtonText"));
    Pointer::ignoreRepeats();
}

void LoginBonusDialog::drawPass() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    dress(child("BG"), "background");
    dress(BackGroundSprite, master.sPaymentLoginBonusBackground);
    showOn(OKButton->child("Text"), ZT_CommonText::Get("PaymentLoginBonus_OkButtonText"));
    fillCells<L_PAYMENT_LOGIN_BONUS>(&L_PAYMENT_LOGIN_BONUS::BONUS_COUNT);
    // At a count of 30 the text for the last day appears, at 29 still the usual one. Both are
    // given the same list of rewards.
    const bool isLast = master.nPaymentLoginBonusLoginCount == MaxLoginBonus;
    showOn(TodayMessageLabel, ZT_CommonText::Get(isLast ? "Dialog_Title_PaymentLoginBonus_Lastday" : "Dialog_Title_PaymentLoginBonus_Today",
                                                rewardText<L_PAYMENT_LOGIN_BONUS_ITEM_INFO>("PaymentLoginBonus", " , ")));
}

void LoginBonusDialog::CloseDialog() {
    // Presses are ignored while the sheet is still loading, when another window is in front, and
    // after END, so Home is told only once.
    if (!isInFront() || ePhase == SETUP || ePhase == END) return;
    ZT_Sound::playClick();
    // _draw hid the avatar, and a hidden object needs this kind of search.
    if (const Ref<Object> avatar = Object::findEvenHidden("3DWorld_Costume/QuestUserAvatar")) avatar->setActive(true);
    // Beginners and those who return go one phase further with each press, so the order of
    // E_PHASE's values decides what comes next: the stamp at ANIM, the next bonus at TOMORROW, the
    // close at END. All other kinds close at the first press.
    ePhase = eKind == rookie || eKind == comeback ? E_PHASE(ePhase + 1) : END;
    if (ePhase == ANIM && todayBonus) todayBonus->PushStamp();
    if (ePhase == TOMORROW) drawTomorrow();
    if (ePhase != END) return;
    // Home gets its next step while this window is still up; its chain waits until no window is
    // drawn.
    tellHome();
    ZT_WindowMng::closeWindow(0);
}

void LoginBonusDialog::tellHome() {
    const Ref<Home> home = Object::findActive<Home>();
    // Without an active Home there is no chain to move on, and the window just closes.
    if (!home) return;
    switch (eKind) {
        case rookie: return home->_onCloseRookieBonus();
        case comeback: return home->_onCloseComebackBonus();
        case pass: return home->_onClosePaymentLoginBonus();
        // The monthly sheet and the week's share this way.
        default: return home->_onCloseLoginBonus();
    }
}
