/*
 * Shows dialogs, loaded windows and guidance at the press of a button. The tables of dialogs and
 * steps are keyed by the pressed button's name, so scene and tables must agree. Starting opens the
 * picture bundles, hands the guidance rows to the navigation and then lifts the cover. Dialogs
 * report to one shared answer function, which closes the window or, for the "Next" dialog, opens
 * another in the chosen mode.
 */
#include "gallery/GalleryWindows.h"

#include <algorithm>

#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "core/ZT_Loading.h"
#include "data/ZT_GameData.h"
#include "data/records/System.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gallery/GalleryBundle.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(GalleryWindows)

using namespace ZT_WindowMng;

namespace {
constexpr char longText[] =
    "星まつりの期間中は、ふだんは行けない島への船が出ます。船にのるには星のかけらが10個必要です。\n\n"
    "かけらはクエストの宝箱やデイリーミッションで手に入ります。まつりが終わると、のこったかけらはコインに交換されます。\n\n"
    "<color=#e0457b>船は1日に3回まで</color>、毎朝5時に回数がもどります。";

/// A common dialog with texts for as many buttons as it has.
struct Dialog {
    // A null title selects the window without a title. The button texts below are defaults, which
    // a row replaces by giving its own after the button type.
    const char *name, *title, *message;
    E_BTN_TYPE buttons;
    const char *left = "いいえ", *right = "はい", *center = "ＯＫ";
};
// The name is what openDialog searches for, so a button wired to it needs a row of the same name.
constexpr Dialog dialogs[] = {
    {"Notice", "お知らせ", "データを保存しました。", ONE},
    {"Question", "カード売却", "選択したカードを売却します。\nよろしいですか？", TWO},
    {"Choice", "認証エラー", "別の端末でログインされています。", THREE, "引継ぎ", "データ削除", "お問い合わせ"},
    {"Long", "星まつりのごあんない", longText, TWO, "あとで", "船にのる"},
    {"Next", "つぎのまど", "もうひとつ、どう開きますか？", THREE, "重ねる", "あとで", "入れかえる"},
    {"Untitled", nullptr, "フレンド申請を送りました。", ONE},
    {"UntitledQuestion", nullptr, "クエストをやめて、\nホームにもどりますか？", TWO},
};

struct Step {
    const char* trigger;
    int order, type, place, effect;
    const char *title, *speaker, *message, *picture;
    vec2 middle{0}, size{0};  // of the lit control
};
// Rows with the same trigger form one sequence, with the order counted from 1. The last two values
// may be left out and are then zero; the "Light" rows give them because they light up a control.
constexpr Step steps[] = {
    {"Speech", 1, 3, 1, 0, "", "ノザ", "ようこそ、リングの島へ！\nわたしは<color=#e0457b>ノザ</color>。\nこれからいっしょに旅をしよう。", "navi_noza"},
    {"Speech", 2, 3, 6, 3, "", "ヴィクス", "ねえねえ、あたしもいるよ！", "navi_vyx"},
    {"Speech", 3, 1, 8, 0, "", "", "下のボタンからホームにもどれます。", ""},
    {"Windows", 1, 2, 0, 0, "カードのつよさ", "", "カードをかさねると、\n星がふえてつよくなるよ！", "navi_noza_laugh"},
    {"Windows", 2, 2, 0, 0, "星まつり", "", longText, ""},
    {"Light", 1, 4, 1, 0, "", "ノザ", "まずは、ここを見てね。", "navi_noza", {160, 0}, {304, 80}},
    {"Light", 2, 5, 1, 0, "", "ノザ", "「お知らせ」をタップしてみよう！", "navi_noza_laugh", {0, -468}, {324, 108}},
};

// Declared ahead because answer and open call each other.
void open(const Text& name, E_ADD_MODE mode);

/// Windows are closed by the one who opened them.
void answer(const Ref<Object>& window, E_BTN_TYPE button) {
    if (window->name() != "Win_Next") return closeWindow(0);
    // TWO stacks another such dialog on this one, THREE puts it in this one's place, and other
    // buttons let it wait. The mode is thus tried out on the same dialog again.
    open("Next", button == TWO ? ADD : button == THREE ? CHANGE : WAIT);
}

void open(const Text& name, E_ADD_MODE mode) {
    // Static, because the windows call back long after this function has returned and the callback
    // holds the listener's address.
    static Tracked listener;
    const Dialog& dialog = *std::find_if(std::begin(dialogs), std::end(dialogs), [&](auto& each) { return each.name == name; });
    const OnButtonClick close(&listener, answer);
    const WinParams params{{KEY_TITLE, dialog.title},
                           {KEY_MESSAGE, dialog.message},
                           {KEY_L_BTN, dialog.left},
                           {KEY_R_BTN, dialog.right},
                           {KEY_C_BTN, dialog.center}};
    // Both functions take the same arguments, so the title alone decides which is called.
    const auto add = dialog.title ? addCommonPrefab : addCommonNoTitlePrefab;
    // The prefix is part of the name that answer compares: "Next" becomes "Win_Next".
    add(mode, "Win_" + name, params, dialog.buttons, {close, close, close, close}, 0);
}

/// What a server would have sent.
void fillWindowTables() {
    auto rows = make<ListOf<M_TUTORIAL_NAVI_LIST>>();
    for (const Step& step : steps) {
        auto row = make<M_TUTORIAL_NAVI_LIST>();
        // The size is read before the row is added, so the ids run from 1 to 7.
        row->TUTORIAL_ID = row->NAVI_ID = int(rows->size()) + 1;
        // The same scene name is passed to drawNavigation in guide; change both together.
        row->TUTORIAL_SCENE = "Windows";
        row->TRIGGER_TYPE = step.trigger;
        row->NAVI_ORDER = step.order;
        row->NAVI_TYPE = step.type;
        row->VIEW_POSITION = step.place;
        row->EFFECT_ID = step.effect;
        row->NAVI_TITLE = step.title;
        row->NAVI_NAME_PLATE = step.speaker;
        row->NAVI_MESSAGE = step.message;
        row->ASSET_NAME = step.picture;
        row->ASSET_PATH = "uiparts_navigation";
        row->NAVI_POS_X = step.middle.x;
        row->NAVI_POS_Y = step.middle.y;
        row->NAVI_SIZE_W = step.size.x;
        row->NAVI_SIZE_H = step.size.y;
        rows->push_back(row);
    }
    auto tip = make<M_TIPS_LIST>();
    tip->TITLE = "お気に入り";
    tip->TEXT = "大切なカードはお気に入りに。\nまちがって売る心配がなくなります。";
    tip->ASSET_PATH = "tips";
    tip->ICON_NAME = "tips_icon_4";
    tip->RATE = 1;
    auto tips = make<ListOf<M_TIPS_LIST>>();
    tips->push_back(tip);
    ZT_Navigation::setup(rows, tips);
}
}  // namespace

