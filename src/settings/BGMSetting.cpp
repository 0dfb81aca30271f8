#include "settings/BGMSetting.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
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
#include "home/Home.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/windows/ZT_IconConnect.h"

REGISTER(BGMSetting)

using namespace ZT_WindowMng;

namespace {
enum Tab { homeTab, questTab };
/// The home scene's first piece has no levels to choose from.
constexpr int standardArea = 11;
constexpr char standardFile[] = "MyRoom_DefaultBGM", standardTitle[] = "Default";

int& tab() { return ZT_GameMaster::getInstance().nBgmTabId; }
bool isStandard(int tab, int area) { return tab == homeTab && area == standardArea; }
Text fileOf(const M_BGM& row, int level) { return row.RESOURCES_BGM_FILE_NAME + "_" + toText(level - 1); }

/// The level at which a song plays now, 0 if another one does.
int playingLevel(const M_BGM& row) {
    const Text file = Preferences::getText("BGM_FILE", standardFile);
    if (Preferences::getText("BGM_PATH", row.RESOURCES_BGM_PATH) != row.RESOURCES_BGM_PATH) return 0;  // the islands' songs share their names
    if (file == row.RESOURCES_BGM_FILE_NAME) return 1;
    for (int level = 1; level <= row.BGM_LEVEL; ++level)
        if (file == fileOf(row, level)) return level;
    return 0;
}

Text playingTitle() {
    const auto stored = fromBase64(Preferences::getText("BGM_TITLE", toBase64(standardTitle)));
    const Text title = !stored || *stored == standardTitle ? ZT_CommonText::Get("BGM_DefaultName") : Text(*stored);
    const Text level = Preferences::getText("BGM_LEVEL");
    const bool hasLevels = !level.empty() && !isStandard(Preferences::getInt("BGM_TAB"), Preferences::getInt("BGM_AREA", 1));
    return hasLevels ? format("{0} {1}", title, level) : title;
}
}  // namespace

void BGMSetting::onPageStart() {
    tab() = Preferences::getInt("BGM_TAB");
    child("Paper/NowPlayingPanel/LabelBG/Text")->get<Label>()->setText(ZT_CommonText::Get("BGM_Playing"));
    child("Paper/TabContainer/Empty")->get<Label>()->setText(ZT_CommonText::Get("BGM_NoSongs"));
    InitializeScene();
}

void BGMSetting::update() {
    PageBase::update();
    if (!ZT_ApiAssetMng::isConnect()) hideIcon();
}

void BGMSetting::hideIcon() {
    if (std::exchange(showsIcon_, false)) ZT_IconConnect::hide();
}

void BGMSetting::TabChange() {
    if (!canTap()) return;
    tab() = tab() == questTab ? homeTab : questTab;
    InitializeScene();
}

void BGMSetting::InitializeScene() {
    for (Track& track : tracks_) track.node->destroy();
    tracks_.clear();
    child("Paper/TabContainer/Tab/Tab1")->get<Button>()->setInteractable(tab() != questTab);
    child("Paper/TabContainer/Tab/Tab2")->get<Button>()->setInteractable(tab() == questTab);
    const auto songs = ZT_LocalData::loadData<M_MUSIC>("MUSIC_ID");
    for (auto& [area, row] : ZT_LocalData::loadData<M_BGM>("AREA_ID", {{"QUEST_TYPE", tab()}})) {
        Ref<M_MUSIC> song = songs ? songs->get(toText(row->MUSIC_ID)) : nullptr;
        const bool isListed = std::ranges::any_of(tracks_, [id = row->MUSIC_ID](const Track& track) { return track.row->MUSIC_ID == id; });
        if (song && !isListed && isOpen(*row)) createNode(row, *song);
    }
    child("Paper/TabContainer/Empty")->setActive(tracks_.empty());
    showPlaying();
}

