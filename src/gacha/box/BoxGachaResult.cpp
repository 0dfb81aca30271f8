/*
 * Plays the result of a box draw from the stored prize list. A chest with a hidden thumbnail is
 * built for every prize first; then the chests open strictly one after another while the grid
 * moves up a page after every ten. The position of a chest in the grid is its key throughout: it
 * finds the chest, its thumbnail and its entry among the special ones. However the show goes, it
 * ends in showAll, which puts every chest into its opened state and hands scrolling to the player.
 */
#include "gacha/box/BoxGachaResult.h"

#include "cards/rewards/RewardDialog.h"
#include "cards/rewards/RewardIcon.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "data/records/Replies.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/widgets/UiParts.h"

REGISTER(BoxGachaResult)

namespace {
constexpr float scrollNum = 308;  // the two rows of ten chests

/// Drops and the materials for cards come one by one.
bool isNeverCounted(int type) {
    const auto within = [type](int first, int last) { return type >= first && type <= last; };
    // Both ends count: 812 lies within 810 to 813 and is never counted, while 815 falls between
    // two ranges and keeps its count.
    return within(801, 803) || within(810, 813) || within(820, 822) || within(830, 833);
}

Ref<Sprite> chestPicture(const ITEM_ID_LIST& item) {
    // The prize's own picture wins. Without one the rank decides, so rank 3 gives Chest_s_3; if
    // that is lacking too, the result is null and the caller switches the image off.
    const Ref<Sprite> own = UiParts::sprite(item.CHEST_ASSET_NAME, lower(item.CHEST_ASSET_PATH));
    return own ? own : UiParts::sprite("Chest_s_" + toText(item.ITEM_RANK));
}
}  // namespace

Routine BoxGachaResult::startToShowtheResults() {
    ScrollViewObj = GachaResultBackGround->child("Scroll View");
    ResultObj = ScrollViewObj->child("Content");
    ScrollViewObj->get<ScrollView>()->setEnabled(false);
    // The count is taken before the chest is added, so names and positions both start at 0.
    for (auto& item : ZT_LocalData::loadData<ITEM_ID_LIST>()) CreatecardThumbnail(*item, *createChest(*item, ResultObj->childCount()));
    if (ResultObj->childCount() == 1) ScrollViewObj->setSize({622, 150});

    for (int i = 0; i < ResultObj->childCount(); ++i) {
        if (i % 10 == 0) {
            co_await seconds(0.2f);
            // Integer division gives the page: chests 0 to 9 show at height 0, chest 10 moves the
            // grid to 308 and chest 20 to 616.
            ResultObj->setAnchoredPosition({0, float(i / 10) * scrollNum});
        }
        // Waiting here keeps the order; the next chest starts only when this one is open.
        co_await ShowTheCardThumbnailEgg(i);
    }
    co_await nextFrame();
    showAll();
}

Ref<Object> BoxGachaResult::createChest(const ITEM_ID_LIST& _lItem, int cardCnt) {
    const Ref<Object> chest = instantiate(Text(prefabPath) + "EggThumbnail", ResultObj);
    chest->setName("EggThumbnail" + toText(cardCnt));
    const Ref<Sprite> picture = chestPicture(_lItem);
    chest->get<Image>()->setSprite(picture);
    chest->get<Image>()->setEnabled(bool(picture));
    return chest;
}

void BoxGachaResult::CreatecardThumbnail(const ITEM_ID_LIST& _lItem, Object& chest) {
    const Ref<Object> thumbnail = instantiate(Text(prefabPath) + "ItemThumbnail", &chest);
    thumbnail->setName("ItemThumbnail" + toText(chest.index()));
    // Present but invisible until CreatecardThumbnailSkip sets the scale back to 1.
    thumbnail->setScale(0);
    const auto& cards = gameData().dicL_Card;
    // Needs both the card type and a row in the player's card table; a card without such a row is
    // shown as an ordinary reward icon.
    if (const Ref<L_CARD> card = _lItem.ITEM_TYPE == RewardDialog::card && cards ? cards->get(toText(_lItem.ITEM_ID)) : nullptr) {
        thumbnail->child("Item")->setActive(false);
        return showCard(*thumbnail, *card);
    }
    thumbnail->get<Image>()->setEnabled(true);
    RewardIcon::Look look = RewardIcon::Look::of(_lItem);
    if (isNeverCounted(look.type)) look.count = 1;
    RewardIcon::show(thumbnail->child("Item"), look);
}

Routine BoxGachaResult::ShowTheCardThumbnailEgg(int cardCnt) {
    // ID_LIST holds positions in the grid, counted from 0, not ids of prizes.
    const bool isSpecial = gameData().listIdList && gameData().listIdList->find(&ID_LIST::ID, cardCnt);
    const float fAnimTime = isSpecial ? 0.5f : 0.1f;
    const Ref<Object> flash = instantiate(Text(prefabPath) + (isSpecial ? "Effect_BoxItemGetSpecial" : "Effect_BoxItemGet"), ResultObj->child(cardCnt));
    co_await seconds(0.2f);
    if (isSpecial)
        playAppearanceSound(3);
    else
        ZT_Sound::loadPlaySE(ZT_Def::GACHA_POP_CARD, "");
    // Together with the wait before the sound, an ordinary chest takes about 0.3 seconds and a
    // special one 0.7.
    co_await seconds(fAnimTime);
    destroyTargetObj(*flash, 0.2f);
    objPopUpEffect(CreatecardThumbnailSkip(cardCnt), 1.03f, fAnimTime);
}

Ref<Object> BoxGachaResult::CreatecardThumbnailSkip(int cardCnt) {
    // The thumbnail must be the first child of its chest. The flash is added later and so comes
    // behind it.
    const Ref<Object> chest = ResultObj->child(cardCnt), thumbnail = chest->child(0);
    chest->get<Image>()->setEnabled(false);
    chest->get<ClipPlayer>()->setEnabled(false);
    chest->setRotation(0.f);
    thumbnail->setScale(1);
    return thumbnail;
}

void BoxGachaResult::showAll() {
    // Chests that are open already go through this again without harm, since it only sets fixed
    // values.
    for (int i = 0; i < ResultObj->childCount(); ++i) CreatecardThumbnailSkip(i);
    ResultObj->setAnchoredPosition({0, 0});
    ScrollViewObj->get<ScrollView>()->setEnabled(true);
    finish();
}
