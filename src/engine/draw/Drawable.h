#pragma once
#include "engine/draw/DrawList.h"
#include "engine/object/Component.h"

class Camera;

/// Sorting layers by name, from the back; an unknown name counts as "Default".
int sortingLayer(std::string_view name);
const Text& sortingLayerName(int layer);

/// Something that is sorted and drawn as one thing: a canvas, a world sprite, a figure, particles.
/// Sorted by camera, sorting layer, order, distance and tree.
class Drawable : public Component {
    COMPONENT(Drawable)
public:
    const Text& layerName() const { return sortingLayerName(layerNumber()); }
    virtual int layerNumber() const;  // of the sorting layer
    void setLayerName(const Text& name);
    ATTRIBUTE("sorting-layer", setLayerName);
    int order() const { return order_; }
    void setOrder(int order);
    ATTRIBUTE("order", setOrder);

    /// Which camera draws it: by default each one that shows the object's layer number.
    virtual bool drawnBy(const Camera& camera) const;
    virtual float distance() const { return object().worldPosition().z; }
    virtual void draw(DrawList& list) = 0;

    void onEnable() override;   // derived classes that override these call them
    void onDisable() override;

    /// All enabled ones.
    static const std::vector<Drawable*>& all();
    /// What this camera draws, from the back to the front. Touches are offered in the reverse order.
    static std::vector<Drawable*> drawnInOrder(const Camera& camera);

protected:
    std::optional<int> layer_;
    int order_ = 0;
};
