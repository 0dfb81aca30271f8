#pragma once
#include "home/Home.h"

/// The menu of settings, account and information as a page of the home scene. The footer opens the same as a window.
class OptionMenu : public PageBase {
    COMPONENT(OptionMenu)
public:
    void onPageStart() override;

    /// What page and window list.
    struct Entry {
        const char* sName;
        Home::E_PAGE eFirst, eLast;  // the pages that belong to it
        const char* sUrl = nullptr;  // the setting with its address, if it is in the web; "" for inquiries
    };
    static const std::vector<Entry> listEntry;
    // Where they lead.
    static Home::E_PAGE pageOf(const Text& entry);  // none if it is no page of the game
    static Text addressOf(const Text& entry);       // empty if it isn't in the web

private:
    void onClick(const Text& entry);
};
