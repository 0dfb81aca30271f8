#pragma once
#include "engine/object/Component.h"

/// Lets the title of a song run through its child "ScrollView" from right to left, again and again. How far it runs counts from the
/// pivot of that child: the further left this lies, the longer a title gets out of sight.
class ZT_ScrollMusic : public Component {
    COMPONENT(ZT_ScrollMusic)
public:
    void SetText(const Text& text);
    OPERATION(SetText);
    void update() override;

private:
    Ref<Object> goMusicText;
    ATTRIBUTE("text", goMusicText);
    vec3 startPos{0};
    float fScrollSize = 0;  // width of what the title is seen through
    float fTextSize = 280;
};
