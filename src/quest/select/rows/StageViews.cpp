/*
 * Writes the lists worked out by `StageLists` into the objects of the stage page. An area's places
 * already exist and are filled by position, while event rows are made from one prefab that serves
 * both layouts. Each fill function hands its buttons to `listen`, whose handler asks the page,
 * stores the chosen quest in `UserSelectQuestInfo` and then tells the page. Handlers hold copies
 * of the ids they need, so the lists may be gone by the time of a tap.
 */
#include "quest/select/rows/StageViews.h"

#include <algorithm>

#include "cards/CardScreens.h"
#include "core/GX_Sprite.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "engine/assets/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"

namespace {
constexpr char eventRowPath[] = "Graphics/Home/Prefab/QuestStageNode";

void showPart(const Object& row, std::string_view path, bool isShown) { CardScreens::show(row.child(path), isShown); }

void listen(const Ref<Object>& goButton, const StageViews::Listener& page, std::function<void()> select) {
    const Ref<Button> button = goButton ? goButton->get<Button>() : nullptr;
    if (!button) return;
    // Places can be filled again, and without this an older handler would still run and select its
    // former quest.
    button->onClick.removeAll();
    button->onClick.add(bind(page.owner, [page, select] {
        // The order matters: a refused tap must leave the selection untouched, and `onTap` may
        // read the selection, so it comes last.
        if (!page.takesTap()) return;
        select();
        page.onTap();
    }));
}

// At most one of each on/off pair is shown, and neither if the quest has nothing of that kind to
// find.
void showFinds(const Ref<Object>& goMarks, const QuestRowInfo& info) {
    if (!goMarks) return;
    showPart(*goMarks, "AcquireNote_Off", info.AppearNoteCount >= 1 && info.GetNoteCount == 0);
    showPart(*goMarks, "AcquireNote_On", info.AppearNoteCount >= 1 && info.GetNoteCount > 0);
    showPart(*goMarks, "AcquireItem_Off", info.AppearTreasureCount >= 1 && info.GetTreasureCount == 0);
    showPart(*goMarks, "AcquireItem_On", info.AppearTreasureCount >= 1 && info.GetTreasureCount > 0);
}

void showCostAndState(Object& box, const QuestRowInfo& info, bool isSpecial) {
    CardScreens::setText(&box, "Stamina/Text", ZT_CommonText::Get("StaminaName") + toText(info.UseStamina));
    showPart(box, "QuestStatus", info.IsNew || info.IsClear || isSpecial);
    // Clear outranks new, so the two marks don't appear together.
    showPart(box, "QuestStatus/New", info.IsNew && !info.IsClear);
    showPart(box, "QuestStatus/Clear", info.IsClear);
    showPart(box, "QuestStatus/Special", isSpecial);
    // Restarts the animations of the marks, after all of them have been set. A hidden group is
    // left alone, since the switch would turn it on.
    if (const Ref<Object> marks = box.child("QuestStatus"); marks && marks->active()) StageViews::switchObjectActive(*marks);
}

void showAttributes(const Object& row, const Text& attributes) {
    const Ref<Object> icons = row.child("Attribute");
    if (!icons) return;
    icons->setActive(!attributes.empty());
    // Icons are filled from the left: "1,3" sets the first two and hides the rest. Entries beyond
    // the last icon aren't shown.
    const std::vector<Text> entries = split(attributes, ",");
    size_t number = 0;
    for (Object* icon : icons->children()) {
        icon->setActive(number < entries.size());
        if (icon->active()) icon->get<Image>()->setSprite(GX_Sprite::getSprite("ZT_SP_Attribute", format("Attribute{0}_m.png", entries[number++])));
    }
}

Text collectionRate(const Ref<L_STAGE_STATUS>& status) {
    if (!status) return "?/?";
    // With no notes to find the rate is 0, which also avoids a division by zero.
    const int percent = status->NOTE_TOTAL > 0 ? int(std::lround(100.0 * status->GET_NOTE_TOTAL / status->NOTE_TOTAL)) : 0;
    // Rounding alone would turn 199 of 200 into 100%, so the rate stops at 99 until the last note
    // is found.
    return format("回収率： {0}%", status->GET_NOTE_TOTAL < status->NOTE_TOTAL ? std::min(percent, 99) : percent);
}

void fillPlace(Object& row, const QuestInfo& info, const StageLists::AreaProgress& progress) {
    using StageLists::AreaProgress;
    // Either may be empty: the first quest usually has none before it, so both are tested below.
    const Ref<L_STAGE_STATUS> status = progress.find(info.StageId, info.QuestId), before = progress.find(info.StageId, info.QuestId - 1);
    const bool isExtra = info.QuestId == StageLists::extraStage;
    CardScreens::setText(&row, "Notes", collectionRate(status));
    showPart(row, "Notes", !isExtra);
    showPart(row, "Clear", isExtra ? info.IsClear : status && AreaProgress::isComplete(*status));
    // "Unlock" is the lock itself, shown while the quest before is incomplete. The first place is
    // exempt by its position.
    showPart(row, "Unlock", row.index() > 0 && before && !AreaProgress::isComplete(*before));
    // The story isn't judged by notes: it's next until it has been cleared. Other quests must
    // match the pair that `AreaProgress` worked out.
    showPart(row, "Next", isExtra ? !info.IsClear : info.StageId == progress.NextStage && info.QuestId == progress.NextQuest);
}

// The parts of the other layout are switched off as well as the wanted ones on. Returns an empty
// `Ref` if the prefab can't be made, at which the callers stop.
Ref<Object> makeEventRow(Object& goList, const Text& name, bool hasParts) {
    const Ref<Object> row = instantiate(eventRowPath, &goList);
    if (!row) return {};
    row->setName(name);
    for (const char* part : {"StageBackground", "StageLabel", "StageId/Text", "Group1234"}) showPart(*row, part, hasParts);
    for (const char* part : {"EventBackground", "EventBox"}) showPart(*row, part, !hasParts);
    return row;
}
}  // namespace

