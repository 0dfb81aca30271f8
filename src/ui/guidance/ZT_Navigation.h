#pragma once
#include "data/Record.h"

struct M_TUTORIAL_NAVI_LIST;
struct M_TIPS_LIST;

/// Leads players by the hand. Screens name themselves and what has just happened there, and the steps that the tables hold for it
/// are shown one after the other, to each player once. The same tables hold dated notices, and tips for the time while data loads.
///
///     ZT_Navigation::drawNavigation("Quest", "UnlockKey");
namespace ZT_Navigation {
void init();
void update();

// What there is to show. Without force a table that is there stays.
void setup(const Ref<ListOf<M_TUTORIAL_NAVI_LIST>>& listNavi, const Ref<ListOf<M_TIPS_LIST>>& listTips);
void setupTutoList(const Ref<ListOf<M_TUTORIAL_NAVI_LIST>>& listNavi, bool bForse);
void setupTipsList(const Ref<ListOf<M_TIPS_LIST>>& listTips, bool bForse);

// Each tells whether it starts. By force it also shows what the player has seen.

bool drawNavigation(std::string_view sScene, std::string_view sTrigger, bool bForcedDraw = false);
/// True also where there is nothing to see.
bool isNavigation_seen(std::string_view sScene, std::string_view sTrigger, bool bForcedDraw = false);
/// The notices of a screen that are due.
bool drawInfomation(std::string_view sScene, bool bForcedDraw = false);
bool drawInfomation(std::string_view sScene, std::string_view sTrigger, std::string_view sOrder, bool bForcedDraw);
/// One tip after the other, until the guidance is released or a window opens.
bool drawTips();

bool isLoading();  // something has started and will soon be shown
bool isDraw();     // steps or notices are under way
/// What is not shown yet comes another time.
void releaseLoading();
/// Ends all guidance, and closes all windows.
void releaseForced();
}  // namespace ZT_Navigation
