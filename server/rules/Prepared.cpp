/*
 * Makes players by running named steps on them, either from table rows in their order or called
 * singly from code. The functions behind the names sit in one shared dictionary, which
 * Preparations objects fill when they are constructed. `make` resets the status, runs the steps of
 * "new" and then those of the named player. Steps build on what earlier ones left: a deck, for
 * instance, is made from the cards that are there by then.
 */
#include "server/rules/Prepared.h"

#include "core/ZT_Def.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/Costumes.h"
#include "server/rules/Decks.h"
#include "server/rules/Goods.h"
#include "server/rules/Ranks.h"

namespace {
// Built at its first use. Objects at namespace scope in different sources are constructed in no
// fixed order, so a plain global might not exist yet when the first of them registers.
Dict<Text, Preparations::Step>& allPreparations() {
    static Dict<Text, Preparations::Step> steps;
    return steps;
}

void beginStatus(Player& player) {
    U_STATUS& status = player.status;
    // Sets the whole-number columns to 0 and spares the id. What should start with another value
    // has to be set after this loop.
    for (const Column& column : status.type().columns)
        if (column.kind == Column::whole && column.name != "USER_ID") column.in<int32_t>(status) = 0;
    status.LV = status.MAIN_DECK_ID = 1;
    status.COMMENT = "よろしくお願いします！";
    status.AVATAR_IMG = "_UI_Header_AvatarIcon_Noza";
    status.NEWS_DISPLAY_DATE = player.account.CREATED_DATE = player.game.now().text();
    // Needs LV to be set, because the row of the rank is found by it.
    Ranks::refresh(player);

    U_QUEST& quest = player.one<U_QUEST>();
    quest.AREA_ID = quest.STAGE_ID = 1;
    quest.QUEST_ID = 0;
}

// "200 5" gives 5 at place 1; a missing or unreadable word gives `otherwise`.
int numberAt(const Text& value, size_t place, int otherwise = 0) {
    const std::vector<Text> words = split(value, " ");
    return place < words.size() ? readInt(words[place]).value_or(otherwise) : otherwise;
}

void prepareName(Player& player, const Text& name) { player.status.USER_NAME = name; }
void prepareComment(Player& player, const Text& comment) { player.status.COMMENT = comment; }
void prepareAvatars(Player& player, const Text&) { Costumes::dressAll(player); }

void prepareGoods(Player& player, const Text& value) {
    const Goods::List goods = Goods::parse(value);
    // The checks stand before `give`, so that the whole list is tested before any of it is handed
    // out.
    require(!goods.empty());
    for (const Good& good : goods) require(!Goods::describe(player.tables(), good)->ITEM_NAME.empty());  // there is no such thing
    Goods::give(player, goods);
}

void preparePresents(Player& player, const Text& goods) {
    for (const Good& good : Goods::parse(goods)) Goods::givePresent(player, good, "運営からのプレゼントです");
}

/// He has none of these left.
void prepareSpent(Player& player, const Text& goods) {
    // The counts in the text don't matter: each is replaced by what he owns at that moment, which
    // `pay` can then take. Cards and costumes in use stay with him.
    for (Good good : Goods::parse(goods)) {
        good.count = Goods::owned(player, good.type, good.id);
        (void)Goods::pay(player, good);
    }
}

/// "CARDS COSTUMES"
void prepareBoxes(Player& player, const Text& sizes) {
    player.status.CARD_MAX = numberAt(sizes, 0);
    player.status.COSTUME_MAX = numberAt(sizes, 1);
}

/// A third of the way to the next one.
void prepareRank(Player& player, const Text& value) {
    const int level = numberAt(value, 0);
    if (level < player.status.LV) player.status.LV = std::max(level, 1), player.status.EXP = 0;  // tours may take ranks away
    // Experience is given instead of setting the rank, so that a rise follows the ordinary rules.
    // If ranks 1 to 3 need 30, 60 and 90 points, rank 3 takes 30 + 60 + 30 = 120, less what he has
    // already. A result below 1 is skipped by `give`.
    int points = -player.status.EXP;
    for (auto& rank : player.tables().all<S_RANK>())
        if (rank->LV >= player.status.LV && rank->LV <= level) points += rank->LV < level ? rank->END_EXP : rank->END_EXP / 3;
    Goods::give(player, Good{Good::experience, points});
}

/// "COUNT HIGHEST_RARITY": fills his box up to that many, one of each card before the second of any.
void prepareCards(Player& player, const Text& value) {
    ListOf<M_CARD> kinds = player.tables().all(&M_CARD::CARD_CATEGORY, int(ZT_Def::CardCategory::Normal));
    std::erase_if(kinds, [most = numberAt(value, 1, INT32_MAX)](auto& card) { return card->RARE > most; });
    // Seeded with the number of kinds alone, so the same table and rarity give the same order
    // again.
    Chance({int64_t(kinds.size())}).shuffle(kinds);
    // With three kinds and five missing, he gets the first, second, third, first and second. If he
    // has enough already, nothing is added.
    const int missing = numberAt(value, 0) - int(player.rows<P_CARD>().size());
    for (int i = 0; i < missing && !kinds.empty(); ++i) Goods::give(player, Good{Good::card, 1, kinds[i % kinds.size()]->CARD_ID});
}

/// One of each costume item that he lacks, up to a series.
void prepareCostumes(Player& player, const Text& lastSeries) {
    // Whether he lacks one is judged by U_AVATAR_BOOK, not by what is in his box.
    for (auto& item : player.tables().all<M_AVATAR_ITEM>())
        if (item->SERIES_ID <= numberAt(lastSeries, 0, INT32_MAX) &&
            !player.rows<U_AVATAR_BOOK>().find(&U_AVATAR_BOOK::AVATAR_ITEM_ID, item->AVATAR_ITEM_ID))
            Goods::give(player, Good{Good::costume, 1, item->AVATAR_ITEM_ID});
}

/// "KIND COUNT": so many of every item, material or point.
void prepareStock(Player& player, const Text& value) {
    // Written as text such as "material:5*10", so that it passes the same checks as other goods.
    for (auto& item : player.tables().all(&S_ITEM::KIND, split(value, " ")[0]))
        prepareGoods(player, format("{0}:{1}*{2}", item->KIND, item->ITEM_ID, numberAt(value, 1)));
}

/// The first deck holds his cards as they came, or with "strongest" those.
void prepareDeck(Player& player, const Text& how) {
    std::vector<int> ids;
    for (auto& card : player.rows<P_CARD>()) ids.push_back(card->ID);
    Decks::set<U_DECK>(player, 1, how == "strongest" ? Decks::strongest(player) : ids);
}

/// "PERCENT LIMIT_BREAKS": the cards of the first deck have come so far towards their highest level.
void prepareLevels(Player& player, const Text& value) {
    for (int id : Decks::cardIds<U_DECK>(player, 1)) {
        const auto card = Cards::find(player, id);
        if (!card) continue;
        const M_CARD& definition = *player.tables().find(&M_CARD::CARD_ID, card->CARD_ID);
        // Comes before the level, because the highest level depends on the limit breaks. With a
        // highest level of 80, 50 percent give level 40.
        card->LIMIT_BREAK_COUNT = std::max(std::min(numberAt(value, 1), definition.LIMIT_BREAK_MAX_CNT), 0);
        card->LV = std::max(Cards::highestLevel(definition, card->LIMIT_BREAK_COUNT) * numberAt(value, 0) / 100, 1);
    }
}

/// He has the tutorial behind him. Unless it was "skipped", he has also seen all guidance and looked at his cards.
void prepareTutorial(Player& player, const Text& how) {
    constexpr int end = 100;
    player.status.IS_TUTORIAL_DONE = 1;
    auto see = [&player](int id) {
        U_TUTORIAL& step = player.row(&U_TUTORIAL::TUTORIAL_ID, id);
        step.USER_ID = player.id();
        step.ENABLE = 1;
    };
    see(end);
    if (how == "skipped") return;
    for (auto& guidance : player.tables().all<M_TUTORIAL_NAVI_LIST>()) see(guidance->TUTORIAL_ID);
    // Reaches the cards that he has by now; those from later steps stay new.
    for (auto& card : player.rows<P_CARD>()) card->IS_NEW = 0;
}

const Preparations commonPreparations{
    {"name", prepareName},   {"give", prepareGoods},       {"presents", preparePresents}, {"boxes", prepareBoxes},
    {"rank", prepareRank},   {"avatars", prepareAvatars},  {"costumes", prepareCostumes}, {"cards", prepareCards},
    {"stock", prepareStock}, {"deck", prepareDeck},        {"levels", prepareLevels},     {"tutorial", prepareTutorial},
    {"spent", prepareSpent}, {"comment", prepareComment},
};

void runPreparations(Player& player, const Text& name) {
    ListOf<S_PREPARED> rows = player.tables().all(&S_PREPARED::PLAYER, name);
    std::ranges::stable_sort(rows, {}, [](auto& row) { return row->ORDER; });
    // A step that isn't known is logged, and the others still run.
    for (auto& row : rows)
        if (!Prepared::step(player, row->STEP, row->VALUE)) logContent("S_PREPARED", 0, "there is no step \"" + row->STEP + "\"");
}
}  // namespace

// The text behind a name must last as long as the dictionary, as a literal does, since Step holds
// a view of it.
Preparations::Preparations(std::initializer_list<Step> steps) {
    for (const Step& step : steps) allPreparations().set(step.name, step);
}

namespace Prepared {
bool exists(Definitions& tables, const Text& name) { return bool(tables.find(&S_PREPARED::PLAYER, name)); }

void make(Player& player, const Text& name) {
    beginStatus(player);
    runPreparations(player, "new");
    // Filled between the two runs: the steps of "new" can still change the maximum, and the
    // player's own steps then start from full stamina and may spend it.
    player.status.STM = player.status.STM_MAX;
    // Without this test the steps of "new" would run twice for that name.
    if (name != "new") runPreparations(player, name);
}

// Tells whether the name is known, not whether the step had any effect.
bool step(Player& player, std::string_view name, const Text& value) {
    const Preparations::Step* known = allPreparations().find(name);
    if (known) known->run(player, value);
    return known;
}
}  // namespace Prepared
