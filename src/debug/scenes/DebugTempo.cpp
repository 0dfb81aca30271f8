/*
 * Turns the position of the music into notes that close in from both sides, and counts those
 * tapped in the middle. Time is measured in samples: `startSong` works out the length of a beat,
 * `sendNotes` compares beats with the position, and `moveNotes` shifts the notes by a fixed step a
 * frame. The notes are built once in setup and pass between the free queue and the queue in
 * flight; a tap and a miss both take the oldest.
 */
#include "debug/scenes/DebugTempo.h"

#include "core/AudioMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "debug/scenes/DebugControls.h"
#include "engine/base/Format.h"

REGISTER(DebugTempo)

namespace {
// Beats 0 to 9 get no note.
constexpr int pooledNotes = 32, firstBeat = 10;
// Tied to `vecNodeMove`: 486 / 5.4 = 90 frames, which are three seconds at 30 frames a second.
// Whoever changes one of the two, or the frame rate, has to adapt the rest.
constexpr float noteWay = 486;  // in three seconds
constexpr float hitReach = 20;  // to both sides of the middle
}  // namespace

DebugTempo::MusicNote::MusicNote(int nNumber, Object* goArea) : go(GX_wxUtility::createGo("Note" + toText(nNumber), goArea)) {
    for (int i = 0; const char* sName : {"Note_L", "Note_R"})
        goNote[i++] = GX_wxUtility::createImage(sName, go, GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "Loading_Gauge_Foreground.png"));
    go->setActive(false);
}

// Takes the place of the left mark and mirrors it: -100 puts the right one at 100, and at 0 they
// meet.
void DebugTempo::MusicNote::place(float x) const {
    goNote[0]->setAnchoredPosition({x, 0});
    goNote[1]->setAnchoredPosition({-x, 0});
}

void DebugTempo::update() {
    DebugTool::update();
    DebugControls::setText(goBeat, toText(AudioMng::nBeat));
}

void DebugTempo::_updateSetup() {
    for (const char* sName : BGM_LIST) AudioMng::loadAudioClip(sName, "Sound/", AudioMng::GAME);
    for (const char* sName : SE_LIST) AudioMng::loadAudioClip(sName, "Sound/", AudioMng::GAME);
    addTextButton("bgm_name", BGM_LIST[0], {0, 500});
    goPlayBtnBgm = addButton("Button_bgm", "play", "Play", 400);
    addTextButton("se_name", SE_LIST[0], {0, 300});
    goPlayBtnSe = addButton("Button_se", "play", "Tap", 200);
    goTempo = addLabel("Tempo", "Tempo", {0, 30});
    goTempo->setPivot({0.5f, 0});  // above the notes
    goBeat = addLabel("counter", "0", {300, -450});

    const Ref<Object> goArea = GX_wxUtility::createGo("MusicArea", goCanvasUI);
    for (int i = 0; i < pooledNotes; ++i) musicNotes.emplace_back(i, goArea);
    // A second loop, because the vector may move its notes while it grows, which would leave
    // pointers taken earlier dangling.
    for (const MusicNote& note : musicNotes) goNoteEnpty.push_back(&note);
    AudioMng::setVolumeMaster(1);
    AudioMng::setVolumeBgm(0.5f);
    AudioMng::setVolumeSe(1);
    finishSetup();
}

void DebugTempo::_updatePlay() {
    if (AudioMng::isPlayBgm()) {
        sendNotes();
        moveNotes();
    }
    // Goes on only in the frame in which the music is found to have stopped, by the button or by
    // its own end: `showPlaying` reports a change and has already stored the new state in
    // `bPlayBgm`.
    if (!showPlaying(goPlayBtnBgm, bPlayBgm, AudioMng::isPlayBgm()) || bPlayBgm) return;
    while (!goNoteEntry.empty()) freeOldestNote();
    nNoteCount = firstBeat;
    // Set without `showCombo`, so the last count stays on the screen.
    nNoteCombo = 0;
}

void DebugTempo::onControl(const Text& sName) {
    if (sName == "Button_bgm") return bPlayBgm ? stopSong() : startSong();
    if (sName == "Button_se") return tap();
    const auto chooseNext = [&](int& nChosen, const auto& names) {
        nChosen = (nChosen + 1) % int(std::size(names));
        DebugControls::setText(goCanvasUI->child(sName), names[nChosen]);
    };
    sName == "bgm_name" ? chooseNext(nBgmNum, BGM_LIST) : chooseNext(nSeNum, SE_LIST);
}

void DebugTempo::startSong() {
    AudioMng::playBGM(BGM_LIST[nBgmNum], 0.1f);
    nNoteCount = firstBeat;
    nNoteCombo = 0;
    nOffset = BGM_INFO[nBgmNum].nOffset;
    // Cut to whole samples. At 44100 samples a second, a tempo of 170 gives 2646000 / 170 = 15564,
    // and one of 210 gives 12600.
    nOneBeatSecond = AudioMng::nBgmSaples * 60 / BGM_INFO[nBgmNum].nTempo;
    nThreeSecond = AudioMng::nBgmSaples * 3;
}

void DebugTempo::stopSong() {
    showCombo(nNoteCombo);
    AudioMng::stopBGM(0);
}

// --- notes -------------------------------------------------------------------------------------------------------------------

/// Each sets out three seconds before its beat, or as much nearer as it is late.
void DebugTempo::sendNotes() {
    const int nSample = AudioMng::getBgmPosition() - nOffset;
    if (nSample <= 0) return;
    // With 12600 samples a beat and 132300 in three seconds, beat 11 is due at 138600 and sets out
    // once `nSample` reaches 6300. When no note is free the count stands still, so the beat is
    // tried again in the next frame.
    for (; nOneBeatSecond * nNoteCount <= nSample + nThreeSecond && !goNoteEnpty.empty(); ++nNoteCount) {
        const MusicNote* note = goNoteEntry.emplace_back(goNoteEnpty.front());
        goNoteEnpty.pop_front();
        // The distance matches the time left: 66150 of 132300 samples put the left mark at -486 /
        // 2 = -243.
        note->place(-noteWay * float(std::abs(nSample - nOneBeatSecond * nNoteCount)) / float(nThreeSecond));
        note->go->setActive(true);
    }
}

void DebugTempo::moveNotes() {
    for (const MusicNote* note : goNoteEntry) note->place(note->x() + vecNodeMove.x);
    // A note that gets 20 past the middle is missed, which ends the row. The loop allows for
    // several in one frame.
    while (!goNoteEntry.empty() && goNoteEntry.front()->x() >= hitReach) {
        freeOldestNote();
        showCombo(0);
    }
}

void DebugTempo::tap() {
    // Together with the limit in `moveNotes` a note can be hit from -20 to just below 20, about 7
    // frames at 5.4 each. An earlier tap is ignored and costs nothing.
    if (goNoteEntry.empty() || goNoteEntry.front()->x() < -hitReach) return;
    AudioMng::playSE(SE_LIST[nSeNum]);
    freeOldestNote();
    showCombo(nNoteCombo + 1);
}

// The queue in flight must not be empty; both the loops and `tap` check that first.
void DebugTempo::freeOldestNote() {
    goNoteEnpty.emplace_back(goNoteEntry.front())->go->setActive(false);
    goNoteEntry.pop_front();
}

void DebugTempo::showCombo(int nCombo) {
    nNoteCombo = nCombo;
    DebugControls::setText(goTempo, toText(nCombo));
}
