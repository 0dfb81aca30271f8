#pragma once
#include "home/Home.h"

/// The menu of settings, account and information as a page of the home scene. The footer opens the same as a window.
class OptionMenu : public PageBase {
    COMPONENT(OptionMenu)
public:
    void onPageStart() override;

    // Where the entries of page and window lead.
    static Home::E_PAGE pageOf(const Text& entry);  // none if it is no page of the game
    static Text addressOf(const Text& entry);       // in the web; empty if it isn't there

private:
    void onClick(const Text& entry);
};
