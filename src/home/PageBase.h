#pragma once
#include <variant>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

class Home;
class ZT_DrawStyle;

/// What one page tells the next, by key: numbers, texts, records or objects.
using PageParams = Dict<Text, std::variant<int, Text, Ref<Tracked>>>;

/// Base of every page of the home scene. The scene asks a page to come and to go; its parts, all objects with a `ZT_DrawStyle`,
/// come and go together.
///
///     class BgmSetting : public PageBase {
///         COMPONENT(BgmSetting)
///     public:
///         void onPageStart() override { … }   // fill it; its parts come in right after
///         void onBack();                       // the template's back button
///         OPERATION(onBack);
///     };
class PageBase : public Component {
    COMPONENT(PageBase)
public:
    enum E_PHASE { NONE, CONNECTING, WAIT, ACT_IN, DRAW, ACT_OUT, HIDE };

    /// From the page before, when this one has just been made.
    virtual void setParam(const PageParams&) {}
    /// Once, before its parts are collected.
    virtual void onPageStart() {}
    /// Once, when its parts have begun to come in.
    virtual void onPageIn() {}
    /// When it has gone, of its own accord or because another page is wanted.
    virtual void onPageEnd() {}

    void drawParts();
    virtual void hideParts();  // once for each change of page; derived classes that override it call it or `hideNatural`
    void updateActIn();
    void updateActOut();
    /// At once, without their animation.
    void drawNatural();
    void hideNatural();
    void addParts(Object& part);

    bool isPartsAnimComplete() const;
    bool isEndComplete() const { return ePhase == NONE; }
    bool isDraw() const { return ePhase == DRAW; }

    /// The usual back button: to the page that this one was opened from.
    void onBackButton();
    OPERATION(onBackButton);
    /// Leaves for another page.
    void gotoPage(int ePage);
    /// The same for templates and tours, which name it by its template, as in gotoPage(GuildMenu), or by its number.
    void gotoNamedPage(const Text& page);
    OFFERED_MEMBER(addOperation, "gotoPage", gotoNamedPage);

    // Derived classes that override these call them.
    void wake() override;
    void start() override;
    void update() override;

protected:
    /// For a page that has to ask the server, or to load, before it can be used: it is `CONNECTING` until the routine has ended. Called
    /// in `onPageStart`, its parts come in afterwards; later, they are there meanwhile, but take no taps.
    ///
    ///     void onPageStart() override { connect(_load()); }
    ///     Routine _load() { co_await ZT_ApiMng::answer<GetPresentListAPI>(this, 1); fill(); }
    Routine connect(Routine work);
    bool canTap() const;  // it is there, and nothing lies above it
    Home& home() const;

    E_PHASE ePhase = NONE;

private:
    std::vector<Ref<ZT_DrawStyle>> listUiParts;
    bool isWanted_ = false;  // asked to come before it was ready
    bool isStarted_ = false, hasComeIn_ = false;
};
