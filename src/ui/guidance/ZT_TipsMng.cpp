/*
 * Holds the pop-ups in a list and shows the front one. The add functions build an object from a
 * template, fill it and hand it to add, which brings it in if it stands alone. From there update
 * drives eState by what the front's ZT_DrawStyle reports: ACT_IN until it plays, DRAW while it is
 * read, ACT_OUT until it is hidden. endFront then reports the closing, destroys the object and
 * brings in the next. init has to come first, since no pop-up can be made without goTipsRoot.
 */
#include "ui/guidance/ZT_TipsMng.h"

#include "core/AssetBundleMng.h"
#include "core/ResourceMng.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "data/records/System.h"
#include "engine/app/Sight.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/object/Frame.h"
#include "engine/object/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "ui/guidance/ZT_ShakeObject.h"
#include "ui/guidance/ZT_TextEffect.h"
#include "ui/windows/ZT_IconConnect.h"
#include "ui/windows/ZT_WindowMng.h"

namespace ZT_TipsMng {
namespace {
using ZT_Def::E_NAVI_TYPE;

enum E_STATE { WAIT, DRAW, ACT_IN, ACT_OUT };

struct Tips {
    Ref<Object> goTips;
    Ref<Object> goMessage = {};  // if it has one
    OnCloseTips onClose = {};
    bool bHideMoment = false;
    bool bNext = false;
    int nNaviType = 0;
    Rect rectNavi = {};  // the lit part of the screen: its middle, measured from the canvas's, and its size
    float fVain = 0;     // seconds for which nothing could be pressed there

