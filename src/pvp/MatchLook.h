#pragma once
#include "engine/draw/Sprite.h"
#include "ui/windows/ZT_WindowMng.h"

struct L_TEMP_PVP_OPPENENT;

/// What the screens and windows of matches show alike.
namespace MatchLook {
inline constexpr char ATLAS[] = "ZT_SP_PvpTopUI";
inline constexpr char WINDOW_PATH[] = "Graphics/PvP/Prefab/";

/// Takes an atlas or a single picture out of a bundle in memory, and keeps it under its name.
void keepSprites(std::string_view bundle, const Text& name);
Ref<Sprite> picture(std::string_view name);  // one that is kept so
Ref<Sprite> sprite(const Text& name);        // out of the atlas
void dress(const Object& go, std::string_view path, const Text& sSprite);
void write(const Object& go, std::string_view path, const Text& text);
void showAttribute(Object& goCard, int nAttribute);

/// All that is shown of an opponent, in the form in which windows are told.
WinParams paramsOf(const L_TEMP_PVP_OPPENENT& opponent);
/// Fills a "PvpListObj", but for its strength and reward.
void showOpponent(const Object& goRow, const WinParams& dicParam);
void showReward(const Object& goReward, const WinParams& dicParam);
}  // namespace MatchLook
