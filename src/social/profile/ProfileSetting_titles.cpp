// The title window, as the profile fills it.

#include "core/ZT_Sound.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/object/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Outline.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/DropDown.h"
#include "engine/ui/controls/LongPress.h"
#include "net/ZT_ApiMng.h"
#include "social/profile/PlayerCard.h"
#include "social/profile/ProfileRequests.h"
#include "social/profile/ProfileSetting.h"
#include "ui/widgets/UiParts.h"

namespace {
constexpr char shortTitleRow[] = "Graphics/Home/Prefab/ClassNode_S", longTitleRow[] = "Graphics/Home/Prefab/ClassNode_L";
constexpr char noTitle[] = "0";
// Stands in for the middle word when the player wears no title, as Column::defaultId does for the
// three lists.
constexpr int defaultConId = 2;

bool wearsNoTitle() { return ZT_User::Status()->SET_CLASS_ID == noTitle; }
}  // namespace

// The pointers to members let fillRows, choose and idToSend serve all three lists with the same
// code. The values must follow the order of the fields in Column.
const ProfileSetting::Column ProfileSetting::subColumn{
    "Normal/Sub/ScrollView/Content", "Normal/ClassSub/Title", "ClassSub_", shortTitleRow, 1,
    &ProfileSetting::listClassSub, &ProfileSetting::nSubId, &ProfileSetting::_onShortTapA};
const ProfileSetting::Column ProfileSetting::mainColumn{
    "Normal/Main/ScrollView/Content", "Normal/ClassMain/Title", "ClassMain_", shortTitleRow, 3,
    &ProfileSetting::listClassMain, &ProfileSetting::nMainId, &ProfileSetting::_onShortTapC};
const ProfileSetting::Column ProfileSetting::eventColumn{
    "Event/ScrollView/Content", "Event/ClassEvent/Title", "ClassEvent_", longTitleRow, 4,
    &ProfileSetting::listClassEvent, &ProfileSetting::nEventId, &ProfileSetting::_onShortTapD};

// --- opening ---

void ProfileSetting::OnClassListButtonClick() {
    if (!canTap()) return;
    ZT_Sound::playClick();
    ZT_ApiMng::send(make<GetUserClassListAPI>(bind(this, &ProfileSetting::_onGetUserClassListAPI)));
}

void ProfileSetting::_onGetUserClassListAPI(bool bConnect) {
    using namespace ZT_WindowMng;
    // The page may have left its DRAW phase while the request was under way, and then no window is
    // opened over it.
    if (!bConnect || ePhase != DRAW) return;
    goWindow = getWindow(addLoadPrefab(CHANGE, "Win_ClassList", COMMON_PREFAB_PATH, {}));
    SetClassList();
}

Routine ProfileSetting::SetClassList() {
    co_await endOfFrame();
    // A frame passes in the wait above, so the window is tested after it and not before.
    if (!goWindow) co_return;
    gNormalObj = goWindow->child("Normal");
    gEventObj = goWindow->child("Event");
    gClassNoteObj = goWindow->child("ClassNote");
    gClassNoteObj->get<Button>()->onClick.add(bind(this, &ProfileSetting::CloseNoteWindow));
    CloseNoteWindow();

    // This must come before the fill calls, which store the ids of the worn words. nTabId is left
    // alone, so the window opens on the tab used last.
    nSubId = nConId = nMainId = nEventId = 0;  // what was tapped without an OK
    loadTitles();
    const Text id = ZT_User::Status()->SET_CLASS_ID;
    const std::vector<Text> ids = split(id, "-");
    // For "12-5-30" the places 0, 1 and 2 give 12, 5 and 30. An event title such as "7", or "0",
    // has one part, and the max() keeps that part from being read as a first word: 1 > 1 fails, so
    // all three places are empty.
    auto worn = [&ids](size_t place) { return ids.size() > std::max<size_t>(place, 1) ? readInt(ids[place]) : std::nullopt; };
    fillWords(mainColumn, worn(2));
    fillPullDown(worn(1));
    fillWords(subColumn, worn(0));
    fillEvents(id);
    SetClassText();
    TabChange(nTabId);
}

