#pragma once
#include "core/SceneBase.h"

/// The hub of the game: it shows one page at a time, which the footer, the banners and the pages themselves change.
class Home : public SceneBase {
    COMPONENT(Home)
public:
    enum E_PAGE {
        NONE, MY_PAGE, QUEST_AREA_SELECT, QUEST_STAGE_SELECT, CARD_MENU, CARD_LIST, DECK_EDIT, DECK_SELECT, CARD_MIX,
        CARD_LIMIT, CARD_SELL, CARD_BOX, CARD_BOOK, CARD_BOX_EXPAND, CARD_BOX_EXPAND_CONFIRM, AVATAR_MENU, AVATAR_CHANGE,
        AVATAR_CHARACTER_CHANGE, AVATAR_CHARACTER_RANKUP, AVATAR_BOX_EXPAND, AVATAR_BOX_EXPAND_CONFIRM, EXPLORE_MENU,
        GACHA_MENU, GACHA_DETAIL, GACHA, BOX_GACHA_DETAIL, NOZACOIN_SHOP, FRIEND_MENU, FRIEND_LIST, FRIEND_INFO,
        FRIEND_SEARCH, MISSION_LIST, PRESENT_BOX, EXCHANGE, ITEM_LIST, LIMITED_GACHA_TICKET_LIST, OPTION_MENU, BGM_SETTING,
        SETTING, PERFORMANCE_SETTING, PROFILE, PROFILE_EDIT_MESSAGE, PROFILE_EDIT_NAME, TRANSFER_MENU, TRANSFER_PUBLISH_ID,
        TRANSFER_PUBLISH_ID_CONFIRM, TRANSFER_INPUT_ID, TRANSFER_CONFIRM, HELP, CAMPAIGN, PURCHASE_HISTORY, POLICY, INQUIRY,
        CREDIT, PVP_MENU, PVP_DECK_EDIT, RAID_MENU, RAID_DETAIL, RAID_DECK_EDIT, GUILD_MENU, GUILD_CREATE, GUILD_SEARCH,
        GUILD_REQUEST, GUILD_DETAIL, GUILD_INFO, RAID_AREA_SELECT, BOARD, MAX,
    };

    /// The old page goes, and the new one lies below header, footer and all else that stays.
    void changePage(E_PAGE ePage);
    E_PAGE getActivePage() const { return ePage_; }

    // What taps on a page wait for.
    bool isPageDrawComplete() const;  // it is there
    bool isDialogEnd() const;         // all that opened at the entry is closed
    bool isTutorialEnd() const;

    void playSe_Button(bool bOK) const;  // silent while the page changes

private:
    E_PAGE ePage_ = NONE;
    Ref<Object> goPage_;
};
