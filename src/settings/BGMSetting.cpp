/*
 * Lists the songs of one tab, lets the player choose one at a level, and plays and stores the
 * choice. InitializeScene rebuilds everything for a tab: table rows become albums, albums become
 * nodes, and each node's first track goes into PlayerQueue under a track number. Buttons and the
 * level window refer to a song by that number alone. A click ends in choose, which writes the
 * preferences, starts the music and updates the buttons. The open tab is kept in the game master,
 * while the Temp members mirror the stored choice.
 */
#include "settings/BGMSetting.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/assets/Template.h"
#include "engine/base/Encoding.h"
#include "engine/base/Format.h"
#include "engine/base/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "net/ZT_ApiAssetMng.h"
#include "settings/BGMSelectComponent.h"
#include "settings/ZT_WinBgmDetail.h"
#include "ui/windows/ZT_IconConnect.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(BGMSetting)

namespace {
// The values are stored as BGM_TAB and matched with QUEST_TYPE in the table M_BGM, so their
// numbers, 0 and 1, must not change.
enum Tab { homeTab, questTab };
/// The home scene's first piece has no levels to choose from.
constexpr int standardArea = 11;
constexpr char standardPath[] = "bgm_001", standardFile[] = "MyRoom_DefaultBGM", standardTitle[] = "Default";

int& tab() { return ZT_GameMaster::getInstance().nBgmTabId; }
bool isStandard(int tab, int area) { return tab == homeTab && area == standardArea; }
// Levels count from 1 but the clips from 0: level 3 of "song" is "song_2". Levels 0 and 1 both
// give "song_0".
Text fileOf(const Text& song, int level) { return song + "_" + toText(std::max(level - 1, 0)); }
Ref<BGMSelectComponent> buttonOfSong(const Object& node) { return node.child("BgmSelectBtn")->get<BGMSelectComponent>(); }

/// The first row of each key, in the order of the table.
template <class Row>
Dict<int, Ref<Row>> firstRowsBy(int32_t Row::*key, const Ref<ListOf<Row>>& rows) {
    Dict<int, Ref<Row>> found;
    for (auto& row : rows)
        if (!found.has((*row).*key)) found.set((*row).*key, row);
    return found;
}
}  // namespace

void BGMSetting::onPageStart() {
    // BGM_TAB is written by choose only, so the page opens on the tab of the last choice and not
    // on the one last looked at.
    tab() = Preferences::getInt("BGM_TAB");
    child("Paper/NowPlayingPanel/LabelBG/Text")->get<Label>()->setText(ZT_CommonText::Get("BGM_Playing"));
    child("Paper/TabContainer/Empty")->get<Label>()->setText(ZT_CommonText::Get("BGM_NoSongs"));
    InitializeScene();
}

void BGMSetting::update() {
    PageBase::update();
    showIcon(ZT_ApiAssetMng::isConnect());
}

/// No song can be chosen while anything is being fetched, and the icon says why.
void BGMSetting::showIcon(bool isShown) {
    // The exchange stores the new state and yields the old one, so the icon is drawn or hidden
    // only on a change, although update calls this every frame. On destruction the icon is hidden
    // only if this page has drawn it.
    if (std::exchange(showsIcon_, isShown) == isShown) return;
    isShown ? ZT_IconConnect::draw() : ZT_IconConnect::hide();
}

void BGMSetting::TabChange() {
    if (!canTap()) return;
    tab() = tab() == questTab ? homeTab : questTab;
    InitializeScene();
}

void BGMSetting::OnBackButtonClick() { gotoPage(Home::MY_PAGE); }

// --- the list ---

void BGMSetting::InitializeScene() {
    // On the quest tab Tab1 is locked and Tab2 can be pressed, on the home tab the other way
    // round. So just one of them works at a time.
    child("Paper/TabContainer/Tab/Tab1")->get<Button>()->setInteractable(tab() != questTab);
    child("Paper/TabContainer/Tab/Tab2")->get<Button>()->setInteractable(tab() == questTab);
    // The order matters from here on: the albums are made from these three tables, the queue from
    // the albums, and showPlaying needs the choice that GetTempBGMSetting reads.
    areaStatus = firstRowsBy(&L_AREA_STATUS::AREA_ID, ZT_LocalData::loadData<L_AREA_STATUS>({{"DISP_FLAG", 1}}));
    areaMusic = firstRowsBy(&M_MUSIC::MUSIC_ID, ZT_LocalData::loadData<M_MUSIC>());
    bgmData = firstRowsBy(&M_BGM::AREA_ID, ZT_LocalData::loadData<M_BGM>({{"QUEST_TYPE", tab()}}));
    createAreaAlbum(tab());
    GetTempBGMSetting();
    createPlayerQueue();
    child("Paper/TabContainer/Empty")->setActive(AlbumPlayList.empty());
    showPlaying();
}

