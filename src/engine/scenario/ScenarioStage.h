#pragma once
#include <optional>

#include "engine/object/Component.h"

class Sprite;
class Template;

/// What a talk shows behind its pages. Its children are the layers, each with one picture or object; they are made on demand.
class ScenarioStage : public Component {
    COMPONENT(ScenarioStage)
public:
    static constexpr char background[] = "Bg Default", foreground[] = "Sprite Default";

    float pixels = 1;  // of a picture, for one unit
    FIELD(pixels);

    /// In the place of what the layer shows; none clears it. Without a place it stands where the last one stood.
    void showPicture(const Text& layer, const Ref<Sprite>& picture, std::optional<vec2> place);
    void showObject(const Text& layer, const Ref<Template>& source);
    /// The layer that bears the speaker's name steps forward, the other figures fall into the shade. Nobody's words light them all.
    void light(const Text& speaker);
    void clear();

private:
    Ref<Object> layerOf(const Text& name);
};
