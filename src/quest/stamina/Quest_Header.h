#pragma once
#include "engine/object/Component.h"

/// Level, experience and stamina above the pages of the map, which go without the home scene's header. It keeps itself up to date;
/// a page includes "Graphics/Home/Prefab/Quest_Header".
class Quest_Header : public Component {
    COMPONENT(Quest_Header)
public:
    void UpdateUserStatus();   // at once, after anything that changes it
    void SetStaminaIni();      // starts its timer
    void SetStaminaUpdates();  // one tick of it
    void SetStaminaBarUpdates(int nStamina, int nStaminaMax);

    void start() override;

private:
    const Object& goStaminaBar() const { return *child("StaminaBar"); }
};
