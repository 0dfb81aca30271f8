/*
 * Gives list pages their common ground: guarded requests, bundles fetched behind an overlay, tabs
 * and a notice for an empty list. askList calls beginList while it builds the request, which
 * empties the list and gives the request a number; the answer is passed on only if that number is
 * still the page's latest.
 */
#include "home/ListPage.h"

#include <algorithm>

#include "core/AssetBundleMng.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "home/HomePages.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/windows/ZT_IconConnect.h"

REGISTER(ListPage)

namespace {
int listsAsked = 0;  // by all pages: the request of one that has gone may still be queued

/// Released once, also if the page ends meanwhile.
struct OverlayHold {
    OverlayHold() { ZT_IconConnect::draw(); }
    OverlayHold(const OverlayHold&) = delete;
    ~OverlayHold() { ZT_IconConnect::hide(); }
};
}  // namespace

ZT_ApiBase::OnSuccess ListPage::beginList(ZT_ApiBase::OnSuccess onAnswer) {
    rows().clear();
    showEmptyNotice("");
    asked_ = ++listsAsked;
    // If request 4 follows request 3, the answer to 3 finds asked_ at 4 and is dropped.
    return bind(this, [this, number = asked_, onAnswer](bool success) {
        if (number == asked_ && !isLeaving()) onAnswer(success);
    });
}

Routine ListPage::loadBundles(std::vector<Text> names) {
    // With everything at hand, or no names at all, the overlay does not even flash up.
    if (std::ranges::all_of(names, [](const Text& name) { return AssetBundleMng::isAssetBundle(name); })) co_return;
    const OverlayHold hold;
    co_await ZT_ApiAssetMng::arrival(this, names);
}

void ListPage::scrollTo(float position) { child("ScrollView")->get<ScrollView>()->setVerticalPosition(position); }

void ListPage::showTab(std::string_view name) {
    // Only the "_on" objects are switched: "log" shows "log_on" and hides the other ones, while
    // the "_off" objects stay as they are.
    for (Object* tab : child("TabContainer/Tab")->children())
        if (tab->name().ends_with("_on")) tab->setActive(tab->name() == Text(name) + "_on");
}

// The template must contain a RowList, since the result is dereferenced unchecked.
RowList& ListPage::rows() const { return *object().getFirstBelow<RowList>(true); }

void ListPage::showEmptyNotice(const Text& text) {
    const Ref<Object> notice = child("ScrollView/NoItemDialog");
    if (!notice) return;
    notice->setActive(!text.empty());
    notice->child("Text")->get<Label>()->setText(text);
}

bool ListPage::isLeaving() const { return home().getNextPage() != Home::NONE; }
