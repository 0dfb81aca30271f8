#pragma once
#include "quest/select/rows/StageLists.h"
#include "ui/windows/ZT_WinBase.h"

/// What waits in a quest and what it costs. Its left and right button report to the opener.
class ZT_WinQuestConfirm : public ZT_WinBase {
    COMPONENT(ZT_WinQuestConfirm)
public:
    /// Of an area's quest or an event's.
    template <class Detail>
    void showDetail(const Detail& row) {
        setText("Title/Text", row.NAME);
        showIcons(row.ENEMY_ATTRIBUTE, row.CHARA_ICON, row.QUEST_DETAIL_ENEMY_ICON_ASSET_NAME, row.QUEST_DETAIL_DROP_ICON_ASSET_NAME);
    }
    /// `stamina` is what it takes of this player, `staminause` its price.
    void showStamina(int stamina, int staminause);
    void showEventTitle(const Text& title) { setText("EventTitle", title); }
    // In its place for an area's quest.
    void showProgress(StageLists::BoardProgress boards);
    void showNotes(int note, int note_max);

    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    void CloseDialog();
    OPERATION(CloseDialog);

    void start() override { shadeFilter(true); }

    /// The darkness behind the windows of the stage page.
    static void shadeFilter(bool isDark);

private:
    void showIcons(const Text& attributes, const Text& characters, const Text& enemies, const Text& drops);
};
