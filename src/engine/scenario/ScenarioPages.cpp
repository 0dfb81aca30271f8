/*
 * Shows the pages of a talk in windows and lists the past ones in a backlog. use only picks the
 * window for later pages; the next show hides the old window, brings up the picked one and fills
 * it. The backlog builds its rows from the entries when it opens and destroys them when it closes.
 */
#include "engine/scenario/ScenarioPages.h"

#include "engine/object/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"

REGISTER(ScenarioPages)
REGISTER(ScenarioBacklog)

namespace {
constexpr char firstWindow[] = "MessageWindow";

/// Who tells has no name plate.
void writeName(Object& plate, const Text& speaker) {
    plate.getFirstBelow<Label>(true)->setText(speaker);
    plate.setActive(!speaker.empty());
}
}  // namespace

bool ScenarioPages::use(const Text& window) {
    const Ref<Object> found = child(window + "/RootChildren");
    if (found) window_ = found;
    return bool(found);
}

void ScenarioPages::show(const Text& speaker, const Text& text, bool isAtOnce) {
    if (!window_ && !use(firstWindow)) return;
    // With a time of 0 both tweens arrive inside their call, so the page stands complete when show
    // returns.
    const float fade = isAtOnce ? 0 : 0.2f;
    // Further pages in the same window skip the scaling and only fade their text. hide also clears
    // the speaker, so that is set after this block.
    if (shown_ != window_) {
        hide();
        shown_ = window_;
        shown_->setActive(true);
        shown_->setScale(0.94f);
        Tween::scale(shown_, vec3(1), {.time = fade});
    }
    speaker_ = speaker;
    const Ref<Object> words = shown_->child("MessageTexts/MessageText");
    writeName(*shown_->child("MessageTexts/Name"), speaker);
    words->get<Label>()->setText(text);
    // The tween starts from the alpha it finds, so without this a second page would not fade in.
    words->get<Label>()->setAlpha(0);
    Tween::alpha(words, 1, {.time = fade});
}

void ScenarioPages::hide() {
    if (shown_) shown_->setActive(false);
    shown_.clear();
    speaker_.clear();
}

void ScenarioPages::clear() {
    hide();
    window_.clear();
}

void ScenarioPages::showMark(bool isAuto) {
    if (!shown_) return;
    shown_->child("MessageTexts/MessageText/IconRoot")->setActive(!isAuto);
    shown_->child("MessageTexts/MessageText/IconNext")->setActive(isAuto);
}

void ScenarioBacklog::clear() {
    entries_.clear();
    close();
}

void ScenarioBacklog::open() {
    // A second run would add each row again.
    if (isOpen()) return;
    object().setActive(true);
    // Entries added while the list is open appear only when it is opened anew.
    for (const Entry& entry : entries_) {
        const Ref<Object> copy = row->copy(row->parent());
        writeName(*copy->child("Name"), entry.speaker);
        copy->child("Text")->get<Label>()->setText(entry.text);
        copy->setActive(true);
    }
    object().getFirstBelow<ScrollView>()->setVerticalPosition(0);
}

void ScenarioBacklog::close() {
    // Destroys all but the template row, so its parent must hold nothing else that is to stay.
    for (Object* other : row->parent()->children())
        if (other != row.get()) other->destroy();
    object().setActive(false);
}