    bool hasHole() const { return nNaviType == E_NAVI_TYPE::TIPS_NAVI || nNaviType == E_NAVI_TYPE::TIPS_NAVI_RESIZE; }
    // Relies on make, which sees to it that a pop-up has a ZT_DrawStyle before it is queued.
    ZT_DrawStyle& style() const { return *goTips->get<ZT_DrawStyle>(); }
};

constexpr char KEY_MESSAGE_ARROW[] = "MessageArrow";
constexpr vec3 arrowBelow{0, -120, 0};
constexpr float widestPicture = 450;

E_STATE eState = WAIT;
Ref<Object> goTipsRoot, goFilter, goTutorialFilter, goMessArrow;
std::vector<Tips> listTips;  // the one in front first
vec2 canvasLit;              // the size of the screen that its light was placed on
Tracked listener;

// Empty without the root or the template; the callers then return before anything is queued, so a
// filled list means that goTipsRoot is there.
Ref<Object> make(const Text& sName, const Text& sPath) {
    Ref<Object> made = goTipsRoot ? instantiate(sPath + sName, goTipsRoot) : nullptr;
    if (!made) return {};
    made->getOrAdd<ZT_DrawStyle>();
    return made;
}

/// Hangs below a pop-up to say that a tap moves on.
void drawArrow(const Ref<Object>& goTips) {
    if (!goMessArrow) return;
    // Without a pop-up the arrow goes back to the root, hidden, where drawNavi can place it in the
    // root's own measure.
    goMessArrow->setParent(goTips ? goTips.get() : goTipsRoot.get());
    goMessArrow->setPosition(arrowBelow);
    goMessArrow->setScale(1);
    goMessArrow->setActive(bool(goTips));
}

/// The hole in the dark, as shares of the canvas, and the height of its middle.
struct Hole {
    vec2 least, most;
    float middle;
};

/// What is placed by type 5 keeps its distance from the edge of the layout, not from the middle.
Hole holeOf(const Tips& tips) {
    const vec2 canvas = goTipsRoot->parent()->size(), size{tips.rectNavi.width, tips.rectNavi.height};
    vec2 middle{tips.rectNavi.x, tips.rectNavi.y};
    if (tips.nNaviType == E_NAVI_TYPE::TIPS_NAVI_RESIZE) {
        Ref<Object> layout = Object::find("UI_Canvas/Layout");
        float moved = layout ? layout->sizeDelta().y / 2 : 0;  // below 0 where the layout leaves out a part of the screen
        // On a canvas taller in shape than the layout was drawn for, half of the extra height is
        // added: 200 more moves the place by 100.
        if (canvas.y / canvas.x > ZT_Def::SCREEN_SIZE_ASPECT) moved += (canvas.y - ZT_Def::SCREEN_SIZE_HEIGHT) / 2;
        // Away from the middle if moved is above 0, towards it if below. With a layout sizeDelta
        // of -80, moved is -40, so 300 becomes 260 and -300 becomes -260.
        middle.y += middle.y >= 0 ? moved : -moved;
    }
    auto cut = [](vec2 shares) { return glm::floor(shares * 100000.f) / 100000.f; };
    // From a distance to the middle to a share of the canvas. On 1000 x 2000, a middle of (100,
    // -200) and a size of (200, 100) give least (0.5, 0.375) and most (0.7, 0.425).
    const vec2 least = cut(0.5f + middle / canvas - size / canvas / 2.f);
    return {least, cut(least + size / canvas), middle.y};
}

/// Leaves only one part of the screen bright, which the arrow points at.
void drawNavi(const Tips& tips) {
    // Noted for update, which draws the light again as soon as the root has another size.
    canvasLit = goTipsRoot->size();
    goTutorialFilter->setActive(tips.hasHole());
    // The button that calls onTap sits on goFilter, so a lit pop-up that no tap moves on has to do
    // without it.
    goFilter->setActive(!tips.hasHole() || tips.bNext);
    if (!tips.hasHole()) return;

    const Hole hole = holeOf(tips);
    auto place = [](const char* panel, vec2 least, vec2 most) { goTutorialFilter->child(panel)->setAnchors(least, most); };
    // The four panels go round the hole like a pinwheel: "ur" left of it, "ul" above, "dr" below,
    // "dl" right. Each reaches past one corner, so they meet without a gap or an overlap.
    place("ur", {0, hole.least.y}, {hole.least.x, 1});
    place("ul", {hole.least.x, hole.most.y}, {1, 1});
    place("dr", {0, 0}, {hole.most.x, hole.least.y});
    place("dl", {hole.most.x, 0}, {1, hole.most.y});
    place("Frame", hole.least, hole.most);
    if (tips.bNext || !goMessArrow) return;
    // At the upper edge of the hole: a middle of 300 and a height of 100 give 350. It takes
    // hole.middle, since holeOf may have moved it away from rectNavi.y.
    goMessArrow->setPosition({tips.rectNavi.x, hole.middle + tips.rectNavi.height / 2, 0});
    goMessArrow->setActive(true);
}

// drawArrow comes before drawNavi, because it hides the arrow that drawNavi may show again at the
// hole. The message stays hidden until showMessage. Even a pop-up drawn at once passes through
// ACT_IN, and the next update finds out whether it plays.
void bringIn(const Tips& tips, bool atOnce, bool withSound) {
    goTipsRoot->setActive(true);
    drawArrow(tips.bNext ? tips.goTips : nullptr);
    drawNavi(tips);
    if (withSound) ZT_Sound::loadPlaySE(ZT_Def::SE_CLICK_TIPS, "");
    if (tips.goMessage) tips.goMessage->setActive(false);
    if (atOnce)
        tips.style().draw();
    else
        tips.style().startActIn();
    eState = ACT_IN;
}

// A pop-up that no tap moves on comes at once and silently if it is alone. Behind others it just
// waits, and endFront decides how it comes. CHANGE merely sets the front one leaving.
void add(Tips tips, E_ADD_TYPE eAddType) {
    const bool atOnce = !tips.bNext;
    tips.goTips->setActive(false);
    listTips.push_back(std::move(tips));
    if (listTips.size() == 1)
        bringIn(listTips.front(), atOnce, !atOnce);
    else if (eAddType == CHANGE)
        closeTips();
}

void endFront() {
    // A copy, because onClose may add pop-ups, and a growing vector would leave a reference to its
    // front dangling. The closed one is still in the list meanwhile, so add does not bring in a
    // new one too early.
    const Tips closed = listTips.front();
    closed.onClose();  // may add pop-ups
    // Takes the arrow off the pop-up first, or it would be destroyed together with it.
    drawArrow({});
    closed.goTips->destroy();
    listTips.erase(listTips.begin());
    eState = WAIT;
    if (listTips.empty())
        goTipsRoot->setActive(false);
    else
        bringIn(listTips.front(), closed.bHideMoment, true);
}

// Only now, with the pop-up in its place, do the letters begin and does the shaking start.
void showMessage(const Tips& tips) {
    if (tips.goMessage) tips.goMessage->setActive(true);
    if (auto* shaking = tips.goTips->peek<ZT_ShakeObject>()) shaking->shake();
    eState = DRAW;
}

/// A light on a place where nothing can be pressed would lock the player in. After 2 seconds it is a sentence like any other.
void endVainLight(Tips& tips) {
    if (tips.bNext || !tips.hasHole()) return;
    // Counts half seconds. From 0.49 to 0.51 the count goes from 0 to 1 and a look is due; from
    // 0.51 to 0.53 it stays 1 and the function returns. The fourth look in a row that finds
    // nothing ends the light.
    const int nLooks = int(tips.fVain * 2);
    tips.fVain += Time::delta();
    // Time spent on work or under the connection icon does not count; the two seconds begin again
    // after it.
    if (Frame::workUnderWay() || ZT_IconConnect::isDraw()) tips.fVain = 0;
    if (int(tips.fVain * 2) <= nLooks) return;  // it looks at all that is shown, so twice a second will do
    if (!Sight::pressable().empty()) tips.fVain = 0;
    if (tips.fVain < 2) return;
    // bNext lets onTap close it, and the type without a hole makes drawNavi remove the light and
    // switch goFilter on to take the tap.
    tips.bNext = true;
    tips.nNaviType = int(E_NAVI_TYPE::TIPS_CHARA_PLAY);
    drawArrow(tips.goTips);
    drawNavi(tips);
}

// Null when no letters are left to come: update then asks for no rebuild, and a tap closes instead
// of skipping.
ZT_TextEffect* runningEffect(const Tips& tips) {
    ZT_TextEffect* effect = tips.goMessage ? tips.goMessage->peek<ZT_TextEffect>() : nullptr;
    return effect && effect->running() && !effect->isEnd() ? effect : nullptr;
}

// While letters still come, the first tap shows the whole text and a later one closes. Taps during
// the entrance and the exit are dropped, since eState is not DRAW then.
void onTap() {
    if (listTips.empty() || !listTips.front().bNext || eState != DRAW) return;
    if (ZT_TextEffect* effect = runningEffect(listTips.front()))
        effect->skip();
    else
        closeTips();
}

/// False, and nothing to be seen, without such a picture.
bool showPicture(Object& object, const Ref<Bundle>& bundle, const Text& name) {
    Ref<Sprite> sprite = bundle && !name.empty() ? bundle->load<Sprite>(name) : nullptr;
    object.get<Image>()->setSprite(sprite);
    object.setActive(bool(sprite));
    return bool(sprite);
}

// --- tips ---

/// Stands below what is above it, and adds its own height.
void stack(Object& object, float& height, float ownHeight) {
    // Positions count downwards from the top, hence the minus. With a height of 100 and an own
    // height of 60 the object goes to -125, and height becomes 185.
    object.setAnchoredPosition({object.anchoredPosition().x, -(height + 25)});
    height += 25 + ownHeight;
}

// --- the guidance ---

void placeNavigation(Object& goTips, int nPosition) {
    // Positions 4 to 6 keep the height that the template has.
    if (nPosition >= -1 && nPosition <= 3) goTips.setPosition({0, 300, 0});
    if (nPosition >= 7 && nPosition <= 9) goTips.setPosition({0, -300, 0});

    // The speaker stands left, nowhere or right.
    const int column = (nPosition - 1) % 3;
    // Positions -1 and 0 end here with -2 and -1, as a remainder keeps its sign in C++, so their
    // template columns stay. Position 7 gives column 0 and side -1: the speaker at -238, the
    // message at 73 to make room.
    if (column < 0) return;
    const float side = float(column - 1);
    Ref<Object> speaker = goTips.child("Layout/Image"), message = goTips.child("Layout/Message");
    speaker->setActive(side != 0);
    speaker->setAnchoredPosition({side * 238, 0});
    message->setAnchoredPosition({side * -73, 0});
    message->setSizeDelta({-178, 0});
}

// Ids 1, 2 and 3 become the shake types 2, 1 and 0; any other id adds nothing. The position is
// read here, so the pop-up must have been placed before.
void addShaking(Object& goTips, int nEffectId) {
    if (nEffectId < 1 || nEffectId > 3) return;
    Ref<ZT_ShakeObject> shaking = goTips.add<ZT_ShakeObject>();
    shaking->setPos_origin(goTips.position());
    shaking->setup(0.3f, 30, ZT_ShakeObject::E_SHAKE_TYPE(3 - nEffectId));
}
}  // namespace

void init() {
    eState = WAIT;
    listTips.clear();
    goTipsRoot = Object::find("Common_Canvas/Tips");
    if (!goTipsRoot) return;
    goFilter = goTipsRoot->child("TipsFilter");
    goTutorialFilter = goTipsRoot->child("TutorialFilter");
    Ref<Button> button = goFilter->get<Button>();
    // If init runs again on the same button, one tap would otherwise call onTap twice.
    button->onClick.removeAll();
    button->onClick.add({&listener, onTap});
    Ref<Template> arrow = ResourceMng::getInstance()->load(KEY_MESSAGE_ARROW, "Graphics/Common/Prefab/Tutorial_Message_Arrow");
    goMessArrow = arrow ? arrow->instantiate(goTipsRoot) : nullptr;
    drawArrow({});
    goTipsRoot->setActive(false);
}

void update() {
    if (listTips.empty()) return;
    Tips& front = listTips.front();
    if (eState != WAIT && canvasLit != goTipsRoot->size()) drawNavi(front);
    const ZT_DrawStyle& style = front.style();
    switch (eState) {
        case WAIT: return;
        case ACT_IN:
            if (style.getState() == ZT_DrawStyle::PLAY) showMessage(front);
            return;
        case DRAW:
            // One rebuild per update sets the pace: at two rebuilds a letter, 40 letters take
            // about 80 updates.
            if (runningEffect(front)) front.goMessage->get<Label>()->rebuild();  // the next letter
            endVainLight(front);
            return;
        case ACT_OUT:
            front.style().startActOut();  // one that was told to go while it came in
            // endFront erases the entry that front and style refer to, so nothing may use them
            // after it.
            if (style.isHidden()) endFront();
    }
}

void addLoadTipsWindow(const M_TIPS_LIST& row, OnCloseTips onClose) {
    Ref<Object> window = make("Tips_Window", ZT_WindowMng::COMMON_PREFAB_PATH);
    if (!window) return;
    window->get<ZT_DrawStyle>()->setBasePos({0, 80, 0});
    Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(row.ASSET_PATH);
    Ref<Object> title = window->child("Name"), picture = window->child("Image"), message = window->child("Message");

    // Grows from the top down, so the order of the parts matters. A title 40 high gives 75; a
    // picture 200 high goes to -100 and makes it 300; a text 60 high goes to -325 and makes it
    // 385; the window gets 420.
    float height = 10;
    title->get<Label>()->setText(row.TITLE);
    if (!row.TITLE.empty()) height = title->get<Label>()->preferredHeight() + 35;
    Ref<Object> icon = window->child("Icon");
    if (showPicture(*icon, bundle, row.ICON_NAME)) icon->get<Image>()->setNativeSize();
    if (showPicture(*picture, bundle, row.IMAGE_NAME)) {
        picture->get<Image>()->setNativeSize();
        const vec2 size = picture->size();
        // Only shrinks: a picture 900 wide is halved, in height too, and one of 300 stays as it
        // is.
        const float scale = size.x > widestPicture ? widestPicture / size.x : 1;
        picture->setScale({scale, scale, 1});
        stack(*picture, height, scale * size.y);
    }
    message->get<Label>()->setText(row.TEXT);
    if (!row.TEXT.empty()) stack(*message, height, message->get<Label>()->preferredHeight());
    // Without a frame of that name the template's own picture stays.
    Ref<Sprite> frame = bundle ? bundle->load<Sprite>(row.FRAME_NAME) : nullptr;
    if (frame) window->get<Image>()->setSprite(frame);
    window->setSize({window->size().x, height + 35});

    add({.goTips = window, .goMessage = message, .onClose = std::move(onClose), .bHideMoment = true}, NEXT);
    // Alone, it was already brought in by add. Otherwise the front one is hidden without its exit,
    // and update goes on to the next through endFront.
    if (listTips.size() == 1) return;
    listTips.front().style().hide();  // nobody reads on while data loads
    eState = ACT_OUT;
}

void addLoadNavigationPrefab(const Text& sName, const M_TUTORIAL_NAVI_LIST& row, E_ADD_TYPE eAddType, bool bMoment, bool bNext,
                             OnCloseTips onClose) {
    Ref<Object> popUp = make("Tips_Navigation", ZT_WindowMng::COMMON_PREFAB_PATH);
    if (!popUp) return;
    popUp->setName(sName);
    showPicture(*popUp->child("Layout/Image/Icon"), AssetBundleMng::getAssetBundle(lower(row.ASSET_PATH)), row.ASSET_NAME);
    popUp->child("Layout/Image/Name")->get<Label>()->setText(row.NAVI_NAME_PLATE);
    Ref<Object> message = popUp->child("Layout/Message");
    message->get<Label>()->setText(row.NAVI_MESSAGE);
    // With the type TIPS the text is there at once, and the first tap closes the pop-up.
    message->get<ZT_TextEffect>()->setEnabled(row.NAVI_TYPE != E_NAVI_TYPE::TIPS);
    // Has to precede setBasePos and addShaking, which both take over the position set here.
    placeNavigation(*popUp, row.VIEW_POSITION);
    popUp->get<ZT_DrawStyle>()->setBasePos(popUp->position());
    addShaking(*popUp, row.EFFECT_ID);
    add({.goTips = popUp,
         .goMessage = message,
         .onClose = std::move(onClose),
         .bHideMoment = bMoment,
         .bNext = bNext,
         .nNaviType = row.NAVI_TYPE,
         .rectNavi = {row.NAVI_POS_X, row.NAVI_POS_Y, row.NAVI_SIZE_W, row.NAVI_SIZE_H}},
        eAddType);
}

void addLoadPrefab(const Text& sName, const Text& sPath, E_ADD_TYPE eAddType) {
    Ref<Object> popUp = make(sName, sPath);
    if (!popUp) return;
    // Sized like the canvas above the root. It has no message, so the first tap closes it.
    popUp->setSize(goTipsRoot->parent()->size());
    add({.goTips = popUp, .bNext = true}, eAddType);
}

// Only starts the exit. The pop-up stays in the list, and isDraw stays true, until update finds it
// hidden; onClose is called then as well.
void closeTips() {
    if (listTips.empty()) return;
    if (listTips.front().bHideMoment)
        listTips.front().style().hide();
    else
        listTips.front().style().startActOut();
    eState = ACT_OUT;
}

void releaseAll() {
    // Taken from the back, so the front one remains and leaves in the usual way, with its onClose.
    while (listTips.size() > 1) {
        listTips.back().goTips->destroy();
        listTips.pop_back();
    }
    closeTips();
}

bool isDraw() { return !listTips.empty(); }
ZT_DrawStyle::E_ACT_STATE getState() { return isDraw() ? listTips.front().style().getState() : ZT_DrawStyle::WAIT; }
ZT_DrawStyle::E_ACT_TYPE getActType() { return isDraw() ? listTips.front().style().getActType() : ZT_DrawStyle::OUT; }
}  // namespace ZT_TipsMng