bool BGMSetting::isOpen(const M_BGM& row) const {
    if (tab() != questTab) return true;
    const auto open = ZT_LocalData::loadData<L_AREA_STATUS>(
        {{"AREA_ID", row.AREA_ID}, {"DISP_FLAG", 1}, {"LOCK_FLAG", 1}, {"COMMING_SOON_FLAG", 0}});
    return open && !open->empty();
}

void BGMSetting::createNode(const Ref<M_BGM>& row, const M_MUSIC& music) {
    Ref<Object> node = instantiate("Graphics/Home/Prefab/BGMSettingNode", child("Paper/TabContainer/ScrollView/ScrollContent"));
    node->child("MusicTitle")->get<Label>()->setText(music.MUSIC_NAME);
    node->child("Comment")->get<Label>()->setText(music.COMMENT);
    node->child("BgmSelectBtn")->get<Button>()->onClick.add(bind(this, [this, trackNum = tracks_.size()] { onSong(trackNum); }));
    tracks_.push_back({node, row, music.MUSIC_NAME});
}

/// Songs of the home scene come whole, those of an area as far as the player has brought it there.
int BGMSetting::levelCount(const M_BGM& row) const {
    if (tab() != questTab) return row.BGM_LEVEL;
    auto reached = ZT_LocalData::loadData<L_AREA_BGM>({{"AREA_ID", row.AREA_ID}});
    return 1 + (reached && !reached->empty() ? reached->back()->BGM_LV : 0);
}

void BGMSetting::onSong(size_t trackNum) {
    if (!canTap()) return;
    home().playSe_Button(true);
    isStandard(tab(), tracks_[trackNum].row->AREA_ID) ? SelectBGM(trackNum) : SelectLevelDialog(trackNum);
}

void BGMSetting::SelectLevelDialog(size_t trackNum) {
    const Track& track = tracks_[trackNum];
    addLoadPrefab(CHANGE, "Win_BgmDetail", COMMON_PREFAB_PATH,
                  {{KEY_TITLE, track.title}, {"Levels", toText(levelCount(*track.row))}, {"Playing", toText(playingLevel(*track.row))},
                   {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK}, {KEY_SE_CLOSE, ZT_Def::SE_CLICK_OK}},
                  {.center = bind(this, [this, trackNum](const Ref<Object>& button, E_BTN_TYPE) {
                       closeWindow(0);
                       SelectBGM(trackNum, numberInName(button->name()));
                   })});
}

void BGMSetting::SelectBGM(size_t trackNum, int level) {
    if (ZT_ApiAssetMng::isConnect()) return;  // another song is on its way
    const Track& track = tracks_[trackNum];
    Preferences::setInt("BGM_AREA", track.row->AREA_ID);
    Preferences::setText("BGM_PATH", track.row->RESOURCES_BGM_PATH);
    Preferences::setText("BGM_FILE", fileOf(*track.row, level));
    Preferences::setText("BGM_TITLE", toBase64(track.title));
    Preferences::setText("BGM_LEVEL", format("LV.{0}", level));
    Preferences::setInt("BGM_TAB", tab());
    Preferences::save();
    PlayBGM();
    showPlaying();
}

void BGMSetting::PlayBGM() {
    ZT_Sound::loadPlayBGM(Preferences::getText("BGM_FILE", standardFile), Preferences::getText("BGM_PATH", "bgm_001"), 0.3f);
    if (ZT_ApiAssetMng::isConnect() && !std::exchange(showsIcon_, true)) ZT_IconConnect::draw();
}

void BGMSetting::showPlaying() {
    child("Paper/NowPlayingPanel/NowPlaying/Text")->get<Label>()->setText(playingTitle());
    for (const Track& track : tracks_) {
        const bool isPlaying = playingLevel(*track.row) > 0;
        track.node->child("Playing")->setActive(isPlaying);
        track.node->child("BgmSelectBtn")->get<Button>()->setInteractable(!isPlaying || !isStandard(tab(), track.row->AREA_ID));
    }
}
