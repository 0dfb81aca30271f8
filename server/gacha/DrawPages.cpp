/*
 * Builds two notice pages as HTML: the rates of a draw, and the explanation of a page of draws.
 * The rates come from Draws::odds, the same function that Draws::draw picks from, so the table
 * can't drift from the real chances. RateColumns holds one list of odds for each rate in use, and
 * the rows for rarities and cards are sums over those lists. The other helpers turn goods, gauge
 * rewards and stamp sheets into fragments that drawInfoPage strings together.
 */
#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/gacha/DrawExtras.h"
#include "server/web/WebPages.h"

namespace {
using Odds = std::vector<Draws::Odd>;

Text drawRarityName(int rarity) {
    // Rarities count from 1, so 5 gives "SR". The clamp turns anything below 1 into "N" and above
    // 8 into "SSR+" instead of reading past the array.
    constexpr const char* names[] = {"N", "N+", "R", "R+", "SR", "SR+", "SSR", "SSR+"};
    return names[std::clamp(rarity, 1, 8) - 1];
}

/// The rates of a draw, side by side: the usual ones, those of a fever, those of the last card of eleven.
struct RateColumns {
    // These two run in step: a rate id above 0 adds one entry to both, so a draw without a fever
    // rate gets no such column.
    std::vector<Text> heads;
    std::vector<Odds> odds;

