/*
 * Switches the home scene from one page to the next and keeps header, footer, background and music
 * in step with it. changePage only notes the wish: it stores the target in eNextPage and its
 * parameters in dicPageParam, and sets ePagePhase to DELETE. updatePage then carries it out over
 * several calls, from DELETE through LOAD and TUTORIAL, with DRAW_WAIT if a tutorial is drawn, to
 * DRAW, where the menu buttons work again. What a page needs around it comes from the table in
 * pageInfo, and listPage holds the way back that prevPage takes.
 */
#include "core/Debug.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "home/HomePages.h"
#include "home/ZT_HomeBg.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "ui/footer/Footer.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_DrawStyle.h"
#include "ui/windows/ZT_IconConnect.h"

namespace {
constexpr char PAGE_PREFAB_PATH[] = "Graphics/Home/Prefab/";

Text templateOf(Home::E_PAGE ePage) { return Text(PAGE_PREFAB_PATH) + Home::pageInfo(ePage).sName; }

// QUEST_AREA_SELECT is left out, so going back to it ends the choice of a supporter and brings
// back the home music.
bool isOnWayToQuest(Home::E_PAGE ePage) {
    return ePage == Home::QUEST_STAGE_SELECT || ePage == Home::DECK_SELECT || ePage == Home::AVATAR_CHANGE || ePage == Home::FRIEND_LIST ||
           ePage == Home::FRIEND_INFO;
}
}  // namespace

const Home::PageInfo& Home::pageInfo(E_PAGE ePage) {
    // The page is the index, so the rows must stand in the order of E_PAGE: a row added or dropped
    // at the wrong place shifts all that follow.
    static constexpr PageInfo PAGE_NAME[] = {
        {"", false, false, 0, BG_OTHER},
        {"MyPage", true, true, 0, BG_MY_PAGE},
        {"QuestAreaSelect", false, true, 1, BG_QUEST},
        {"QuestStageSelect", false, true, 2, BG_QUEST},
        {"CardMenu", true, true, 1, BG_OTHER},
        {"CardList", true, true, 2, BG_OTHER},
        {"DeckEdit", true, true, 2, BG_OTHER},
        {"DeckSelect", true, true, 2, BG_OTHER},
        {"CardMix", true, true, 2, BG_OTHER},
        {"CardLimit", true, true, 2, BG_OTHER},
        {"CardSell", true, true, 2, BG_OTHER},
        {"CardBox", true, true, 2, BG_OTHER},
        {"CardBook", true, true, 2, BG_OTHER},
        {"CardBoxExpand", true, true, 2, BG_OTHER},
        {"CardBoxExpandConfirm", true, true, 3, BG_OTHER},
        {"AvatarMenu", true, true, 1, BG_OTHER},
        {"AvatarChange", false, true, 2, BG_AVATAR_CHANGE},
        {"AvatarCharacterChange", true, true, 2, BG_OTHER},
        {"AvatarCharacterRankUp", true, true, 2, BG_AVATAR_RANKUP},
        {"AvatarBoxExpand", true, true, 2, BG_OTHER},
        {"AvatarBoxExpandConfirm", true, true, 3, BG_OTHER},
        {"ExploreMenu", true, true, 1, BG_GACHA},
        {"GachaMenu", false, true, 1, BG_GACHA},
        {"GachaDetail", false, true, 2, BG_GACHA},
        {"Gacha", true, true, 2, BG_OTHER},
        {"BoxGachaDetail", false, true, 2, BG_BOX_GACHA},
        {"NozacoinShop", false, true, 3, BG_OTHER},
        {"FriendMenu", true, true, 1, BG_OTHER},
        {"FriendList", true, true, 2, BG_OTHER},
        {"FriendInfo", true, true, 3, BG_OTHER},
        {"FriendSearch", true, true, 2, BG_OTHER},
        {"MissionList", false, true, 1, BG_OTHER},
        {"PresentBox", true, true, 1, BG_OTHER},
        {"Exchange", false, true, 1, BG_OTHER},
        {"ItemList", true, true, 1, BG_OTHER},
        {"LimitedGachaTicketList", true, true, 1, BG_OTHER},
        {"OptionMenu", true, true, 1, BG_OTHER},
        {"BgmSetting", true, true, 1, BG_OTHER},
        {"Setting", true, true, 1, BG_OTHER},
        {"PerformanceSetting", true, true, 1, BG_OTHER},
        {"Profile", true, true, 1, BG_OTHER},
        {"ProfileEditMessage", true, true, 2, BG_OTHER},
        {"ProfileEditName", true, true, 2, BG_OTHER},
        {"TransferMenu", true, true, 1, BG_OTHER},
        {"TransferPublishId", true, true, 2, BG_OTHER},
        {"TransferPublishIdConfirm", true, true, 3, BG_OTHER},
        {"TransferInputId", true, true, 2, BG_OTHER},
        {"TransferConfirm", true, true, 3, BG_OTHER},
        {"Help", true, true, 1, BG_OTHER},
        {"Campaign", true, true, 1, BG_OTHER},
        {"PurchaseHistory", true, true, 1, BG_OTHER},
        {"Policy", true, true, 1, BG_OTHER},
        {"Inquiry", true, true, 1, BG_OTHER},
        {"Credit", true, true, 1, BG_OTHER},
        {"PvPMenu", false, true, 1, BG_PVP_TOP},
        {"PvPDeckEdit", false, true, 2, BG_PVP_TOP},
        {"RaidMenu", false, true, 1, BG_OTHER},
        {"RaidDetails", false, true, 2, BG_OTHER},
        {"RaidDeckEdit", true, true, 2, BG_OTHER},
        {"Guild/GuildMenu", false, true, 1, BG_PVP_TOP},
        {"Guild/GuildCreate", false, true, 2, BG_PVP_TOP},
        {"Guild/GuildSearch", false, true, 2, BG_PVP_TOP},
        {"Guild/GuildRequest", false, true, 2, BG_PVP_TOP},
        {"Guild/GuildDetail", false, true, 1, BG_PVP_TOP},
        {"Guild/GuildInfo", false, true, 3, BG_PVP_TOP},
        {"GuildRaid/RaidAreaSelect", false, true, 2, BG_OTHER},
        {"", false, false, 0, BG_OTHER},  // BOARD is no page,
        {"", false, false, 0, BG_OTHER},  // and nor is MAX
    };
    // The table must reach MAX itself, or a page whose row is lacking at the end would silently
    // pass for NONE.
    static_assert(std::size(PAGE_NAME) > MAX);
    // Negative numbers turn huge in size_t, so they get the row of NONE just like those past the
    // end.
    return PAGE_NAME[size_t(ePage) < std::size(PAGE_NAME) ? ePage : NONE];
}

