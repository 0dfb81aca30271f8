#pragma once
#include "data/Record.h"
#include "home/PageBase.h"

struct L_CARD;
class ZT_GachaAnimEvent;

/// The show of a draw: a comet falls for each card of the blackboard's `lCard2`, below a sky that may hint at the best of them.
/// It stands above the home scene with a camera of its own, and makes way for `GachaResult`.
class Gacha : public PageBase {
    COMPONENT(Gacha)
public:
    struct Scenery {
        int background = 1, nightView = 1, glass = 1;  // the numbers of their pictures
        bool operator==(const Scenery&) const = default;
    };

    /// Begins the show of `lCard2` as soon as its pictures are decoded; no touch gets through meanwhile.
    static void open();
    /// An index by its weight. The first option with a weight has one chance less; without any chance it is the last.
    static int Choose(const std::vector<int>& probs);
    /// By chance, with the weights of the settings.
    static Scenery chooseScenery(int maxRarity);

    /// The voice, if one is due: once.
    void playSound();

    void onPageStart() override;
    void onDestroy() override;

private:
    void fitCamera();
    void chooseVoice();
    void vibrate() const;
    Routine setGachaAnimation();
    Routine addComets();
    Routine startGachaAnimation();

    Ref<Home> cHome;
    Ref<ZT_GachaAnimEvent> receiver_;
    Ref<ListOf<L_CARD>> lCardDataStrage;
    Ref<Asset> resultTemplate_;  // decoded during the show
    int maxRarity = 0;
    bool isPlaySound = false;
    int nNum = 0;  // which voice
    int missingPictures_ = 0;
};
