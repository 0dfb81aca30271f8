#pragma once
#include "home/PageBase.h"

struct L_AREA_STATUS;
struct M_BGM;
struct M_MUSIC;

/// A song at one of its levels.
struct TrackData {
    int AreaID = 0, MusicID = 0;
    int Level = 0;  // from 1
    Text Title, Title_Pub;
    Text Lv;         // as it is shown
    Text Path;       // of the bundle
    Text Name;       // of this level's clip
    Text AssetName;  // what the clips of all levels begin with
};

/// A node of the list, and the track that it stands for.
struct TrackQueue {
    Ref<Object> Obj;
    TrackData Data;
};

/// A song with all its levels.
struct BGM_Album {
    enum class AreaType { None, Normal, Event };

    AreaType AlbumAreaType = AreaType::None;
    int AreaID = 0;
    Text AlbumTitle;
    Text AlbumArt_Path, AlbumArt_File;  // no song has a cover
    std::vector<TrackData> TrackList;
};

/// The music of the home scene: its own songs on one tab, those of the areas that the player has opened on the other. Songs grow
/// by levels, each a fuller arrangement. The choice lives in the preferences, where the home scene finds it.
class BGMSetting : public PageBase {
    COMPONENT(BGMSetting)
public:
    Dict<Text, BGM_Album> AlbumPlayList;  // the songs of the tab
    Dict<int, TrackQueue> PlayerQueue;    // by track number

    // The choice.
    int TempBGMArea = 1;
    Text TempBGMPath, TempBGMFile, TempBGMTitle, TempBGMLv;
    Text TempBGMTitle_Pub() const;  // as it is shown
    /// Reads it from the preferences; the first piece if they can't be read.
    void GetTempBGMSetting();

    void InitializeScene();
    void createAreaAlbum(int nTabId);
    std::vector<TrackData> createAreaTrackList(int areaID) const;
    void createPlayerQueue();
    /// Gives a song's node the next track number.
    void createEachTracks(Object& chObj, int areaId, const TrackData& trackData);

    void TabChange();
    OPERATION(TabChange);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void SelectLevelDialog(int AreaId, int TrackNumber);
    /// Plays and stores a song at a level, unless another one is still on its way.
    void SelectBGM(int musicLevel, const Text& trackLevel, int trackNum);
    void SelectBGM(int trackNum);  // the track as it is listed
    void PlayBGM();                // what is chosen

    void onPageStart() override;
    void update() override;
    void onDestroy() override { showIcon(false); }

private:
    bool isOpen(int areaId) const;
    int levelCount(const M_BGM& row) const;
    void choose(int trackNum, const Text& file, const Text& level);
    void showPlaying();
    void showIcon(bool isShown);

    Dict<int, Ref<L_AREA_STATUS>> areaStatus;  // of those that are shown
    Dict<int, Ref<M_MUSIC>> areaMusic;
    Dict<int, Ref<M_BGM>> bgmData;  // of the tab, by area
    bool showsIcon_ = false;
};
