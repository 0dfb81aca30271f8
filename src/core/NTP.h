#pragma once
#include <optional>

#include "engine/base/DateTime.h"
#include "engine/base/Http.h"
#include "engine/object/Component.h"

/// Asks a public service for the time, once at the start.
class NTP : public Component {
    COMPONENT(NTP)
public:
    /// Reports in the device's zone, or nothing if there was no answer.
    void GetTimestamp(Callback<void(const std::optional<DateTime>&)> callback);

private:
    Routine Get(Text address, Callback<void(const std::optional<DateTime>&)> callback);
};
