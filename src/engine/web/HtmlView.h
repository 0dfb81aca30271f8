#pragma once
#include "engine/draw/Sprite.h"
#include "engine/input/Pointer.h"
#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"
#include "engine/web/HtmlLayout.h"

/// Shows the pages of one web site in the scroll view on its object: texts in the game's font, pictures and links, but no scripts.
/// Links to other sites go to the browser, and pictures from there are left out. Pages are laid out beside the frames, and only
/// what is near the view is made of objects. Addresses may tell who the player is, so none is logged.
class HtmlView : public Component, public PointerClickHandler {
    COMPONENT(HtmlView)
public:
    enum class State { empty, loading, shown, failed };

    Text site;  // how all of its addresses begin
    Callback<void()> onState, onLink;

    bool isOwn(std::string_view address) const { return !site.empty() && address.starts_with(site); }
    void load(const Text& address);
    void reload() { load(address_); }
    OPERATION(reload);
    void clear();  // with all that is under way
    State state() const { return state_; }

    /// A link as it is reached from a page. Empty for all but http and https.
    static Text resolved(const Text& page, const Text& link);

    void lateUpdate() override;
    void onDestroy() override { stop(); }
    void onPointerClick(const PointerEvent& event) override;

private:
    void stop();
    void setState(State state);
    Routine _load();
    RoutineOf<std::optional<std::string>> _fetch(Text address, size_t largest);
    RoutineOf<bool> _layOut(std::string html);
    Routine _fetchPictures();
    Text addressOf(const Text& link) const;

    Ref<Object> content() const;
    void showPage();
    void makeSeenPieces();
    Ref<Object> makePiece(const HtmlPage::Piece& piece);
    Ref<Sprite> corners(int radius);

    State state_ = State::empty;
    Text address_;
    std::vector<Routine> work_;
    std::shared_ptr<HtmlLayout> layout_;  // the latest
    HtmlPage page_, next_;                // shown, and laid out
    std::map<Text, Ref<Sprite>> pictures_;
    size_t picturesBegun_ = 0, picturesDone_ = 0, pictureBytes_ = 0;
    std::vector<Ref<Object>> objects_;  // of the pieces that have one
    std::optional<float> madeAt_;       // how far it was scrolled then
    std::map<int, Ref<Sprite>> corners_;
};
