/*
 * Fills the common dialog from its parameters and then fits its height to them. `setParam` sets
 * title, message and pictures before it calls `layOut`, which measures the finished text and
 * picture. A height among the parameters is taken as it is; otherwise it grows with the contents,
 * within limits.
 */
#include "ui/windows/ZT_WinCommon.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

REGISTER(ZT_WinCommon)

using namespace ZT_WindowMng;

namespace {
constexpr float widestPicture = 518;
constexpr float widestRibbon = 600;
constexpr float edges = 120;  // of the screen, above and below the highest window
}  // namespace

Ref<Object> ZT_WinCommon::message() const {
    Ref<Object> text = child("Message/Text");
    return text ? text : child("Message");
}

void ZT_WinCommon::setParam(const WinParams& dicParam) {
    auto use = [&dicParam](const char* key, auto act) {
        if (const Text* value = dicParam.find(key)) act(*value);
    };
    use(KEY_TITLE, [this](const Text& text) {
        setText("Title/Text", text);
        Ref<Object> ribbon = child("Title");
        if (!ribbon) return;
        ribbon->setActive(!text.empty());
        // A long title makes the ribbon longer, so that its letters stay large.
        const float needed = ribbon->child("Text")->get<Label>()->preferredWidth() - ribbon->child("Text")->sizeDelta().x;
        // A text 500 wide with a size delta of -60 needs 560. The ribbon doesn't shrink, and the
        // clamp requires that it is no wider than `widestRibbon` beforehand.
        ribbon->setSize({std::clamp(needed, ribbon->size().x, widestRibbon), ribbon->size().y});
    });
    if (Ref<Object> text = message()) {
        use(KEY_MESSAGE, [&](const Text& value) { text->get<Label>()->setText(value); });
        use(KEY_MESSAGE_ALIGNMENT, [&](const Text& value) {
            // Text that isn't a number counts as 4, and the clamp keeps the cast within 0 to 8.
            text->get<Label>()->setAlign(Align(std::clamp(readInt(value).value_or(4), 0, 8)));
        });
    }
    readCommonKeys(dicParam);
    layOut(readInt(dicParam.get(KEY_WIN_SIZE_HEIGHT)));
}

float ZT_WinCommon::fitPicture(Object& picture) {
    if (!picture.get<Image>()->sprite()) return picture.setActive(false), 0;
    const vec2 size = picture.size();
    // A picture 1036 wide and 400 high gets the scale 0.5 and takes 200 of the height.
    const float scale = size.x <= widestPicture ? 1 : widestPicture / size.x;
    picture.setScale({scale, scale, 1});
    return scale * size.y;
}

/// The window grows with its message and a picture above it; the message fills what title and buttons leave.
void ZT_WinCommon::layOut(std::optional<int> fixedHeight) {
    const bool hasTitle = bool(child("Title"));
    Ref<Object> text = message();
    Ref<Object> picture = child("Image");
    float pictureHeight = 0;
    // Under a fixed height the picture is neither shrunk nor hidden, and counts only if it has a
    // sprite.
    if (picture && !fixedHeight)
        pictureHeight = fitPicture(*picture);
    else if (picture && picture->get<Image>()->sprite())
        pictureHeight = picture->size().y;

    float height = float(fixedHeight.value_or(0));
    if (!fixedHeight) {
        const float highest = object().parent()->size().y - edges;
        height = (hasTitle ? 300 : 200) + pictureHeight + (text ? text->get<Label>()->preferredHeight() : 0);
        // Has to compare before the clamp below, which cuts off the excess that shows the text
        // must shrink.
        if (text && height > highest) text->get<Label>()->setBestFit(true, 10, text->get<Label>()->fontSize());
        // With a title, a message 100 high gives 400, raised to 450. The clamp needs a parent at
        // least 570 high then, or 420 without a title.
        height = std::clamp(height, hasTitle ? 450.f : 300.f, highest);
    }
    object().setSize({object().size().x, height});
    if (!text) return;

    // Measured from the window's middle: height 500 with a title and no picture gives top 140 and
    // bottom -80. The message is centred at 30, and its size delta of 220 - 500 = -280 leaves it
    // 220 if it stretches with the window.
    const float top = height / 2 - (hasTitle ? 110 : fAboveMessage) - pictureHeight;
    const float bottom = -height / 2 + (hasTitle ? 170 : fBelowMessage);
    text->setAnchoredPosition({text->anchoredPosition().x, (top + bottom) / 2});
    text->setSizeDelta({text->sizeDelta().x, top - bottom - height});
}
