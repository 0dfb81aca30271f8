#include "engine/assets/Resources.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"

// Textures, sprites and atlases. An atlas is a picture "X.png" with a table "X.atlas" beside it that has a line for each sprite,
// parted by tabs: name, x, y, width, height from the upper left, then if wanted the widths kept when it is drawn sliced (left,
// bottom, right, top), the pivot (x, y), and the pixels that make one unit.

namespace {
const std::vector<Text> pictureEndings{".png", ".jpg", ".jpeg"};

Text bareName(const Text& path) {
    size_t start = path.rfind('/') + 1;
    return path.substr(start, path.rfind('.') - start);
}

Ref<Asset> decodeTexture(std::string&& bytes, const Text& path) { return Texture::decode(bytes, path); }

Ref<Asset> readSprite(const AssetSource& source, const Text& path) {
    Ref<Texture> texture = source.load<Texture>(path);
    return texture ? Sprite::whole(texture, bareName(path)) : nullptr;
}

Ref<Sprite> readLine(const Text& line, const Ref<Texture>& texture) {
    std::vector<Text> cells = split(line, "\t");
    if (cells.size() < 5 || cells.size() > 12 || cells[0].empty()) return {};
    float numbers[] = {0, 0, 0, 0, 0, 0, 0, 0, 0.5f, 0.5f, 1};
    for (size_t i = 1; i < cells.size(); ++i) {
        auto number = readFloat(cells[i]);
        if (!number) return {};
        numbers[i - 1] = *number;
    }
    auto [x, y, width, height, left, bottom, right, top, pivotX, pivotY, scale] = numbers;
    bool isInside = x >= 0 && y >= 0 && width > 0 && height > 0 && x + width <= texture->width() && y + height <= texture->height();
    if (!isInside || scale <= 0) return {};
    return make<Sprite>(cells[0], texture, Rect{x, y, width, height}, vec4(left, bottom, right, top), vec2(pivotX, pivotY), scale);
}

Ref<Asset> readAtlas(const AssetSource& source, const Text& path) {
    Ref<Texture> texture = source.load<Texture>(path);
    auto table = source.bytes(path);
    if (!texture || !table) {
        logContent(path, 0, "has no picture beside it");
        return {};
    }
    std::vector<Ref<Sprite>> sprites;
    int number = 0;
    for (Text& line : split(*table, "\n")) {
        ++number;
        if (line.ends_with('\r')) line.pop_back();
        if (line.empty()) continue;
        if (Ref<Sprite> sprite = readLine(line, texture))
            sprites.push_back(std::move(sprite));
        else
            logContent(path, number, "no sprite within the picture: " + line);
    }
    return make<Atlas>(std::move(sprites));
}

[[maybe_unused]] const bool picturesRegistered = addAssetReader({&typeid(Texture), pictureEndings, decodeTexture}) &&
                                         addAssetReader({&typeid(Sprite), pictureEndings, nullptr, readSprite}) &&
                                         addAssetReader({&typeid(Atlas), {".atlas"}, nullptr, readAtlas});
}  // namespace
