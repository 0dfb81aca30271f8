#pragma once
#include "engine/object/Callback.h"
#include "engine/object/Component.h"

struct M_TWITTER;

/// Picks what the player could tell others about the game. Sharing itself is the platform's, which reports back here.
class ShareTextController : public Component {
    COMPONENT(ShareTextController)
public:
    /// There is nothing to share with on this platform, so it goes on at once.
    void OnShare(Callback<void()> action);
    void OnShareResult(const Text& str);  // "true" if it worked
    OPERATION(OnShareResult);

    /// One of the texts of these days, else one without a date; an empty row if there is none.
    static Ref<M_TWITTER> GetShareText();

private:
    Callback<void()> callback;
};
