/*
 * Reads players from the tables in ZT_LocalData and prepares them for display. The getters filter
 * by state, user or deck, and leaderOf() joins a row with its master card to make a UserCard. They
 * see what was last saved there, so a request has to store its reply before they are called. Event
 * quests and raids also match the deck chosen last, each from its own field in ZT_GameMaster.
 */
#include "social/friends/ZT_Friend.h"

#include "cards/UserCard.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "engine/assets/Scene.h"
#include "engine/ui/Label.h"

REGISTER(ZT_Friend)

namespace {
template <class T>
Ref<UserCard> leaderOf(const Ref<T>& other) {
    // Serves friend and raid rows alike. A missing row and a card that the master data lacks both
    // give an empty Ref, so callers have to test the result.
    const Ref<M_CARD> card = other ? gameData().dicM_Card->get(toText(other->LEADER_CARD_ID)) : Ref<M_CARD>();
    return card ? make<UserCard>(*other, *card) : Ref<UserCard>();
}

bool isEventChosen() { return UserSelectQuestInfo::QuestType == UserSelectQuestInfo::EventQuest; }
}  // namespace

ZT_Friend& ZT_Friend::GetInstance() {
    // Made on the first call and not deleted, so it stays usable while other static objects are
    // destroyed at exit.
    static ZT_Friend* const instance = new ZT_Friend;
    return *instance;
}

bool ZT_Friend::isOnResultScreen() { return Scene::active() == "QuestResult"; }

Ref<ListOf<L_FRIEND>> ZT_Friend::GetLocalUserFriend(int stateID) { return ZT_LocalData::loadOrEmpty<L_FRIEND>({{"STATE_ID", stateID}}); }

Ref<ListOf<L_FRIEND>> ZT_Friend::getStageSelectFriend() {
    // The deck narrows the list on the result screen of an event quest alone; elsewhere all stored
    // rows are returned, whatever their deck.
    if (!isEventChosen() || !isOnResultScreen()) return ZT_LocalData::loadOrEmpty<L_FRIEND>();
    return ZT_LocalData::loadOrEmpty<L_FRIEND>({{"DECK_ID", ZT_GameMaster::getInstance().LastSelectedDeckId}});
}

Ref<ListOf<L_GUILD_FRIEND>> ZT_Friend::getRaidStageSelectFriend() { return ZT_LocalData::loadOrEmpty<L_GUILD_FRIEND>(); }

Ref<ListOf<L_FRIEND>> ZT_Friend::GetQuestClearFriend(int max) {
    const auto rows = make<ListOf<L_FRIEND>>();
    // Players met in the quest who are not yet friends. They are taken in stored order up to
    // `max`: of five with a `max` of 3, the first three.
    const auto strangers = ZT_LocalData::loadOrEmpty<L_TEMP_FRIEND>({{"IS_FRIEND", 0}, {"IS_MEET", 1}});
    for (auto& met : *strangers) {
        if (int(rows->size()) >= max) break;
        // The values go by position and must follow the constructor of L_FRIEND; neighbours such
        // as HP, ATT and DEF could be swapped without the compiler noticing. The rows are new and
        // not saved here, and their state is Apply although this method sends no request.
        rows->push_back(make<L_FRIEND>(met->FRIEND_ID, readInt(met->CHARACTER_ID).value_or(0), FriendState::Apply, met->FRIEND_NAME, "",
                                       met->LV, met->LEADER_CARD_ID, met->CARD_ATTRIBUTE_TYPE, met->CARD_LV, 0, 0, met->HP, met->ATT,
                                       met->DEF, met->HP_BONUS, met->ATT_BONUS, met->DEF_BONUS, 0, "", "", "", "", met->AVATAR_ASSET_NAME,
                                       met->AVATAR_ASSET_PATH, met->HAIR_ASSET_NAME, met->HAIR_ASSET_PATH, met->CLOTHE_ASSET_NAME,
                                       met->CLOTHE_ASSET_PATH, met->LEFT_ASSET_NAME, met->LEFT_ASSET_PATH, met->RIGHT_ASSET_NAME,
                                       met->RIGHT_ASSET_PATH, 0, 0, 1, met->HAIR_SP_TYPE, met->CLOTHE_SP_TYPE, met->LEFT_SP_TYPE,
                                       met->RIGHT_SP_TYPE));
        // These two ids are not among the constructor's arguments and have to be set afterwards.
        rows->back()->HAIR_ID = met->HAIR_ID;
        rows->back()->CLOTHE_ID = met->CLOTHE_ID;
    }
    return rows;
}

Ref<L_FRIEND> ZT_Friend::GetFriendData(int friendId) { return ZT_LocalData::loadFirst<L_FRIEND>({{"USER_ID", friendId}}); }

Ref<L_GUILD_FRIEND> ZT_Friend::GetRaidFriendData(int friendId) { return ZT_LocalData::loadFirst<L_GUILD_FRIEND>({{"USER_ID", friendId}}); }

Ref<UserCard> ZT_Friend::GetFriendCardData(int friendId) {
    if (!isEventChosen()) return leaderOf(GetFriendData(friendId));
    // In an event quest the row must belong to the chosen deck as well; if the player has none for
    // it, no card is returned.
    return leaderOf(ZT_LocalData::loadFirst<L_FRIEND>({{"USER_ID", friendId}, {"DECK_ID", ZT_GameMaster::getInstance().LastSelectedDeckId}}));
}

Ref<UserCard> ZT_Friend::GetRaidFriendCardData(int friendId) {
    return leaderOf(ZT_LocalData::loadFirst<L_GUILD_FRIEND>({{"USER_ID", friendId}, {"DECK_ID", ZT_GameMaster::getInstance().LastSelectedRaidDeckId}}));
}

Text ZT_Friend::CalDate(std::string_view targetData) {
    const auto access = DateTime::parse(targetData);
    if (!access) return "";
    const DateTime now = ZT_Clock::getServerTime();
    // Days count from midnight of the access date, not from its hour: 23:00 seen at 01:00 the next
    // day is 25 hours from that midnight and so reads as 1 day, though just two hours have passed.
    if (const int days = (now - access->date()).days(); days >= 1) return format(ZT_CommonText::Get("BeforeDay"), days);
    // An access time ahead of the server clock would give a negative span; it is raised to zero
    // and reads as 0 minutes.
    const TimeSpan since = std::max(now - *access, TimeSpan{});
    return since.hours() > 0 ? ZT_CommonText::Get("Hour_Ago", since.hours()) : ZT_CommonText::Get("Minutes_Before", since.minutes());
}

// `name` is a path below the target, and the label may sit deeper than that child. If the target,
// the child or the label is missing, nothing happens, so a misspelt path shows up just as an
// unchanged text.
void ZT_Friend::SetLabelText(const Ref<Object>& targetObj, std::string_view name, const Text& text) {
    const Ref<Object> part = targetObj ? targetObj->child(name) : Ref<Object>();
    if (const Ref<Label> label = part ? part->getFirstBelow<Label>(true) : Ref<Label>()) label->setText(text);
}
