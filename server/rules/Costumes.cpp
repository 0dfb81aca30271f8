/*
 * Keeps the costume items, avatars and costume book of a player and works out the tables that tell
 * them to clients. What an avatar has on is stored as item ids in her four place columns, and the
 * STATUS of the items only mirrors that, so `noteWorn` has to follow a change of those columns.
 * Cost and skills are not stored but follow from kind and rank through `describe`, which the item
 * table and the book share. An item whose kind the game does not have is left out of both tables.
 */
#include "server/rules/Costumes.h"

#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/battle/Skills.h"
#include "server/rules/Prepared.h"

namespace {
constexpr int firstSeries = 1, firstAvatarId = 10000;
constexpr int highestSkillLevel = 10;

/// With the columns that all three tables begin with.
template <class T>
Ref<T> addCostumeRow(Player& player) {
    auto row = player.add<T>();
    row->ID = player.newId();
    row->USER_ID = player.id();
    row->ENABLE = 1;
    // `isRecentCostume` parses this text again, so it has to stay in a form that `DateTime::parse`
    // reads.
    row->INS_DATE = row->UPD_DATE = player.game.now().text();
    return row;
}

Ref<M_AVATAR_ITEM> costumeKind(Player& player, int avatarItemId) { return player.tables().find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, avatarItemId); }

/// Clients never tell what the player has looked at, so a costume counts as new for a day.
bool isRecentCostume(Player& player, const Text& gained) {
    const auto date = DateTime::parse(gained);
    // A date that can't be read counts as old, and so does one exactly 24 hours back.
    return date && player.game.now() < *date + TimeSpan::ofSeconds(24 * 3600);
}

Ref<S_COSTUME_SKILL> skillsOfCostume(Definitions& tables, const M_AVATAR_ITEM& item) {
    // A row for the very item goes before the one for its series and part type; with neither, the
    // costume has no skills.
    if (auto own = tables.find(&S_COSTUME_SKILL::AVATAR_ITEM_ID, item.AVATAR_ITEM_ID)) return own;
    return tables.all(&S_COSTUME_SKILL::SERIES_ID, item.SERIES_ID).find(&S_COSTUME_SKILL::AVATAR_ITEM_TYPE, item.AVATAR_ITEM_TYPE);
}

ListOf<L_USER_AVATAR_ITEM> costumesOf(Player& player) {
    ListOf<L_USER_AVATAR_ITEM> rows;
    for (auto& owned : player.rows<U_AVATAR_ITEM>()) {
        const auto item = costumeKind(player, owned->AVATAR_ITEM_ID);
        if (!item) continue;
        // `describe` knows no owner, so the columns that belong to this copy are filled in
        // afterwards.
        L_USER_AVATAR_ITEM& row = *rows.emplace_back(Costumes::describe(player.tables(), *item, owned->RANK));
        row.ID = owned->ID, row.USER_ID = owned->USER_ID, row.STATUS = owned->STATUS, row.FAVORITE = owned->FAVORITE;
        row.INS_DATE = owned->INS_DATE, row.UPD_DATE = owned->UPD_DATE;
        // Wearing it, raising its rank or making it a favourite shows that he has noticed it, so
        // each of these ends the mark before the day is over.
        row.IS_NEW = owned->STATUS == Costumes::owned && owned->RANK == 1 && owned->FAVORITE != 1 && isRecentCostume(player, owned->INS_DATE);
    }
    return rows;
}

/// The book has the columns of cost and skills twice, behind "MIN_" and "MAX_".
void noteInBook(L_USER_AVATAR_BOOK& entry, const Text& prefix, const L_USER_AVATAR_ITEM& item) {
    for (const Column& column : item.type().columns)
        if (const Column* twin = entry.type().column(prefix + Text(column.name)); twin && (column.name == "ITEM_COST" || column.name.find("SKILL") != Text::npos))
            column.visit(item, [&]<class V>(const V& value) { twin->in<V>(entry) = value; });
}

