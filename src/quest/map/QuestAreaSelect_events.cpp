// The list of events, and the banners above it and above the map.

#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "data/ZT_LocalData.h"
#include "engine/assets/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "quest/QuestDates.h"
#include "quest/map/QuestAreaSelect.h"
#include "ui/footer/Banner.h"
#include "ui/widgets/UiParts.h"
#include "ui/windows/ZT_DrawStyle.h"

namespace {
// An event with this EpisodeEventFlag is still listed, but greyed, barred and labelled with its
// episode text.
constexpr int episodeNotOpen = 2;

// Joins the master row of an event with the player's own rows for it. The master fields are filled
// first, so they are there even when the player has no row and the function returns early.
AreaInfo describeEvent(const M_EVENT& event, const ListOf<U_EVENT_DETAIL>& details) {
    AreaInfo info;
    info.AreaId = event.EVENT_ID;
    info.TypeOfEvent = event.EVENT_TYPE;
    info.DayOfWeek = event.DAY_TYPE;
    info.EventStart = event.START_DATE;
    info.EventEnd = event.END_DATE;
    info.AreaImagePath = event.RESOURCES_IMG_PATH;
    info.AreaImageFileName = event.RESOURCES_IMG_FILE_NAME;
    info.AreaMusicPath = event.RESOURCES_BGM_PATH;
    info.AreaMusicFileName = event.RESOURCES_BGM_FILE_NAME;
    info.RemainingCount = event.REMAINING_COUNT;
    info.EpisodeEventFlag = event.EPISODE_EVENT_FLAG;
    info.EpisodeEventText = event.EPISODE_EVENT_COMMENT;

    // One row of the player decides both marks: without it the event is new, with it it is clear.
    // The boss and first user come from that same row, however many rows the event has.
    const Ref<U_EVENT_DETAIL> first = details.find(&U_EVENT_DETAIL::EVENT_ID, event.EVENT_ID);
    info.IsNew = !first;
    info.IsClear = bool(first);
    if (!first) return info;
    info.FirstUserId = first->FIRST_USER_ID;
    info.UserRaidBossId = first->USER_RAID_BOSS_ID;
    info.EnemyName = first->ENEMY_NAME;
    info.EnemyHP = first->ENEMY_HP;
    info.EnemyLevel = first->ENEMY_LEVEL;
    info.FirstUserName = first->FIRST_USER_NAME;
    // Notes are added up for events of the ClearQuest type alone, over the player's rows of this
    // event. Rows with 2 and 3 notes add 5.
    if (ZT_Def::E_EVENT_QUEST_TYPE(event.EVENT_TYPE) != ZT_Def::E_EVENT_QUEST_TYPE::ClearQuest) return info;
    for (auto& detail : details)
        if (detail->EVENT_ID == event.EVENT_ID) info.NoteCount += detail->NOTE_COUNT;
    return info;
}

// A negative count means that only time limits the event. So -1 gives the date alone, while 0 or 3
// give the count text, a space and the date.
Text remainderOf(const AreaInfo& event) {
    if (event.RemainingCount < 0) return QuestDates::CalDate(event.EventEnd);
    return ZT_CommonText::Get("QuestRemainingCount", event.RemainingCount) + " " + QuestDates::CalDateWeekLimitQuest(event.EventEnd);
}
}  // namespace

// Builds the whole list before anything on the page changes. One event whose music findMusic can't
// supply ends it with the error dialog, and none of the events is drawn.
void QuestAreaSelect::createEventAreaData(const ListOf<U_EVENT_DETAIL>& userEventList) {
    const auto events = ZT_LocalData::loadOrEmpty<M_EVENT>();
    if (events->empty()) return _createErrorDialog(GetMasterEventError);
    std::vector<AreaInfo> infos;
    for (auto& event : events)
        if (!findMusic(infos.emplace_back(describeEvent(*event, userEventList)), event->MUSIC_ID))
            return _createErrorDialog(GetMasterMusicFromAreaIdError);
    ViewSelectEventArea(infos);
}

