#pragma once
#include "engine/object/Component.h"

/// Cuts off the drawing and the touches of all widgets below its object: at the rectangle, or at the picture on the same object.
/// It leaves sprites, figures and particles of the world alone.
class Mask : public Component {
    COMPONENT(Mask)
public:
    Mask() { role_ = Role::mask; }
    /// Cut along the opaque parts of the picture; touches are cut at the rectangle all the same.
    bool shaped() const { return shaped_; }
    void setShaped(bool shaped);
    ATTRIBUTE("shaped", setShaped);
    /// Whether its picture is drawn as well.
    bool showsPicture() const { return showsPicture_; }
    void setShowsPicture(bool shows);
    ATTRIBUTE("shows-picture", setShowsPicture);

private:
    bool shaped_ = false;
    bool showsPicture_ = true;
};