ListOf<L_USER_AVATAR_BOOK> costumeBookOf(Player& player) {
    ListOf<L_USER_AVATAR_BOOK> rows;
    for (auto& entry : player.rows<U_AVATAR_BOOK>()) {
        const auto item = costumeKind(player, entry->AVATAR_ITEM_ID);
        if (!item) continue;
        L_USER_AVATAR_BOOK& row = *rows.emplace_back(joined<L_USER_AVATAR_BOOK>(*entry, *item));
        noteInBook(row, "MIN_", *Costumes::describe(player.tables(), *item, 1));
        noteInBook(row, "MAX_", *Costumes::describe(player.tables(), *item, item->MAX_RANK));
        // The first series is what avatars come dressed in, so it is no news in the book.
        row.IS_NEW = item->SERIES_ID != firstSeries && isRecentCostume(player, entry->INS_DATE);
    }
    return rows;
}

ListOf<L_USER_AVATAR> avatarsOf(Player& player) {
    ListOf<L_USER_AVATAR> rows;
    for (auto& avatar : player.rows<U_AVATAR>()) {
        const auto character = player.tables().find(&M_CHARACTER::CHARACTER_ID, Costumes::characterOf(*avatar));
        if (!character) continue;
        // The columns below are set after the join because they replace whatever it brought along.
        L_USER_AVATAR& row = *rows.emplace_back(joined<L_USER_AVATAR>(*avatar, *character));
        row.AVATAR_ID = firstAvatarId + character->CHARACTER_ID;
        row.ASSET_NAME = character->CHARACTER_NAME;
        row.ASSET_PATH = "common";
        row.SERIES_ID = firstSeries;
        row.IS_NEW = 0;
        row.AVATAR_COSTS = Costumes::costOf(player, *avatar);
    }
    return rows;
}

/// "CHARACTER ITEM ITEM:RANK …": she has these on, whatever they cost. He is given those that he has no spare one of.
void prepareDress(Player& player, const Text& value) {
    const std::vector<Text> words = split(value, " ");
    for (auto& avatar : player.rows<U_AVATAR>()) {
        // Text that is no number matches no character, so nobody is dressed.
        if (readInt(words[0]) != Costumes::characterOf(*avatar)) continue;
        for (size_t i = 1; i < words.size(); ++i) {
            const std::vector<Text> parts = split(words[i], ":");
            const auto kind = costumeKind(player, readInt(parts[0]).value_or(0));
            if (!kind) continue;
            // The spare copy of the lowest rank is used first, so that grown ones are touched
            // last.
            const std::vector<int> spare = Costumes::spare(player, kind->AVATAR_ITEM_ID);
            const auto item = spare.empty() ? Costumes::add(player, kind->AVATAR_ITEM_ID) : player.rows<U_AVATAR_ITEM>().find(&U_AVATAR_ITEM::ID, spare[0]);
            // Without ":RANK" the item keeps the rank it has. A rank out of range is brought
            // between 1 and the highest of its kind.
            if (parts.size() > 1) Costumes::setRank(player, *item, std::clamp(readInt(parts[1]).value_or(1), 1, kind->MAX_RANK));
            avatar.get()->*Costumes::places[kind->AVATAR_ITEM_TYPE - 1] = item->ID;
        }
    }
    // Once at the end is enough, as it goes through all items: those put on become worn, and those
    // they replaced become spare again.
    Costumes::noteWorn(player);
}

void prepareLeader(Player& player, const Text& character) {
    for (auto& avatar : player.rows<U_AVATAR>())
        if (readInt(character) == Costumes::characterOf(*avatar)) Costumes::setLeader(player, *avatar);
}

/// He has had all his costumes for so many days.
void prepareCostumeAge(Player& player, const Text& days) {
    // A value of 1 already makes everything old, since exactly 24 hours no longer count as new; a
    // value that can't be read sets the dates to now. The 3600.0 makes the product a double, so
    // many days don't overflow an int.
    const Text date = (player.game.now() + TimeSpan::ofSeconds(-24 * 3600.0 * readInt(days).value_or(0))).text();
    for (auto& item : player.rows<U_AVATAR_ITEM>()) item->INS_DATE = date;
    for (auto& entry : player.rows<U_AVATAR_BOOK>()) entry->INS_DATE = date;
}

const Preparations costumePreparations{{"dress", prepareDress}, {"leader", prepareLeader}, {"costumeAge", prepareCostumeAge}};
const View costumeView(costumesOf);
const View costumeBookView(costumeBookOf);
const View avatarView(avatarsOf);
}  // namespace

