/*
 * Stages what happens around the rows: the mascot's hints, the character who stands on the next
 * quest, the boss's entrance and the talks. Its routines wait on loading, timers and talks, so
 * many of them test again afterwards whether the page is being left or an object still exists. A
 * talk runs through playTalk, and its callers switch the page's buttons off before it and on again
 * after it with SetFilter. OnClickEXStage is the way a tap on an area's last quest takes in place
 * of window and departure.
 */
#include <algorithm>

#include "avatar/model/AvatarModel.h"
#include "battle/ZT_BattleMaster.h"
#include "cards/CardScreens.h"
#include "core/AssetBundleMng.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/System.h"
#include "engine/base/Random.h"
#include "engine/draw/Painted.h"
#include "engine/object/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"
#include "quest/map/MusicDetailDialog.h"
#include "quest/requests/ClearRequests.h"
#include "quest/requests/QuestRequests.h"
#include "quest/select/QuestStageSelect.h"
#include "story/ZT_TalvekMng.h"
#include "ui/windows/ZT_WindowMng.h"

namespace {
constexpr float fTalkWaitTime = 1, hintFadeTime = 0.2f;

constexpr int layerOverPages = 9, layerOfMap = 12;

void putInLayer(Object& figure, bool isInMap) {
    // The object layer decides which camera sees a part, and the painter's layer name decides its
    // order in drawing. Both are changed together for the figure's parts.
    ZT_Master::setMaterial_Shader(&figure, isInMap ? layerOfMap : layerOverPages, [isInMap](Object& part) {
        if (Painted* renderer = part.peek<Painted>()) renderer->setLayerName(isInMap ? "Quest" : "FG");
    });
}

// Takes the row's place without its depth, so the figure always stands at z 0.
vec3 placeOn(const Object& row) { return vec3(vec2(row.worldPosition()), 0); }
}  // namespace

// --- the mascot ---

void QuestStageSelect::sayHint() {
    std::vector<Text> hints;
    for (auto& row : ZT_LocalData::loadData<L_STAGE_MAP_RUROVO_TEXT>({{"AREA_ID", UserSelectQuestInfo::SelectAreaId}}))
        if (std::ranges::count(hints, row->STAGE_MAP_RUROVO_TEXT) == 0) hints.push_back(row->STAGE_MAP_RUROVO_TEXT);
    // The texts were gathered without repeats, so one that is stored twice is no likelier than the
    // others. An area without hints leaves the bubble's text as it was.
    if (!hints.empty()) CardScreens::setText(rurovoTextAreaObj, "Text", hints[Random::range(0, int(hints.size()))]);
}

void QuestStageSelect::SetRurovoText() {
    isHintShown = !isHintShown;
    if (isHintShown) sayHint();
    // A fade-out that is still waiting would otherwise reach its last line and switch off the
    // bubble that has just been called back.
    hintFade.stop();
    hintFade = SetRurovoTextAreaColor(isHintShown);
}

Routine QuestStageSelect::SetRurovoTextAreaColor(bool isActive) {
    rurovoTextAreaObj->setActive(true);
    // Starts from the present alpha, so a tap in the middle of a fade turns it round without a
    // jump, for instance from 0.6 back to 1.
    Tween::value(this, rurovoTextAreaObj->get<OpacityGroup>()->alpha(), float(isActive), bind(this, &QuestStageSelect::SetValue), {.time = hintFadeTime});
    co_await seconds(hintFadeTime);
    // After fading out the bubble is switched off altogether, which is why the routine first
    // switches it on.
    rurovoTextAreaObj->setActive(isActive);
}

void QuestStageSelect::SetValue(float alpha) { rurovoTextAreaObj->get<OpacityGroup>()->setAlpha(alpha); }

// --- the player's character ---

Ref<Object> QuestStageSelect::nextRow() const { return stageRow(std::min(progress.NextQuest, StageLists::extraStage)); }

