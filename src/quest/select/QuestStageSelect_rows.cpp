/*
 * Fills the page with the chosen area's stage or the chosen event's list, out of the records
 * stored for SelectAreaId. On both ways StageLists turns the records into quest entries and
 * StageViews makes rows of them, with one kind of listener that leads a tap back to OnClickStage.
 * For an area, createStageObject has to run before createStageData and SetStageStatus, which look
 * for children of the object it names. For an event whose quests open by key, createEventStageData
 * also notes the quest and row that DoUnlockAnimation later scrolls to.
 */
#include <algorithm>

#include "cards/CardScreens.h"
#include "core/AssetBundleMng.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/System.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "net/ZT_ApiMng.h"
#include "quest/QuestDates.h"
#include "quest/select/QuestStageSelect.h"
#include "quest/select/rows/ZT_UnlockAnimation.h"
#include "ui/widgets/UiParts.h"
#include "ui/widgets/ZT_ScrollMusic.h"
#include "ui/windows/ZT_DrawStyle.h"

namespace {
constexpr int pictureVariants = 4, eventSceneries = 3;

/// The stored rows of the chosen area or event.
template <class Row>
ListOf<Row> chosenRows(const char* column) {
    // SelectAreaId holds the event's id while an event is chosen, so one value serves both columns
    // and the caller names the one that fits. Without matching records the list is empty, which
    // callers test before using front().
    return *ZT_LocalData::loadOrEmpty<Row>({{column, UserSelectQuestInfo::SelectAreaId}});
}
}  // namespace

StageViews::Listener QuestStageSelect::rowListener() {
    // The listener asks isFree at the time of a tap, not when the row is made. OnClickStage asks
    // again by itself.
    return {this, [this] { return isFree(); }, [this] { OnClickStage(); }};
}

Ref<Object> QuestStageSelect::stageRow(int nNumber) const { return child("NormalView/StageSelectContent/Stage/" + StageViews::rowName(nNumber)); }

// --- an area ---

void QuestStageSelect::createStageObject() {
    // The area's number is padded to two digits, so area 7 loads "stage_07". The object must then
    // bear the fixed name "StageSelectContent", because stageRow, createStageData and
    // SetStageStatus find their parts by that path.
    const Ref<Object> content = AssetBundleMng::instantiate(format("stage_{0:00}", UserSelectQuestInfo::SelectAreaId), "StageSelectContent", child("NormalView"));
    if (content) content->setName("StageSelectContent");
    if (music) child("Top/Music")->get<ZT_ScrollMusic>()->SetText(music->MUSIC_NAME + "/" + music->SONGWRITER);
}

void QuestStageSelect::createStageData() {
    const Ref<Object> stage = child("NormalView/StageSelectContent/Stage");
    const ListOf<M_QUEST> masters = chosenRows<M_QUEST>("AREA_ID");
    // Two failures are told apart: without any M_QUEST record the code is GetMasterQuestError. If
    // there are some, but none for this area, or if the stage has no "Stage" part, it is
    // GetMasterQuestFindError.
    if (!stage || masters.empty()) return void(_QuestErrorDialog(ZT_LocalData::loadFirst<M_QUEST>() ? GetMasterQuestFindError : GetMasterQuestError));
    // The limit itself is still free of stamina: with a setting of 10, level 10 gives false and
    // level 11 gives true. A setting that can't be read counts as -1, so stamina is used from
    // level 0 on.
    isStmUse = readInt(ZT_CommonSetting::Get("NO_STM_USER_LV_LIMIT")).value_or(-1) < ZT_User::GetUserLevel();
    // Kept in a member because later taps, the character's place and the boss's appearance are
    // decided by it. It is renewed together with the rows, so that both show the same state.
    progress = StageLists::AreaProgress(chosenRows<L_STAGE_STATUS>("AREA_ID"));
    const auto quests = StageLists::createStageData(progress, chosenRows<U_QUEST_DETAIL>("AREA_ID"), masters, isStmUse);
    StageViews::ViewSelectNormalStage(*stage, quests, progress, rowListener());
}

