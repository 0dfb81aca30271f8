// The map of the islands.

#include <algorithm>
#include <cmath>

#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "data/ZT_LocalData.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "quest/QuestDates.h"
#include "quest/map/QuestAreaSelect.h"
#include "quest/map/ZT_BackgroundHandler.h"
#include "quest/map/ZT_CameraHandler.h"
#include "ui/widgets/UiParts.h"

namespace {
// What lies behind the map goes on the first layer. The map's camera has to draw both.
constexpr int skyLayer = 8, mapLayer = 12;

// Nodes come from the map's asset and need not have every part, so a missing one is passed over.
void showInNode(Object& node, std::string_view path, bool isShown) {
    if (const Ref<Object> part = node.child(path)) part->setActive(isShown);
}

// The order matters: an area without a status has no numbers to show, and one that is coming soon
// says so whatever its notes. Otherwise 2 notes of 3 give 66.67, rounded to 67%.
Text collectionRateOf(const Ref<L_AREA_STATUS>& status) {
    if (!status) return "?/?";
    if (status->COMMING_SOON_FLAG == 1) return "Coming Soon";
    // An area with no notes at all gives 0% instead of dividing by zero.
    const double share = status->AREA_NOTE_TOTAL > 0 ? double(status->AREA_GET_NOTE_TOTAL) / status->AREA_NOTE_TOTAL : 0;
    return format("回収率： {0}%", int(std::lround(share * 100)));
}
}  // namespace

// Checks the tables and describes the areas first, and only then places the map, so that a failure
// leads to the dialog with the map untouched.
void QuestAreaSelect::createAreaData() {
    const auto areas = ZT_LocalData::loadOrEmpty<M_AREA>();
    const auto quests = ZT_LocalData::loadOrEmpty<U_QUEST_DETAIL>();
    if (areas->empty()) return _createErrorDialog(GetMasterAreaError);
    if (listM_Music->empty()) return _createErrorDialog(GetMasterMusicError);
    if (quests->empty()) return _createErrorDialog(GetUserQuestDetailError);

    // The number of status rows sets how many areas there are, and the ids simply count up from
    // AreaStartNum. Three rows give AreaStartNum to AreaStartNum + 2, whatever ids the rows
    // themselves bear.
    std::vector<AreaInfo> infos(listL_AreaStatus.size());
    for (int id = AreaStartNum; AreaInfo & info : infos) {
        info.AreaId = id++;
        const Ref<M_AREA> area = areas->find(&M_AREA::AREA_ID, info.AreaId);
        // An id without a master row keeps its entry with nothing but the id, so the later entries
        // don't move up.
        if (!area) continue;
        describeArea(info, *area, *quests);
        if (!findMusic(info, area->MUSIC_ID)) return _createErrorDialog(GetMasterMusicFromAreaIdError);
    }
    // Has to come before ViewSelectArea, which hangs the map under normalViewObj, moved here to
    // the canvas in the world.
    placeMap();
    ViewSelectArea(infos);
}

void QuestAreaSelect::describeArea(AreaInfo& info, const M_AREA& area, const ListOf<U_QUEST_DETAIL>& quests) {
    info.Name = area.NAME;
    info.AreaImagePath = area.RESOURCES_IMG_PATH;
    info.AreaImageFileName = area.RESOURCES_IMG_FILE_NAME;
    info.AreaMusicPath = area.RESOURCES_BGM_PATH;
    const auto level = ZT_LocalData::loadFirst<L_AREA_BGM>({{"AREA_ID", area.AREA_ID}});
    // The level of the song is part of its file name: "song" at level 2 becomes "song_2", and
    // "song_0" when the area has no level row.
    info.AreaMusicFileName = format("{0}_{1}", area.RESOURCES_BGM_FILE_NAME, level ? level->BGM_LV : 0);
    if (const Ref<L_AREA_STATUS> status = listL_AreaStatus.find(&L_AREA_STATUS::AREA_ID, area.AREA_ID)) {
        info.AreaSePath = status->TAP_SOUND_PATH;
        info.AreaSeFileName = status->TAP_SOUND_NAME;
    }
    // Both marks start as true if the player has any quest here, and each quest can then only take
    // them away. One quest already tried ends IsNew, and one not yet cleared ends IsClear. Without
    // quests both stay false, where a plain start at true would mark the area as new and clear at
    // once.
    info.IsNew = info.IsClear = bool(quests.find(&U_QUEST_DETAIL::AREA_ID, area.AREA_ID));
    for (auto& quest : quests) {
        if (quest->AREA_ID != area.AREA_ID) continue;
        info.NoteCount += quest->NOTE_COUNT;
        info.IsNew &= quest->CHALLENGE_COUNT <= 0;
        info.IsClear &= quest->CLEAR_COUNT > 0;
    }
}

