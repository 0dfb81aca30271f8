/*
 * Shows the quest decks in two settings, told apart by the game master's TargetMode. In stage
 * select it takes the totals from L_DECK_STATUS, opens a card's detail on a long press and checks
 * the quest's limits; otherwise it takes them from U_DECK_STATUS and passes taps to a DeckEdit on
 * the same object, if there is one. Init loads cards and totals before it fills the slots and goes
 * to a deck. OnEndSnap then refreshes the totals, remembers the deck and, in stage select, checks
 * the limits again.
 */
#include "cards/decks/ZT_Deck.h"

#include "cards/CardSprite.h"
#include "cards/decks/DeckEdit.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Replies.h"
#include "engine/base/Preferences.h"
#include "engine/motion/ClipPlayer.h"

REGISTER(ZT_Deck)

namespace {
bool isStageSelect() { return ZT_GameMaster::getInstance().TargetMode == FriendMode::StageSelect; }

// Pairs the two lists by position: kinds "1;2;3" with values "10;20" give the limits (1, 10) and
// (2, 20), and the surplus kind is dropped.
std::vector<DeckLimit> debugLimits() {
    const std::vector<Text> kinds = split(Preferences::getText("eventLimitId", "0"), ";");
    const std::vector<Text> values = split(Preferences::getText("eventLimitValue", "0"), ";");
    std::vector<DeckLimit> limits;
    for (size_t i = 0; i < std::min(kinds.size(), values.size()); ++i) limits.emplace_back(kinds[i], values[i]);
    return limits;
}
}  // namespace

DeckTotals ZT_Deck::readTotals() const {
    if (isStageSelect()) return StoredDecks::totalsOf(ZT_LocalData::loadData<L_DECK_STATUS>());
    return StoredDecks::totalsOf(ZT_LocalData::loadData<U_DECK_STATUS>());
}

void ZT_Deck::Init(int deckId, Ref<ListOf<L_DECK_STATUS>> statuses, Specials specials, EventSpecials eventSpecials,
                   LeaderSpecials leaderSpecials) {
    // Looked up first, since registerMark and OnEndSnap speak to this page and pass over it while
    // it is null.
    objQuestStageSelect = Object::find("QuestStageSelect");
    loadDecks();
    loadDeckTotals();
    initViewDeckId = deckId == 0 ? MainDeckId : deckId;
    // In stage select the stored rows replace what the caller passed, except for the leader
    // specials, which stay as given.
    if (isStageSelect()) {
        statuses = ZT_LocalData::loadData<L_DECK_STATUS>();
        specials = ZT_LocalData::loadData<L_DECK_SPECIAL_CARD>();
        eventSpecials = ZT_LocalData::loadData<L_DECK_EVENT_SPECIAL_CARD>();
    }
    if (statuses) customDeckStatusDic = StoredDecks::totalsOf(statuses);
    settingObjects();
    SetDeckCards(specials, eventSpecials, leaderSpecials);
    // An id that is no deck falls back to the main deck here, though initViewDeckId keeps the id
    // that was asked for.
    SelectDeckId = isDeckId(initViewDeckId) ? initViewDeckId : MainDeckId;
    ChangeDeck(SelectDeckId);
}

void ZT_Deck::settingObjects() {
    PartyDeckView::settingObjects();
    goButton = part("GotoQuestButton");
    // The editor has no quest to keep a deck out of, and the card list beside it has a "Mask" of its own.
    if (!limitMask_ && !get<DeckEdit>()) limitMask_ = part("Mask");
    // Black at an eighth of full opacity. Without a mask the shade is null and nothing is
    // coloured.
    for (const char* name : {"Mask1", "Mask2"})
        if (const Ref<Object> shade = limitMask_ ? limitMask_->child(name) : nullptr) shade->get<Image>()->setColor({0, 0, 0, 0.125f});
    CardScreens::setText(limitMask_, "Text", "");
}

// --- slots ---

void ZT_Deck::SetDeckCards(const Specials& specials, const EventSpecials& eventSpecials, const LeaderSpecials& leaderSpecials) {
    fillSlots(placesOf(specials), placesOf(eventSpecials), placesOf(leaderSpecials));
}

void ZT_Deck::showSlot(CardSprite& cell, const Ref<UserCard>& card, int slot) {
    const bool isLeader = slot == DeckCardIdStartNum;
    showCard(cell, card, isLeader && !isStageSelect());
    if (isLeader) CardScreens::setCaptions(cell.object().parent(), {{"Hint", isStageSelect() ? "Deck_QuestHint" : "Deck_EditHint"}});
    cell.setInteractable(!isStageSelect());
    // Stage select ends here, so a DeckEdit on this object gets no taps from its cells.
    if (isStageSelect()) return CardScreens::onLongPress(&cell.object(), bind(this, [this, &cell] { onLongTapInQuest(cell); }));
    DeckEdit* const editor = object().peek<DeckEdit>();
    if (!editor) return;
    cell.onClick.add(bind(editor, [editor, &cell] { editor->_onShortTap(&cell.object()); }));
    // A tap reaches the editor even from an empty slot, a long press only from one that holds a
    // card.
    if (cell.CardData) CardScreens::onLongPress(&cell.object(), bind(editor, [editor, &cell] { editor->_onLongTap(&cell.object()); }));
}