Routine QuestStageSelect::SetAvatarPosition() {
    // nextRow never goes beyond the extra stage, so once the next quest's number is higher she
    // stays on that last row.
    const Ref<Object> row = nextRow();
    const Ref<L_USER_AVATAR> dress = ZT_LocalData::loadFirst<L_USER_AVATAR>({{"IS_ACTIVE", 1}});
    if (!row || !dress || isLeaving()) co_return;
    // An earlier figure lies outside of the page and would otherwise remain beside the new one.
    DestroyObject();
    userAvatar = AvatarModel::create(AvatarModel::versionOf(*dress), dress->CHARACTER_ID, Object::findEvenHidden("3DWorld_Costume"));
    if (!userAvatar) co_return;
    const Ref<Object> figure = &userAvatar->object();
    figure->setName("QuestUserAvatar");
    figure->setScale(0.25f);
    if (isMoveMode) {
        figure->setParent(Object::findEvenHidden("Quest_Canvas"), true);
        borrowMapLayer(true);
    }
    // She starts one unit above the row, and SetAvatarPositionBase, which is not awaited, lets her
    // sink onto it while her clothes are still loading.
    figure->setWorldPosition(placeOn(*row) + vec3(0, 1, 0));
    SetAvatarPositionBase();
    putInLayer(*figure, isMoveMode);
    userAvatar->setup(*dress);
    // Also ends when the figure is destroyed during loading; the test in the next line then skips
    // the rest.
    co_await until([this] { return !userAvatar || userAvatar->isLoadComplete(); });
    // Needed a second time, because parts that arrived during loading were not there for the first
    // call.
    if (figure) putInLayer(*figure, isMoveMode);  // with what she wears
}

/// The map's camera draws behind all pages, from wherever it was left. So theirs takes its layer, and the island goes behind that.
void QuestStageSelect::borrowMapLayer(bool borrows) {
    // Borrowing leaves the map's camera with no layer to draw; giving back restores the one of the
    // map.
    Object::find("Quest_Camera")->get<Camera>()->setLayers(borrows ? std::vector<int>() : std::vector{layerOfMap});
    const Ref<Object> island = child("NormalView");
    // The canvas is added once and stays, so a later call has nothing more to do here.
    if (island->peek<Canvas>()) return;
    const Ref<Canvas> canvas = island->add<Canvas>();
    canvas->setOverridesOrder(true);
    canvas->setLayerName("Default");
}

Routine QuestStageSelect::SetAvatarPositionBase() {
    const Ref<Object> row = nextRow();
    if (!row || !userAvatar) co_return;
    Tween::moveWorld(&userAvatar->object(), placeOn(*row), {.time = 0.4f});
    // A little longer than the movement of 0.4 seconds, so whoever awaits this finds her standing
    // still.
    co_await seconds(0.5f);
}

Routine QuestStageSelect::SetAvatarPositionClick() {
    const Ref<Object> row = stageRow(UserSelectQuestInfo::SelectQuestId);
    if (!row || !userAvatar) co_return;
    Tween::moveWorld(&userAvatar->object(), placeOn(*row), {});
    co_await seconds(0.05f);
    showAvatar(false);
}

void QuestStageSelect::showAvatar(bool isShown) {
    if (userAvatar) userAvatar->setActive(isShown);
}

Routine QuestStageSelect::SetAvatarActive() {
    co_await seconds(0.2f);
    // Within the 0.2 seconds a new tap may have begun or the page may have been left. She then
    // stays hidden.
    if (!isTap && !isLeaving()) showAvatar(true);
}

// --- the boss ---

Routine QuestStageSelect::AnimationBossApear() {
    const int nAreaId = UserSelectQuestInfo::SelectAreaId;
    // The flag is taken back to 0 even if the area is not completed, so one request leads to one
    // attempt at most.
    const bool isBossAppear = std::exchange(ZT_GameMaster::getInstance().nBossAnimationFlag, 0) == 1 && progress.hasCompleted;
    if (!isBossAppear) co_return;
    const auto shown = ZT_LocalData::loadOrEmpty<L_BOSS_ANIMATION>();
    // A stored record for the area means that its boss has been shown before.
    if (shown->find(&L_BOSS_ANIMATION::AREA_ID, nAreaId)) co_return;
    L_BOSS_ANIMATION& row = *shown->emplace_back(make<L_BOSS_ANIMATION>());
    row.AREA_ID = nAreaId;
    row.EFFECT_FLAG = 1;
    // Saved before the wait that follows, so the entrance counts as shown even if the player
    // leaves before it begins.
    ZT_LocalData::saveData(shown);

    // Not beneath the cover of the scene. Its start-up dialogs wait for this page, so they come afterwards.
    co_await until([] { return ZT_Loading::getFadeType() == ZT_Loading::IN && !ZT_Loading::isFade(); });
    const Ref<Object> cutIn = isLeaving() ? nullptr : AssetBundleMng::instantiate("stageeffect", "Cutin_BossAppearStart", Object::find("UI_Canvas"));
    if (!cutIn) co_return;
    cutIn->setName("Cutin_BossAppearStart");
    cutIn->destroy(2);
    // The template holds its bosses by area, so area 3 switches on "Boss_3".
    if (const Ref<Object> boss = CardScreens::part(*cutIn, format("Boss_{0}", nAreaId))) boss->setActive(true);
    ZT_Sound::loadPlaySE("SE_Boss_Appear");
    isBackButton = true;
    co_await seconds(1);
    isBackButton = false;
}

