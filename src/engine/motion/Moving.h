#pragma once
#include "engine/object/Component.h"

/// Base of what plays clips. It begins anew whenever its object is shown again; disabled alone, it goes on later where it was.
class Moving : public Component {
public:
    Moving() = default;
    Moving(const Moving& other) : Component(other) {}  // a copy begins anew
    void onEnable() override;
    void onDisable() override;
    static void stepAll();

protected:
    /// The object is shown: now the first pose is to be seen.
    virtual void onShow() = 0;
    virtual void onHide() {}
    /// In each frame, after updates and routines.
    virtual void step(float seconds) = 0;

private:
    bool isNew_ = true;  // since it was last shown
};