/// The map stands in the world, where its camera moves over it.
void QuestAreaSelect::placeMap() {
    // The position is set after the change of parent, as it is measured from the new one.
    normalViewObj->setParent(Object::find("Quest_Canvas"));
    normalViewObj->setAnchoredPosition(vec2(0));
    normalViewObj->setActive(true);
    Tween::alpha(normalViewObj, 1, {.time = 0.25f});
    // The layers behind it go along with the camera, so this one has to draw them.
    cameraHandler->object().get<Camera>()->setLayers({skyLayer, mapLayer});
    for (auto& arrow : {cameraHandler->UpObj, cameraHandler->DownObj, cameraHandler->LeftObj, cameraHandler->RightObj})
        arrow->get<Image>()->setSprite(UiParts::sprite(ResourceName::UIArrowLsizeR, AreaSelectAssetPath));
    // A glide may have been cut short.
    if (const vec3 at = cameraHandler->object().worldPosition(); at.y != 0 && front.nTopArea < 12) ScrollSnap({0, 0, at.z});
}

// Takes the nodes from the map's asset instead of making them from a prefab: each area looks for
// the slot with its number, and the slots left over are hidden.
void QuestAreaSelect::ViewSelectArea(const std::vector<AreaInfo>& areaInfoDatas) {
    const Ref<Object> map = AssetBundleMng::instantiate(AreaAssetPath, AreaAssetName, normalViewObj);
    if (!map) return _createErrorDialog(GetMasterAreaFromAreaIdError);
    map->setName(AreaAssetName);
    map->setAnchoredPosition({320, 320});
    normalViewObj->get<ScrollView>()->setContent(map);
    // Not every map needs to have an effect.
    if (const Ref<Object> effect = map->child("AreaEffect_01")) placeEffect(*effect);

    ClearAreaObjects();
    // A null is stored too when the map has no slot for an area, so areaObjects stays in step with
    // the infos.
    for (const AreaInfo& info : areaInfoDatas)
        if (const Ref<Object> node = areaObjects.emplace_back(map->child(format("QuestAreaContent_{0}", info.AreaId)))) showAreaNode(*node, info);
    // Runs after the loop, in which showAreaNode renames the nodes it takes. A slot still bearing
    // the asset's name belongs to no area.
    for (Object* slot : map->children())
        if (slot->name().starts_with("QuestAreaContent")) slot->setActive(false);
}

// The effect leaves the map here for backgroundObj, so it no longer goes away with the map.
// effectObj keeps hold of it.
void QuestAreaSelect::placeEffect(Object& effect) {
    effectObj = &effect;
    ZT_BackgroundHandler::layBehind(effect, backgroundObj, skyLayer);
}

void QuestAreaSelect::showAreaNode(Object& node, const AreaInfo& info) {
    const Ref<L_AREA_STATUS> status = listL_AreaStatus.find(&L_AREA_STATUS::AREA_ID, info.AreaId);
    // LOCK_FLAG reads the other way round from its name: 1 lets the area be entered. An area
    // without a status counts as closed.
    const bool isOpen = status && status->COMMING_SOON_FLAG != 1 && status->LOCK_FLAG == 1;
    node.setName(PreAreaName + toText(info.AreaId));
    node.setRotation(0);
    bindNode(node, info);
    node.get<Button>()->setInteractable(isOpen);
    // An id of 0 tells showIcon that the area is closed.
    showIcon(node, isOpen ? info.AreaId : 0);
    showInNode(node, "Next", info.AreaId == front.nNextNum);
    showInNode(node, "Clear", status && status->AREA_IS_CLEAR == 1);
    showInNode(node, RemainTimeObjectName, false);
    showInNode(node, AreaZoneObjectName, status && status->DISP_FLAG == 1);
    if (const Ref<Object> zone = node.child(AreaZoneObjectName)) {
        showLabels(*zone, info);
        showNotes(*zone, info, status);
    }
    // The badge is looked for before each campaign, so a node that already has a QuestTwiceIcon
    // gets no other on top.
    for (auto& campaign : ZT_LocalData::loadData<L_DOUBLE>({{"AREA_ID", info.AreaId}}))
        if (!node.child("QuestTwiceIcon")) showDouble(node, *campaign);
    // Without a status the node stays as active or hidden as the asset has it.
    if (status) node.setActive(status->DISP_FLAG == 1);
}

