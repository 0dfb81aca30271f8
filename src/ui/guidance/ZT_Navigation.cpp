/*
 * Looks up the steps, notices or tips for a place in the game, loads their assets and then shows
 * them. drawNavigation(), drawInfomation() and drawTips() choose what to show and set the phase to
 * LOAD; update() has to be called regularly, as it is what notices the end of loading and opens
 * the first window. From there the close callbacks lead on, onStepClosed() to the next step and
 * onTipsClosed() to another tip. The state is shared by the whole namespace, so steps and tips
 * take turns at the one phase and mode.
 */
#include "ui/guidance/ZT_Navigation.h"

#include <algorithm>

#include "core/AssetBundleMng.h"
#include "core/ZT_Clock.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_IconConnect.h"
#include "ui/windows/ZT_WindowMng.h"

namespace ZT_Navigation {
namespace {
using Row = Ref<M_TUTORIAL_NAVI_LIST>;

constexpr char DIC_KEY_ENPTY[] = "null";  // stands for no trigger

/// A step of the guidance. Further rows of the same number are notices, each of its own time.
struct Step {
    Row row;
    std::vector<Row> notices;
};
using Steps = Dict<Text, Step>;  // by their number

/// Steps that are being shown.
struct Sequence : Asset {
    std::vector<Row> rows;
    size_t current = 0;
    // Windows hold their sequence through the close callback, so one may still close after
    // release(); this keeps it from recording a step or opening the next.
    bool isReleased = false;
};

enum E_PHASE { WAIT, LOAD, NO_OPERATION };
enum E_MODE { NAVIGATION, TIPS };

E_PHASE ePhase = WAIT;
E_MODE eMode = NAVIGATION;  // what is shown once it is loaded
bool showsIcon = false;     // asked for by a notice that is loading
Dict<Text, Dict<Text, Steps>> dicNaviScene_Master;  // by scene and trigger
Ref<Sequence> sequence;
std::vector<Ref<M_TIPS_LIST>> listTips;  // that may be shown now
Ref<M_TIPS_LIST> cMTipsCurrent;
Tracked listener;

ZT_GameData& data() { return ZT_GameData::getInstance(); }

const Steps* findSteps(std::string_view sScene, std::string_view sTrigger) {
    const auto* triggers = dicNaviScene_Master.find(sScene);
    return triggers ? triggers->find(sTrigger.empty() ? DIC_KEY_ENPTY : sTrigger) : nullptr;
}

// Besides the row's own record, a record of any other step with the same NAVI_ID counts, whatever
// its ENABLE says.
bool isSeen(const M_TUTORIAL_NAVI_LIST& row) {
    const auto& seen = data().dicU_Tutorial;
    Ref<U_TUTORIAL> own = seen ? seen->get(toText(row.TUTORIAL_ID)) : nullptr;
    return (own && own->ENABLE == 1) ||
           std::any_of(begin(seen), end(seen), [&](const auto& entry) { return entry.second->NAVI_ID == row.NAVI_ID; });
}

/// One that is on screen ends first, unless it is at its last step anyway.
bool isBusy() { return sequence && sequence->current + 1 < sequence->rows.size(); }

void load(std::string_view sPath) {
    if (sPath.empty()) return;
    // The speakers are needed in every scene.
    auto keep = [](const Ref<Bundle>&) { AssetBundleMng::setLoadType("uiparts_navigation", AssetBundleMng::SYS); };
    ZT_ApiAssetMng::load(sPath, {&listener, keep});
}

void start(std::vector<Row> rows) {
    std::vector<Text> paths;
    // Steps often share a path, and each path is to be asked for once.
    for (auto& row : rows)
        if (std::find(paths.begin(), paths.end(), row->ASSET_PATH) == paths.end()) paths.push_back(row->ASSET_PATH);
    // A new object and not the old one refilled: a window at its last step may still be open and
    // needs its own rows when it closes.
    sequence = make<Sequence>();
    sequence->rows = std::move(rows);
    ePhase = LOAD;
    eMode = NAVIGATION;
    for (auto& path : paths) load(path);
}

void record(const M_TUTORIAL_NAVI_LIST& row) {
    // A reference into the dictionary, so a new record is stored by the assignment below. A record
    // that is there already has just its ENABLE changed.
    Ref<U_TUTORIAL>& seen = (*data().dicU_Tutorial)[toText(row.TUTORIAL_ID)];
    if (!seen) {
        seen = make<U_TUTORIAL>();
        seen->USER_ID = numberInName(ZT_Config::getInstance().sUserId);
        seen->TUTORIAL_ID = row.TUTORIAL_ID;
        seen->NAVI_ID = row.NAVI_ID;
        seen->INS_DATE = row.DISPLAY_START_DATE;
        seen->UPD_DATE = row.DISPLAY_END_DATE;
    }
    seen->ENABLE = 1;
}

void showStep();

// With three rows, closing the first records it, moves current to 1 and shows the second; closing
// the third leaves current at 3, and the records are saved to the device then, once for the whole
// sequence.
void onStepClosed(Sequence& shown) {
    if (shown.isReleased) return;
    record(*shown.rows[shown.current]);
    // showStep() reads the shared sequence, not `shown`; isBusy() keeps drawNavigation() and
    // drawInfomation() from replacing it while a step remains.
    if (++shown.current < shown.rows.size()) return showStep();
    ZT_LocalData::saveData(data().dicU_Tutorial);
    if (sequence == &shown) sequence.clear();  // else the next one is loading already
}

void showStep() {
    const M_TUTORIAL_NAVI_LIST& row = *sequence->rows[sequence->current];
    const bool hasNext = sequence->current + 1 < sequence->rows.size();
    const Text name = format("{0}_{1}_{2}", row.TUTORIAL_ID, row.TUTORIAL_SCENE, row.NAVI_ORDER);
    const Callback<void()> onClose(&listener, [shown = sequence] { onStepClosed(*shown); });

    using ZT_Def::E_NAVI_TYPE;
    if (row.NAVI_TYPE == E_NAVI_TYPE::WINDOW) {
        ZT_WindowMng::addNavigationPrefab(name, row.NAVI_TITLE, row.ASSET_NAME, row.ASSET_PATH, row.NAVI_MESSAGE, Align::middleLeft,
                                          onClose);
        return;
    }
    // The two flags passed at the end are true and true for a lit step with another behind it,
    // false and false for a lit one that is last, and false and true for a last step of the other
    // types.
    const bool isLit = row.NAVI_TYPE == E_NAVI_TYPE::TIPS_NAVI || row.NAVI_TYPE == E_NAVI_TYPE::TIPS_NAVI_RESIZE;
    const bool isQuick = isLit || row.NAVI_TYPE == E_NAVI_TYPE::TIPS || row.NAVI_TYPE == E_NAVI_TYPE::TIPS_CHARA_PLAY;
    // The last lit control is to be tapped, which leads to another screen.
    ZT_TipsMng::addLoadNavigationPrefab(name, row, ZT_TipsMng::NEXT, hasNext && isQuick, hasNext || !isLit, onClose);
}

/// The first area that is not cleared yet, or the last one.
int getNowArea() {
    const auto areas = ZT_LocalData::loadOrEmpty<L_AREA_STATUS>();
    // With no areas stored, setupTipsList() keeps no tip whose AREA_ID is above 0.
    if (areas->empty()) return 0;
    Ref<L_AREA_STATUS> open = areas->find(&L_AREA_STATUS::AREA_IS_CLEAR, 0);
    return (open ? open : areas->back())->AREA_ID;
}

void release() {
    // Neither update() nor onTipsClosed() acts in this phase, so nothing follows until a new start
    // sets LOAD.
    ePhase = NO_OPERATION;
    if (std::exchange(showsIcon, false)) ZT_IconConnect::hide();
    if (sequence) sequence->isReleased = true;
    sequence.clear();
}

void onTipsClosed() {
    if (ePhase != NO_OPERATION && !ZT_WindowMng::isDrawWindow()) drawTips();
}
}  // namespace

void init() {
    ePhase = WAIT;
    showsIcon = false;
    sequence.clear();
    dicNaviScene_Master.clear();
    listTips.clear();
}

void update() {
    if (ePhase != LOAD || ZT_ApiAssetMng::isConnect()) return;
    // Left before anything is shown, so that a load begun from there would not have its LOAD
    // overwritten. The wait above is for whatever ZT_ApiAssetMng is loading, not just for the
    // paths asked for here.
    ePhase = WAIT;
    if (std::exchange(showsIcon, false)) ZT_IconConnect::hide();
    if (eMode == TIPS)
        ZT_TipsMng::addLoadTipsWindow(*cMTipsCurrent, {&listener, onTipsClosed});
    else
        showStep();
}

void setup(const Ref<ListOf<M_TUTORIAL_NAVI_LIST>>& listNavi, const Ref<ListOf<M_TIPS_LIST>>& listTips) {
    setupTutoList(listNavi, true);
    setupTipsList(listTips, true);
}

void setupTutoList(const Ref<ListOf<M_TUTORIAL_NAVI_LIST>>& listNavi, bool bForse) {
    if (!listNavi || (!bForse && !dicNaviScene_Master.empty())) return;
    dicNaviScene_Master.clear();
    for (auto& row : listNavi) {
        const Text trigger = row->TRIGGER_TYPE.empty() ? Text(DIC_KEY_ENPTY) : row->TRIGGER_TYPE;
        Step& step = dicNaviScene_Master[row->TUTORIAL_SCENE][trigger][toText(row->NAVI_ORDER)];
        // The order of the table decides: of rows numbered 1, 2 and 1 the first becomes step 1 and
        // the third a notice of it.
        if (step.row)
            step.notices.push_back(row);
        else
            step.row = row;
    }
}

void setupTipsList(const Ref<ListOf<M_TIPS_LIST>>& listNew, bool bForse) {
    if (!listNew || (!bForse && !listTips.empty())) return;
    const int area = getNowArea();
    listTips.clear();
    // The area is an upper bound: when the player is in area 3, tips of areas up to 3 stay. The
    // rates of those kept are what drawTips() draws with.
    for (auto& tip : listNew)
        if (tip->RATE >= 1 && tip->AREA_ID <= area && ZT_Master::isInTime(tip->START_DATE, tip->END_DATE))
            listTips.push_back(tip);
}

bool drawNavigation(std::string_view sScene, std::string_view sTrigger, bool bForcedDraw) {
    const Steps* steps = findSteps(sScene, sTrigger);
    // Step 1 alone decides whether the sequence counts as seen. The rows are then gathered up to
    // the first gap: of the numbers 1, 2 and 4 just 1 and 2 are shown.
    if (isBusy() || isLoading() || !steps || isNavigation_seen(sScene, sTrigger, bForcedDraw)) return false;
    // They are numbered from 1 on, in whatever order the table has them.
    std::vector<Row> rows;
    while (const Step* step = steps->find(toText(int(rows.size()) + 1))) rows.push_back(step->row);
    if (rows.empty()) return false;
    start(std::move(rows));
    return true;
}

bool isNavigation_seen(std::string_view sScene, std::string_view sTrigger, bool bForcedDraw) {
    const Steps* steps = findSteps(sScene, sTrigger);
    const Step* first = steps ? steps->find("1") : nullptr;
    return !first || (!bForcedDraw && isSeen(*first->row));
}

bool drawInfomation(std::string_view sScene, bool bForcedDraw) { return drawInfomation(sScene, "", "1", bForcedDraw); }

bool drawInfomation(std::string_view sScene, std::string_view sTrigger, std::string_view sOrder, bool bForcedDraw) {
    const Steps* steps = findSteps(sScene, sTrigger);
    const Step* step = steps ? steps->find(sOrder) : nullptr;
    if (isBusy() || !step || !data().dicU_Tutorial) return false;
    // Notices go by the server's time, so the clock of the device does not matter.
    const int64_t now = ZT_Master::convertDateTime(ZT_Clock::getServerTime().text());
    std::vector<Row> due;
    for (auto& row : step->notices) {
        Ref<U_TUTORIAL> seen = data().dicU_Tutorial->get(toText(row->TUTORIAL_ID));
        // Here the notice's own record decides; unlike in isSeen(), a shared NAVI_ID does not hide
        // it.
        if (!bForcedDraw && seen && seen->ENABLE != 0) continue;
        // Unlike elsewhere a missing end has passed.
        const int64_t start = ZT_Master::convertDateTime(row->DISPLAY_START_DATE), end = ZT_Master::convertDateTime(row->DISPLAY_END_DATE);
        if (start <= now && now < end) due.push_back(row);
    }
    if (due.empty()) return false;
    start(std::move(due));
    // Drawn once even if an earlier notice has already asked for the icon, since update() and
    // release() hide it once.
    if (!std::exchange(showsIcon, true)) ZT_IconConnect::draw();
    return true;
}

bool drawTips() {
    if (isLoading() || listTips.empty() || data().dicM_AssetBundleList2->empty()) return false;
    std::vector<int> rates;
    for (auto& tip : listTips) rates.push_back(tip->RATE);
    // The rates stand in the order of listTips, so the number drawn is an index into it.
    cMTipsCurrent = listTips[ZT_Master::getWinningNumber(rates)];
    ePhase = LOAD;
    eMode = TIPS;
    load(cMTipsCurrent->ASSET_PATH);
    return true;
}

bool isLoading() { return ePhase == LOAD; }
bool isDraw() { return bool(sequence); }

void releaseLoading() {
    // A tip that is loading goes on. Steps dropped here have no record yet, as that is written on
    // closing, so they can start again later.
    if (ePhase == LOAD && eMode == NAVIGATION) release();
}

void releaseForced() {
    // Has to come before the windows close: their callbacks would otherwise open the next step or
    // draw another tip.
    release();
    ZT_TipsMng::releaseAll();
    ZT_WindowMng::closeWindow(0);
}
}  // namespace ZT_Navigation
