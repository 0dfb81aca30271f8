#include "story/ZT_TalvekMng.h"

#include "core/ZT_CommonText.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

namespace ZT_TalvekMng {
namespace {
Ref<Object> page;
std::vector<Callback<void(bool)>> waiting;  // all who asked for a talk while this one is shown
}

void drawTalvek(int talkId, Callback<void(bool)> onSuccess, bool) {
    if (page) return waiting.push_back(onSuccess);
    const Text text = ZT_CommonText::Get(format("Talk_{0}", talkId));
    Ref<Object> canvas = Object::find("Common_Canvas/Talk");
    if (text.empty() || !canvas) return onSuccess(true);
    page = instantiate("Graphics/Story/TalkPage", canvas);
    page->child("Text")->get<Label>()->setText(text);
    waiting = {onSuccess};
    page->get<Button>()->onClick.add({page, [] {
        releaseForced();
        for (auto& onEnd : std::exchange(waiting, {})) onEnd(false);
    }});
}

bool isDraw() { return bool(page); }

void releaseForced() {
    if (page) page->destroy();
    page.clear();
}
}  // namespace ZT_TalvekMng