void GalleryWindows::start() {
    for (const char* bundle : {"uiparts_navigation", "tips"}) openGalleryBundle(bundle);
    // The rows must be set up before a button can ask for guidance, so the cover goes after this.
    fillWindowTables();
    ZT_Loading::startFadeIn();
}

void GalleryWindows::openDialog(Object* button) { open(button->name(), ADD); }

void GalleryWindows::openPage() {
    addLoadPrefab(CHANGE, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", "https://example.com/help"}});
}

void GalleryWindows::openError() { addLoadPrefab(ADD, "Win_Error", COMMON_PREFAB_PATH, {}); }

void GalleryWindows::openMaterial() {
    // The window is looked up by what addLoadPrefab returns, because its labels and picture are
    // filled in after it has been created. The paths are relative to the window.
    Ref<Object> window = getWindow(addLoadPrefab(CHANGE, "Win_MaterialDetailWindow", COMMON_PREFAB_PATH, {}));
    auto write = [&](const char* path, const char* text) { window->child(path)->get<Label>()->setText(text); };
    write("MaterialNameText", "まほうの糸");
    write("MaterialDescriptionText", "月の光をつむいだ糸。\n衣装の強化に使う。");
    write("ButtonConfirm/ButtonConfirmText", "ＯＫ");
    window->child("MaterialThumbnail")->get<Image>()->setSprite(GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "Item_Thread.png"));
}

// The button's name is the trigger: "Light" starts the two steps of that name.
void GalleryWindows::guide(Object* button) { ZT_Navigation::drawNavigation("Windows", button->name(), true); }

void GalleryWindows::showTips() {
    ZT_Navigation::drawTips();
    // The routine suspends at its wait, so this returns at once and the tips stay up while the
    // scene runs on.
    endTips();
}

/// As if loading took so long.
Routine GalleryWindows::endTips() {
    co_await seconds(3);
    ZT_Navigation::releaseForced();
}
