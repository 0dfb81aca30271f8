/*
 * Puts the pictures and texts of an opponent and of its reward into a row or window. paramsOf
 * turns the record into texts under fixed keys, and showOpponent and showReward read the same keys
 * back, so both sides must change together. Pictures come from the store of GX_Sprite, which
 * keepSprites fills from bundles.
 */
#include "pvp/MatchLook.h"

#include "cards/ZT_Card.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "data/records/Social.h"
#include "engine/ui/Label.h"
#include "pvp/ZT_PvPDef.h"
#include "ui/widgets/UiParts.h"

namespace {
constexpr char WHITE_PANEL[] = "_UI_WhitePanel_Tall";

Text characterIcon(int nType) {
    // Index 0 and numbers past the table get the white panel instead of a name.
    const bool isKnown = nType >= 1 && nType < int(std::size(ZT_Def::CHARA_NAME));
    return isKnown ? Text("Costume_Detail_Icon_") + ZT_Def::CHARA_NAME[nType] : Text(WHITE_PANEL);
}
}  // namespace

void MatchLook::keepSprites(std::string_view bundleName, const Text& name) {
    if (const Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(bundleName))
        GX_Sprite::add(name, bundle->loadAll<Sprite>(name), GX_Sprite::GAME);
}

/// Single pictures make room for those of cards, and are then taken anew.
Ref<Sprite> MatchLook::picture(std::string_view name) {
    // A kept name skips both bundles; otherwise "pvp" is asked before "uiparts", and the first
    // picture found wins.
    for (const char* bundle : {"pvp", "uiparts"})
        if (!GX_Sprite::isLoadSprite(name))
            if (const Ref<Sprite> sprite = UiParts::sprite(name, bundle)) return sprite;
    const GX_Sprite::Sprites* sprites = GX_Sprite::getSprites(name);
    return sprites && !sprites->empty() ? sprites->front() : nullptr;
}

Ref<Sprite> MatchLook::sprite(const Text& name) {
    // The atlas is fetched again whenever the store does not hold it, so callers need not load it
    // first as long as its bundle is in memory.
    if (!GX_Sprite::isLoadSprite(ATLAS)) keepSprites("uiparts", ATLAS);
    return GX_Sprite::getSprite(ATLAS, name + ".png");
}

void MatchLook::dress(const Object& go, std::string_view path, const Text& sSprite) { go.child(path)->get<Image>()->setSprite(sprite(sSprite)); }

void MatchLook::write(const Object& go, std::string_view path, const Text& text) { go.child(path)->get<Label>()->setText(text); }

void MatchLook::showAttribute(Object& goCard, int nAttribute) {
    ZT_Master::createAttributeIcon(nAttribute, "s", goCard, Align::upperLeft, {0, 0}, 26);
}

// Total is summed in 64 bits: three values of 1,000,000,000 give 3,000,000,000, which an int
// cannot hold.
WinParams MatchLook::paramsOf(const L_TEMP_PVP_OPPENENT& opponent) {
    return {{"Name", opponent.FRIEND_NAME},
            {"Chara", characterIcon(opponent.TYPE) + ".png"},
            {"CardId", toText(opponent.LEADER_CARD_ID)},
            {"CardAttribute", toText(opponent.CARD_ATTRIBUTE_TYPE)},
            {"RewardPath", opponent.WIN_ITEM_ASSET_PATH},
            {"RewardName", opponent.WIN_ITEM_ASSET_NAME},
            {"RewardNum", opponent.WIN_ITEM_NUM},
            {"RewardCardAttribute", toText(opponent.WIN_CARD_ATTRIBUTE_TYPE)},
            {"Total", toText(int64_t(opponent.HP) + opponent.ATT + opponent.DEF)}};
}

void MatchLook::showOpponent(const Object& goRow, const WinParams& dicParam) {
    UiParts::dress(goRow.child("Background"), WHITE_PANEL);
    // paramsOf has added the ".png" that is taken off here.
    UiParts::dress(goRow.child("AvatarSprite"), replaceAll(dicParam.get("Chara"), ".png", ""));
    const Ref<Object> goCard = goRow.child("CardSprite");
    goCard->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, readInt(dicParam.get("CardId")).value_or(0));
    showAttribute(*goCard, readInt(dicParam.get("CardAttribute")).value_or(-1));
    write(goRow, "Name", dicParam.get("Name"));
    write(goRow, "Total", format(ZT_PvPDef::MESS_STATUS_TOTAL, dicParam.get("Total")));
}

void MatchLook::showReward(const Object& goReward, const WinParams& dicParam) {
    const Ref<Object> goItem = goReward.child("ItemSprite");
    goItem->get<ZT_ImageLoader>()->setup_assetBundle(lower(dicParam.get("RewardPath")), dicParam.get("RewardName"));
    write(goReward, "Text", dicParam.get("RewardNum"));
    // A missing or unreadable attribute becomes -1 and gets no icon; 0 would not do for that, as
    // it counts as an attribute.
    if (const int nAttribute = readInt(dicParam.get("RewardCardAttribute")).value_or(-1); nAttribute >= 0) showAttribute(*goItem, nAttribute);
}
