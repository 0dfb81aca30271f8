/*
 * Turns labels and switch states into a scrolling column of toggles. open() writes them into text
 * parameters under numbered keys, and setParam() reads the same keys and has addRow() build the
 * rows, so both sides must agree on the keys. A change repaints the row and then goes to the
 * callback that open() was given.
 */
#include "ui/windows/ZT_WinQuestDebug.h"

#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "ui/widgets/GX_wxUtility.h"

REGISTER(ZT_WinQuestDebug)

namespace {
void paintDebugRow(Object& goRow) { goRow.get<Image>()->setColor(goRow.get<Toggle>()->isOn() ? Color::bytes(255, 105, 115) : Color()); }
}  // namespace

void ZT_WinQuestDebug::open(const std::vector<Text>& labels, const std::vector<bool>& switches, const ZT_WindowMng::OnButtonClick& onRow) {
    WinParams params{{"DebugMess_count", toText(int(labels.size()))}};
    for (int i = 0; i < int(labels.size()); ++i) {
        params.set("DebugMess_" + toText(i), labels[i]);
        // With 3 labels and 1 switch, rows 1 and 2 get "0" instead of a read past the end.
        params.set("DebugMode_" + toText(i), i < int(switches.size()) && switches[i] ? "1" : "0");
    }
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_QuestDebug", "Graphics/Battle/Prefab/", params, {.right = onRow});
}

void ZT_WinQuestDebug::setParam(const WinParams& dicParam) {
    using namespace GX_wxUtility;
    const Ref<Object> goScroll = createScrollView("Debug_scroll", child("BG"), false, true, 100, 200);
    const Ref<Object> goGrid = createGrid("Debug_grid", goScroll, {.vecCell{500, 100}, .vecSpace{0, 10}, .nColumns = 1});
    addContentSizeFitter(*goGrid);
    // A count that can't be read leaves the list empty.
    for (int i = 0; i < readInt(dicParam.get("DebugMess_count")).value_or(0); ++i) addRow(*goGrid, i, dicParam);
    goScroll->get<ScrollView>()->setContent(goGrid);
}

void ZT_WinQuestDebug::addRow(Object& goGrid, int nRow, const WinParams& dicParam) {
    using namespace GX_wxUtility;
    const Text number = toText(nRow);
    const bool isOn = dicParam.get("DebugMode_" + number) == "1";
    const Ref<Object> goRow = createGo("Toggle_" + number, &goGrid);
    addImage(*goRow, GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "Plate_White.png"), true, Image::Kind::sliced);
    addToggle_Color(*goRow, bind(this, &ZT_WinQuestDebug::onToggleClick), isOn);
    // With this key a row that begins on is locked; rows that begin off can still be switched.
    if (isOn && dicParam.get("NotGoBackToNo") == "1") goRow->get<Toggle>()->setInteractable(false);
    paintDebugRow(*goRow);

    const Ref<Object> goText =
        createText("Debug_Text" + number, goRow, dicParam.get("DebugMess_" + number), {.nSize = 32, .color{0, 0, 0, 1}, .bRay = false});
    goText->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}, .position{0, 2}, .sizeDelta{-32, -16}});
    goText->get<Label>()->setBestFit(true, 18, 32);
}

void ZT_WinQuestDebug::onToggleClick(const Ref<Object>& go) {
    paintDebugRow(*go);
    // During a swap the current id is already that of the incoming window, so a late press here is
    // painted but not reported.
    if (ZT_WindowMng::getCurrentWindowId() == nEntryId) buttons.right(go, ZT_WindowMng::ONE);
}
