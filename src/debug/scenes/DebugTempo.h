#pragma once
#include <deque>

#include "debug/scenes/DebugTool.h"

/// Sends a note to the middle of the screen for every beat of a song, and counts how many in a row the tester taps there.
class DebugTempo : public DebugTool {
    COMPONENT(DebugTempo)
public:
    /// Two marks that meet in the middle.
    struct MusicNote {
        MusicNote(int nNumber, Object* goArea);
        float x() const { return goNote[0]->anchoredPosition().x; }  // of the left one
        void place(float x) const;

        Ref<Object> go, goNote[2];
    };
    struct SongInfo {
        int nTempo;   // beats a minute
        int nOffset;  // of beat 0, in samples
    };
    static constexpr const char* BGM_LIST[] = {"Mornavel_Master1", "Kelvaro_Song_Master1", "Sivrandel"};
    static constexpr SongInfo BGM_INFO[] = {{210, 82416}, {170, 67920}, {167, 0}};  // as their recipes have it
    static constexpr const char* SE_LIST[] = {"ClickSound_OK"};
    const vec3 vecNodeMove{5.4f, 0, 0};  // in a frame

    bool bPlayBgm = false, bPlaySe = false;
    int nBgmNum = 0, nSeNum = 0;
    Ref<Object> goPlayBtnBgm, goPlayBtnSe, goBeat, goTempo;
    int nNoteCount = 0;  // the next beat that gets a note
    int nNoteCombo = 0;
    int nOneBeatSecond = 0, nThreeSecond = 0;  // in samples
    std::vector<MusicNote> musicNotes;
    std::deque<const MusicNote*> goNoteEntry, goNoteEnpty;  // in flight, the oldest first; free

    void update() override;
    void onDestroy() override { releaseSounds(); }

private:
    void _updateSetup() override;
    void _updatePlay() override;
    void onControl(const Text& sName) override;
    void startSong();
    void stopSong();
    void sendNotes();
    void moveNotes();
    void tap();
    void freeOldestNote();
    void showCombo(int nCombo);

    int nOffset = 0;  // of the song that plays, which need not be the chosen one
};
