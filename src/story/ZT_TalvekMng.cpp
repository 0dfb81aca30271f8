#include "story/ZT_TalvekMng.h"

#include "core/ZT_CommonText.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

namespace ZT_TalvekMng {
namespace {
Ref<Object> page;
}

void drawTalvek(int talkId, Callback<void(bool)> onSuccess, bool) {
    if (page) return;
    const Text text = ZT_CommonText::Get(format("Talk_{0}", talkId));
    Ref<Object> canvas = Object::find("Common_Canvas/Talk");
    if (text.empty() || !canvas) return onSuccess(true);
    page = instantiate("Graphics/Story/TalkPage", canvas);
    page->child("Text")->get<Label>()->setText(text);
    page->get<Button>()->onClick.add({page, [onSuccess] {
        page->destroy();
        page.clear();
        onSuccess(true);
    }});
}

bool isDraw() { return bool(page); }

void releaseForced() {
    if (page) page->destroy();
    page.clear();
}
}  // namespace ZT_TalvekMng