bool BGMSetting::isOpen(int areaId) const {
    // LOCK_FLAG 1 means open here, not locked. Only rows with DISP_FLAG 1 were loaded, so an area
    // that isn't displayed has no status and counts as closed.
    const Ref<L_AREA_STATUS> status = areaStatus.get(areaId);
    return status && status->LOCK_FLAG == 1 && status->COMMING_SOON_FLAG == 0;
}

/// A song of two areas is listed for the first.
void BGMSetting::createAreaAlbum(int nTabId) {
    AlbumPlayList.clear();
    for (auto& [area, row] : bgmData) {
        // Only the quest tab asks whether the area is open; songs of the home scene are listed in
        // any case.
        if (row->QUEST_TYPE != nTabId || (nTabId == questTab && !isOpen(area))) continue;
        const Ref<M_MUSIC> music = areaMusic.get(row->MUSIC_ID);
        // The key is made from the song and not from the area, which is what lets the check below
        // find a second area with the same song. A row whose song isn't in the music table is left
        // out.
        const Text key = "Normal_" + toText(row->MUSIC_ID);
        if (music && !AlbumPlayList.has(key))
            AlbumPlayList.set(key, {BGM_Album::AreaType::Normal, area, music->MUSIC_NAME, "", "", createAreaTrackList(area)});
    }
}

std::vector<TrackData> BGMSetting::createAreaTrackList(int areaID) const {
    const Ref<M_BGM> row = bgmData.get(areaID);
    const Ref<M_MUSIC> music = row ? areaMusic.get(row->MUSIC_ID) : nullptr;
    std::vector<TrackData> tracks;
    // A missing area or song leaves music null, so the loop never runs and the list is empty. A
    // BGM_LEVEL of 3 gives LV.1 to LV.3 with clips ending in _0 to _2.
    for (int level = 1; music && level <= row->BGM_LEVEL; ++level)
        tracks.push_back({.AreaID = areaID, .MusicID = row->MUSIC_ID, .Level = level, .Title = music->MUSIC_NAME,
                          .Title_Pub = music->MUSIC_NAME, .Lv = format("LV.{0}", level), .Path = row->RESOURCES_BGM_PATH,
                          .Name = fileOf(row->RESOURCES_BGM_FILE_NAME, level), .AssetName = row->RESOURCES_BGM_FILE_NAME});
    return tracks;
}

void BGMSetting::createPlayerQueue() {
    const Ref<Object> AlbumParent = child("Paper/TabContainer/ScrollView/ScrollContent");
    AlbumParent->destroyChildren();
    // The queue refers to the nodes just destroyed, so it has to be emptied with them. This also
    // restarts the track numbers at 0.
    PlayerQueue.clear();
    for (auto& [key, album] : AlbumPlayList) {
        const Ref<Object> node = instantiate("Graphics/Home/Prefab/BGMSettingNode", AlbumParent);
        node->child("MusicTitle")->get<Label>()->setText(album.AlbumTitle);
        // Both lookups find a row, because createAreaAlbum takes an area only if its M_BGM row and
        // its song exist. Loosening that check would break this line.
        node->child("Comment")->get<Label>()->setText(areaMusic.get(bgmData.get(album.AreaID)->MUSIC_ID)->COMMENT);
        const Ref<BGMSelectComponent> button = buttonOfSong(*node);
        // The first piece is played straight from the list; the others open their levels first.
        const auto onClick = isStandard(tab(), album.AreaID) ? &BGMSelectComponent::OnSelectLevel : &BGMSelectComponent::OnSelectThis;
        // The button's numbers are read at the click, so it does no harm that createEachTracks
        // sets them only after this.
        button->get<Button>()->onClick.add(bind(this, [this, button, onClick] {
            if (canTap()) (*button.*onClick)();
        }));
        // Only the first level is queued, so a song has one track number however many levels it
        // has.
        if (!album.TrackList.empty()) createEachTracks(*node, album.AreaID, album.TrackList.front());
    }
}

void BGMSetting::createEachTracks(Object& chObj, int areaId, const TrackData& trackData) {
    BGMSelectComponent& button = *buttonOfSong(chObj);
    button.setTrackTitle(trackData.Title_Pub);
    button.setTrackLevel(trackData.Lv);
    // The size before the track is added serves as its number: the first song gets 0, the third
    // gets 2.
    button.AreaId = areaId, button.TrackLv = trackData.Level, button.TrackNumber = int(PlayerQueue.size());
    PlayerQueue.set(button.TrackNumber, {&chObj, trackData});
}

/// Songs of the home scene come whole, those of an area as far as the player has brought it there.
int BGMSetting::levelCount(const M_BGM& row) const {
    if (tab() != questTab) return row.BGM_LEVEL;
    const auto reached = ZT_LocalData::loadOrEmpty<L_AREA_BGM>({{"AREA_ID", row.AREA_ID}});
    // BGM_LV counts the levels gained beyond the first. Without a row there is 1 level to choose;
    // a last row with BGM_LV 2 gives 3.
    return 1 + (reached->empty() ? 0 : reached->back()->BGM_LV);
}