// Writes the worn word into the header, then outlines its row. With no title in use the header
// keeps its text and the default id is outlined. An id that is not in the table leaves the chosen
// id at 0 and outlines the first row, which idToSend later picks up.
void ProfileSetting::fillWords(const Column& column, std::optional<int> wornId) {
    if (wornId) PlayerCard::write(goWindow, column.header, nameOf(this->*column.titles, *wornId));
    if (wearsNoTitle()) wornId = column.defaultId;
    const int index = wornId ? indexOf(this->*column.titles, *wornId) : -1;
    if (index >= 0) this->*column.chosenId = *wornId;
    fillRows(column, std::max(index, 0));
}

// Unlike fillWords, this leaves nEventId at 0 until a row is tapped. Until then idToSend goes by
// the outlined row.
void ProfileSetting::fillEvents(const Text& setClassId) {
    const int wornId = wearsNoTitle() ? eventColumn.defaultId : readInt(setClassId).value_or(0);
    fillRows(eventColumn, std::max(indexOf(listClassEvent, wornId), 0));
    PlayerCard::write(goWindow, eventColumn.header, eventName(setClassId));
}

// Adds one row for each title, in table order. That order is a rule: choose reads the index from
// the row's name ("ClassSub_4" is entry 4) and idToSend takes it from the row's position. A
// missing table gives no rows.
void ProfileSetting::fillRows(const Column& column, int outlined) {
    const Titles& titles = this->*column.titles;
    const Ref<Object> content = goWindow->child(column.content);
    for (int i = 0; titles && i < int(titles->size()); ++i) {
        const CLASS_SUB& title = *titles->at(i);
        // Rows of the event list count as earned whatever their flag says. The test compares
        // addresses, so callers must pass the static columns themselves and not a copy.
        const bool isEarned = title.GET_FLAG == 1 || &column == &eventColumn;
        const Ref<Object> row = instantiate(column.rowTemplate, content);
        row->setName(column.rowPrefix + toText(i));
        PlayerCard::write(row, "Title", title.CLASS_NAME);
        PlayerCard::show(row->child("Lock"), !isEarned);
        UiParts::dress(row, isEarned ? "profile_select_bg" : "profile_select_bg_off");
        row->get<Outline>()->setEnabled(i == outlined);
        // A row not yet earned gets no click handler, so it can't be chosen; a long press shows
        // how to earn it instead.
        if (isEarned)
            row->get<Button>()->onClick.add(bind(this, [this, &column, row] { (this->*column.onTap)(*row); }));
        else
            _setLongAction(*row, title.GET_CONDITION_NOTE);
    }
}

Ref<DropDown> ProfileSetting::pullDown() const {
    const Ref<Object> go = goWindow ? goWindow->child("Normal/Con") : nullptr;
    return go ? go->get<DropDown>() : nullptr;
}

void ProfileSetting::fillPullDown(std::optional<int> wornId) {
    const Ref<DropDown> list = pullDown();
    if (!list || !listClassCon) return;
    // Options are added in table order, so an option's index is also its index in listClassCon.
    // DropdownValueChanged, conIdToSend and _setLongActionCon depend on this.
    for (auto& title : listClassCon) list->options.push_back(title->CLASS_NAME);
    if (wearsNoTitle()) wornId = defaultConId;
    const int index = wornId ? indexOf(listClassCon, *wornId) : -1;
    if (index >= 0) nConId = *wornId;
    list->setValue(indexOf(listClassCon, nConId));
    // Added after setValue, so that setting the first value does not reach the handler.
    list->onChange.add(bind(this, [this, list] { DropdownValueChanged(*list); }));
}

// --- choosing ---

void ProfileSetting::TabChange(int nTab) {
    ZT_Sound::playClick();
    // Stored ahead of the guard, so a tab picked before the window's parts are found still decides
    // what SetClassList opens and what OkButtonClick sends.
    nTabId = nTab;
    if (!goWindow || !gNormalObj || (nTab != normalTab && nTab != eventTab)) return;
    gNormalObj->setActive(nTab == normalTab);
    gEventObj->setActive(nTab == eventTab);
    PlayerCard::show(goWindow->child("TabContainer/Tab/normal_on"), nTab == normalTab);
    PlayerCard::show(goWindow->child("TabContainer/Tab/event_on"), nTab == eventTab);

    // Scrolls a list back to its start only while nothing is chosen in it; otherwise the player
    // keeps his place.
    auto rewind = [this](const char* content, int chosenId) {
        if (chosenId == 0) goWindow->child(content)->setAnchoredPosition({0, 0});
    };
    if (nTab == eventTab) return rewind(eventColumn.content, nEventId);
    rewind(mainColumn.content, nMainId);
    rewind(subColumn.content, nSubId);
    rewind("Normal/Con/Template/Viewport/Content", nConId);
}