namespace StageViews {
Text rowName(int nNumber) { return format("Stage_{0}", nNumber); }

void switchObjectActive(Object& obj) {
    obj.setActive(false);
    obj.setActive(true);
}

void ViewSelectNormalStage(Object& goStage, const std::vector<QuestInfo>& quests, const StageLists::AreaProgress& progress, const Listener& page) {
    size_t number = 0;
    for (Object* row : goStage.children()) {
        // All places are named, even those without a quest, because the story's place is looked up
        // by its name at the end.
        row->setName(rowName(int(++number)));
        if (number > quests.size()) continue;
        const QuestInfo info = quests[number - 1];
        fillPlace(*row, info, progress);
        listen(row, page, [info] {
            UserSelectQuestInfo::SelectStageId = info.StageId;
            UserSelectQuestInfo::SelectQuestId = info.QuestId;
            UserSelectQuestInfo::SelectQuestSubId = info.QuestSubId;
        });
    }
    // The story's place depends on the fourth quest, at index 3, so with fewer than four quests
    // its visibility stays as it is.
    if (quests.size() < StageLists::extraStage - 1) return;
    const QuestInfo& last = quests[StageLists::extraStage - 2];
    // A fourth quest with 0 of 0 notes doesn't reveal the story; there must be notes, and all of
    // them found.
    showPart(goStage, rowName(StageLists::extraStage), last.GetNoteCount == last.NoteCount && last.NoteCount != 0);
}

void ViewSelectStage(Object& goList, const std::vector<StageInfo>& stages, const Listener& page) {
    for (const StageInfo& stage : stages) {
        // The number counts the children already in the list, so leftovers from an earlier fill
        // would shift the names.
        const Ref<Object> row = makeEventRow(goList, format("Stage{0}", goList.childCount() + 1), true);
        if (!row) return;
        CardScreens::setText(row, "StageLabel", ZT_CommonText::Get("StageName"));
        CardScreens::setText(row, "StageId/Text", format("{0:00}", stage.StageId));
        // The first part speaks for the whole stage, so the list must not be empty.
        showAttributes(*row, stage.QuestInfoDatas.front().Attribute);
        // Runs until a cell is missing, so the prefab decides how many parts fit. Cells are
        // matched by part number: with parts 1 and 3, cell 2 is hidden.
        for (int number = 1; const Ref<Object> cell = row->child(format("Group1234/Quest{0}", number)); ++number) {
            const auto info = std::ranges::find(stage.QuestInfoDatas, number, &QuestInfo::QuestId);
            cell->setActive(info != stage.QuestInfoDatas.end());
            // A hidden cell has no entry, and `info` must not be read past this point.
            if (!cell->active()) continue;
            showPart(*cell, "Acquire", info->IsClear);
            showFinds(cell->child("Acquire/Centering"), *info);
            showCostAndState(*cell, *info, false);
            // `number` is copied because the loop goes on changing it.
            listen(cell, page, [id = stage.StageId, number] {
                UserSelectQuestInfo::SelectStageId = id;
                UserSelectQuestInfo::SelectQuestId = number;
            });
        }
    }
}

// Rows keep the order of `quests`, so in a list that was empty, the quest at index 0 becomes
// `Stage_1`.
void ViewSelectEventStage(Object& goList, const std::vector<EventInfo>& quests, const Listener& page) {
    for (const EventInfo& info : quests) {
        const Ref<Object> row = makeEventRow(goList, rowName(goList.childCount() + 1), false);
        if (!row) return;
        const Ref<Object> box = row->child("EventBox");
        CardScreens::setText(box, "LevelLabel/Text", info.Title);
        showFinds(box->child("Acquire"), info);
        showCostAndState(*box, info, info.IsSpecial);
        showAttributes(*row, info.Attribute);
        listen(box, page, [info] {
            // The shared selection has no fields for events, so the quest goes into the stage's id
            // and its part into the quest's.
            UserSelectQuestInfo::SelectStageId = info.EventMissionId;
            UserSelectQuestInfo::SelectQuestId = info.EventMissionSubId;
            UserSelectQuestInfo::sStartVoice = info.sStartVoiceName;
        });
    }
}

// Sets both states in full, so it can be called again when a row's lock changes.
// `UnlockKeyAnimation` enables the same "EventBox" once a key has opened the row.
void showLock(const Object& goRow, bool isLocked) {
    showPart(goRow, "Unlock", isLocked);
    goRow.child("EventBackground")->get<Image>()->setColor(isLocked ? Color::bytes(128, 128, 128) : Color());
    CardScreens::enable(goRow.child("EventBox"), !isLocked);
}
}  // namespace StageViews