/// With the island come its name, its song and what moves on it.
void QuestAreaSelect::showIcon(Object& node, int nOpenAreaId) {
    // The sprites are named by two digits: area 3 takes "03", and a closed area takes "00".
    if (const Ref<Object> icon = node.child("Icon")) icon->get<Image>()->setSprite(UiParts::sprite(format("{0:D2}", nOpenAreaId), AreaAssetPath));
    for (const char* part : {"Icon/Life", "AreaZone/AreaImage", MusicDetailButtonObjectName}) showInNode(node, part, nOpenAreaId != 0);
    showInNode(node, AreaLockObjectName, nOpenAreaId == 0);
}

/// Both stay silent: the name is painted on the island's plate, and the seal and the guide tell what is done and what is new.
void QuestAreaSelect::showLabels(Object& zone, const AreaInfo& info) {
    // peek asks whether there is a Label at all, since the name may be an object without one.
    if (const Ref<Object> name = zone.child(AreaLabelObjectName); name && name->peek<Label>()) name->get<Label>()->setText("");
    const Ref<Object> mark = zone.child(AreaStatusObjectName);
    if (!mark) return;
    // If both marks hold, clear wins. If neither does, the object keeps the picture it came with.
    if (info.IsClear || info.IsNew) UiParts::dress(mark, info.IsClear ? ResourceName::QuestSelectClearMark : ResourceName::QuestSelectNewMark);
    mark->setActive(false);
}

void QuestAreaSelect::showNotes(Object& zone, const AreaInfo& info, const Ref<L_AREA_STATUS>& status) {
    const Ref<Object> notes = zone.child(NoteParentObjectName);
    if (!notes) return;
    notes->get<Label>()->setText(collectionRateOf(status));
    if (const Ref<Object> sign = zone.child(NoteImageObjectName)) UiParts::dress(sign, ResourceName::QuestAcquireNoteOn);
    // Lights the marks numbered up to NoteCount. Those above it keep the look of the asset, and a
    // number without a mark is skipped.
    for (int n = NoteStartNum; n <= info.NoteCount; ++n)
        if (const Ref<Object> mark = notes->child(NoteObjectName + toText(n))) UiParts::dress(mark, ResourceName::NoteEnableIcon);
}

// The picture comes from the campaign's own row, with the path in lower case, and the text is made
// from its end date.
void QuestAreaSelect::showDouble(Object& node, const L_DOUBLE& campaign) {
    const Ref<Object> badge = instantiate(AreaTwicePrefabsPath, &node);
    badge->setAnchoredPosition({72.5f, 76});
    badge->get<Image>()->setSprite(UiParts::sprite(campaign.AREA_ASSET_NAME, lower(campaign.AREA_ASSET_PATH)));
    badge->child("Text")->get<Label>()->setText(QuestDates::CalDateWeekLimitQuest(campaign.END_DATE));
}

void QuestAreaSelect::ClearAreaObjects() {
    for (auto& node : std::exchange(areaObjects, {}))
        if (node) node->destroy();
}

// Hides the icons by counting up until a number is missing, so they have to be numbered without a
// gap. An icon after a gap would stay as it is.
void QuestAreaSelect::setCharacterIcon(Object& node) {
    const Ref<Object> icons = node.child(CharacterParentObjectName);
    if (!icons) return;
    for (int n = CharacterStartNum; const Ref<Object> icon = icons->child(CharacterObjectName + toText(n)); ++n) icon->setActive(false);
}
