#include "core/GX_Sprite.h"

#include "engine/assets/Resources.h"
#include "engine/base/Dict.h"

namespace GX_Sprite {
namespace {
struct SpriteInfo {
    Sprites sp;
    E_LOAD_TYPE eLoadType;
};
Dict<Text, SpriteInfo> dicSprite;
}  // namespace

void init() { dicSprite.clear(); }

void add(std::string_view key, Sprites sprites, E_LOAD_TYPE type) {
    if (SpriteInfo* info = dicSprite.find(key))
        info->sp = std::move(sprites);
    else
        dicSprite.set(key, {std::move(sprites), type});
}

void loadSprite(const Text& key, const Text& folder, E_LOAD_TYPE type) {
    if (!dicSprite.has(key)) dicSprite.set(key, {Resources::loadAll<Sprite>(folder + key), type});
}

const Sprites* getSprites(std::string_view key) {
    const SpriteInfo* info = dicSprite.find(key);
    return info ? &info->sp : nullptr;
}

Ref<Sprite> getSprite(std::string_view key, std::string_view name) {
    const Sprites* sprites = getSprites(key);
    return sprites ? getSprite(*sprites, name.empty() ? key : name) : Ref<Sprite>();
}

Ref<Sprite> getSprite(const Sprites& sprites, std::string_view name) {
    for (auto& sprite : sprites)
        if (sprite->name() == name) return sprite;
    return {};
}

bool isLoadSprite(std::string_view key) { return dicSprite.has(key); }

void unload(std::string_view key, bool forcing) {
    const SpriteInfo* info = dicSprite.find(key);
    if (info && (forcing || info->eLoadType == GAME)) dicSprite.remove(key);
}
}  // namespace GX_Sprite
