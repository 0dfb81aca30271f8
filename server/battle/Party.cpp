/*
 * Puts together what a battle needs to know of its fighters: cards with their values, skills,
 * costume effects and the looks of other players. The constructor collects the costumes' passive
 * effects first and then the cards, whose values depend on them. Supporters and passers-by are
 * added afterwards to the same lists, and send writes everything into a reply. Since a supporter's
 * card joins the player's own in `deck`, sums over that list depend on when they are taken.
 */
#include "server/battle/Party.h"

#include "battle/ZT_QuestDef.h"
#include "data/records/Avatar.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/battle/Skills.h"
#include "server/friends/Friends.h"
#include "server/rules/Cards.h"
#include "server/rules/Decks.h"

namespace {
using Parameter = ZT_QuestDef::E_SKILL_TARGET_PARAM_TYPE;

// Character 3 thus has skill 5003.
constexpr int passerBySkills = 5000;  // plus the number of the character

// Without an active avatar a default one is returned, so callers can read its fields without a
// check.
Ref<L_USER_AVATAR> activeAvatarOf(Player& player) {
    const Ref<L_USER_AVATAR> avatar = player.table<L_USER_AVATAR>().find(&U_AVATAR::IS_ACTIVE, 1);
    return avatar ? avatar : make<L_USER_AVATAR>();
}

// The first slot of the main deck leads, whichever deck is taken into battle.
int leaderOf(Player& player) { return Decks::cardIds<U_DECK>(player, player.status.MAIN_DECK_ID).front(); }
}  // namespace

Party::Party(Player& player, int deckId) : Party(player, Decks::cardIds<U_DECK>(player, deckId)) {}

// `cardIds` needs an entry for each of the Decks::slots, also for empty ones, as the slots are
// read by index.
Party::Party(Player& player, const std::vector<int>& cardIds) : player_(player), cardIds_(cardIds) {
    const Ref<L_USER_AVATAR> avatar = activeAvatarOf(player);
    const auto costumes = player.table<L_USER_AVATAR_ITEM>();
    // The avatar names owned items by their own ID. A place where nothing is worn finds no item
    // and is skipped.
    for (int id : {avatar->HAIR_ID, avatar->CLOTHE_ID, avatar->RIGHT_ID, avatar->LEFT_ID}) {
        const auto item = costumes.find(&L_USER_AVATAR_ITEM::ID, id);
        if (!item) continue;
        // Passive effects come from all four places, but only an item held in a hand brings a
        // skill that can be called.
        const bool isHeld = id == avatar->RIGHT_ID || id == avatar->LEFT_ID;
        takeCostumeSkill(item->PRIMARY_SKILL_ID, item->PRIMARY_SKILL_LV, item->PRIMARY_SKILL_USAGE_CNT, isHeld);
        takeCostumeSkill(item->SECONDARY_SKILL_ID, item->SECONDARY_SKILL_LV, item->SECONDARY_SKILL_USAGE_CNT, isHeld);
    }
    for (int slot = 0; slot < Decks::slots; ++slot) {
        const Ref<L_TEMP_DECK> card = addCard(player, cardIds[slot]);
        if (!card) continue;
        // The slot's number is kept where others are empty: cards in the first and third slot get
        // 1 and 3.
        card->DECK_ORDER = slot + 1;
        card->IS_LEADER = slot == 0;
        // Comes after the costumes have been read, or the effects would still be missing. The
        // first slot also gets those meant for the leader alone.
        card->ATT = withPassives(card->ATT, int(Parameter::ATK), slot == 0);
        card->DEF = withPassives(card->DEF, int(Parameter::DEF), slot == 0);
        card->HP = withPassives(card->HP, int(Parameter::MAX_HP), slot == 0);
    }
}

// A skill can have passive rows, rows to be called, or both. The passive ones are kept in any
// case; a call also needs a hand, uses left and rows in the tables.
void Party::takeCostumeSkill(int skillId, int level, int uses, bool isHeld) {
    if (skillId <= 0) return;
    for (auto& passive : Skills::passiveRows(player_.tables(), skillId, level)) passives_.push_back(passive);
    if (!isHeld || uses <= 0 || !Skills::addRows(skills, player_.tables(), skillId, level)) return;
    // The client finds the uses by the skill's id, so two items with the same skill share theirs.
    if (auto same = calls_.find(&L_TEMP_BATTLE_SKILL::SKILL_ID, toText(skillId))) {
        // Two items with 3 and 2 uses make one call with 5; the level stays that of the first.
        same->COUNT_TOTAL += uses;
        return;
    }
    L_TEMP_BATTLE_SKILL& call = *calls_.emplace_back(make<L_TEMP_BATTLE_SKILL>());
    // Taken after the row was added, so the ids begin at 1.
    call.ID = int(calls_.size());
    call.SKILL_ID = toText(skillId);
    call.SKILL_LV = toText(level);
    call.COUNT_TOTAL = uses;
}