namespace Costumes {
Ref<U_AVATAR_ITEM> add(Player& player, int avatarItemId) {
    if (!costumeKind(player, avatarItemId)) return {};
    auto given = addCostumeRow<U_AVATAR_ITEM>(player);
    given->AVATAR_ITEM_ID = avatarItemId;
    given->STATUS = owned;
    given->RANK = 1;
    given->FAVORITE = 0;
    // The book has one entry for each kind, however many copies he gets. `remove` leaves it, so a
    // kind that he gains again keeps its first date.
    if (player.rows<U_AVATAR_BOOK>().find(&U_AVATAR_BOOK::AVATAR_ITEM_ID, avatarItemId)) return given;
    auto entry = addCostumeRow<U_AVATAR_BOOK>(player);
    entry->AVATAR_ITEM_ID = avatarItemId;
    entry->IS_MAX_RANK = 0;
    return given;
}

void remove(Player& player, int id) {
    std::erase_if(player.rows<U_AVATAR_ITEM>(), [id](auto& item) { return item->ID == id; });
}

int count(Player& player) {
    // Rows marked lost or sold take no room.
    return int(std::ranges::count_if(player.rows<U_AVATAR_ITEM>(), [](auto& item) { return item->STATUS == owned || item->STATUS == worn; }));
}

std::vector<int> spare(Player& player, int avatarItemId) {
    ListOf<U_AVATAR_ITEM> copies;
    for (auto& item : player.rows<U_AVATAR_ITEM>())
        if (item->AVATAR_ITEM_ID == avatarItemId && item->STATUS == owned && item->FAVORITE != 1) copies.push_back(item);
    // Stable, so copies of equal rank stay in the order of his rows.
    std::ranges::stable_sort(copies, {}, [](auto& item) { return item->RANK; });
    std::vector<int> ids;
    for (auto& item : copies) ids.push_back(item->ID);
    return ids;
}

void addAvatar(Player& player, int characterId) {
    U_AVATAR& avatar = *addCostumeRow<U_AVATAR>(player);
    avatar.AVATAR_ID = firstAvatarId + characterId;
    // Her row is already among them, so a size of 1 means that she is the first.
    avatar.IS_ACTIVE = player.rows<U_AVATAR>().size() == 1;
    // 0 is the empty place, and a hand for which the first series has nothing stays so.
    for (auto place : places) avatar.*place = 0;
    // In the first series the target set has the same number as the character, so it is compared
    // directly. The part type counts from 1 and the places from 0.
    for (auto& item : player.tables().all(&M_AVATAR_ITEM::SERIES_ID, firstSeries))
        if (item->TARGET_SET_ID == characterId) avatar.*places[item->AVATAR_ITEM_TYPE - 1] = add(player, item->AVATAR_ITEM_ID)->ID;
    // `add` hands out items as merely owned; until this has run, `spare` would offer the clothes
    // that she has on.
    noteWorn(player);
}

void dressAll(Player& player) {
    for (auto& character : player.tables().all<M_CHARACTER>()) addAvatar(player, character->CHARACTER_ID);
}

int leader(Player& player) {
    const auto avatar = player.rows<U_AVATAR>().find(&U_AVATAR::IS_ACTIVE, 1);
    // 0 stands for nobody, so `CharacterRanks::bonus` finds no ranks to add up.
    return avatar ? characterOf(*avatar) : 0;
}

void setLeader(Player& player, const U_AVATAR& avatar) {
    // Sets the mark on every avatar in one pass, so that just one leads; `leader` takes the first
    // that it finds.
    for (auto& other : player.rows<U_AVATAR>()) other->IS_ACTIVE = other->ID == avatar.ID;
    if (const auto character = player.tables().find(&M_CHARACTER::CHARACTER_ID, characterOf(avatar)))
        player.status.AVATAR_IMG = "_UI_Header_AvatarIcon_" + character->CHARACTER_NAME;
}

/// Skills grow evenly, to their last level at the highest rank.
Ref<L_USER_AVATAR_ITEM> describe(Definitions& tables, const M_AVATAR_ITEM& item, int rank) {
    auto row = joined<L_USER_AVATAR_ITEM>(item);
    row->ENABLE = 1;
    row->RANK = rank;
    row->ITEM_COST = costAt(item, rank);
    // Cleared before the early return, so that a costume without skills, or with one the game
    // doesn't have, tells zeros.
    row->PRIMARY_SKILL_ID = row->PRIMARY_SKILL_LV = row->PRIMARY_SKILL_USAGE_CNT = 0;
    row->SECONDARY_SKILL_ID = row->SECONDARY_SKILL_LV = row->SECONDARY_SKILL_USAGE_CNT = 0;
    const auto skills = skillsOfCostume(tables, item);
    if (!skills) return row;
    const bool isTop = rank >= item.MAX_RANK;
    if (const auto skill = tables.find(&M_SKILL::SKILL_ID, skills->PRIMARY_SKILL_ID)) {
        row->PRIMARY_SKILL_ID = skill->SKILL_ID;
        // Two levels a rank, less one below the top: with five ranks the levels are 1, 3, 5, 7 and
        // 10. The cap holds for kinds with more ranks.
        row->PRIMARY_SKILL_LV = std::min(2 * rank - !isTop, highestSkillLevel);
        // With 3 uses it gives 3 at lower ranks and 4 at the highest. 0 stays 0 and gets no extra
        // use.
        row->PRIMARY_SKILL_USAGE_CNT = skills->USES > 0 ? skills->USES + isTop : 0;
        row->PRIMARY_SKILL_NAME = skill->SKILL_NAME;
        row->PRIMARY_SKILL_EXPLAIN = Skills::explain(tables, skill->SKILL_ID, row->PRIMARY_SKILL_LV);
    }
    if (const auto skill = isTop ? tables.find(&M_SKILL::SKILL_ID, skills->SECONDARY_SKILL_ID) : nullptr) {
        row->SECONDARY_SKILL_ID = skill->SKILL_ID;
        row->SECONDARY_SKILL_LV = 1;
        row->SECONDARY_SKILL_NAME = skill->SKILL_NAME;
        row->SECONDARY_SKILL_EXPLAIN = Skills::explain(tables, skill->SKILL_ID, 1);
    }
    return row;
}

int costOf(Player& player, const U_AVATAR& avatar) {
    int sum = 0;
    for (auto place : places) {
        // An empty place finds no item and adds nothing. An item of cost 4 at rank 3 adds 6.
        const auto item = player.rows<U_AVATAR_ITEM>().find(&U_AVATAR_ITEM::ID, avatar.*place);
        if (const auto kind = item ? costumeKind(player, item->AVATAR_ITEM_ID) : nullptr) sum += costAt(*kind, item->RANK);
    }
    return sum;
}

bool mayWear(Player& player, const U_AVATAR& avatar, int partType, int id) {
    constexpr int leftHand = 3;
    // Only the two hands, types 3 and 4, may be empty; hair and clothes can be changed but not
    // taken off.
    if (id == 0) return partType >= leftHand;
    const auto item = player.rows<U_AVATAR_ITEM>().find(&U_AVATAR_ITEM::ID, id);
    const auto kind = item ? costumeKind(player, item->AVATAR_ITEM_ID) : nullptr;
    // Looks in his own rows only, so the id of someone else's item is refused. A target set can
    // hold several characters, and she has to be one of them.
    return kind && kind->AVATAR_ITEM_TYPE == partType &&
           player.tables().all(&M_TARGET_SET::TARGET_SET_ID, kind->TARGET_SET_ID).find(&M_TARGET_SET::TARGET_ID, characterOf(avatar));
}

void noteWorn(Player& player) {
    for (auto& item : player.rows<U_AVATAR_ITEM>()) {
        // Worked out afresh from the avatars' columns, whatever the status was before.
        const bool isWorn = std::ranges::any_of(places, [&](auto place) { return bool(player.rows<U_AVATAR>().find(place, item->ID)); });
        item->STATUS = isWorn ? worn : owned;
    }
}

void setRank(Player& player, U_AVATAR_ITEM& item, int rank) {
    // Stored as given: keeping it between 1 and MAX_RANK is up to the caller, as `prepareDress`
    // does.
    item.RANK = rank;
    item.UPD_DATE = player.game.now().text();
    const auto entry = player.rows<U_AVATAR_BOOK>().find(&U_AVATAR_BOOK::AVATAR_ITEM_ID, item.AVATAR_ITEM_ID);
    // Only ever set here, so the book remembers a highest rank even when that copy is gone.
    if (const auto kind = costumeKind(player, item.AVATAR_ITEM_ID); entry && kind && rank >= kind->MAX_RANK) entry->IS_MAX_RANK = 1;
}
}  // namespace Costumes
