#pragma once
#include "engine/object/Component.h"

/// The windows of a talk, which are its children. One of them shows the present page.
class ScenarioPages : public Component {
    COMPONENT(ScenarioPages)
public:
    /// For the pages that follow. False, and no change, if there is no such window.
    bool use(const Text& window);
    void show(const Text& speaker, const Text& text, bool isAtOnce);
    void hide();
    /// Shows nothing, and will use the first window.
    void clear();
    /// The mark of a page that turns by itself, or of one that waits for a tap.
    void showMark(bool isAuto);
    const Text& speaker() const { return speaker_; }

private:
    Ref<Object> window_, shown_;
    Text speaker_;
};

/// The pages that the running talk has shown. Its list has one hidden row, which is copied for each.
class ScenarioBacklog : public Component {
    COMPONENT(ScenarioBacklog)
public:
    struct Entry {
        Text speaker, text;
    };
    Ref<Object> row;  // with a plate "Name" around its text, and the text "Text"
    FIELD(row);

    void add(Entry entry) { entries_.push_back(std::move(entry)); }
    const std::vector<Entry>& entries() const { return entries_; }
    void clear();
    bool isOpen() const { return object().active(); }
    void open();
    OPERATION(open);
    void close();
    OPERATION(close);

private:
    std::vector<Entry> entries_;
};
