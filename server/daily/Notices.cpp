#include "server/daily/Notices.h"

#include "data/records/Gains.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/web/WebPages.h"

namespace {
struct S_SHORT_NEWS : Record<S_SHORT_NEWS, L_SHORT_NEWS> {
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

struct S_NOTICE : Record<S_NOTICE> {
    TXT(PAGE, "");
    TXT(TAG, "");
    TXT(TITLE, "");
    TXT(PICTURE, "");  // of the bundle home_banner
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

template <class Row>
ListOf<Row> rowsOfNow(Game& game) {
    ListOf<Row> rows = game.tables().all<Row>();
    std::erase_if(rows, [now = game.now()](auto& row) { return !Calendar::within(now, row->START_DATE, row->END_DATE); });
    return rows;
}

WebPage noticesPage(Visit& visit) {
    Text body = "";
    for (auto& notice : rowsOfNow<S_NOTICE>(visit.game)) {
        const auto start = DateTime::parse(notice->START_DATE);
        body += Html::entry(notice->PAGE, format(R"(<span class="tag{0}">{1}</span> <small>{2}</small>{3}<div>{4}</div>)", start ? "" : " calm",
                                                 Html::escaped(notice->TAG), start ? start->text("MM月dd日から") : Text(""),
                                                 notice->PICTURE.empty() ? Text("") : Html::picture("home_banner", notice->PICTURE),
                                                 Html::escaped(notice->TITLE)));
    }
    return {"お知らせ", body};
}

const WebPages noticePages{{"notice", noticesPage}};
}  // namespace

void Notices::tell(Game& game, U_STATUS& status) {
    JsonWriter json;
    json.object().key("L_SHORT_NEWS").object();
    for (int i = 0; auto& line : rowsOfNow<S_SHORT_NEWS>(game)) json.key(toText(i++)).raw(joined<L_SHORT_NEWS>(*line)->toJson());
    status.MY_ROOM_SHORT_NEWS = json.end().end().text();
    for (auto& notice : rowsOfNow<S_NOTICE>(game)) status.NEWS_DISPLAY_DATE = std::max(status.NEWS_DISPLAY_DATE, notice->START_DATE);
}
