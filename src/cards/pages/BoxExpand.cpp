/*
 * Runs the two pages on which the player buys room in a box: a choice between one coin and ten,
 * and the purchase itself. What differs between boxes comes from kind(), which supplies text ids,
 * pages, the window name and the field with the capacity. The choice leaves the number of coins in
 * ZT_GameMaster and changes the page; the purchase page picks it up in initLoad. From there
 * OKButtonPressed leads to buy() of the derived class, whose answer must reach onExpanded so that
 * the outcome is shown.
 */
#include "cards/pages/BoxExpand.h"

#include "cards/CardLevels.h"
#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/input/Pointer.h"
#include "engine/ui/controls/Button.h"

REGISTER(BoxExpandBase)
REGISTER(BoxExpandChoice)
REGISTER(BoxExpandPurchase)

namespace {
constexpr int placesOfStone = 5;
constexpr int boxAtItsLimit = 104, boxOutOfStep = 110;
}  // namespace

void BoxExpandBase::onPageStart() {
    CardScreens::takeFooter(bind(this, &BoxExpandBase::OnEndTap));
    write("NavigationBar/Text", text("dialogTitle"));
    initLoad();
}

Ref<M_SYSTEM_LIMIT> BoxExpandBase::getOwnLimit() const {
    const auto limit = ZT_LocalData::loadFirst<M_SYSTEM_LIMIT>({{"LIMIT_ID", kind().limitId}});
    return limit ? limit : make<M_SYSTEM_LIMIT>();
}

// The kind holds a pointer to a member of U_STATUS, so the same line reads the capacity of
// whichever box it is.
int BoxExpandBase::capacity() const { return ZT_User::Status().get()->*kind().capacity; }

int BoxExpandBase::stones() {
    // Added in 64 bits, since the sum of two large counts could overflow an int before it is
    // clamped.
    return CardLevels::clamped(int64_t(ZT_User::Status()->PURCHASE_STONE) + ZT_User::Status()->FREE_STONE);
}

// For the card box, "dialogTitle" becomes the id "CardBoxExpand_dialogTitle". The capacity is
// passed to every text.
Text BoxExpandBase::text(const char* name) const { return ZT_CommonText::Get(kind().texts + "_" + name, capacity()); }

void BoxExpandBase::write(const Text& path, const Text& text) { CardScreens::setLabelText(child(path), text); }

void BoxExpandBase::goBackTo(Home::E_PAGE page) {
    // The flag is never reset here, so a second tap cannot change the page again.
    if (std::exchange(isBackButton, true)) return;
    home().playSe_Button(false);
    home().changePage(page);
}

void BoxExpandBase::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    if (go->name() == kind().windowName) ZT_WindowMng::closeWindow(0);
}

// --- the choice ---

void BoxExpandChoice::initLoad() {
    write("MessageWindow/DescriptionText", text("messageConfirm"));
    offer("MessageWindow/Button5", 1, "OK");
    offer("MessageWindow/Button50", 10, "Cancel");
}

void BoxExpandChoice::offer(const Text& path, int stoneCount, const char* caption) {
    const Ref<Object> button = child(path);
    const bool isUsable = stones() >= stoneCount;
    button->get<Button>()->setInteractable(isUsable);
    button->get<Image>()->setColor(isUsable ? Color{1, 1, 1, 1} : Color::bytes(200, 200, 200).withAlpha(128 / 255.f));
    write(path + "/ButtonText", text(caption));
}

void BoxExpandChoice::choose(int stoneCount) {
    if (!isDraw()) return;
    // Must be set before the page changes, because the next page takes its cost from here.
    ZT_GameMaster::getInstance().howMuchCostToExpand = stoneCount;
    home().playSe_Button(true);
    home().changePage(kind().expandPage);
}

// --- the purchase ---

void BoxExpandPurchase::initLoad() {
    // Has to come before ReloadStatus, which writes the cost into the description.
    howMuchCostToExpand = ZT_GameMaster::getInstance().howMuchCostToExpand;
    CardScreens::setCaptions(child("MessageWindow"), {{"ButtonOK/ButtonText", "OK"}, {"ButtonCancel/ButtonText", "Cancel"}});
    ReloadStatus();
    Pointer::ignoreRepeats();
}

/// The texts are written for one coin.
Text BoxExpandPurchase::withCounts(const Text& message) const {
    const Text places = toText(howMuchCostToExpand * placesOfStone) + kind().unit;
    // For 10 coins and the unit "枚", "を1枚" becomes "を10枚", then "を5枚" and "が5枚" become "を50枚" and
    // "が50枚". The coins go first; a cost of 5 would give "を5枚", which the next step would take for
    // places, but only 1 and 10 are offered.
    const Text paid = replaceAll(message, "を1枚", "を" + toText(howMuchCostToExpand) + "枚");
    return replaceAll(replaceAll(paid, "を5" + kind().unit, "を" + places), "が5" + kind().unit, "が" + places);
}

void BoxExpandPurchase::ReloadStatus() {
    write("MessageWindow/DescriptionText", withCounts(text("messageBefore")));
    isButtonPressed = false;
}

void BoxExpandPurchase::OKButtonPressed() {
    // Ignores further taps until ReloadStatus clears the flag or send() finds that the request did
    // not go out.
    if (std::exchange(isButtonPressed, true)) return;
    home().playSe_Button(true);
    // Too few coins are reported at once, without a request.
    if (stones() < howMuchCostToExpand) return DisplayConfirmDialog(failed);
    buy();
}

void BoxExpandPurchase::CancelButtonPressed() {
    home().playSe_Button(false);
    home().changePage(kind().choicePage);
}

void BoxExpandPurchase::onExpanded(int errCode) {
    home().UpdateUserStatus();
    DisplayConfirmDialog(errCode == 0 ? success : errCode == boxAtItsLimit ? gotLimit : errCode == boxOutOfStep ? plzDoRetry : unknownErr);
}

void BoxExpandPurchase::DisplayConfirmDialog(int outcome) {
    Text message;
    switch (outcome) {
        case failed: message = text("messageFailed"); break;
        case success: message = withCounts(text("messageSuccess")); break;
        case gotLimit: message = withCounts(text("messageLimitFull")); break;
        case plzDoRetry: message = ZT_CommonText::Get("Message_PlzDoRetry"); break;
        case unknownErr: message = ZT_CommonText::Get("Gacha_SystemErr"); break;
    }
    ReloadStatus();  // now, since the back key closes the notice unheard
    ZT_WindowMng::tell(kind().windowName, text("dialogTitle"), message, bind(this, &BoxExpandBase::onWindowClick));
}