    RateColumns(Definitions& tables, const S_GACHA& gacha) {
        for (auto [head, rateId] : {std::pair{"割合", gacha.GACHA_RATE_ID}, {"FEVER", gacha.FEVER_RATE_ID}, {"11枚目", gacha.SURE_RATE_ID}})
            if (rateId > 0) heads.push_back(head), odds.push_back(Draws::odds(tables, gacha, rateId));
    }
    // Sums the chances of the cards whose column equals value, so it serves both tables: by RARE
    // it adds up a whole rarity, by CARD_ID it finds a single card. What a rate lacks shows a
    // dash, not 0.000%.
    std::vector<Text> row(Text html, int32_t M_CARD::*column, int value) const {
        std::vector<Text> cells{std::move(html)};
        for (const Odds& all : odds) {
            double percent = 0;
            for (const Draws::Odd& odd : all) percent += (*odd.card).*column == value ? odd.percent : 0;
            cells.push_back(percent > 0 ? format("{0:F3}%", percent) : Text("-"));
        }
        return cells;
    }
    Text table(const char* head, const std::vector<std::vector<Text>>& rows) const {
        std::vector<Text> all = heads;
        all.insert(all.begin(), head);
        return Html::table(all, rows);
    }
};

Text ratesOfDraw(Definitions& tables, const S_GACHA& gacha) {
    const RateColumns columns(tables, gacha);
    Odds listed;
    // Gathers the cards of all columns once each, since the fever or last-card rate may hold cards
    // that the usual one lacks.
    for (const Odds& odds : columns.odds)
        for (const Draws::Odd& odd : odds)
            if (std::ranges::count(listed, odd.card, &Draws::Odd::card) == 0) listed.push_back(odd);
    std::ranges::stable_sort(listed, std::greater(), [](const Draws::Odd& odd) { return odd.card->RARE; });

    std::vector<std::vector<Text>> rarities, cards;
    for (int former = 0; auto& [card, percent, isPickup] : listed) {
        const Text rarity = "<b>" + drawRarityName(card->RARE) + "</b>";
        // Needs the list sorted by rarity: a row is added just where RARE differs from the card
        // before, and unsorted cards would repeat it.
        if (std::exchange(former, card->RARE) != card->RARE) rarities.push_back(columns.row(rarity, &M_CARD::RARE, card->RARE));
        const Text name = rarity + (isPickup ? " <span class=\"tag\">UP</span>" : "") + "<br>" + Html::escaped(card->CARD_NAME);
        cards.push_back(columns.row(name, &M_CARD::CARD_ID, card->CARD_ID));
    }
    return Html::heading(gacha.GACHA_NAME) + columns.table("レア度", rarities) + Html::heading("カードごとの割合") + columns.table("カード", cards);
}

/// The id names a draw, and behind a dash the last one of its group.
WebPage drawRatesPage(Visit& visit) {
    Definitions& tables = visit.game.tables();
    Text body;
    int shown = 0;
    for (const Text& id : split(visit.text("id"), "-"))
        if (const auto gacha = Draws::find(tables, readInt(id).value_or(0)); gacha && shown++ < 2) body += ratesOfDraw(tables, *gacha);
    require(shown > 0);
    return {"提供割合", body + Html::note("割合は小数第4位を四捨五入しているため、合計が100%にならないことがあります。")};
}

Text drawGoodsHtml(Definitions& tables, const Text& goods) {
    Text html;
    for (const Good& good : Goods::parse(goods))
        html += format("{0}{1} ×{2:N0}", html.empty() ? "" : "<br>", Html::escaped(Goods::describe(tables, good)->ITEM_NAME), good.count);
    return html;
}

Text drawVoltageHtml(Definitions& tables, const S_GACHA& gacha) {
    std::vector<std::vector<Text>> rows;
    for (auto& reward : tables.all<S_GACHA_VOLTAGE>()) rows.push_back({format("{0}回目", int(rows.size()) + 1), drawGoodsHtml(tables, reward->GOODS)});
    return Html::heading("ボルテージとFEVER") +
           Html::paragraph(format("カード1枚ごとにボルテージが{0}たまります。{1}たまるとごほうびがもらえ、{2}分のあいだFEVERになって、SSR以上が出やすくなります。",
                                  gacha.VOLTAGE, Voltage::full, Voltage::feverSeconds / 60)) +
           Html::table({"満タン", "ごほうび"}, rows) + Html::note("最後までもらうと、1回目にもどります。");
}

Text drawSheetsHtml(Definitions& tables, Sheets::Side side) {
    std::vector<std::vector<Text>> rows;
    for (int number = 1; number <= Sheets::count(tables, side); ++number) {
        std::vector<Text> cells;
        for (auto& cell : Sheets::contents(tables, side, number)) cells.push_back((cell->SKIP_TARGET ? "★ " : "") + drawGoodsHtml(tables, cell->GOODS));
        rows.push_back({format("{0}枚目", number), join(cells, "<br>")});
    }
    return Html::heading("スタンプシート") +
           Html::paragraph("引くたびに、あいているマスのどれかひとつに同じ確率でスタンプがおされます。★のマスが当たると、次のシートへ進むこともできます。") +
           Html::table({"シート", "ごほうび"}, rows);
}

WebPage drawInfoPage(Visit& visit) {
    Definitions& tables = visit.game.tables();
    const ListOf<S_GACHA> page = tables.all(&S_GACHA::PAGE_ID, visit.whole("id"));
    require(!page.empty());
    // The picture, the gauge, the sheets and the link are taken from the first draw alone, while
    // descriptions and bonuses are listed for each.
    const S_GACHA& first = *page.front();
    Text body = Html::picture("gacha_menu", format("menu_{0}", first.GACHA_ID));
    for (auto& gacha : page) {
        if (page.size() > 1) body += Html::heading(gacha->GACHA_NAME);
        for (const Text& words : {gacha->SINGLE_DESCRIPTION, gacha->N_TIMES_DESCRIPTION})
            if (!words.empty()) body += Html::paragraph(words);
        if (!gacha->BONUS.empty()) body += Html::table({"おまけ"}, {{drawGoodsHtml(tables, gacha->BONUS)}});
    }
    if (first.VOLTAGE) body += drawVoltageHtml(tables, first);
    if (const auto sheet = readInt(first.SPECIAL_GACHA_ID)) body += drawSheetsHtml(tables, {*sheet, first.SP_TYPE});
    // The link carries a GACHA_ID, which is what drawRatesPage looks up, though this page itself
    // is asked for by PAGE_ID.
    return {first.GACHA_NAME, body + Html::entry(format("notice/?pn=gacha&id={0}", first.GACHA_ID), "提供割合を見る")};
}

const WebPages drawPages{{"notice/gacha", drawRatesPage}, {"notice/gacha_info", drawInfoPage}};
}  // namespace
