/*
 * Builds one row per debug switch by copying a sample entry, and each press flips the row's mark
 * and reports the row itself, whose name holds the number.
 */
#include "quest/board/hud/ZT_WinQuestDebug.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

REGISTER(ZT_WinQuestDebug)

void ZT_WinQuestDebug::setParam(const WinParams& dicParam) {
    const Ref<Object> goSample = child("Entries/Entry");
    // A missing or unreadable count is taken as 0, so the list stays empty.
    for (int i = 0; i < readInt(dicParam.get("DebugMess_count")).value_or(0); ++i) {
        const Ref<Object> goEntry = goSample->copy(goSample->parent()), goMark = goEntry->child("Box/Mark");
        goEntry->setName("Debug_" + toText(i));
        goEntry->setActive(true);
        goEntry->child("Text")->get<Label>()->setText(dicParam.get("DebugMess_" + toText(i)));
        goMark->setActive(dicParam.get("DebugMode_" + toText(i)) == "1");
        // Each handler captures its own row and mark, so one press cannot flip another switch.
        goEntry->get<Button>()->onClick.add(bind(this, [this, goEntry, goMark] {
            if (!isInFront()) return;
            goMark->setActive(!goMark->active());
            press(ZT_WindowMng::ONE, goEntry);
        }));
    }
}
