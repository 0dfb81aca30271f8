/*
 * Measures how the page of missions copes with a reply of 300 missions. ManyMissions opens the
 * page, lets it draw, cancels its requests and leaves it idle. Then answer() does the work of the
 * request itself: it feeds a made-up reply to GetMissionListAPI and calls the page back. Finally
 * showMissions gives the frame of the reply, the frame of the list and the longest frame of
 * scrolling a counter each.
 */
#include "StoredClient.h"
#include "activities/missions/MissionList.h"
#include "activities/missions/MissionRequests.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/ScrollView.h"
#include "server/Definitions.h"
#include "server/Request.h"

namespace {
/// The page of missions, open and waiting for a list of 300.
class ManyMissions : public StoredClient {
public:
    ManyMissions() {
        ZT_CommonText::setTextDic(make<ListOf<M_TEXT>>(Definitions((content_ / "tables").string()).all<M_TEXT>()));
        ZT_GameMaster::getInstance().eMissionEventType = MissionList::MissionEventType::Normal;
        // A bare canvas with the one object, Layout, under which the page is put.
        Template::read(R"(<canvas name="UI_Canvas" camera="UI_Camera"><image name="Layout" margins="0"/></canvas>)", Resources::source(), "Page")
            ->instantiate();
        page = instantiate("Graphics/Home/Prefab/MissionList", Object::find("Layout"))->get<MissionList>();
        page->drawParts();
        while (!page->isDraw()) frame();
        // The page may have sent requests while it opened. They are dropped, so that the reply
        // from answer() is the only one it gets.
        ZT_ApiMng::cancelConnect_all();
        for (int i = 0; i < 20; ++i) frame();
    }

    /// The milliseconds that the reply takes of its frame. The list comes in the next.
    double answer() {
        const Json reply = Json::parse(replyText());  // the game does that on another thread
        const auto began = std::chrono::steady_clock::now();
        // The request is given an empty callback, so the page is told by hand in the next line.
        // The order matters: the reply has to be taken in before the page hears of it.
        make<GetMissionListAPI>(0, 0, ZT_ApiBase::OnSuccess())->onReply(reply.root());
        page->_onGetMissionListAPI(true);
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - began).count();
    }

    Ref<MissionList> page;

private:
    static Text replyText() {
        ListOf<L_MISSION> missions;
        ListOf<L_REWARD> rewards;
        for (int id = 1; id <= 300; ++id) {
            L_MISSION& mission = *missions.emplace_back(make<L_MISSION>());
            // 7 and 300 have no common divisor, so each mission gets a place of its own from 0 to
            // 299: 1 gets 7 and 43 gets 1. The rows therefore arrive out of order.
            mission.MISSION_ID = mission.REWARD_ID = id, mission.VIEW_ORDER = id * 7 % 300;
            // About half of the condition is met: mission 9 stands at 4 of 9.
            mission.IS_EVENT = mission.IS_RECEIVED = 0, mission.CHALLENGE_COUNT = id / 2, mission.CONDITION_CLEAR_COUNT = id;
            mission.MISSION_TITLE = format("クエストを{0}回クリアしよう", id);
            mission.MISSION_DESCRIPTION = format("島のクエストを、合計{0}回\nクリアしましょう。", id);
            // Every third mission has a date of clearing, which makes 100, and none of them is
            // received.
            mission.CLEARED_DATE = id % 3 ? "" : "2020-05-10 12:00:00";
            L_REWARD& reward = *rewards.emplace_back(make<L_REWARD>());
            reward.REWARD_ID = reward.ITEM_COUNT = id, reward.ASSET_PATH = "material";
            // 4 x 5 = 20 different icons: mission 7 gets Icon_Material_04_3.
            reward.ASSET_NAME = format("Icon_Material_0{0}_{1}", id % 4 + 1, id % 5 + 1);
        }
        return Reply().set("NOW_DATE", Text("2020-05-10 12:00:00")).set(missions).set(rewards).text();
    }
};

/// From the reply on, then from end to end at half a row a frame.
void showMissions(benchmark::State& state) {
    constexpr int steps = 600;
    ManyMissions missions;
    double longest = 0;
    for (auto _ : state) {
        // The order is fixed: the reply first, then the one frame in which the list is made.
        // Neither counts towards the longest later frame.
        state.counters["reply_frame_ms"] = missions.answer();
        state.counters["list_frame_ms"] = missions.frame();
        const Ref<ScrollView> view = missions.page->child("ScrollView")->get<ScrollView>();
        for (int step = 0; step <= steps; ++step) {
            // 1 is the top of the list and 0 its end. 600 steps over 300 rows make half a row
            // each.
            view->setVerticalPosition(1 - float(step) / steps);
            longest = std::max(longest, missions.frame());
        }
        // Without the full list the times would mean nothing, so the run is reported as failed.
        if (view->content()->childCount() != 300) state.SkipWithError("rows are missing");
    }
    state.counters["longest_later_ms"] = longest;
}
BENCHMARK(showMissions)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);
}  // namespace
