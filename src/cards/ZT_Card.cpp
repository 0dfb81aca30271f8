/*
 * Finds the bundle and sprite name for the picture of a card or an avatar item and hands them to
 * the image loader it derives from; show then puts the sprite on and sets alpha and rotation. The
 * rest turns card values into display texts and clears the new flag of a stored card.
 */
#include "cards/ZT_Card.h"

#include "cards/CardSprite.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "ui/widgets/UiParts.h"

REGISTER(ZT_Card)

namespace {
constexpr const char* ASSET_NAME_END[] = {"_cutin", "_m", "_s"};  // each size has bundles of its own
}

void ZT_Card::setup(ZT_Def::E_CARD_TYPE type, int nCardId) {
    eCard = type;
    const Text id = toText(nCardId);
    const auto& masters = gameData().dicM_Card;
    const Ref<M_CARD> card = masters ? masters->get(id) : nullptr;
    // The lower-cased path gets the ending of its size: "Card/A01" with an eCard of 1 becomes
    // "card/a01_m". The sprite inside goes by the card's id.
    const Text bundle = card ? lower(card->ASSET_PATH + ASSET_NAME_END[int(eCard)]) : "";
    const Ref<M_ASSET_BUNDLE_LIST_2> listed = gameData().dicM_AssetBundleList2->get(bundle);
    // Either source is enough to go on: a listed path, or a bundle that AssetBundleMng knows by
    // name.
    if ((!listed || listed->ASSET_BUNDLE_PATH.empty()) && !AssetBundleMng::isAssetBundle(bundle)) return giveUp();
    setup_assetBundle(bundle, id);
}

void ZT_Card::setup_avatarItem(int key, const Text& lastName, Text assetPath) {
    if (assetPath.empty()) {
        // Key 12 with a lastName of "_icon" asks for the sprite "12_icon", whether the path was
        // given or comes from the stored row.
        const auto owned = ZT_LocalData::loadFirst<L_USER_AVATAR_ITEM>({{"AVATAR_ITEM_ID", key}});
        if (owned) assetPath = owned->ICON_ASSET_PATH;
    }
    setup_assetBundle(lower(assetPath), toText(key) + lastName);
}

void ZT_Card::show(const Ref<Sprite>& sprite) {
    if (!sprite) return giveUp();
    // Read before the base class's show runs, so a change of state in there can't upset the two
    // checks below.
    const bool wasAwaited = getState() == LOAD;
    ZT_ImageLoader::show(isReusedInBook() ? UiParts::sprite("Card_Card_Box_Secret") : sprite);
    if (!wasAwaited || !bLoading) get<Image>()->setAlpha(1);
    if (wasAwaited) object().setRotation(vec3(0));
}

/// The book's cell has gone on to an entry that is still a secret while this picture was on its way.
bool ZT_Card::isReusedInBook() const {
    const Ref<CardSprite> cell = get<CardSprite>();
    return getState() == LOAD && cell && cell->sSceneName == "CardBook" && cell->sName != spriteName();
}

void ZT_Card::setGrayout(bool bGray) {
    bGray_ = bGray;
    const Ref<Image> image = object().getOrAdd<Image>();
    const float level = bGray ? 0.5f : 1;
    // The picture keeps its own alpha, and the attribute icon gets that same alpha along with the
    // gray.
    const Color color{level, level, level, image->color().a};
    image->setColor(color);
    const Ref<Object> icon = child("AttributeIcon");
    if (const Ref<Image> attribute = icon ? icon->get<Image>() : nullptr) attribute->setColor(color);
}

Text ZT_Card::ConvertCardRarity(CardRarity rarity) {
    constexpr const char* names[] = {"Normal", "NormalPlus", "Rare", "RarePlus", "SRare", "SRarePlus", "SSRare", "SSRarePlus"};
    // Checked first because the value less one is the index: 3 gives "Rare" and the text key
    // "RarityRare".
    if (rarity < CardRarity::Normal || rarity > CardRarity::SSRarePlus) return none;
    return ZT_CommonText::Get(Text("Rarity") + names[int(rarity) - 1]);
}

Text ZT_Card::ConvertCardType(CharacterType type) {
    // Unit has a key of its own, so it is dealt with before the range check and the lookup in
    // CHARA_NAME.
    if (type == CharacterType::Unit) return ZT_CommonText::Get("CharacterType_Group");
    if (type < CharacterType::Noza || type > CharacterType::Sadia) return none;
    return ZT_CommonText::Get(Text("CharacterType_") + ZT_Def::CHARA_NAME[int(type)]);
}

Text ZT_Card::ConvertCardSize(ZT_Def::CardSpriteSize size) {
    switch (size) {
        case ZT_Def::CardSpriteSize::Small: return ZT_Def::CardSpriteSizeName::Small;
        case ZT_Def::CardSpriteSize::Medium: return ZT_Def::CardSpriteSizeName::Medium;
        case ZT_Def::CardSpriteSize::Large: return ZT_Def::CardSpriteSizeName::Large;
        default: return "";
    }
}

void ZT_Card::UnsetNewCard(const UserCard& card) { UnsetNewCard(card.Id); }

void ZT_Card::UnsetNewCard(int id) {
    const auto rows = ZT_LocalData::loadData<L_CARD>();
    // An unknown id changes no row, but the rows are saved all the same.
    if (const Ref<L_CARD> row = rows ? rows->find(&L_CARD::ID, id) : nullptr) row->IS_NEW = 0;
    ZT_LocalData::saveData(rows);
}
