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

/// Side by side, those in the back a little higher and smaller.
void ZT_HomeAvatar::place() {
    for (Object* figure : object().children()) figure->destroy();
    const int count = int(standing().size());
    for (int i = 0; i < count; ++i) {
        Ref<Object> figure = instantiate("Graphics/Home/Prefab/Figure", &object());
        const bool isBehind = count > 3 && i % 2 == 1;
        figure->setAnchoredPosition({(float(i) - float(count - 1) / 2) * std::min(190.f, 560.f / float(count)), isBehind ? 60.f : 0.f});
        figure->setScale(isBehind ? 0.8f : count > 2 ? 0.9f : 1.1f);
        if (isBehind) figure->setFirst();
        figure->child("Picture")->get<Image>()->setSprite(Resources::load<Sprite>("Graphics/Title/Cast/" + standing()[i]->CHARACTER_NAME));
        figure->child("Picture")->get<Image>()->setNativeSize();
    }
    ZT_LocalData::saveData(ZT_GameData::getInstance().listL_UserAvatarHome);
}
