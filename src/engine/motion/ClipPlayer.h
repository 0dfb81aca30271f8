#pragma once
#include "engine/motion/Moving.h"
#include "engine/motion/Playback.h"

/// Plays single clips on its object. Begins with the default clip, anew whenever the object is shown.
class ClipPlayer : public Moving {
    COMPONENT(ClipPlayer)
public:
    Ref<Clip> clip;  // the default
    FIELD(clip);
    std::vector<Ref<Clip>> clips;  // further ones, played by name
    FIELD(clips);
    bool automatic = true;
    FIELD(automatic);

    /// From the start; without a name the default clip.
    void play(Text name = "");
    OPERATION(play);
    void stop() { playback_.stop(); }
    OPERATION(stop);
    bool playing() const { return !playback_.ended(); }

protected:
    void onShow() override;
    void onHide() override { stop(); }
    void step(float seconds) override { playback_.advance(object(), seconds); }

private:
    Playback playback_;
};
