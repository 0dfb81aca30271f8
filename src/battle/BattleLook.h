#pragma once
#include "engine/object/Object.h"

class Sprite;

/// How the things of a battle get into the picture.
namespace BattleLook {
struct Layers {
    int nObjectLayer;
    const char* sSortingLayer;
};
inline constexpr Layers EFFECT{5, "FG"}, CIRCLE_EFFECT{9, "FG"}, TELOP{9, "TELOP"};

/// A template of a bundle that is drawn in units of the world, below a parent on the canvas. None if there is no such template.
Ref<Object> makeOverlay(const Text& sBundle, const Text& sName, Object* goParent, float fScale, Layers layers);
float graphicScale();  // of countdown and telops, by the screen's shape
void keepGraphicScale(Object& go);  // if the window is resized

/// All sprites of an atlas, or a single picture, under its name.
void keepSprites(std::string_view bundleName, const Text& name);
void keepCommonSprites();  // those of every battle
/// Out of the atlas that all battles use.
Ref<Sprite> sprite(std::string_view sName);
void setSprite(const Ref<Object>& goImage, std::string_view sName);
}  // namespace BattleLook