// Percentages are added up, not applied one after the other: +20 and -5 turn 1000 into 1150. The
// division comes last and drops the fraction, so 333 becomes 382.
int Party::withPassives(int value, int parameter, bool isLeader) const {
    int percent = 100;
    for (auto& passive : passives_) {
        if (passive->TARGET_PARAMATER != parameter || (passive->TARGET_SET_ID == int(E_TARGET_TYPE::LEADER) && !isLeader)) continue;
        percent += int(passive->SKILL_TYPE == int(E_SKILL::PASSIVE_DEBUFF) ? -passive->VALUE : passive->VALUE);
    }
    return value * percent / 100;
}

// Gives none, and adds nothing, if the owner lacks the card or its definition is unknown.
// Otherwise the result is the very row in `deck`, through which callers set order, leader and
// friend.
Ref<L_TEMP_DECK> Party::addCard(Player& owner, int id) {
    const Ref<P_CARD> owned = Cards::find(owner, id);
    const Ref<M_CARD> definition = owned ? owner.tables().find(&M_CARD::CARD_ID, owned->CARD_ID) : nullptr;
    if (!definition) return {};
    // Totals for this card alone, without the costume effects, which the constructor applies to
    // the player's own cards.
    const U_DECK_STATUS values = Decks::total(owner, {id});
    Ref<L_TEMP_DECK> card = deck.emplace_back(joined<L_TEMP_DECK>(*definition, *owned));
    card->HP = values.HP_TOTAL;
    card->ATT = values.ATT_TOTAL;
    card->DEF = values.DEF_TOTAL;
    card->IS_LEADER = card->IS_FRIEND = 0;
    // A skill without rows is taken off the card, so that the client isn't pointed to one it
    // didn't get.
    if (!Skills::addRows(skills, owner.tables(), card->SKILL_ID, card->SKILL_LV)) card->SKILL_ID = card->SKILL_TRIGGER = 0;
    return card;
}

// The looks don't depend on who sees them; whether the two are friends does, so it is set here.
L_TEMP_FRIEND& Party::addFriend(Player& other) {
    L_TEMP_FRIEND& row = *friends.emplace_back(looksOf(other));
    row.IS_FRIEND = Friends::stateOf(player_, other.id()) == FriendState::Friend;
    return row;
}

