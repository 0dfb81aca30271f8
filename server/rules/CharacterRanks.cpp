/*
 * Works out and advances the ranks of a player's characters from his rank rows, which are only
 * ever appended here. The last row of a character is her present rank, and the earlier ones keep
 * what she raised before. The view reads without changing anything, while `present` and `takeNext`
 * may add a row.
 */
#include "server/rules/CharacterRanks.h"

#include "engine/base/Format.h"
#include "server/Definitions.h"
#include "server/rules/Costumes.h"
#include "server/rules/Prepared.h"

namespace {
using RankRow = L_USER_AVATAR_CHARACTER_RANK_UP;

Ref<RankRow> latestRankRow(Player& player, int characterId) {
    Ref<RankRow> latest;
    for (auto& row : player.rows<RankRow>())
        if (row->CHARACTER_ID == characterId) latest = row;
    return latest;
}

RankRow& beginRank(Player& player, int characterId, int rank) {
    RankRow& row = *player.add<RankRow>();
    row.CHARACTER_ID = characterId;
    row.RANK = rank;
    return row;
}

ListOf<L_USER_AVATAR_CHARACTER_RANK> characterRanksOf(Player& player) {
    ListOf<L_USER_AVATAR_CHARACTER_RANK> rows;
    for (auto& character : player.tables().all<M_CHARACTER>()) {
        // Asks `latestRankRow` and not `present`, so that merely telling the table adds no rows; a
        // character without one is told as rank 1.
        const auto latest = latestRankRow(player, character->CHARACTER_ID);
        rows.emplace_back(joined<L_USER_AVATAR_CHARACTER_RANK>(*character))->RANK = latest ? latest->RANK : 1;
    }
    return rows;
}

/// "CHARACTER RANK"
void prepareCharacterRank(Player& player, const Text& value) {
    // With a single word, front and back are the same, so "3" means character 3 at rank 3.
    const std::vector<Text> words = split(value, " ");
    const int characterId = readInt(words.front()).value_or(1), rank = readInt(words.back()).value_or(1);
    // Raises all five kinds at each rank passed, but not at the one reached: "2 3" from rank 1
    // fills ranks 1 and 2 and leaves rank 3 open. It never lowers a rank.
    while (CharacterRanks::present(player, characterId).RANK < rank) {
        for (auto kind : CharacterRanks::kinds) CharacterRanks::present(player, characterId).*kind = 1;
        if (!CharacterRanks::takeNext(player, characterId)) return;
    }
}

const View characterRankView(characterRanksOf);
const Preparations characterPreparations{{"characterRank", prepareCharacterRank}};
}  // namespace

namespace CharacterRanks {
RankRow& present(Player& player, int characterId) {
    const auto latest = latestRankRow(player, characterId);
    return latest ? *latest : beginRank(player, characterId, 1);
}

Ref<Values> effect(Definitions& tables, int characterId, int rank) { return tables.all(&Values::CHARACTER_ID, characterId).find(&Values::RANK, rank); }

bool takeNext(Player& player, int characterId) {
    const int rank = present(player, characterId).RANK + 1;
    // The table of effects decides where ranks end; this has to be asked before the row is added.
    if (!effect(player.tables(), characterId, rank)) return false;
    beginRank(player, characterId, rank);
    return true;
}

Values bonus(Player& player) {
    Values sum;
    const int characterId = Costumes::leader(player);
    for (auto& row : player.rows<RankRow>()) {
        const auto gains = row->CHARACTER_ID == characterId ? effect(player.tables(), characterId, row->RANK) : nullptr;
        if (!gains) continue;
        // Each raised kind is 1 and thus a factor: HP raised at ranks 1 and 2, worth 2 and 3
        // percent, gives 5.
        for (auto kind : kinds) sum.*kind += row.get()->*kind * gains.get()->*kind;
    }
    return sum;
}
}  // namespace CharacterRanks
