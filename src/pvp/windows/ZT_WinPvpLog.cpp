#include "pvp/windows/ZT_WinPvpLog.h"

#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"

REGISTER(ZT_WinPvpLog)

namespace {
/// The first three groups are the player's own. What tells of no group is the turn, or how the match has ended.
const char* rowFor(const Text& entry, bool isFirst) {
    if (!entry.starts_with("Grp")) return isFirst ? "Turn" : "Result";
    return entry[3] < '3' ? "Own" : "Rival";
}
}  // namespace

void ZT_WinPvpLog::setParam(const WinParams& dicParam) {
    if (const Text* title = dicParam.find(ZT_WindowMng::KEY_TITLE)) setText("Title/Text", *title);
    const int count = readInt(dicParam.get("LOG_NUM")).value_or(0);
    for (int i = 0; i < count; ++i) listMessage.push_back(dicParam.get("LOG_" + toText(i)));
    showPage();
    readCommonKeys(dicParam);
}

void ZT_WinPvpLog::onPageChangeClick(const Ref<Object>& go) {
    if (!isFullyShown()) return;
    const Text& name = go->name();
    const int last = int(listMessage.size()) - 1;
    const int wanted = name == "Prev" ? nPage - 1 : name == "Next" ? nPage + 1 : name == "PrevEnd" ? 0 : name == "NextEnd" ? last : nPage;
    if (wanted < 0 || wanted > last) return;
    ZT_Sound::loadPlaySE(ZT_Def::SE_CLICK_OK, "");
    nPage = wanted;
    showPage();
}

void ZT_WinPvpLog::showPage() {
    if (listMessage.empty()) return;
    for (Object* row : goMessage->children())
        if (row->active()) row->destroy();
    const std::vector<Text> entries = split(trimmed(listMessage[nPage]), "\n\n");
    for (const Text& entry : entries) {
        if (entry.empty()) continue;  // of a page without any
        const Ref<Object> row = goMessage->child(rowFor(entry, &entry == &entries.front()))->copy(goMessage);
        row->child("Text")->get<Label>()->setText(entry);
        row->setActive(true);
    }
    goMessage->setAnchoredPosition({0, 0});
    setText("Page", format("{0}/{1}", nPage + 1, int(listMessage.size())));
}
