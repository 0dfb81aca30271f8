/*
 * Lets the player look over the decks before a quest and set out with one. Opening the page adds a
 * QuestDeparture to its object, asks the server for the decks and fills the deck view from the
 * answer. The start button runs _depart(), which locks the page, notes the deck and goes through
 * the checks of _reachQuest(). If they pass, the quest is started and the page left; if not, the
 * page is unlocked. While that routine runs, further taps on the start button or on cards lead
 * nowhere.
 */
#include "quest/select/DeckSelect.h"

#include "cards/CardSprite.h"
#include "cards/decks/ZT_Deck.h"
#include "cards/pages/CardDetail.h"
#include "core/ZT_GameMaster.h"
#include "home/HomePages.h"
#include "quest/departure/QuestDeparture.h"
#include "quest/select/QuestDecks.h"
#include "quest/stamina/StaminaRecovery.h"
#include "ui/footer/Footer.h"
#include "ui/guidance/ZT_Navigation.h"

REGISTER(DeckSelect)

void DeckSelect::onPageStart() {
    deck = get<ZT_Deck>();
    road = object().add<QuestDeparture>();
    road->onWindowClick = bind(this, &DeckSelect::onWindowClick);
    GuardObj = child("TapGuard");
    CardScreens::takeFooter(bind(this, &DeckSelect::OnEndTap));
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "QuestSelectDeckTitle"}, {"NavigationBar/OptionButton/Text", "Costume_Change"},
                                         {"DeckContents/GotoQuestButton/Text", "GoToQuest"}});
    ZT_Navigation::drawNavigation("DeckSelect", "");
    connect(_setup());
}

Routine DeckSelect::_setup() {
    // The view is filled from local data, so it has to wait for the answer.
    co_await QuestDecks::setupDeck(this);
    QuestDecks::InitDeckLoad(*deck);
}

void DeckSelect::OnClickBackButton() { gotoPage(Home::FRIEND_LIST); }

void DeckSelect::OnClickCostumeChange() { gotoPage(Home::AVATAR_CHANGE); }

void DeckSelect::OnEndTap(const Text&) { ZT_GameMaster::getInstance().TargetMode = FriendMode::List; }

void DeckSelect::onWindowClick(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) { ZT_WindowMng::closeWindow(0); }

Routine DeckSelect::releaseMemory() {
    co_await nextFrame();
    co_await nextFrame();
}

void DeckSelect::onShortTapCardSprite(Object* card) {
    const Ref<CardSprite> cell = card ? card->get<CardSprite>() : nullptr;
    // Empty cells have no CardData and open nothing.
    if (!cell || !cell->CardData || departure.running()) return;
    SetActive(false);
    CardDetail::open(cell->CardData, CardListType::DeckSelect, true);
}

void DeckSelect::onLongTapCardSprite(Object* card) {
    home().playSe_Button(true);
    onShortTapCardSprite(card);
}

// --- the departure ---

void DeckSelect::ToggleButton(bool isEnabled) {
    GuardObj->setActive(!isEnabled);
    // The menu stays locked once another page has been chosen, even if the rest is unlocked.
    home().setEnableMenuBtn(isEnabled && home().getNextPage() == Home::NONE);
    if (const Ref<Footer> footer = home().object().getFirstBelow<Footer>(true)) footer->setButtonEnable(isEnabled);
}

void DeckSelect::OnClickQuestStart() {
    if (!canTap() || departure.running()) return;
    home().playSe_Button(true);
    departure = _depart();
}

Routine DeckSelect::_depart() {
    ToggleButton(false);
    road->chooseSelected(ZT_GameMaster::getInstance().LastSelectedDeckId = deck->SelectDeckId);
    // Only a refusal unlocks the page. After the start request it stays locked until it is left.
    if (!co_await _reachQuest()) co_return ToggleButton(true);
    co_await road->startApi();
    co_await road->leave(home(), true);
}

/// False if a window has told why not, or he has gone elsewhere.
RoutineOf<bool> DeckSelect::_reachQuest() {
    // Comes round again only after a recovery. Deck, character and stamina are then all checked
    // once more, as if the button had been tapped anew.
    while (road->checkDeck()) {
        const QuestDeparture::E_MATCH match = co_await road->checkCharacter();
        if (match == QuestDeparture::CHANGE_CHARACTER) home().changePage(Home::AVATAR_CHARACTER_CHANGE);
        if (match != QuestDeparture::GO_ON) break;

        road->rememberChoice();
        const QuestDeparture::E_OUTCOME outcome = co_await road->prepare();
        // Lack of stamina is the one refusal that is dealt with here; READY gives true, the others
        // false.
        if (outcome != QuestDeparture::NO_STAMINA) co_return outcome == QuestDeparture::READY;

        const StaminaRecovery::E_ANSWER answer = co_await StaminaRecovery::offer(*this);
        if (answer == StaminaRecovery::TO_SHOP) home().changePage(Home::NOZACOIN_SHOP);
        if (answer != StaminaRecovery::RECOVERED) break;
        home().UpdateUserStatus();
    }
    co_return false;
}
