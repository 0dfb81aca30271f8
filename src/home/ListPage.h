#pragma once
#include "engine/base/Format.h"
#include "home/PageBase.h"
#include "net/ZT_ApiMng.h"
#include "ui/widgets/RowList.h"

/// A page that asks the server, then shows a list, perhaps below tabs. Its template includes `Widgets/ListRows`, and has its tabs as
/// `Widgets/ListTab` "NAME_off" and `Widgets/ListTabOn` "NAME_on" in "TabContainer/Tab".
///
///     void onPageStart() override { connect(loadBundles({"material"})); }
///     void onPageIn() override { onTab(0); }
///     void onTab(int tab) {
///         showTab(tab == 0 ? "open" : "log");
///         askList<GetPresentListAPI>(bind(this, &PresentBox::onList), tab);
///     }
///     void onList(bool success) {
///         if (success) rows().show("Graphics/Home/Prefab/PresentNode", count, [this](Object& row, int index) { … });
///     }
class ListPage : public PageBase {
    COMPONENT(ListPage)
public:
    /// It is shown and has not been asked to go: its rows take taps.
    bool isOpen() const { return isDraw() && !isLeaving(); }

protected:
    /// Empties the list and sends a request, whose constructor takes its callback last. Only the answer to the latest one is passed on,
    /// and none once the page is leaving.
    template <class Api, class... Args>
    void askList(ZT_ApiBase::OnSuccess onAnswer, const Args&... args) {
        const Ref<ZT_ApiBase> api = make<Api>(args..., beginList(std::move(onAnswer)));
        ZT_ApiMng::send(format("{0} {1}", api->keyName(), asked_), api);
    }
    /// Behind the overlay for connections, if any has to be fetched.
    Routine loadBundles(std::vector<Text> names);

    /// Where the list stands: 1 is its top.
    void scrollTo(float position);
    void showTab(std::string_view name);
    RowList& rows() const;
    /// "NoItemDialog", if the template has it: shown with a text, hidden without.
    void showEmptyNotice(const Text& text);
    bool isLeaving() const;  // the home scene has been asked for the next page

private:
    ZT_ApiBase::OnSuccess beginList(ZT_ApiBase::OnSuccess onAnswer);

    int asked_ = 0;  // the number of its latest request
};
