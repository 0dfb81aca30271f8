/*
 * Collects the turns of a log from numbered parameters and shows one at a time, while the page
 * buttons move nPage within the list.
 */
#include "pvp/windows/ZT_WinPvpLog.h"

#include "core/ZT_Sound.h"
#include "engine/base/Format.h"

REGISTER(ZT_WinPvpLog)

void ZT_WinPvpLog::setParam(const WinParams& dicParam) {
    if (const Text* title = dicParam.find(ZT_WindowMng::KEY_TITLE)) setText("Title/Text", *title);
    // A count that can't be read becomes 0, which leaves the window without pages.
    const int count = readInt(dicParam.get("LOG_NUM")).value_or(0);
    for (int i = 0; i < count; ++i) listMessage.push_back(dicParam.get("LOG_" + toText(i)));
    showPage();
    readCommonKeys(dicParam);
}

void ZT_WinPvpLog::onPageChangeClick(const Ref<Object>& go) {
    if (!isFullyShown()) return;
    const Text& name = go->name();
    const int last = int(listMessage.size()) - 1;
    // "Prev" on the first page gives -1 and is refused below. With an empty log last is -1, so no
    // button gets through.
    const int wanted = name == "Prev" ? nPage - 1 : name == "Next" ? nPage + 1 : name == "PrevEnd" ? 0 : name == "NextEnd" ? last : nPage;
    if (wanted < 0 || wanted > last) return;
    ZT_Sound::playClick();
    nPage = wanted;
    showPage();
}

void ZT_WinPvpLog::showPage() {
    if (listMessage.empty()) return;
    setMessage(listMessage[nPage]);
    goMessage->setAnchoredPosition({0, 0});
    setText("Page", format("{0}/{1}", nPage + 1, int(listMessage.size())));
}
