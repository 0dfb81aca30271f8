#include "ui/windows/ZT_WindowMng.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "core/AssetBundleMng.h"
#include "core/ResourceMng.h"
#include "core/ZT_CommonText.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/input/Pointer.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_DrawStyle.h"
#include "ui/windows/ZT_WinBase.h"

namespace ZT_WindowMng {
namespace {
E_ADD_MODE eAddMode = WAIT;  // what happens once the front window has gone
int nCurrentWindow = 0;      // in front
int nNextWindow = 0;         // comes in next: the window just added, or the one that a walk back leads to
int nPrevWindow = 0;         // the next one to close on a walk back
Dict<int, Ref<ZT_WinBase>> dicWindow;
std::vector<int> freeIds;
Ref<Object> goWindowRoot, goFilter;
Color filterColor;    // unless a window gives it its own
bool isDark = false;  // the filter is, or is about to be

ZT_WinBase* find(int nId) { return dicWindow.get(nId); }
ZT_DrawStyle& styleOf(ZT_WinBase& window) { return *window.get<ZT_DrawStyle>(); }

bool isSwapping() { return eAddMode == CHANGE && nNextWindow != nCurrentWindow && find(nNextWindow); }

int takeId() {
    if (freeIds.empty()) return int(dicWindow.size()) + 1;
    const int nId = freeIds.front();
    freeIds.erase(freeIds.begin());
    return nId;
}

/// Others may lead to it. They go on to the one after it, since its id will soon be another's.
void drop(ZT_WinBase& window) {
    const int nId = window.nEntryId;
    for (auto& [nOther, other] : dicWindow) {
        if (other->nPrevId == nId) other->nPrevId = window.nPrevId;
        if (other->nNextId == nId) other->nNextId = window.nNextId;
    }
    freeIds.push_back(nId);
    window.object().destroy();
    dicWindow.remove(nId);
}

void setButtonEnable(ZT_WinBase& window, bool on) {
    for (auto& button : window.object().getBelow<Button>(true)) button->setEnabled(on);
}

/// What lies below the window in front is dark and takes no touches.
void putFilterBelow(const Object& window) {
    goFilter->setIndex(0);
    goFilter->setIndex(window.index() - 1);
}

/// Grows dark with the first window, and bright while the last one goes.
void dim() {
    const bool isWanted = std::any_of(dicWindow.begin(), dicWindow.end(), [](auto& entry) { return !entry.second->bClosing; });
    if (std::exchange(isDark, isWanted) != isWanted) Tween::alpha(goFilter, isWanted ? 1 : 0, {.time = 0.2f});
}

void bringIn(ZT_WinBase& window) {
    putFilterBelow(window.object());
    styleOf(window).startActIn();
    Pointer::ignoreRepeats();
    setButtonEnable(window, true);
    window.bClosing = false;
    nCurrentWindow = window.nEntryId;
}

/// When a third window opens during a swap, the second one comes in at once, so that the third leads back to it.
void finishSwap() {
    if (!isSwapping()) return;
    if (ZT_WinBase* front = find(nCurrentWindow)) setButtonEnable(*front, false);
    bringIn(*find(nNextWindow));
}

/// The window of a template, hidden and with its ids; none if there is no such template.
ZT_WinBase* create(const Text& sKey, const Text& sTemplate, const Text& sName) {
    if (!goWindowRoot) return nullptr;
    Ref<Template> source = ResourceMng::getInstance()->load(sKey, sTemplate);
    ResourceMng::getInstance()->unload(sKey);
    if (!source) return logError("no window " + sTemplate), nullptr;

    Ref<Object> made = source->instantiate(goWindowRoot);
    made->setName(sName);
    made->setPosition(vec3(0));
    made->setScale(1);
    made->getOrAdd<ZT_DrawStyle>();
    Ref<ZT_WinBase> window = made->get<ZT_WinBase>();
    if (Ref<Component> script = window ? nullptr : made->add(source->name())) window = as<ZT_WinBase>(script);
    if (!window) {
        logError("no window class " + source->name());
        made->destroy();
        return nullptr;
    }
    finishSwap();
    window->setup(takeId(), nCurrentWindow);
    dicWindow.set(window->nEntryId, window);
    nNextWindow = window->nEntryId;
    return window;
}

void openOver(ZT_WinBase& window, bool closesTips = true) {
    const auto staying = std::count_if(dicWindow.begin(), dicWindow.end(), [](auto& entry) { return !entry.second->bClosing; });
    if (staying == 1) goFilter->get<Image>()->setColor(filterColor);
    goFilter->setActive(true);
    dim();
    if (closesTips) ZT_TipsMng::closeTips();
    if (dicWindow.size() == 1) return bringIn(window);
    ZT_WinBase* front = find(nCurrentWindow);
    if (eAddMode == ADD) {
        if (front) setButtonEnable(*front, false);
        bringIn(window);
    } else if (eAddMode == CHANGE && front) {
        styleOf(*front).startActOut();
    }
}

/// The opener may be gone before it is answered, as a page that was left at the moment it asked. Then a press closes the window.
OnButtonClick orClose(ZT_WinBase& window, const OnButtonClick& onClick) {
    if (!onClick) return {};
    return {&window, [&window, onClick](const Ref<Object>& goWindow, E_BTN_TYPE eType) {
                onClick ? onClick(goWindow, eType) : closeWindow(window.nPrevId);
            }};
}

int addTemplate(E_ADD_MODE eMode, const Text& sName, const Text& sPash, const WinParams& dicParam, const Buttons& buttons, bool closesTips) {
    ZT_WinBase* window = create(sName, sPash + sName, sName);
    if (!window) return 0;
    eAddMode = eMode;
    window->buttons = {orClose(*window, buttons.right), orClose(*window, buttons.left), orClose(*window, buttons.center),
                       orClose(*window, buttons.close)};
    window->setParam(dicParam);
    const int nId = window->nEntryId;
    openOver(*window, closesTips);
    return nId;
}

/// The front window has gone: the one after it comes in.
void goOn(ZT_WinBase& front) {
    ZT_WinBase* next = find(nNextWindow);
    if (next && styleOf(*next).getActType() == ZT_DrawStyle::OUT) bringIn(*next);
    if (eAddMode == NEXT || front.bClosing) drop(front);
    if (eAddMode != NEXT || !next) eAddMode = WAIT;
    nCurrentWindow = next ? nNextWindow : 0;
}

/// The front window has gone: it ends, and so do all on the way back to the wanted one.
void goBack(ZT_WinBase& front) {
    if (nPrevWindow != nCurrentWindow) drop(front);
    ZT_WinBase* window = find(nPrevWindow);
    nCurrentWindow = window ? nPrevWindow : 0;
    if (window && nPrevWindow != nNextWindow) {
        styleOf(*window).startActOut();
        nPrevWindow = window->nPrevId;
        return;
    }
    if (ZT_WinBase* wanted = find(nNextWindow)) bringIn(*wanted);
    eAddMode = WAIT;
}

/// What the window has covered, or the one before it, comes under the finger.
void walkBack(ZT_WinBase& front) {
    eAddMode = PREV;
    styleOf(front).startActOut();
    if (!front.bClosing) Pointer::ignoreRepeats();
}

/// Whoever opened a window during a walk back has cut it short. All that were told to close still do, behind the new one.
void endClosing() {
    const auto windows = dicWindow;
    for (auto& [nId, window] : windows) {
        if (!window || !window->bClosing || nId == nCurrentWindow) continue;
        styleOf(*window).startActOut();
        if (!styleOf(*window).isHidden()) continue;
        window->onCloseWindow();
        drop(*window);
    }
}

/// Goes on as soon as the front window has gone.
void stepFront() {
    Ref<ZT_WinBase> front = find(nCurrentWindow);
    // The chain has ended, but others still wait for an answer.
    if (!front) return bringIn(*std::prev(dicWindow.end())->second);

    // A swap waits for a window that was still coming in, and so does its end.
    if (isSwapping() || front->bClosing) styleOf(*front).startActOut();
    if (!styleOf(*front).isHidden()) return;

    front->onCloseWindow();  // may add windows, which changes the mode
    if (find(nCurrentWindow) != front) return;
    if (eAddMode == WAIT || eAddMode == PREV)
        goBack(*front);
    else
        goOn(*front);
}

int addCommon(E_ADD_MODE eMode, const char* kind, const Text& sName, const WinParams& dicParam, E_BTN_TYPE eBtnType,
              const Buttons& buttons, float fHeight) {
    const int nId = addLoadPrefab(eMode, format("{0}{1}Button", kind, int(eBtnType)), COMMON_PREFAB_PATH, dicParam, buttons);
    ZT_WinBase* window = find(nId);
    if (!window) return 0;
    Object& object = window->object();
    if (fHeight > COMMON_WINDOW_HEIGHT) object.setSize({object.size().x, fHeight});
    object.setName(sName);
    return nId;
}
}  // namespace

void init() {
    removeAll();
    goWindowRoot = Object::find("Common_Canvas/Window");
    if (!goWindowRoot) return;
    goFilter = goWindowRoot->child("WindowFilter");
    filterColor = goFilter->get<Image>()->color();
    goFilter->setActive(false);
}

void removeAll() {
    for (auto& [nId, window] : dicWindow) window->object().destroy();
    dicWindow.clear();
    freeIds.clear();
    nCurrentWindow = nNextWindow = nPrevWindow = 0;
    eAddMode = WAIT;
    isDark = false;
    if (goFilter) goFilter->setActive(false);
}

void setFilterAlpha(int nAlpha) {
    if (goFilter) goFilter->get<Image>()->setColor({0, 0, 0, float(nAlpha) / 255});
}

void update() {
    if (dicWindow.empty()) return;
    if (eAddMode != PREV) endClosing();
    if (!dicWindow.empty()) stepFront();
    dim();
    if (dicWindow.empty()) goFilter->setActive(false);
}

void onClickEscape() {
    if (ZT_WinBase* front = find(nCurrentWindow)) front->onClickEscape();
}

int addLoadPrefab(E_ADD_MODE eMode, const Text& sName, const Text& sPash, const WinParams& dicParam, const Buttons& buttons) {
    return addTemplate(eMode, sName, sPash, dicParam, buttons, true);
}

int addAssetPrefab(E_ADD_MODE eMode, const Text& sName, const Text& sPash, const WinParams& dicParam, const Buttons& buttons) {
    return addTemplate(eMode, sName, sPash, dicParam, buttons, false);
}

int addCommonPrefab(E_ADD_MODE eMode, const Text& sName, const WinParams& dicParam, E_BTN_TYPE eBtnType, const Buttons& buttons,
                    float fHeight) {
    return addCommon(eMode, "Win_Common", sName, dicParam, eBtnType, buttons, fHeight);
}

int addCommonNoTitlePrefab(E_ADD_MODE eMode, const Text& sName, const WinParams& dicParam, E_BTN_TYPE eBtnType,
                           const Buttons& buttons, float fHeight) {
    return addCommon(eMode, "Win_CommonNoTitle", sName, dicParam, eBtnType, buttons, fHeight);
}

void tell(const Text& sName, const Text& sTitle, const Text& sMessage, const OnButtonClick& onClick, std::string_view sButtonId,
          bool canEscape) {
    closeWindow(0);
    addCommonPrefab(CHANGE, sName,
                    {{KEY_TITLE, sTitle}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, ZT_CommonText::Get(sButtonId)},
                     {KEY_ENABLE_ESCAPE, canEscape ? "1" : "0"}},
                    ONE, {.center = onClick});
}