void QuestAreaSelect::ViewSelectEventArea(const std::vector<AreaInfo>& areaInfoDatas) {
    const Ref<Object> list = child(AreaEventScrollViewObjectName)->child(Text("Viewport/") + AreaTableObjectName);
    ClearEventObjects();
    for (const AreaInfo& info : areaInfoDatas) {
        // Each info gets a slot, even one that isn't listed, so the slots keep the order and
        // number of the infos. The slot of an unlisted event stays null, which ClearEventObjects
        // allows for.
        Ref<Object>& node = eventObjects.emplace_back();
        if (!AreaRules::isListed(info)) continue;
        node = instantiate(AreaEventPrefabsPath, list);
        showEventNode(*node, info);
    }
    const Ref<Object> notice = child("EventView/NoEventDialog");
    // Counts the nodes in the list rather than the infos, so the notice also appears when isListed
    // has turned every event away.
    notice->setActive(list->childCount() == 0);
    UiParts::dress(notice, ResourceName::UIDialogSBackground);
    notice->child("Text")->get<Label>()->setText(ZT_CommonText::Get("EventQuestNothingText"));
}

void QuestAreaSelect::showEventNode(Object& node, const AreaInfo& info) {
    const Ref<Image> picture = node.get<Image>();
    node.setName(PreEventName + toText(info.AreaId));
    bindNode(node, info);
    // Without a sprite the node keeps the picture of its prefab.
    if (const Ref<Sprite> sprite = UiParts::sprite(info.AreaImageFileName, BannerAssetPath)) picture->setSprite(sprite);

    node.child("RemainTime/Text")->get<Label>()->setText(remainderOf(info));
    const bool isNotOpen = info.EpisodeEventFlag == episodeNotOpen;
    // Written in both cases, so that no text left in the prefab shows on an open event.
    node.child("EpisodeText")->get<Label>()->setText(isNotOpen ? info.EpisodeEventText : Text(""));

    // Only a count of exactly 0 bars the event: -1 has no count to use up, and 3 still leaves
    // some.
    const bool isBarred = isNotOpen || info.RemainingCount == 0;
    if (isBarred) picture->setColor({0.5f, 0.5f, 0.5f, 0.5f});
    // The date check bars the button alone and leaves the colour of the picture as it is.
    node.get<Button>()->setInteractable(!isBarred && QuestDates::CheckEventEnd(info.EventEnd));
}

// The member is emptied before the nodes are destroyed, so it holds no dead nodes and is ready to
// be filled again.
void QuestAreaSelect::ClearEventObjects() {
    for (auto& node : std::exchange(eventObjects, {}))
        if (node) node->destroy();
}

/// Wide above the list of events, small in a corner of the map.
void QuestAreaSelect::ShowQuestBanner() {
    if (ZT_LocalData::countRows(recordClass<M_QUEST_BANNER>()) <= 0) return;
    const bool isEvent = UserSelectQuestInfo::isEvent();
    const Ref<Object> frame = child("QuestBanner"), row = frame->child("ScrollView");
    const vec2 size = isEvent ? vec2(640, 120) : vec2(300, 86);
    const float scale = size.x / 640;  // the banners have one size
    // The row is laid out 640 wide in both places and then scaled. On the map the scale is 300 /
    // 640 = 0.46875, so the height becomes 86 / 0.46875, about 183.5, and shows as 86 again.
    row->setSize(size / scale);
    row->setScale(scale);
    row->setPosition({0, isEvent ? 430 : 280, 0});
    // The dots hang below the middle of the row: at 430 - 70 = 360 over the events, and at 280 -
    // 42 = 238 on the map.
    frame->child("DotsArea")->setPosition(row->position() - vec3(0, isEvent ? 70 : 42, 0));
    frame->setAnchoredPosition({isEvent ? 0 : -166, frame->anchoredPosition().y});
    frame->setActive(true);

    const Ref<Banner> banner = row->get<Banner>();
    // Chosen before initBanner, so that the kind is settled when the banner is set up.
    banner->SlideType = isEvent ? Banner::EventQuest : Banner::Quest;
    banner->initBanner();
}
