#include "home/ZT_HomeAvatar.h"

#include <algorithm>

#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "engine/assets/Template.h"
#include "engine/ui/Image.h"

REGISTER(ZT_HomeAvatar)

namespace {
ListOf<L_USER_AVATAR_HOME>& standing() { return *ZT_GameData::getInstance().listL_UserAvatarHome; }

Ref<L_USER_AVATAR> avatar(std::string_view key) { return ZT_GameData::getInstance().listL_UserAvatar->find(&L_USER_AVATAR::ASSET_NAME, Text(key)); }
}  // namespace

int ZT_HomeAvatar::getHomeId(std::string_view key) {
    Ref<L_USER_AVATAR> row = avatar(key);
    auto& rows = standing();
    auto found = std::find_if(rows.begin(), rows.end(), [&](auto& home) { return row && home->CHARACTER_ID == row->CHARACTER_ID; });
    return found == rows.end() ? -1 : int(found - rows.begin());
}

void ZT_HomeAvatar::addChara(const L_USER_AVATAR& row) {
    auto home = make<L_USER_AVATAR_HOME>();
    home->CHARACTER_ID = row.CHARACTER_ID;
    home->CHARACTER_NAME = row.ASSET_NAME;
    standing().push_back(home);
    place();
}

void ZT_HomeAvatar::hide(std::string_view key) {
    if (const int id = getHomeId(key); id >= 0) standing().erase(standing().begin() + id);
    place();
}

void ZT_HomeAvatar::setup() {
    auto& data = ZT_GameData::getInstance();
    data.copyParams(ZT_LocalData::loadData<L_USER_AVATAR_HOME>());
    Ref<L_USER_AVATAR> own = data.listL_UserAvatar->find(&L_USER_AVATAR::IS_ACTIVE, 1);
    if (standing().empty() && own) return addChara(*own);
    place();
}

/// As on a group photo, between the buttons at the sides: the larger half stands behind, higher and smaller.
void ZT_HomeAvatar::place() {
    for (Object* figure : object().children()) figure->destroy();
    constexpr float width = 250;
    const int count = int(standing().size()), front = count > 2 ? count / 2 : count;
    const float scale = count == 1 ? 1.1f : count <= 3 ? 0.95f : 0.74f;
    const float nearer = count <= 3 ? 0.f : -22.f, farther = count <= 3 ? 60.f : 120.f;
    for (int i = 0; i < count; ++i) {
        const bool isBehind = i >= front;
        const int row = isBehind ? count - front : front, column = isBehind ? i - front : i;
        const float distance = std::min(isBehind ? width : width * 0.7f, width / float(std::max(row - 1, 1)));
        Ref<Object> figure = instantiate("Graphics/Home/Prefab/Figure", &object());
        figure->setAnchoredPosition({(float(column) - float(row - 1) / 2) * distance, isBehind ? farther : nearer});
        figure->setScale(isBehind ? scale * 0.85f : scale);
        if (isBehind) figure->setFirst();
        figure->child("Picture")->get<Image>()->setSprite(Resources::load<Sprite>("Graphics/Title/Cast/" + standing()[i]->CHARACTER_NAME));
        figure->child("Picture")->get<Image>()->setNativeSize();
    }
    ZT_LocalData::saveData(ZT_GameData::getInstance().listL_UserAvatarHome);
}