void QuestStageSelect::showPicture() {
    const auto pictures = chosenRows<L_STAGE_PICTURE_STATUS>("AREA_ID");
    const auto areas = chosenRows<L_AREA_STATUS>("AREA_ID");
    // Without a stored picture the time zone is 0. It is kept for later requests too, such as the
    // one in prepareQuestEX.
    UserSelectQuestInfo::TIMEZONE = pictures.empty() ? 0 : pictures.front()->TIMEZONE;
    SetStageStatus(StageLists::pictureVariant(UserSelectQuestInfo::TIMEZONE, !areas.empty() && areas.front()->AREA_IS_CLEAR));
}

void QuestStageSelect::SetStageStatus(int status) {
    // Notes the picture that follows, so EffectChange can go round without an argument: after 2
    // comes 3, and after 3 comes (3 + 1) % 4 = 0.
    effectId = (status + 1) % pictureVariants;
    // Within each layer the variants are named by their number, and the one that matches is
    // switched on while its siblings go off. A layer that the stage's template lacks is passed
    // over.
    for (const char* name : {"BackGround", "Object", "Effects"})
        if (const Ref<Object> layer = child(Text("NormalView/StageSelectContent/") + name))
            for (Object* variant : layer->children()) variant->setActive(variant->name() == toText(status));
}

void QuestStageSelect::showDoubleCampaign() {
    const auto campaigns = chosenRows<L_DOUBLE>("AREA_ID");
    if (campaigns.empty()) return;
    const L_DOUBLE& campaign = *campaigns.front();
    const Ref<Object> icon = child("Top/TwiceIcon");
    icon->setActive(true);
    icon->get<Image>()->setSprite(UiParts::sprite(campaign.STAGE_ASSET_NAME, lower(campaign.STAGE_ASSET_PATH)));
    CardScreens::setText(icon, "Text", QuestDates::CalDateWeekLimitQuest(campaign.END_DATE));
}

// --- an event ---

void QuestStageSelect::createEventView() {
    const auto events = chosenRows<M_EVENT>("EVENT_ID");
    const int masterEventType = events.empty() ? 0 : events.front()->EVENT_TYPE;
    const Ref<Object> view = child("EventView"), list = eventList();
    // Three sceneries are shared by the events in turn: event 7 gets 7 % 3 = 1, "EventScenery_1".
    // It is made the first child, ahead of the list.
    if (const Ref<Object> scenery = AssetBundleMng::instantiate("questselect", format("EventScenery_{0}", UserSelectQuestInfo::SelectAreaId % eventSceneries), view))
        scenery->setFirst();
    if (!events.empty()) CardScreens::setText(view, "Comment/Text", events.front()->COMMENT);

    ClearAreaObject();
    ClearStageObjects();
    ViewArea();
    if (masterEventType == int(ZT_Def::E_EVENT_QUEST_TYPE::ClearQuest))
        createNormalStageData(*list);
    else
        createEventStageData(*list, masterEventType);
    // Remembered so that ClearStageObjects can remove them before the list is built again.
    for (Object* row : list->children()) stageObjects.push_back(row);
}

void QuestStageSelect::createNormalStageData(Object& list) {
    const auto masters = chosenRows<M_EVENT_QUEST>("EVENT_ID");
    if (masters.empty()) return void(_QuestErrorDialog(GetMasterEventQuestError));
    StageViews::ViewSelectStage(list, StageLists::createNormalStageData(chosenRows<U_EVENT_DETAIL>("EVENT_ID"), masters), rowListener());
}

void QuestStageSelect::createEventStageData(Object& list, int masterEventType) {
    const auto details = chosenRows<U_EVENT_DETAIL>("EVENT_ID");
    const std::vector<EventInfo> quests = StageLists::createEventStageData(masterEventType, details, chosenRows<M_EVENT_QUEST>("EVENT_ID"));
    StageViews::ViewSelectEventStage(list, quests, rowListener());
    if (masterEventType != int(ZT_Def::E_EVENT_QUEST_TYPE::UnlockQuest)) return;

    const StageLists::KeyLocks locks = StageLists::keyLocks(quests, details);
    // A row's place in the list is used as the index into isOpen, so the rows must stand in the
    // order of `quests`, one for each entry.
    for (Object* row : list.children()) StageViews::showLock(*row, !locks.isOpen[row->index()]);
    if (!locks.candidate) return;
    // These three belong together: the ids tell checkUnlockAnimation and the unlock request which
    // quest is meant, and StageObj is the row at the same index.
    eventId = quests[*locks.candidate].EventId;
    questId = quests[*locks.candidate].EventMissionId;
    StageObj = list.child(int(*locks.candidate));
}

