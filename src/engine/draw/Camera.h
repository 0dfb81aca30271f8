#pragma once
#include "engine/object/Component.h"

/// Looks at the world without perspective.
class Camera : public Component {
    COMPONENT(Camera)
public:
    float size = 5;  // half the height it sees, in world units
    FIELD(size);
    float width = 0;  // the least it sees: in a narrower view, more above and below comes along
    FIELD(width);
    float depth = 0;  // later over earlier
    FIELD(depth);
    Rect viewport{0, 0, 1, 1};  // shares of the screen, from the lower left
    FIELD(viewport);
    uint32_t layers = 1;  // bit n: shows layer number n
    void setLayers(const std::vector<int>& numbers);
    ATTRIBUTE("layers", setLayers);
    bool yields = false;  // leaves a layer to any other camera that shows it, such as one that a scene brings along
    FIELD(yields);
    bool clears = false;  // its viewport first, with `background`
    FIELD(clears);
    Color background{0, 0, 0, 1};
    FIELD(background);

    uint32_t shownLayers() const;  // its layers without those that it yields now

    /// From pixels of the screen to the world and back.
    vec3 screenToWorld(vec2 screen) const;
    vec2 worldToScreen(vec3 world) const;
    vec2 screenToViewport(vec2 screen) const;
    float aspect() const;  // width / height of what it draws to
    Rect view() const;     // what it sees, in world units

    void onEnable() override;
    void onDisable() override;
    static const std::vector<Camera*>& all();  // enabled ones by depth, equal ones in tree order
};
