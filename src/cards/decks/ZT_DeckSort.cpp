/*
 * Forms a deck from the choices in a sort window. OK loads the L_CARD rows, filters them by
 * character and attribute, sorts them, takes ids in that order within the player's cost and hands
 * them to the nearest DeckEditor. The buttons' pictures follow the key or character that their
 * components carry.
 */
#include "cards/decks/ZT_DeckSort.h"

#include "cards/ZT_Card.h"
#include "cards/decks/DeckEditor.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "data/records/Player.h"
#include "ui/widgets/UiParts.h"

REGISTER(DeckTypeComponent)
REGISTER(DeckSortTypeComponent)
REGISTER(ZT_DeckSort)

namespace {
bool isFormationKey(CardSortType key) { return key >= CardSortType::Attack && key <= CardSortType::HP; }

/// What the two pictures of a button are called after; empty if it has none.
Text iconOfChoice(const Object& button) {
    constexpr const char *characters[] = {"Noza", "Juv", "Vyx", "Nirel", "Borun", "Sadia"}, *keys[] = {"atk", "def", "hp"};
    // A sort key is looked at before a character. Its value less one is the index, so Attack must
    // be 1, with Defense and HP next, in the order of keys.
    if (auto key = button.get<CardSortTypeComponent>()) return isFormationKey(key->OwnCardSortType()) ? keys[int(key->OwnCardSortType()) - 1] : "";
    const Ref<CardTypeComponent> choice = button.get<CardTypeComponent>();
    const CharacterType type = choice ? choice->OwnCardType : CharacterType::None;
    if (type == CharacterType::Unit) return "Unit";
    return type >= CharacterType::Noza && type <= CharacterType::Sadia ? characters[int(type) - 1] : "";
}
}  // namespace

ZT_DeckSort::ZT_DeckSort() {
    std::erase(selectedCardTypes, CharacterType::Other);
    DeckSortButtons = {DeckSortType::Attack, DeckSortType::Defense, DeckSortType::HP};
}

void ZT_DeckSort::Init() {
    SelectedSortType = DeckSortType::Attack;
    SelectedSortOrder = SortOrder::Desc;
    useWindow(CardSortWindowObj ? CardSortWindowObj : child("DeckSortWindow"));
    CardScreens::setCaptions(CardSortWindowObj, {{"Window/Hint", "DeckSort_Hint"}});
}

void ZT_DeckSort::OnFormationButtonClick() {
    CardScreens::playClick();
    ShowCardSortWindow();
}

void ZT_DeckSort::setCheckIcon(const Ref<Object>& target, bool enable) {
    CardSortFrame::setCheckIcon(target, enable);
    // The Attack button, switched on, gets "Deck_Icon_atk_on". A button without an icon name keeps
    // what the base class gave it.
    if (const Text icon = target ? iconOfChoice(*target) : ""; !icon.empty()) UiParts::dress(target, "Deck_Icon_" + icon + (enable ? "_on" : "_off"));
}

void ZT_DeckSort::OnOkButtonClick() {
    if (!CardSortWindowObj) Init();  // asked for a deck before the window was ever shown
    CardSortFrame::OnOkButtonClick();
    UserCards cards;
    for (auto& row : ZT_LocalData::loadData<L_CARD>()) cards.push_back(make<UserCard>(*row));
    cards = ApplyCardTypeFilter(cards, selectedCardTypes, selectedCardAttributeTypes);
    const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>();
    // Without a status row the ceiling is 0; takeWithinCost then stops after the first card, and
    // takes it only if it costs nothing.
    const std::vector<int> ids = formDeck(SortCardList(cards, SelectedSortType, SelectedSortOrder), status ? status->CARD_COST_MAX : 0);
    // The search starts at this object and ends at the first editor; if there is none, the ids are
    // dropped.
    for (Ref<Object> go = &object(); go; go = go->parent())
        if (DeckEditor* editor = go->peek<DeckEditor>()) return editor->onDeckAutoSelectOkButtonClick(ids);
}

std::vector<int> ZT_DeckSort::takeWithinCost(const UserCards& sorted, int ceiling) {
    std::vector<int> ids;
    int64_t total = 0;
    for (auto& card : sorted) {
        // A card too dear is skipped, not the end of the search: with a ceiling of 50, costs 30,
        // 25 and 20 give the first and third, and the full 50 ends the loop.
        if (total + card->Cost <= ceiling) {
            ids.push_back(card->Id);
            total += card->Cost;
        }
        if (ids.size() == ZT_Card::DeckCardMaxCount || total >= ceiling) break;
    }
    return ids;
}

CardViewLabelType ZT_DeckSort::GetCardViewLabelType(DeckSortType sortType) {
    return isFormationKey(sortType) ? ZT_CardSort::GetCardViewLabelType(sortType) : CardViewLabelType::None;
}

Text ZT_DeckSort::GetDeckSortLabelText(DeckSortType sortType) { return isFormationKey(sortType) ? GetCardSortLabelText(sortType) : ""; }
