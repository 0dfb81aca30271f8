#pragma once
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

/// A page that is a column of plain buttons, which lead on without asking the server.
class RaidButtonPage : public PageBase {
    COMPONENT(RaidButtonPage)
public:
    void onPageStart() override { _onAPI(true); }
    /// Makes the buttons.
    void _onAPI(bool bConnect);
    static void _addScrollArea(Object& goScroll, Object& goParts, float fMarginY);
    void onClick(const Ref<Object>& go);
    void onWindowClick(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {}

protected:
    /// Each button is named after its label: "DeckButton".
    virtual std::vector<Text> labels() const { return {}; }
    virtual void onButton(const Text&) {}
};

class RaidMenu : public RaidButtonPage {
    COMPONENT(RaidMenu)
protected:
    std::vector<Text> labels() const override { return {"Normal", "Hard", "Deck", "Gacha"}; }
    void onButton(const Text& sLabel) override;
};

class RaidDetails : public RaidButtonPage {
    COMPONENT(RaidDetails)
protected:
    std::vector<Text> labels() const override { return {"Start", "Deck", "Help"}; }
    void onButton(const Text& sLabel) override;
};
