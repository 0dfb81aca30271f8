#pragma once
#include "core/SceneBase.h"

/// What is left when the service has ended: thanks, the player's id, and the way to a refund.
class ServiceEnd : public SceneBase {
    COMPONENT(ServiceEnd)
public:
    void start() override;

    void onClick(Object* button);
    OPERATION(onClick);

private:
    Text refundUrl() const;
};