Ref<L_TEMP_FRIEND> Party::looksOf(Player& other) {
    const Ref<L_USER_AVATAR> avatar = activeAvatarOf(other);
    const auto looks = make<L_TEMP_FRIEND>();
    L_TEMP_FRIEND& row = *looks;
    // These stay 0 if no leader card is found and the method returns early.
    row.ID = row.IS_EXEC = row.IS_MEET = row.HP = row.ATT = row.DEF = 0;
    row.FRIEND_ID = other.id();
    row.FRIEND_NAME = other.status.USER_NAME;
    row.LV = other.status.LV;
    row.CHARACTER_ID = toText(avatar->CHARACTER_ID);
    row.AVATAR_ID = avatar->AVATAR_ID;
    row.AVATAR_ASSET_NAME = avatar->ASSET_NAME;
    row.AVATAR_ASSET_PATH = avatar->ASSET_PATH;

    const auto costumes = other.table<L_USER_AVATAR_ITEM>();
    // Turns the id of an owned item into that of its kind, which is what the row holds. If nothing
    // is worn, the fields keep their defaults.
    const auto wear = [&costumes](int ownedId, int& id, Text& name, Text& path, int& spType) {
        const auto item = costumes.find(&L_USER_AVATAR_ITEM::ID, ownedId);
        if (item) id = item->AVATAR_ITEM_ID, name = item->ASSET_NAME, path = item->ASSET_PATH, spType = item->SP_TYPE;
    };
    wear(avatar->HAIR_ID, row.HAIR_ID, row.HAIR_ASSET_NAME, row.HAIR_ASSET_PATH, row.HAIR_SP_TYPE);
    wear(avatar->CLOTHE_ID, row.CLOTHE_ID, row.CLOTHE_ASSET_NAME, row.CLOTHE_ASSET_PATH, row.CLOTHE_SP_TYPE);
    wear(avatar->LEFT_ID, row.LEFT_ID, row.LEFT_ASSET_NAME, row.LEFT_ASSET_PATH, row.LEFT_SP_TYPE);
    wear(avatar->RIGHT_ID, row.RIGHT_ID, row.RIGHT_ASSET_NAME, row.RIGHT_ASSET_PATH, row.RIGHT_SP_TYPE);

    const Ref<P_CARD> owned = Cards::find(other, leaderOf(other));
    const Ref<L_CARD> leader = owned ? Cards::describe(other.tables(), *owned) : nullptr;
    if (!leader) return looks;
    row.LEADER_CARD_ID = leader->CARD_ID;
    row.CARD_ATTRIBUTE_TYPE = leader->ATTRIBUTE_TYPE;
    row.CARD_LV = leader->LV;
    // The values of the leader card alone, not of the whole deck.
    const U_DECK_STATUS values = Decks::total(other, {owned->ID});
    row.HP = values.HP_TOTAL, row.HP_BONUS = values.HP_BONUS;
    row.ATT = values.ATT_TOTAL, row.ATT_BONUS = values.ATT_BONUS;
    row.DEF = values.DEF_TOTAL, row.DEF_BONUS = values.DEF_BONUS;
    return looks;
}

// He is listed among the friends even if his leader card can't be found. His card keeps its own
// values: the player's costumes don't strengthen it.
void Party::addSupporter(Player& supporter) {
    addFriend(supporter);
    const Ref<L_TEMP_DECK> card = addCard(supporter, leaderOf(supporter));
    if (!card) return;
    card->DECK_ORDER = 1;  // of his own deck; the client has a slot for the supporter
    card->IS_FRIEND = 1;
}

void Party::addPasserBy(Player& other, int tile) {
    L_TEMP_FRIEND& row = addFriend(other);
    row.ID = tile;
    // The level rises by one every ten levels of the player and stays within 1 to 10: level 35
    // gives 4, level 90 and above 10.
    const int skillId = passerBySkills + readInt(row.CHARACTER_ID).value_or(0), level = std::clamp(1 + row.LV / 10, 1, 10);
    // Without rows for the skill he still stands on his tile, but has no skill.
    if (!Skills::addRows(skills, player_.tables(), skillId, level)) return;
    row.SKILL_ID = float(skillId);
    row.SKILL_LV = float(level);
}

// What the costumes add is shown as part of the bonus: a plain attack of 1000 with a bonus of 50,
// raised to 1150, gives a bonus of 200. As all of `deck` is summed but compared with the player's
// own cards, it must be called before a supporter is added.
Ref<L_DECK_STATUS> Party::totals(int deckId) const {
    const U_DECK_STATUS plain = Decks::total(player_, cardIds_);
    auto row = joined<L_DECK_STATUS>(plain);
    row->DECK_ID = deckId;
    row->ATT_TOTAL = row->DEF_TOTAL = row->HP_TOTAL = 0;
    for (auto& card : deck) row->ATT_TOTAL += card->ATT, row->DEF_TOTAL += card->DEF, row->HP_TOTAL += card->HP;
    row->ATT_BONUS += row->ATT_TOTAL - plain.ATT_TOTAL;
    row->DEF_BONUS += row->DEF_TOTAL - plain.DEF_TOTAL;
    row->HP_BONUS += row->HP_TOTAL - plain.HP_TOTAL;
    return row;
}

// Call it once everyone has been added, as it sends the lists as they stand.
void Party::send(Reply& reply) const {
    L_TEMP_STATUS status;
    status.ID = player_.id();
    // Both values grow together, so the battle starts with full health. A supporter's card counts
    // too.
    for (auto& card : deck) status.HP = status.HP_TOTAL += card->HP;
    // The last table has no rows but is sent nevertheless, so its name is in the reply.
    reply.set(status).set(deck).set(friends).set(skills).set(passives_).set(calls_).set(ListOf<L_TEMP_SKILL_UPPER>());
}