Home::E_PAGE Home::pageNamed(const Text& name) {
    // A number is taken as it stands, with no look at the table; pageInfo catches one that is out
    // of range.
    if (const auto number = readInt(name)) return E_PAGE(*number);
    // Names are compared from a slash on: "GuildMenu" and "Guild/GuildMenu" both find the guild
    // menu, but "Menu" does not find "CardMenu". Rows without a name before MAX do not stop the
    // search.
    for (E_PAGE ePage = MY_PAGE; ePage <= MAX || *pageInfo(ePage).sName; ePage = E_PAGE(ePage + 1))
        if (("/" + templateOf(ePage)).ends_with("/" + name)) return ePage;
    logError("there is no page " + name);
    return NONE;
}

// The parameter hides the member ePage, which still holds the old page until loadPage. A second
// call before that simply replaces the target and its parameters.
void Home::changePage(E_PAGE ePage, PageParams dicParam) {
    // NONE, BOARD and numbers off the table end here and leave the current page as it is.
    if (!*pageInfo(ePage).sName) return;
    for (auto& page : {goCovered, goPage})
        if (page) page->get<PageBase>()->hideParts();
    ZT_Navigation::releaseLoading();  // it is about the old page
    dicPageParam = std::move(dicParam);
    ePagePhase = DELETE;
    eNextPage = ePage;
    cFooter->SetFocus(ePage);
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // The kind of list picked for one of these two pages lasts only on a change to that page; a
    // change to another one sets it back to Banner.
    if (ePage != EXCHANGE) master.eExchangeListType = ExchangeListType::Banner;
    if (ePage != MISSION_LIST) master.eMissionListType = ZT_Def::MissionListType::Banner;
    // The choice of a supporter ends with the way to the quest: decks and friends are then shown as ever.
    if (master.TargetMode == FriendMode::StageSelect && !isOnWayToQuest(ePage) && ePage != AVATAR_CHARACTER_CHANGE) master.TargetMode = FriendMode::List;
    // Clearing the flags lets the home music start once on leaving the way to the quest, not again
    // at each later change.
    if (isQuestBGM && !isOnWayToQuest(ePage)) {
        isQuestBGM = isPlayQuestBGM = false;
        PlayHomeBGM();
    }
    // The two quest pages stop the timer that moves the bar in the header. Other pages first draw
    // the present value, then start the timer if it is not running.
    if (ePage == QUEST_AREA_SELECT || ePage == QUEST_STAGE_SELECT) {
        RemoveUpdateStamina();
    } else {
        SetStaminaBarUpdates(ZT_User::GetUserStamina(), ZT_User::GetUserStaminaMax());
        SetStaminaIni();
    }
    setEnableMenuBtn(false);  // until the new page is there
}

