#pragma once
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

struct M_BGM;
struct M_MUSIC;

/// The music of the home scene: its own songs on one tab, those of the areas that the player has opened on the other. Songs grow
/// by levels, each a fuller arrangement. The choice lives in the preferences, where the home scene finds it.
class BGMSetting : public PageBase {
    COMPONENT(BGMSetting)
public:
    void onPageStart() override;
    void update() override;
    void onDestroy() override { hideIcon(); }

    void TabChange();
    OPERATION(TabChange);
    void SelectBGM(size_t trackNum, int level = 1);
    void PlayBGM();  // what is chosen

private:
    struct Track {
        Ref<Object> node;
        Ref<M_BGM> row;
        Text title;
    };

    void InitializeScene();
    void createNode(const Ref<M_BGM>& row, const M_MUSIC& music);
    bool isOpen(const M_BGM& row) const;
    int levelCount(const M_BGM& row) const;
    void onSong(size_t trackNum);
    void SelectLevelDialog(size_t trackNum);
    void showPlaying();
    void hideIcon();

    std::vector<Track> tracks_;
    bool showsIcon_ = false;  // until the song is there
};
