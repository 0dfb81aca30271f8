// The raid's web pages that follow from the tables: the ranking and the rewards.

#include "data/ZT_User.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/guild/Membership.h"
#include "server/raid/RaidRoad.h"
#include "server/raid/Raids.h"
#include "server/web/WebPages.h"

namespace {
using Cells = std::vector<std::vector<Text>>;

// Each good becomes a picture with its escaped name and its count behind it, and line breaks part
// the goods within one table cell.
Text raidGoods(Definitions& tables, std::string_view goods) {
    std::vector<Text> lines;
    for (const Good& good : Goods::parse(goods)) {
        const Ref<L_REWARD> look = Goods::describe(tables, good);
        lines.push_back(Html::picture(Goods::pictureBundle(*look), look->ASSET_NAME, 36) +
                        Html::escaped(format(" {0} ×{1:N0}", look->ITEM_NAME, good.count)));
    }
    return join(lines, "<br>");
}

// The scores must come sorted, for the place is only the row's position: two guilds with equal
// damage still get 1位 and 2位. The row whose ID is ownId stands out in bold.
Text scoreTable(const ListOf<W_RAID_SCORE>& scores, const char* head, int ownId, const std::function<Text(int)>& nameOf) {
    if (scores.empty()) return Html::nothing("まだ記録がありません。");
    Cells rows;
    for (auto& score : scores) {
        auto& cells = rows.emplace_back();
        // The row has already been added, so the first one counts as 1. Each cell is escaped
        // before the bold tags go round it, or the tags would show as text.
        for (const Text& cell : {format("{0}位", rows.size()), nameOf(score->ID), format("{0:N0}", score->DAMAGE)})
            cells.push_back(format(score->ID == ownId ? "<b>{0}</b>" : "{0}", Html::escaped(cell)));
    }
    return Html::table({"順位", head, "ダメージ"}, rows);
}

/// Anybody may see the guilds; the members of one only he who proves to be among them.
WebPage raidRanking(Visit& visit) {
    Game& game = visit.game;
    Player* player = game.player(ZT_User::ConvertUserIDFromDispUserID(visit.text("id")));
    // An unknown id, a wrong uuid and a player without a guild all end in an empty guild, which
    // leaves the table of guilds alone on the page.
    const auto guild = player && sameSecret(visit.text("uuid"), player->status.UUID) ? Guilds::of(*player) : std::nullopt;
    const Period round = game.tables().period("raid");
    // A guild's score stays in the round's table by its id, so the name may come back empty.
    const auto guildName = [&game](int id) {
        const Text name = Guilds::nameOf(game, id);
        return name.empty() ? Text("（解散したギルド）") : name;
    };
    // The standings come before the members' table, because they open guilds' roads, and the
    // attacks caught up on there can change the members' scores too.
    Text body = Html::note(round.end.text("MM/dd HH:mm") + " までに与えたダメージの合計で競います。") + Html::heading("ギルド") +
                scoreTable(RaidRoad::standings(game, round.number), "ギルド", guild ? guild->id() : 0, guildName);
    if (guild)
        body += Html::heading(guild->head.NAME + "のメンバー") +
                scoreTable(guild->tables.rows<W_RAID_SCORE>(), "メンバー", player->id(), [&game](int id) { return Membership::userName(game, id); });
    return {"レイドランキング", body};
}

WebPage raidRewards(Visit& visit) {
    Definitions& tables = visit.game.tables();
    Text body;
    for (auto& boss : tables.all<S_RAID_BOSS>())
        body += Html::heading(boss->ENEMY_NAME) + Html::picture(format("raid_{0}", Raids::eventId), "portrait_" + boss->SHAPE) +
                Html::table({}, {{"ギルド全員", raidGoods(tables, boss->REWARD)}, {"とどめ", raidGoods(tables, boss->LAST_BLOW)}});
    Cells prizes;
    // Here best is the first rank that the next prize covers. With RANK 1, 3 and 10 the rows read
    // 1位, 2～3位 and 4～10位, so the prizes have to come in rising order.
    for (int best = 1; auto& prize : tables.all<S_RAID_PRIZE>()) {
        prizes.push_back({format(best == prize->RANK ? "{0}位" : "{0}～{1}位", best, prize->RANK), raidGoods(tables, prize->GOODS)});
        best = prize->RANK + 1;
    }
    body += Html::heading("ランキング報酬") + Html::note("期間が終わったあと、ダメージを与えたメンバーに届きます。") + Html::table({}, prizes);
    return {"レイド報酬", Html::note("報酬は、プレゼントに届きます。") + body};
}

// The map's answer sends these paths to the client in RANKING_WEB_URL and REWARD_WEB_URL, so a
// path has to change in both places.
const WebPages raidPages{{"raid/ranking", raidRanking}, {"raid/reward", raidRewards}};
}  // namespace