void Home::prevPage(PageParams dicParam) {
    // The last entry is the current page, so the one before it is the way back: from MyPage >
    // CardMenu > CardList to CardMenu.
    changePage(listPage.size() >= 2 ? listPage[listPage.size() - 2] : MY_PAGE, std::move(dicParam));
}

// Puts another page over the current one, which is kept inactive until the next change of page.
// ePage and listPage still name the covered page, while header and footer go by eOverlayLook.
void Home::layOver(E_PAGE eLook, const Text& path) {
    // There is one overlay at most: while a page is covered, the call has no effect.
    const Ref<Object> overlay = goCovered ? Ref<Object>() : instantiate(path, goLayout);
    if (!overlay) return;
    overlay->setFirst();
    goCovered = std::exchange(goPage, overlay);
    if (goCovered) goCovered->setActive(false);
    eOverlayLook = eLook;
    overlay->get<PageBase>()->drawParts();
    cHomeBg->changeBgMenu(pageInfo(eLook).eBgType);
}

void Home::loadPage() {
    // Some numbers stand for web pages, or for screens that only the card menu opens.
    goPage = Resources::source().has(templateOf(eNextPage)) ? instantiate(templateOf(eNextPage), goLayout) : Ref<Object>();
    // MyPage steps in when there is no template to use. eNextPage is changed as well, so that
    // footer, trail and background fit the page that really stands there.
    if (!goPage) {
        logWarning(Text("there is no page ") + pageInfo(eNextPage).sName);
        cFooter->SetFocus(eNextPage = MY_PAGE);
        goPage = instantiate(templateOf(MY_PAGE), goLayout);
    }
    const PageInfo& info = pageInfo(eNextPage);
    goPage->setScale(1);
    goPage->setAnchoredPosition(vec2(0));
    goPage->setSizeDelta(vec2(0));
    goPage->setFirst();

    // Cuts the trail at the first page as deep as the new one or deeper, so that the depths
    // strictly rise along it. From MyPage (0) > CardMenu (1) > CardList (2), a change to DeckEdit
    // (2) leaves MyPage > CardMenu > DeckEdit; one to MyPage (0) leaves MyPage alone.
    auto deeper = std::find_if(listPage.begin(), listPage.end(), [&](E_PAGE ePage) { return pageInfo(ePage).nOrderId >= info.nOrderId; });
    listPage.erase(deeper, listPage.end());
    listPage.push_back(eNextPage);
    Text trail;
    for (E_PAGE page : listPage) trail += format("{0}{1} ({2})", trail.empty() ? "" : " > ", pageInfo(page).sName, pageInfo(page).nOrderId);
    Debug::Log(trail);
    // The old page moves to ePrevPage and the new one to ePage. With eNextPage back at NONE,
    // showSurroundings no longer takes the page as leaving.
    ePrevPage = std::exchange(ePage, std::exchange(eNextPage, NONE));
    goPage->get<PageBase>()->setParam(std::exchange(dicPageParam, {}));
}

void Home::showPage() {
    goPage->get<PageBase>()->drawParts();
    cHomeBg->changeBgMenu(pageInfo(ePage).eBgType);
    ePagePhase = TUTORIAL;
}