void BGMSetting::SelectLevelDialog(int AreaId, int TrackNumber) {
    using namespace ZT_WindowMng;
    const Ref<Object> window = getWindow(addLoadPrefab(CHANGE, "Win_BgmDetail", COMMON_PREFAB_PATH, {}));
    const Ref<M_BGM> row = bgmData.get(AreaId);
    const TrackQueue* song = PlayerQueue.find(TrackNumber);
    // The track number goes along because SelectBGM needs it to find the song again once a level
    // is chosen.
    if (window && row && song) window->get<ZT_WinBgmDetail>()->list(song->Data, TrackNumber, levelCount(*row));
}

// --- the choice ---

void BGMSetting::GetTempBGMSetting() {
    auto title = fromBase64(Preferences::getText("BGM_TITLE", toBase64(standardTitle)));
    // A replacement character shows that the decoded bytes were no proper text. The title then
    // counts as unreadable, just as when it isn't Base64.
    if (title && toCodePoints(*title).find(U'\uFFFD') != std::u32string::npos) title.reset();
    // One unreadable title discards the whole choice, so path, file and level can't come from
    // another song than the title.
    const auto stored = [&](const char* key, const char* otherwise) { return title ? Preferences::getText(key, otherwise) : Text(otherwise); };
    TempBGMArea = title ? Preferences::getInt("BGM_AREA", 1) : 1;
    TempBGMPath = stored("BGM_PATH", standardPath);
    TempBGMFile = stored("BGM_FILE", standardFile);
    TempBGMTitle = title.value_or(standardTitle);
    TempBGMLv = stored("BGM_LEVEL", "");
}

// The stored title stays the fixed word "Default"; the common text replaces it only for display.
Text BGMSetting::TempBGMTitle_Pub() const { return TempBGMTitle == standardTitle ? ZT_CommonText::Get("BGM_DefaultName") : TempBGMTitle; }

void BGMSetting::SelectBGM(int musicLevel, const Text& trackLevel, int trackNum) {
    if (ZT_ApiAssetMng::isConnect()) return;
    home().playSe_Button(true);
    const TrackQueue* song = PlayerQueue.find(trackNum);
    if (!song) return;
    // The queued track is the song's first level, so the clip of the chosen one is built anew from
    // AssetName: level 2 ends in _1.
    choose(trackNum, fileOf(song->Data.AssetName, musicLevel), trackLevel);
    // Once chosen, the first piece can't be pressed again until another song is chosen. The rest
    // stay open to clicks, since another of their levels may be wanted.
    for (auto& [number, other] : PlayerQueue)
        buttonOfSong(*other.Obj)->get<Button>()->setInteractable(number != trackNum || !isStandard(tab(), song->Data.AreaID));
}

void BGMSetting::SelectBGM(int trackNum) {
    home().playSe_Button(true);
    if (const TrackQueue* song = PlayerQueue.find(trackNum)) choose(trackNum, song->Data.Name, song->Data.Lv);
}

void BGMSetting::choose(int trackNum, const Text& file, const Text& level) {
    // The number must be in the queue, as the result isn't checked here. Both SelectBGM methods
    // look it up before they call this.
    const TrackData& track = PlayerQueue.find(trackNum)->Data;
    // Each of these lines sets the member and the preference together, so PlayBGM and showPlaying
    // below already use the new choice. The title is stored as Base64, the form in which
    // GetTempBGMSetting expects it.
    Preferences::setInt("BGM_AREA", TempBGMArea = track.AreaID);
    Preferences::setText("BGM_PATH", TempBGMPath = track.Path);
    Preferences::setText("BGM_FILE", TempBGMFile = file);
    Preferences::setText("BGM_TITLE", toBase64(TempBGMTitle = track.Title));
    Preferences::setText("BGM_LEVEL", TempBGMLv = level);
    Preferences::setInt("BGM_TAB", tab());
    Preferences::save();
    PlayBGM();
    showPlaying();
    for (auto& [number, song] : PlayerQueue) {
        const Ref<BGMSelectComponent> button = buttonOfSong(*song.Obj);
        number == trackNum ? button->StartPlaying() : button->StopPlaying();
    }
}

void BGMSetting::PlayBGM() { ZT_Sound::loadPlayBGM(TempBGMFile, TempBGMPath, 0.3f); }

void BGMSetting::showPlaying() {
    const Text title = TempBGMTitle_Pub();
    // Apart from the first piece, which shows its name alone, the line joins name and level, as in
    // "Song LV.2".
    child("Paper/NowPlayingPanel/NowPlaying/Text")
        ->get<Label>()
        ->setText(isStandard(tab(), TempBGMArea) ? title : format("{0} {1}", title, TempBGMLv));
}
