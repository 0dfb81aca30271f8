/*
 * Keeps lists of sprites in one dictionary by key and limits the memory of the single pictures
 * among them. Lookups go through `use`, which stamps the entry from a rising counter. `add` hands
 * the newcomer's size to `makeRoom`, which drops the pictures with the lowest stamps until the
 * rest fits. `loadSprite` neither stamps nor makes room, so its entries keep stamp 0 until their
 * first lookup.
 */
#include "core/GX_Sprite.h"

#include <algorithm>

#include "engine/assets/Resources.h"
#include "engine/base/Dict.h"

namespace GX_Sprite {
namespace {
constexpr size_t roomForPictures = 24 << 20;  // bytes

struct SpriteInfo {
    Sprites sp;
    E_LOAD_TYPE eLoadType;
    uint64_t lastUse = 0;

    /// 0 for what is never dropped unasked.
    size_t droppableBytes() const {
        const bool isPicture = sp.size() == 1 && sp[0] && sp[0]->texture() && !sp[0]->name().ends_with(".png");
        return eLoadType == GAME && isPicture ? sp[0]->texture()->bytes() : 0;
    }
};
Dict<Text, SpriteInfo> dicSprite;
uint64_t uses = 0;

SpriteInfo* use(std::string_view key) {
    SpriteInfo* info = dicSprite.find(key);
    if (info) info->lastUse = ++uses;
    return info;
}

// `bytes` comes in as the size of the newcomer and grows to the total. With 10 and 10 MiB held, 6
// more make 26, over the limit of 24, so the older one goes and 16 remain. A former entry under
// the newcomer's key still counts here.
void makeRoom(size_t bytes) {
    for (auto& [key, info] : dicSprite) bytes += info.droppableBytes();
    if (bytes <= roomForPictures) return;
    std::vector<std::pair<uint64_t, Text>> pictures;
    for (auto& [key, info] : dicSprite)
        if (info.droppableBytes()) pictures.push_back({info.lastUse, key});
    std::sort(pictures.begin(), pictures.end());
    for (auto& [lastUse, key] : pictures) {
        if (bytes <= roomForPictures) return;
        bytes -= dicSprite.find(key)->droppableBytes();
        dicSprite.remove(key);
    }
}
}  // namespace

void init() { dicSprite.clear(); }

void add(std::string_view key, Sprites sprites, E_LOAD_TYPE type) {
    const SpriteInfo* former = dicSprite.find(key);
    // The former load type is read before `makeRoom`, which may remove that very entry and leave
    // `former` dangling.
    SpriteInfo info{std::move(sprites), former ? former->eLoadType : type, ++uses};
    makeRoom(info.droppableBytes());
    dicSprite.set(key, std::move(info));
}

void loadSprite(const Text& key, const Text& folder, E_LOAD_TYPE type) {
    if (!dicSprite.has(key)) dicSprite.set(key, {Resources::loadAll<Sprite>(folder + key), type});
}

const Sprites* getSprites(std::string_view key) {
    const SpriteInfo* info = use(key);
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

// Asking counts as a use, so the picture asked for becomes the last to be dropped.
bool isLoadSprite(std::string_view key) { return use(key); }

void unload(std::string_view key, bool forcing) {
    const SpriteInfo* info = dicSprite.find(key);
    if (info && (forcing || info->eLoadType == GAME)) dicSprite.remove(key);
}
}  // namespace GX_Sprite
