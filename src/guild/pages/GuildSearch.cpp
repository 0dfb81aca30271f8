/*
 * Lists guilds, either those found for an entered id or the recommended ones, and opens a tapped
 * one in GuildInfo. sSearchName decides which list is drawn: empty means recommendations. It
 * changes only after a successful reply or through setParam, whereas sInputName follows the input
 * field. GuildInfo hands sSearchName back, so returning shows the same list.
 */
#include "guild/pages/GuildSearch.h"

#include "core/ZT_CommonText.h"
#include "data/ZT_Guild.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "guild/GuildRequests.h"
#include "guild/GuildViews.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"

REGISTER(GuildSearch)

void GuildSearch::setParam(const PageParams& dicParam) {
    if (const Text* name = std::get_if<Text>(dicParam.find("SearchName"))) sSearchName = *name;
}

void GuildSearch::onPageStart() {
    // Puts the former search text back into the field and, through its result, into sInputName, so
    // that searching again works at once.
    CheckUserName(sSearchName);
    drawList();
}

void GuildSearch::CheckUserName(const Text& text) {
    sInputName = GuildViews::cutInput(child("Content/Field_Search/InputField"), text, LENGTH_GUILD_NAME_MAX);
}

int GuildSearch::drawList() {
    const ZT_Guild& state = ZT_Guild::getInstance();
    const bool isResult = !sSearchName.empty();
    const Ref<Object> goGuildList = child("Content/Field_GuildList"), grid = goGuildList->child("Mask/Scroll_GuildList/Grid");
    grid->destroyChildren();
    for (auto& guild : isResult ? state.GuildSearchList() : state.GuildRecommendList()) {
        const Ref<Object> row = instantiate(Text(GuildViews::PREFAB_PATH) + "Unit_GuildSeatch", grid);
        // The new row is already counted, so one is taken off and the first row becomes
        // Unit_Guild_0.
        row->setName(format("Unit_Guild_{0}", grid->childCount() - 1));
        GuildViews::showSummary(*row, *guild);
        row->child("Btn_Apply")->get<Button>()->onClick.add(bind(this, [this, id = guild->ID] { _onClickList(id); }));
    }
    // Each redraw starts at the top, since the rows may come from another list.
    grid->parent()->get<ScrollView>()->setVerticalPosition(1);
    goGuildList->child("NoGuild")->setActive(grid->childCount() == 0);
    goGuildList->child("Heading_Result")->setActive(isResult);
    goGuildList->child("Heading_Recommend")->setActive(!isResult);
    if (isResult && grid->childCount() > 0) goGuildList->child("Button_Reload")->setActive(false);
    // showAnswer uses the count to tell the player that nothing was found.
    return grid->childCount();
}

void GuildSearch::_onClickList(int nGuildId) {
    if (!canTap()) return;
    home().playSe_Button(true);
    home().changePage(Home::GUILD_INFO,
                      {{"SearchName", sSearchName}, {"GuildId", nGuildId}, {"Type", int(ZT_GuildDef::E_INFO_TYPE::SEARCH)}});
}

void GuildSearch::onButton(const Text& name) {
    if (name == "Button_Search") return search();
    if (name == "Button_back") return home().prevPage();
    if (name == "Button_Reload") ZT_ApiMng::send(make<GetGuildAPI>(answered(&GuildSearch::_onGetRecomentGuildAPI)));
}

void GuildSearch::search() {
    constexpr size_t digits = 9;
    // An empty field is ignored without a message, unlike a wrong one.
    if (sInputName.empty()) return;
    // Only exactly nine digits pass: "12345678" is too short and "12345678a" has a letter, so both
    // are refused without a request. This keeps the conversion below to plain digits.
    if (sInputName.size() != digits || sInputName.find_first_not_of("0123456789") != Text::npos)
        return tell("Win_Error", ZT_CommonText::Get(ZT_GuildDef::MESS_ERROR_SEARCH));
    ZT_ApiMng::send(
        make<SearchGuildAPI>(ZT_User::ConvertUserIDFromDispUserID(sInputName), answered(&GuildSearch::_onSearchGuildAPI)));
}

void GuildSearch::_onSearchGuildAPI() {
    showAnswer(sInputName);
}

void GuildSearch::_onGetRecomentGuildAPI() {
    ZT_Guild& guild = ZT_Guild::getInstance();
    if (guild.Code == E_CODE::DISSOLVED || guild.Code == E_CODE::EXPULSION) guild.beginAnew();
    // WELCOME_GUILD is let through because showAnswer has a window for it. Other refusals end here
    // with the list unchanged.
    if (guild.Code != E_CODE::SUCCESS && guild.Code != E_CODE::WELCOME_GUILD) return reportRefusal();
    // The empty text switches drawList to the recommendations.
    showAnswer("");
}

/// After a refusal the list stays the one that it was.
void GuildSearch::showAnswer(const Text& searched) {
    using namespace ZT_GuildDef;
    if (ZT_Guild::getInstance().Code != E_CODE::SUCCESS)
        return report({{E_CODE::WELCOME_GUILD, "Win_Welcome", MESS_WELCOME_GUILD, ownGuildName()}});
    // Must precede drawList, which chooses its list and headings by this text.
    sSearchName = searched;
    if (drawList() == 0) tell("Win_NotGuild", ZT_CommonText::Get(MESS_NOT_SEARCH_GUILD));
}

void GuildSearch::onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE) {
    // The player now has a guild, so the search ends and the menu takes him on.
    if (goWindow->name() == "Win_Welcome") home().changePage(Home::GUILD_MENU);
    ZT_WindowMng::closeWindow(0);
}