RoutineOf<E_BTN_TYPE> ask(Tracked& owner, Text sName, WinParams dicParam, E_BTN_TYPE eBtnType) {
    auto pressed = std::make_shared<std::optional<E_BTN_TYPE>>();
    const OnButtonClick onClick = bind(&owner, [pressed](const Ref<Object>&, E_BTN_TYPE eType) {
        if (!*pressed) *pressed = eType;
        closeWindow(0);
    });
    addCommonPrefab(CHANGE, sName, dicParam, eBtnType, {onClick, onClick, onClick, onClick});
    co_await until([pressed] { return pressed->has_value(); });
    co_return **pressed;
}

RoutineOf<E_BTN_TYPE> pressIn(Tracked& owner, Text sName, WinParams dicParam, E_BTN_TYPE eBtnType) {
    auto pressed = std::make_shared<std::optional<E_BTN_TYPE>>();
    const OnButtonClick onClick = bind(&owner, [pressed](const Ref<Object>&, E_BTN_TYPE eType) {
        if (!*pressed) *pressed = eType;
    });
    const Ref<Object> window = getWindow(addCommonPrefab(CHANGE, sName, dicParam, eBtnType, {onClick, onClick, onClick, onClick}));
    co_await until([pressed, window] { return pressed->has_value() || !window; });
    co_return pressed->value_or(ZERO);
}

