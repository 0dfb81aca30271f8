/*
 * Fills the guild windows from the texts that their opener passes in, and keeps the player's
 * choices in fields. Each setParam lets the base read the common keys first, then puts its own
 * keys into children found by path, so the paths must match the templates. The edit and sort
 * windows start from the given values, and their handlers then keep the fields in step with the
 * controls.
 */
#include "guild/windows/GuildWindows.h"

#include "core/ZT_CommonText.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/DropDown.h"
#include "engine/ui/controls/Toggle.h"
#include "guild/GuildViews.h"

REGISTER(Win_GuildEdit)
REGISTER(Win_GuildDetail)
REGISTER(GuildMemberWindow)
REGISTER(Win_GuildMemberKick)
REGISTER(Win_GuildMemberSort)

namespace {
// Text that holds no number counts as 0, which selects entry 0 of a list or toggle row.
int numberOf(const WinParams& dicParam, const char* key) {
    return readInt(dicParam.get(key)).value_or(0);
}
}  // namespace

/// The controls report changes only, so what they begin with is taken here.
void Win_GuildEdit::setParam(const WinParams& dicParam) {
    const auto choose = [&](const char* key) {
        const Ref<DropDown> list = child(Text("Content/Dropdown_") + key)->get<DropDown>();
        list->setValue(numberOf(dicParam, key));
        // Read back from the control, so that the field agrees with what the list holds and not
        // merely with what was asked for.
        return list->value();
    };
    readCommonKeys(dicParam);
    onInputComment(dicParam.get("Comment"));
    onDropdownPolicy(choose("Policy"));
    onDropdownSubscription(choose("Subscription"));
}

void Win_GuildEdit::onInputComment(const Text& text) {
    sInputComment = GuildViews::cutInput(child("Content/Field_Input/InputField"), text, ZT_GuildDef::LENGTH_COMMENT_MAX);
}

void Win_GuildDetail::setParam(const WinParams& dicParam) {
    using namespace ZT_WindowMng;
    readCommonKeys(dicParam);
    // A key that the opener leaves out keeps the text of the template.
    for (auto [key, path] : {std::pair<const char*, const char*>{KEY_TITLE, "Title/Text"},
                             {KEY_MESSAGE, "Message/Text"},
                             {"LerderName", "Content/Frame_LerderName/Text"},
                             {"Member", "Content/Field_Member_Power/Frame_Member/Text"},
                             {"Power", "Content/Field_Member_Power/Frame_Power/Text"},
                             {"Comment", "Content/Frame_Comment/Text"},
                             {"Policy", "Content/Frame_Policy/Text"},
                             {"Subscription", "Content/Frame_Subscription/Text"}})
        if (const Text* text = dicParam.find(key)) setText(path, *text);
    // Numbers outside 0 to 8 are pulled to the nearer end, so 12 becomes 8. Without a number the
    // alignment of the template stays.
    if (const auto alignment = readInt(dicParam.get(KEY_MESSAGE_ALIGNMENT)))
        child("Message/Text")->get<Label>()->setAlign(Align(std::clamp(*alignment, 0, 8)));
}

void GuildMemberWindow::onCloseButtonClick() {
    if (ZT_WindowMng::getCurrentWindowId() != nEntryId) return;
    // With a handler from the opener, closing is left to that handler; the window closes itself
    // only when there is none.
    if (!buttons.close) return close();
    buttons.close(&object(), ZT_WindowMng::ZERO);
}

void Win_GuildMemberKick::setParam(const WinParams& dicParam) {
    readCommonKeys(dicParam);
    setText("Message/Text", ZT_CommonText::Get(ZT_GuildDef::MESS_EXPULSION_CHECK, literal(dicParam.get("Name"))));
    // Line breaks become spaces, so a comment of several lines runs on as one in the row.
    for (auto [key, path] : {std::pair{"Name", "Name"},
                             {"Class", "UserClass"},
                             {"Lv", "Lv"},
                             {"Power", "Field_StatusPower/Text"},
                             {"Comment", "Field_StatusComment/Text"}})
        setText(Text("Unit_GuildUser/") + path, replaceAll(dicParam.get(key), "\n", " "));
    GuildViews::showLeaderCard(child("Unit_GuildUser/CardUnit"), numberOf(dicParam, "CardId"), numberOf(dicParam, "CardAttr"));
}

void Win_GuildMemberSort::setParam(const WinParams& dicParam) {
    readCommonKeys(dicParam);
    const int chosen = numberOf(dicParam, "SelectSort");
    // A number without a toggle changes nothing: nToggle keeps its value.
    if (chosen < 0 || chosen >= std::ssize(goToggle)) return;
    // Set silently, the toggle does not report, so nToggle is set by hand below.
    goToggle[chosen]->get<Toggle>()->setSilently(true);
    nToggle = chosen;
}

void Win_GuildMemberSort::onToggleClick(Object* toggle) {
    // A toggle that is off when it reports is ignored; the one that is on decides.
    if (toggle && toggle->get<Toggle>()->isOn()) nToggle = numberInName(toggle->name());
}
