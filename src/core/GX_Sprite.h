#pragma once
#include <vector>

#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"

/// Sprite atlases by key: those that the program brings along, and those that screens take out of asset bundles.
///
///     image->setSprite(GX_Sprite::getSprite("ZT_SP_Common", "Card_Unknown.png"));
namespace GX_Sprite {
using Sprites = std::vector<Ref<Sprite>>;
enum E_LOAD_TYPE { SYS, GAME };  // SYS: only a forced unload drops it

void init();
/// In the place of former sprites of the key, whose load type stays. Atlases stay until they are unloaded. Of single pictures of
/// the type GAME, such as cards, only those last used stay: ask `isLoadSprite` before relying on one.
void add(std::string_view key, Sprites sprites, E_LOAD_TYPE type);
/// Out of the program's own atlas at `folder` + `key`, if the key is new.
void loadSprite(const Text& key, const Text& folder, E_LOAD_TYPE type);
const Sprites* getSprites(std::string_view key);
/// The first one of that name; without a name the one called like its key.
Ref<Sprite> getSprite(std::string_view key, std::string_view name);
Ref<Sprite> getSprite(const Sprites& sprites, std::string_view name);
bool isLoadSprite(std::string_view key);
void unload(std::string_view key, bool forcing = false);
}  // namespace GX_Sprite
