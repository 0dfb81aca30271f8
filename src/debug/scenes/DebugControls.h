#pragma once
#include "ui/widgets/GX_wxUtility.h"

/// What the testers' scenes are built of. Places are those on their canvas.
namespace DebugControls {
/// As large as its letters.
Ref<Object> createText(std::string_view sName, Object* goParent, const Text& sText, int nSize, Color color = {});
/// With the child `sLabelName`, which shows the label.
Ref<Object> createButton(std::string_view sName, Object* goParent, std::string_view sLabelName, const Text& sLabel, int nSize,
                         GX_wxUtility::OnObject onClick);
/// From 0 to 1, and at 1.
Ref<Object> createSlider(std::string_view sName, Object* goParent, Callback<void(const Ref<Object>&, float)> onSlide);
void setText(const Ref<Object>& go, const Text& sText);
}  // namespace DebugControls
