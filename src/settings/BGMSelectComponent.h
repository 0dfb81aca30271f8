#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// The button of a song, or of one of its levels, on the page `BGMSetting`. It lights up once it has been chosen.
class BGMSelectComponent : public Component {
    COMPONENT(BGMSelectComponent)
public:
    static constexpr Color normalTextColor{0, 0.4f, 0.69f, 1}, playingTextColor{1, 1, 1, 1};
    static constexpr Color captionColor{0.23f, 0.21f, 0.4f, 1};

    Ref<Image> ButtonFace;
    FIELD(ButtonFace);
    Ref<Image> NowPlaying;  // seen while it plays
    FIELD(NowPlaying);
    // What is written on the button; each may be missing.
    Ref<Label> TitleLabel, LvLabel, Caption;
    FIELD(TitleLabel);
    FIELD(LvLabel);
    FIELD(Caption);

    int AreaId = 0, TrackLv = 0, TrackNumber = 0;  // what it chooses

    void setTrackTitle(const Text& title);
    void setTrackLevel(const Text& level);
    void setButtonSprite(const Ref<Sprite>& sprite);
    void setPlayingIcon(const Ref<Sprite>& sprite);

    void OnSelectThis();  // opens the song's levels
    OPERATION(OnSelectThis);
    void OnSelectLevel();  // plays this one
    OPERATION(OnSelectLevel);
    void StartPlaying() { showLook(true); }
    void StopPlaying() { showLook(false); }

    void start() override { StopPlaying(); }

private:
    void showLook(bool isPlaying);
};