int addNavigationPrefab(const Text& sName, const Text& sTitle, const Text& sIconName, const Text& sIconPath, const Text& sMess,
                        Align textAnchor, OnCloseWindow actClose) {
    ZT_WinBase* window = create(sName, Text(COMMON_PREFAB_PATH) + "Win_Navigation", sName);
    if (!window) return 0;
    eAddMode = NEXT;
    window->buttons.center = {window, [](const Ref<Object>&, E_BTN_TYPE) { closeWindow_next(); }};
    window->onCloseWindow = std::move(actClose);
    Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(lower(sIconPath));
    Ref<Sprite> icon = bundle ? bundle->load<Sprite>(sIconName) : Ref<Sprite>();
    if (Ref<Object> picture = window->child("Image"); picture && icon) {
        picture->get<Image>()->setSprite(icon);
        picture->setSize(icon->size());
    }
    window->setParam(
        {{KEY_TITLE, sTitle}, {KEY_MESSAGE, sMess}, {KEY_C_BTN, "ＯＫ"}, {KEY_MESSAGE_ALIGNMENT, toText(int(textAnchor))}});
    const int nId = window->nEntryId;
    if (ZT_WinBase* front = find(nCurrentWindow)) front->nNextId = nId;
    openOver(*window);
    return nId;
}

void closeWindow(int nPrevId) {
    ZT_WinBase* front = find(nCurrentWindow);
    if (!front || (styleOf(*front).getState() == ZT_DrawStyle::ACT_IN && !front->bPressEarly)) return;
    walkBack(*front);
    nNextWindow = nPrevId;
    nPrevWindow = front->nPrevId;
    for (ZT_WinBase* window = front; window && window->nEntryId != nPrevId; window = find(window->nPrevId)) window->bClosing = true;
}

void closeWindow_next() {
    ZT_WinBase* front = find(nCurrentWindow);
    if (!front || styleOf(*front).getState() == ZT_DrawStyle::ACT_IN) return;
    walkBack(*front);
    nNextWindow = front->nNextId;
    nPrevWindow = 0;
    front->bClosing = true;
}

int getCurrentWindowId() { return isSwapping() ? nNextWindow : nCurrentWindow; }

Ref<Object> getWindow(int nId) {
    ZT_WinBase* window = find(nId);
    return window ? &window->object() : nullptr;
}

bool isDrawWindow() { return !dicWindow.empty(); }
bool isBackWindow() { return eAddMode == PREV; }
}  // namespace ZT_WindowMng