// --- talks ---

void QuestStageSelect::SetFilter(bool isActive) {
    for (const char* name : {"Menu/EventButton", "Menu/WorldButton"}) CardScreens::enable(child(name), isActive);
    enableFooter(isActive);
}

/// False if it could not be played or recorded.
RoutineOf<bool> QuestStageSelect::playTalk(int nTalkId) {
    // Shared by the callback and this routine, so it stays valid for whichever of them lives
    // longer. While it is empty the talk is still running, which true or false alone could not
    // express.
    const auto outcome = std::make_shared<std::optional<bool>>();
    showAvatar(false);
    ZT_TalvekMng::drawTalvek(nTalkId, bind(this, [outcome](bool isWatched) { *outcome = isWatched; }), true);
    const RoutineWait end = until([outcome] { return outcome->has_value(); });
    co_await end;
    co_return **outcome;
}

Routine QuestStageSelect::ViewTalk() {
    const auto talks = ZT_LocalData::loadOrEmpty<L_STAGE_TALK>();
    const Ref<L_STAGE_TALK> talk = talks->find(&L_STAGE_TALK::AREA_ID, UserSelectQuestInfo::SelectAreaId);
    // A TALK_ID of 0 stands for a talk that is done. It is set below only after the talk was
    // played successfully, so one that failed comes again on a later visit.
    if (!talk || talk->TALK_ID == 0 || isLeaving()) co_return;
    SetFilter(false);
    co_await seconds(fTalkWaitTime);
    if (isLeaving()) co_return;
    if (co_await playTalk(talk->TALK_ID)) {
        talk->TALK_ID = 0;
        // `talk` is an entry of `talks`, so saving the list keeps the change.
        ZT_LocalData::saveData(talks);
    }
    SetFilter(true);
    showAvatar(true);
}

RoutineWait QuestStageSelect::prepareQuestEX() {
    using namespace UserSelectQuestInfo;
    return ZT_ApiMng::answer<PrepareQuestAPI>(this, SelectAreaId, SelectStageId, SelectQuestId, SelectQuestSubId, deckId, 0, TIMEZONE, 0);
}

/// The last quest of an area has no board: it is cleared by listening.
Routine QuestStageSelect::OnClickEXStage() {
    using namespace UserSelectQuestInfo;
    constexpr int opensArea = 1;  // of a talk's KEY_TYPE
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    SetFilter(false);
    showAvatar(false);
    co_await prepareQuestEX();
    ZT_BattleMaster::removeQuestLocalData();
    // Read after the request has been answered, not before.
    const int nTalkId = master.nQuestTalkId;
    // Without a talk the way leads straight to the map. With one, it does so only if the talk was
    // played and its KEY_TYPE is 1; after a failed talk or another type the player stays on this
    // page.
    bool leadsToMap = nTalkId == 0;
    if (!leadsToMap && co_await playTalk(nTalkId)) {
        // The quest is cleared only after its talk has been played. If playTalk returns false,
        // this request is not sent.
        co_await ZT_ApiMng::answer<ClearUserQuestAPI>(this, SelectAreaId, SelectStageId, SelectQuestId, SelectQuestSubId, SelectQuestMapId);
        ZT_BattleMaster::removeQuestLocalData();
        const Ref<M_TALK> talk = ZT_LocalData::loadFirst<M_TALK>({{"TALK_ID", nTalkId}});
        leadsToMap = talk && talk->KEY_TYPE == opensArea;
        // Builds rows and progress anew, since the quest has just been cleared and the page may
        // stay open.
        createStageData();
    }
    SetFilter(true);
    if (!leadsToMap) co_return void(giveControlBack());
    // Set before the page changes, so that the map finds it on arrival.
    master.bAreaMapAnimationFlag = true;
    home().changePage(Home::QUEST_AREA_SELECT);
}

void QuestStageSelect::OnMemoryButtonClick() {
    if (!isFree()) return;
    home().playSe_Button(true);
    CloseOpenQuestDialog();
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_TalkMenu", "Graphics/Talvek/Prefab/", {});
    // Called right after opening: it hides the character while the window is there and frees the
    // page once it is gone.
    giveControlBack();
}

void QuestStageSelect::SetMusicDetail() {
    // An area without music has no details to open, so the tap does nothing.
    if (!isFree() || !music) return;
    CloseOpenQuestDialog();
    showAvatar(false);
    MusicDetailDialog::open(*music, bind(this, &QuestStageSelect::onWindowClick));
    giveControlBack();
}
