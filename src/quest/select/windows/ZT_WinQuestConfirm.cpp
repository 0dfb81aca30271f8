/*
 * Fills the window that presents a quest before it is entered. Comma-separated lists from the
 * quest's row become pictures in grids, stamina and note counts go into labels, and board progress
 * becomes a row of toggles. The template in the header passes its lists to the icon part, while
 * the stamina, progress and notes are separate calls. The shade behind the window goes on at its
 * start and is lifted when the dialog is closed.
 */
#include "quest/select/windows/ZT_WinQuestConfirm.h"

#include "cards/YieldingWindow.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Sound.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Toggle.h"
#include "ui/widgets/UiParts.h"

REGISTER(ZT_WinQuestConfirm)

namespace {
Ref<Sprite> questSprite(const Text& name) { return name.empty() ? nullptr : UiParts::sprite(name, "questselect"); }

/// A place that gets no picture shows `empty`, or is hidden without that.
void fillGrid(const Object& grid, const Text& list, const std::function<Ref<Sprite>(const Text&)>& spriteOf, const Ref<Sprite>& empty = {}) {
    // Entries go to the places in order. With "a,b" and four places the first two take a and b,
    // and the others get `empty` or are hidden. Entries beyond the last place are dropped.
    const std::vector<Text> entries = split(list, ",");
    size_t number = 0;
    for (Object* place : grid.children()) {
        const Ref<Sprite> sprite = number < entries.size() ? spriteOf(entries[number++]) : nullptr;
        place->get<Image>()->setSprite(sprite ? sprite : empty);
        place->setActive(sprite || empty);
    }
}
}  // namespace

void ZT_WinQuestConfirm::showIcons(const Text& attributes, const Text& characters, const Text& enemies, const Text& drops) {
    fillGrid(*child("Attribute/Grid"), attributes, [](const Text& id) { return GX_Sprite::getSprite("ZT_SP_Attribute", format("Attribute{0}_m.png", id)); });
    Ref<Sprite> face;
    fillGrid(*child("Character/Grid"), characters, [&face](const Text& entry) {
        constexpr const char* names[] = {"noza", "juv", "vyx", "sadia", "nirel", "borun"};  // not the order of their ids
        const int code = readInt(entry).value_or(0);
        // Code 1 is names[0], so 4 gives "quest_chara_icon_sadia". The range check keeps the index
        // inside the array.
        if (code >= 1 && code <= int(std::size(names))) face = questSprite(Text("quest_chara_icon_") + names[code - 1]);
        return face;
    });
    fillGrid(*child("Monster/Grid"), enemies, questSprite, questSprite("quest_item_bg"));
    fillGrid(*child("Drop/Grid"), drops, questSprite, questSprite("quest_item_bg"));
}

void ZT_WinQuestConfirm::showStamina(int stamina, int staminause) {
    const int now = ZT_User::GetUserStamina();
    setText("Stamina/Min", toText(now));
    // What would be left after paying: 30 less 12 shows 18, an exact match shows 0, and 10 against
    // 12 shows a dash.
    setText("Stamina/Max", now >= stamina ? toText(now - stamina) : Text("-"));
    setText("StaminaUse/Value", toText(staminause));
}

void ZT_WinQuestConfirm::showProgress(StageLists::BoardProgress boards) {
    child("ProgressText")->setActive(true);
    // The first `done` toggles are on: 5 boards with 2 done give two on and three off.
    for (int i = 0; i < boards.count; ++i) {
        const Ref<Object> toggle = instantiate("Graphics/Quest/Prefab/Quest_Toggle", child("Progress"));
        toggle->setName("Toggle");
        toggle->get<Toggle>()->setSilently(i < boards.done);
    }
}

void ZT_WinQuestConfirm::showNotes(int note, int note_max) {
    child("Note")->setActive(true);
    setText("Note/Min", toText(note));
    setText("Note/Max", toText(note_max));
}

void ZT_WinQuestConfirm::CloseDialog() {
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
    shadeFilter(false);
}

void ZT_WinQuestConfirm::shadeFilter(bool isDark) { YieldingWindow::SetFilterColor(isDark); }