/// Header and footer go with the old page and come with the new one. An animation that still runs is waited for: they are asked
/// again in each frame.
void Home::showSurroundings() {
    auto show = [this](const Ref<Object>& part, bool PageInfo::*isOn) {
        ZT_DrawStyle* style = part->peek<ZT_DrawStyle>();
        const bool isLeaving = eNextPage != NONE && !(pageInfo(eNextPage).*isOn);
        // During a change a part stays only if the old page and the next one both have it. From
        // CardMenu to CardList both parts stay; a part the old page lacks comes in only after
        // loadPage has set ePage.
        if (isLeaving || !(pageInfo(eOverlayLook != NONE ? eOverlayLook : ePage).*isOn)) style->startActOut();
        else style->startActIn();
    };
    show(goHeader, &PageInfo::bHeader);
    show(goFooter, &PageInfo::bFooter);
}

void Home::updatePage() {
    showSurroundings();
    switch (ePagePhase) {
        case DELETE: {
            PageBase* page = goPage ? goPage->peek<PageBase>() : nullptr;
            // The qualified call runs the version of PageBase itself, even where the page
            // overrides it.
            if (page) page->PageBase::hideParts();  // it may have been on its way in when it was asked first
            // The phase stays at DELETE until the page has finished going out, so this is asked
            // again on each call.
            if (page && !page->isEndComplete()) return;
            if (goPage) goPage->destroy();
            if (goCovered) {
                goCovered->get<PageBase>()->onPageEnd();
                goCovered->destroy();
            }
            eOverlayLook = NONE;
            ePagePhase = LOAD;
            ZT_TipsMng::closeTips();
            return;
        }
        case LOAD:
            ZT_ApiAssetMng::disponeUnwanted();  // only now has the former page been freed
            loadPage();
            return showPage();
        case TUTORIAL: {
            if (!isQuiet()) return;
            // Pages with an empty trigger have no tutorial and go straight on to DRAW once all is
            // quiet.
            const char* trigger = ePage == MY_PAGE ? "MyRoom" : ePage == QUEST_AREA_SELECT ? "AreaSelect" : ePage == QUEST_STAGE_SELECT ? "StageSelect" : "";
            if (*trigger && drawTutorialNavi(trigger)) {
                ePagePhase = DRAW_WAIT;
                return;
            }
            break;
        }
        case DRAW_WAIT:
            // Tips on screen mean the tutorial has arrived, and the page counts as drawn. With
            // only the navigation there, the phase goes on waiting.
            if (ZT_TipsMng::isDraw()) break;
            if (!ZT_Navigation::isDraw()) ePagePhase = TUTORIAL;  // an error took it away while it loaded
            return;
        case DRAW: return _updateDialog();
    }
    setEnableMenuBtn(true);
    ePagePhase = DRAW;
}

// Holds the tutorial back until the page has come in completely and no window, tip, request or
// connection icon is left. Without a page it is false.
bool Home::isQuiet() const {
    PageBase* page = goPage ? goPage->peek<PageBase>() : nullptr;
    return page && page->isDraw() && page->isPartsAnimComplete() && !ZT_WindowMng::isDrawWindow() && !ZT_TipsMng::isDraw() &&
           !ZT_ApiMng::isConnect() && !ZT_IconConnect::isDraw();
}

bool Home::drawTutorialNavi(std::string_view trigger) {
    return bTutorialNavi && ZT_Navigation::drawNavigation("TutorialNavi", trigger, true);
}

bool Home::isPageDrawComplete() const {
    PageBase* page = goPage ? goPage->peek<PageBase>() : nullptr;
    // A running screenshot makes this false too, because ePhase is then SCREEN_SHOT.
    return ePagePhase == DRAW && ePhase == PLAY && page && page->isPartsAnimComplete();
}

// Unlike isPageDrawComplete, this also accepts the phases after PLAY.
bool Home::isDialogEnd() const { return ePhase >= PLAY && eSubPhaseDialog == E_SUB_PHASE_DIALOG::END; }

void Home::setEnableMenuBtn(bool isEnable) { cFooter->bMenuButton = isEnable; }

void Home::playSe_Button(bool bOK) const {
    // Silent while pages change, so a button has to sound before it calls changePage.
    if (ePagePhase == DRAW) ZT_Sound::playClick(bOK);
}
