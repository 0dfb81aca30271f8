#include "cards/decks/DeckLimits.h"

#include "cards/CardScreens.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Avatar.h"
#include "data/records/Player.h"
#include "data/records/Social.h"
#include "engine/base/Format.h"

namespace {
int countFriends() {
    const auto friends = ZT_LocalData::loadData<L_FRIEND>({{"STATE_ID", 1}});
    return friends ? int(friends->size()) : 0;
}

int statusValue(int32_t U_STATUS::*column) {
    const Ref<U_STATUS> status = CardScreens::storedStatus();
    return status ? (*status).*column : U_STATUS().*column;
}
}  // namespace

DeckLimit::DeckLimit(std::string_view kind, std::string_view value) : kind_(Kind(readInt(kind).value_or(0))) {
    const std::vector<Text> items = split(value, ",");
    for (const Text& item : items) {
        if (item.empty()) continue;
        const std::vector<Text> numbers = split(item, ":");
        items_.push_back({readInt(numbers[0]).value_or(0), numbers.size() > 1 ? readInt(numbers[1]).value_or(0) : 0});
    }
    if (items.size() == 1 && !items_.empty()) bound_ = items_.front().first;
}

bool DeckLimit::lists(int number) const { return std::ranges::count(items_, number, &Item::first) > 0; }

bool DeckLimit::admits(const UserCard& card) const {
    const auto forEach = [this](auto holds) { return std::ranges::all_of(items_, holds, &Item::first); };
    switch (kind_) {
        case Kind::Character: return items_.empty() || lists(int(card.Type));
        case Kind::RarityMore: return forEach([&card](int least) { return int(card.Rarity) >= least; });
        case Kind::RarityLess: return forEach([&card](int most) { return int(card.Rarity) <= most; });
        case Kind::LimitBreak: return forEach([&card](int least) { return card.LimitBreakCount >= least; });
        default: return true;
    }
}

bool DeckLimit::admits(const UserCards& deck, const DeckStatus& totals) const {
    const auto cards = std::ranges::count_if(deck, [](auto& card) { return bool(card); });
    switch (kind_) {
        case Kind::Card: return holdsListedCard(deck);
        case Kind::DeckNumMore: return cards >= bound_;
        case Kind::DeckNumLess: return cards <= bound_;
        case Kind::DeckCostMore: return totals.TotalCost >= bound_;
        case Kind::DeckCostLess: return totals.TotalCost <= bound_;
        case Kind::LevelMore: return statusValue(&U_STATUS::LV) >= bound_;
        case Kind::LevelLess: return statusValue(&U_STATUS::LV) <= bound_;
        case Kind::HpMore: return totals.TotalHp >= bound_;
        case Kind::HpLess: return totals.TotalHp <= bound_;
        case Kind::AttackMore: return totals.TotalAttack >= bound_;
        case Kind::AttackLess: return totals.TotalAttack <= bound_;
        case Kind::DeffenceMore: return totals.TotalDefense >= bound_;
        case Kind::DeffenceLess: return totals.TotalDefense <= bound_;
        case Kind::Avatar: return wearsListedItem();
        case Kind::Friend: return countFriends() >= bound_;
        case Kind::GPMore:
        case Kind::GP: return statusValue(&U_STATUS::GOLD) >= bound_;
        default: return true;
    }
}

/// Of several copies only the first is asked for its level.
bool DeckLimit::holdsListedCard(const UserCards& deck) const {
    return std::ranges::any_of(items_, [&deck](const Item& item) {
        const auto found = std::ranges::find_if(deck, [&item](auto& card) { return card && card->CardId == item.first; });
        return found != deck.end() && (*found)->Level >= item.second;
    });
}

bool DeckLimit::wearsListedItem() const {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const Ref<L_USER_AVATAR> avatar = master.GetUserActiveAvatar(readInt(ZT_Config::getInstance().sUserId).value_or(0));
    if (!avatar) return false;
    return std::ranges::any_of(std::array{avatar->HAIR_ID, avatar->CLOTHE_ID, avatar->LEFT_ID, avatar->RIGHT_ID},
                               [&](int id) { return id > 0 && lists(master.GetUserAvatarItem(id)->AVATAR_ITEM_ID); });
}
