#pragma once
#include "engine/object/Component.h"
#include "engine/ui/Align.h"

/// Base of layouts and size fitters. What has changed is arranged once, from the innermost outward, before the frame is drawn or
/// somebody asks for a size or position.
class Arranger : public Component {
    COMPONENT(Arranger)
public:
    Arranger() { role_ = Role::arranger; }
    Arranger(const Arranger& other) : Component(other), sizesFirst_(other.sizesFirst_) {}
    virtual void arrange() = 0;

    /// Arranges all that has changed.
    static void flush();

protected:
    void changed();  // something about this component

    bool sizesFirst_ = false;  // goes before the other arrangers of its object

private:
    friend class ArrangeQueue;
    bool waiting_ = false;
    int flush_ = 0, times_ = 0;  // how often in the same flush
};

/// Places the children of its object in their order; hidden ones take no place. They are anchored to the upper left corner.
class Layout : public Arranger {
    COMPONENT(Layout)
public:
    Edges margins() const { return margins_; }
    void setMargins(Edges margins);
    ATTRIBUTE("padding", setMargins);
    /// Where the children lie together, if they leave room.
    Align align() const { return align_; }
    void setAlign(Align align);
    ATTRIBUTE("align", setAlign);

    /// The room that the children take, with margins.
    virtual vec2 preferredSize() const = 0;

protected:
    std::vector<Object*> shownChildren() const;

    Edges margins_;
    Align align_ = Align::upperLeft;
};