// Moves the outline to the tapped row and keeps its CLASS_ID, not its index. Nothing is sent until
// OkButtonClick.
void ProfileSetting::choose(const Column& column, Object& row) {
    const Titles& titles = this->*column.titles;
    const int index = numberInName(row.name());
    if (!titles || index >= int(titles->size())) return;
    for (Object* other : row.parent()->children()) other->get<Outline>()->setEnabled(other == &row);
    PlayerCard::write(goWindow, column.header, titles->at(index)->CLASS_NAME);
    this->*column.chosenId = titles->at(index)->CLASS_ID;
}

void ProfileSetting::DropdownValueChanged(const DropDown& pullDown) {
    if (listClassCon && pullDown.value() < int(listClassCon->size())) nConId = listClassCon->at(pullDown.value())->CLASS_ID;
}

// --- how a word is earned ---

void ProfileSetting::_setLongAction(Object& row, const Text& note) {
    // Each call adds one more handler, and the note is captured by value, so it does not depend on
    // the table being kept.
    row.getOrAdd<LongPress>()->onLongPress.add(bind(this, [this, note] { _onLongTap(note); }));
}

void ProfileSetting::_setLongActionCon(Object& row, int nPointer) {
    if (listClassCon && nPointer >= 0 && nPointer < int(listClassCon->size())) _setLongAction(row, listClassCon->at(nPointer)->GET_CONDITION_NOTE);
}

void ProfileSetting::_onLongTap(const Text& nNote) {
    // Tests and sets the flag in one step: while a note is open, further long presses are dropped
    // until CloseNoteWindow clears it.
    if (std::exchange(bisShow, true)) return;
    PlayerCard::show(gClassNoteObj, true);
    PlayerCard::write(gClassNoteObj, "Title", nNote);
    if (const Ref<DropDown> list = pullDown()) list->close();
}

// SetClassList calls this too, so a flag left from an earlier window can't block the notes of the
// new one.
void ProfileSetting::CloseNoteWindow() {
    bisShow = false;
    PlayerCard::show(gClassNoteObj, false);
}

// --- putting it on ---

/// Where nothing has been chosen, what the window shows as chosen: a 0 would spoil the title.
int ProfileSetting::idToSend(const Column& column) const {
    const Titles& titles = this->*column.titles;
    if (this->*column.chosenId != 0 || !titles || !goWindow) return this->*column.chosenId;
    // The row's position serves as the table index, which holds because fillRows adds the rows in
    // table order. If no row is outlined the result is 0.
    for (Object* row : goWindow->child(column.content)->children())
        if (row->get<Outline>()->enabled() && row->index() < int(titles->size())) return titles->at(row->index())->CLASS_ID;
    return 0;
}

// Does for the pull-down what idToSend does for the lists: with nothing chosen, it takes the id of
// the option on display.
int ProfileSetting::conIdToSend() const {
    const Ref<DropDown> list = pullDown();
    if (nConId != 0 || !list || !listClassCon || list->value() >= int(listClassCon->size())) return nConId;
    return listClassCon->at(list->value())->CLASS_ID;
}

void ProfileSetting::OkButtonClick() {
    Text id;
    // The order is first, middle, last: 12, 5 and 30 give "12-5-30". The event tab sends a single
    // id, such as "7".
    if (nTabId == normalTab) id = format("{0}-{1}-{2}", idToSend(subColumn), conIdToSend(), idToSend(mainColumn));
    if (nTabId == eventTab) id = toText(idToSend(eventColumn));
    if (id == noTitle) return;  // he has earned none of an event yet
    ZT_Sound::playClick();
    ZT_ApiMng::send(make<SetUserClassAPI>(nTabId, id, bind(this, &ProfileSetting::_onSetUserClassAPI)));
}

void ProfileSetting::_onSetUserClassAPI(bool bConnect) {
    if (!bConnect) return;
    // The outlines and the pull-down stay as they are, so another OK finds the same title through
    // idToSend and conIdToSend. After a failed request the ids are kept for the next try.
    nSubId = nConId = nMainId = nEventId = 0;
    loadTitles();
    SetClassText();
    const Ref<Object> worn = goWindow ? goWindow->child("Worn") : nullptr;
    if (!worn) return;
    worn->setScale(1.07f);  // it springs, also if the title is the same
    Tween::scale(worn, vec3(1), {.time = 0.4f});
}