void QuestStageSelect::ClearAreaObject() {
    // The member is emptied before the object is destroyed, so a second call finds nothing to do.
    if (areaObject) std::exchange(areaObject, {})->destroy();
}

void QuestStageSelect::ClearStageObjects() {
    for (auto& row : std::exchange(stageObjects, {}))
        if (row) row->destroy();
}

/// The event's picture from the map stands above its list, only to be looked at.
void QuestStageSelect::ViewArea() {
    // Without a tapped object from the map, the list simply stands without a picture.
    const Ref<Object> tapped = ZT_GameMaster::getInstance().goSelectAreaObject, place = child("EventView/AreaRoot");
    if (!tapped || !place) return;
    areaObject = tapped->copy(place);
    areaObject->setAnchors(vec2(0.5f), vec2(0.5f));
    areaObject->setPivot(vec2(0.5f));
    areaObject->setAnchoredPosition(vec2(0));
    areaObject->setScale(1);
    areaObject->setActive(true);
    for (const char* name : {"Characters", "MusicDetailBtn", "AreaZone/Status"})
        if (const Ref<Object> part = areaObject->child(name)) part->destroy();
    if (const Ref<ZT_DrawStyle> style = areaObject->get<ZT_DrawStyle>()) {
        // Takes the copy's new position as its base, so it must come after the anchors and
        // position have been set, and before draw().
        style->setBasePos(areaObject->position());
        style->draw();
    }
}

// --- a key ---

bool QuestStageSelect::checkUnlockAnimation() const {
    // A detail record with the flag at 0 is what counts as not yet seen.
    return bool(ZT_LocalData::loadFirst<U_EVENT_DETAIL>({{"EVENT_ID", eventId}, {"EVENT_QUEST_ID", questId}, {"UNLOCK_PRODUCTION_FLAG", 0}}));
}

Routine QuestStageSelect::DoUnlockAnimation() {
    if (!StageObj || !checkUnlockAnimation()) co_return;
    if (Background) Background->get<Image>()->setColor(Color::bytes(128, 128, 128));
    co_await QuestBannerScroll();
}

void QuestStageSelect::MoveGuiElement(vec2 position) { eventList()->setAnchoredPosition(position); }

Routine QuestStageSelect::QuestBannerScroll() {
    if (!StageObj) co_return;
    enableFooter(false);
    // Sizes and positions are read after the frame has ended, when the new rows have been laid
    // out. The row may be gone by then, hence the second test of StageObj.
    co_await endOfFrame();
    // The furthest the list may be scrolled. A list 1200 high in a view of 500 gives 700; one
    // shorter than its view gives 0 and stays at the top.
    const float lowest = std::max(eventList()->size().y - eventList()->parent()->size().y, 0.f);
    // Rows lie at negative y. One at -900 with a height of 100 asks for 900 - 50 = 850, which is
    // cut to 700 in a list that can scroll no further.
    if (StageObj) MoveGuiElement({0, std::clamp(-StageObj->anchoredPosition().y - StageObj->size().y / 2, 0.f, lowest)});
    co_await until([this] { return isPartsAnimComplete(); });
    enableFooter(true);

    const Ref<Object> keyObj = isLeaving() || !StageObj ? nullptr : AssetBundleMng::instantiate("uiparts", ZT_UnlockAnimation::KeyUnlockEffectsName, &object());
    if (!keyObj) co_return;
    keyObj->setWorldPosition(StageObj->child("StageId")->worldPosition());
    CardScreens::enable(StageObj->child("EventBox"), false);
    // Stored before the component is added, so that the name is already there when the animation
    // starts.
    ZT_GameMaster::getInstance().stageObjName = StageObj->name();
    keyObj->add<ZT_UnlockAnimation>();
}

void QuestStageSelect::DoSetEventQuestUnlockAPI() { ZT_ApiMng::send(make<SetEventQuestUnlockAPI>(eventId, questId, ZT_ApiBase::OnSuccess())); }