void ZT_Deck::registerMark(const Ref<ClipPlayer>& animation) {
    if (animation && objQuestStageSelect) objQuestStageSelect->call("SetSpecialAnimation", Ref(&animation->object()));
}

// --- totals ---

void ZT_Deck::nameDeck(bool isReloaded) {
    // With an area chosen the word goes into the first field and the bare number into the second:
    // deck 3 reads "デッキ" and "3". A reload, or area 0, uses the common texts instead.
    if (!isReloaded && UserSelectQuestInfo::SelectAreaId != 0) return showDeckName("デッキ", toText(SelectDeckId));
    showDeckName(ZT_CommonText::Get("DeckNo", SelectDeckId), ZT_CommonText::Get("DeckName"));
}

// Works on a copy, so the caller's totals stay as they were. The friend's card adds to attack,
// defense, HP and their bonuses but not to the cost: 1000 attack and a friend's 200 make 1200, at
// the same TotalCost.
DeckStatus ZT_Deck::withFriend(DeckStatus totals) const {
    const Ref<UserCard> card = UserSelectQuestInfo::SelectFriendCardData;
    if (!card) return totals;
    totals.TotalAttack += card->Attack, totals.BonusAttack += card->BonusAttack;
    totals.TotalDefense += card->Defense, totals.BonusDefense += card->BonusDefense;
    totals.TotalHp += card->Hp, totals.BonusHp += card->BonusHp;
    return totals;
}

void ZT_Deck::OnEndSnap(int screen) {
    DeckView::OnEndSnap(screen);
    SetDeckTotalParameter();
    ZT_GameMaster::getInstance().LastSelectedDeckId = SelectDeckId;
    if (!isStageSelect()) return;
    SetLimitDeckCards(SelectDeckId, false);
    if (objQuestStageSelect) {
        objQuestStageSelect->call("resetFriendData");
        objQuestStageSelect->call("ResetSpecialAnimation");
    }
    // Comes after resetFriendData, because the reload adds the friend's card to the totals.
    ReloadDeckTotalParameter();
}

void ZT_Deck::UpdateMainDeck(int deckId) {
    MainDeckId = deckId;
    // Compares with the MainDeckId just set, so the button locks when the shown deck has become
    // the main one.
    CardScreens::enable(changeMainDeckButton, SelectDeckId != MainDeckId);
    storeMainDeck(deckId);
}

// --- the limits of an event's quest ---

void ZT_Deck::SetLimitDeckCards(int deckIndex, bool debug) {
    const auto& rows = ZT_GameMaster::getInstance().nQuestLimitCheckData;
    // Null rows leave button, mask and dimming as they are. A list without rows goes on and
    // passes, as all_of is true for no limits.
    if (!debug && !rows) return;
    std::vector<DeckLimit> limits;
    Text explanation = "";
    if (debug) {
        limits = debugLimits();
    } else {
        for (auto& row : rows) {
            limits.emplace_back(row->EVENT_QUEST_LIMIT_ID, row->EVENT_QUEST_LIMIT_VALUE);
            // The first text that isn't empty is kept for the whole quest, whichever limit the
            // deck breaks.
            if (explanation.empty() && !row->EVENT_QUEST_LIMIT_TEXT.empty()) explanation = row->EVENT_QUEST_LIMIT_TEXT;
        }
    }
    const UserCards* cards = GetUserDeckCardDatas(deckIndex);
    if (!cards) return;
    const DeckStatus* totals = GetUserDeckStatus(deckIndex);
    // A deck without stored totals is judged with zeros.
    const DeckLimit::Entrant entrant = entrantOf(*cards, totals ? *totals : DeckStatus());
    const auto isKept = [&entrant](const DeckLimit& limit) { return limit.admits(entrant); };
    showLimitVerdict(deckIndex, std::ranges::all_of(limits, isKept), explanation);
}

// Sets button, mask and dimming together, so that they agree. The explanation is written only when
// the deck fails.
void ZT_Deck::showLimitVerdict(int deckIndex, bool passes, const Text& explanation) {
    CardScreens::enable(goButton, passes);
    CardScreens::show(limitMask_, !passes);
    if (passes) return ResetGrayOutCard();
    setGrayOutCard(deckIndex);
    CardScreens::setText(limitMask_, "Text", explanation);
}

void ZT_Deck::DebugDeckView() {
    // SetLimitDeckCards may return before it reaches a verdict, so the old dimming is taken off
    // here first.
    ResetGrayOutCard();
    SetLimitDeckCards(SelectDeckId, true);
}

// --- taps ---

void ZT_Deck::onArrow() {
    CardScreens::playClick();
    if (isStageSelect()) SetLimitDeckCards(SelectDeckId, false);
}

void ZT_Deck::onLongTapInQuest(CardSprite& cell) {
    // The footer is taken over only if a detail opened; an empty slot leaves it alone.
    if (showDetail(cell, CardScreens::questSelect, CardListType::DeckSelect)) CardScreens::takeFooter(bind(this, &ZT_Deck::OnEndTap));
}

void ZT_Deck::OnEndTap(const Text&) {
    const Ref<Object> window = Object::findEvenHidden(CardScreens::questSelect);
    if (!window) return;
    window->call("CloseDialog");
    // From here on isStageSelect() is false, and the view behaves as it does outside the way into
    // a quest. Without the window the mode is left unchanged.
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
}
