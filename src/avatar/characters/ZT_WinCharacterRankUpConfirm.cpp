/*
 * Fills the window that asks before a rank-up and decides which buttons it offers. Most of the
 * input is not in the window's parameters but on the game master: the character, her rank, the
 * chosen kinds and the two bonus rows must be set there before setParam runs. From these a
 * CharacterRank yields the price, which is shown and then weighed against the player's gold and
 * materials.
 */
#include "avatar/characters/ZT_WinCharacterRankUpConfirm.h"

#include "avatar/characters/AvatarCharacterRankup.h"
#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "data/ZT_User.h"
#include "engine/base/Format.h"
#include "engine/base/Palette.h"
#include "engine/ui/Label.h"
#include "engine/ui/Outline.h"
#include "ui/widgets/UiParts.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(ZT_WinCharacterRankUpConfirm)

namespace {
void fillNeedSlot(Object& slot, const Ref<L_ITEM_LIST>& item, int held, int needed) {
    // Holding exactly the number needed is enough: 5/5 is shown as payable, 4/5 in gray with the
    // alarm color.
    const bool isShort = held < needed;
    const Ref<Object> icon = slot.child("Icon"), count = slot.child("Text");
    icon->get<Image>()->setEnabled(true);
    // The item is null if the material list has no entry for it. No picture is loaded then, while
    // the count still appears, as 0 of the number needed.
    if (item) icon->getOrAdd<ZT_ImageLoader>()->setup_assetBundle(item->ASSET_PATH, item->ASSET_NAME);
    icon->get<Image>()->setColor(isShort ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1});
    count->setActive(true);
    count->get<Label>()->setText(format("{0}/{1}", held, needed));
    count->get<Label>()->setColor(isShort ? Palette::alarm : Color{1, 1, 0, 1});
    count->get<Outline>()->setColor(isShort ? Color{1, 1, 1, 1} : Color{0, 0.392f, 0.686f, 1});
}
}  // namespace

void ZT_WinCharacterRankUpConfirm::setParam(const WinParams& dicParam) {
    // Without parameters the window keeps its present content and buttons.
    if (dicParam.empty()) return;
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const CharacterRank rank(master.avatarCharacterId, master.nRank);
    const CharacterRank::Materials materials = AvatarCharacterRankup::getMaterialList();
    const CharacterRank::Price price = rank.priceOf(master.listType);

    showBonuses();
    readCommonKeys(dicParam);
    for (const char* key : {ZT_WindowMng::KEY_TITLE, "GetText", "UseItem", "NotEnough"})
        if (dicParam.has(key)) CardScreens::setLabelText(child(key), dicParam.get(key));
    setText("Gp/Text", ZT_CommonText::Get("AvatarRankUpUseGp"));
    // The parameters only decide whether these labels are filled. The text is the price worked out
    // above, not the value passed in, with its thousands grouped: 12500 reads 12,500.
    for (const char* key : {"BeforeGp", "AfterGp"})
        if (dicParam.has(key)) setText(key, format("{0:#,0}", price.gold));
    showNeeds(price.needs, materials);

    // What lacks for one of several kinds is left to the server.
    const bool lacksMaterial = master.listType.size() == 1 && rank.lacksMaterial(master.listType.front(), materials);
    // Gold is compared here because lacksMaterial leaves it out. The sum covers all chosen kinds
    // together.
    const bool lacksGold = ZT_User::Status()->GOLD < price.gold;
    // The last rank with everything raised offers nothing to buy, so it falls back to the center
    // button even when the price could be paid.
    const bool isOffered = !lacksMaterial && !lacksGold && !rank.isFinished();
    // This notice speaks of gold alone; missing materials show in their own slots.
    CardScreens::show(child("NotEnough"), lacksGold && !rank.isFinished());
    CardScreens::show(child("Button/LeftButton"), isOffered);
    CardScreens::show(child("Button/RightButton"), isOffered);
    CardScreens::show(child("Button/CenterButton"), !isOffered);
}

void ZT_WinCharacterRankUpConfirm::showBonuses() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Both rows are needed for a comparison. If either is missing, the bonus part is left
    // untouched.
    if (!master.lBeforeRankUp || !master.lAfterRankUp) return;
    for (auto& kind : RankKinds::all) {
        const Text row = format("RankStatus/{0}/", kind.row);
        // The kind's member pointer picks the same column out of both rows. For HP going from 3 to
        // 5 the row reads "3 %" and "5 %" and its "Raised" mark is shown; with equal values the
        // mark is hidden.
        const int before = master.lBeforeRankUp.get()->*kind.column, after = master.lAfterRankUp.get()->*kind.column;
        setText(row + "Before", format("{0} %", before));
        setText(row + "After", format("{0} %", after));
        UiParts::dress(child(row + "Icon"), format("Icon_{0}_m", kind.bonus));
        UiParts::dress(child(row + "Arrow"), "Dialog_yajirushi");
        CardScreens::show(child(row + "Raised"), after != before);
    }
}

// Walks the slots and the needs side by side, in the order in which the price collected them. The
// number of slots is the limit: needs beyond it are not drawn.
void ZT_WinCharacterRankUpConfirm::showNeeds(const Dict<int, int>& needs, const CharacterRank::Materials& materials) {
    auto need = needs.begin();
    for (Object* slot : child("Grid")->children()) {
        // Each slot is emptied first, and the loop runs on after the last need, so that no slot
        // keeps an entry from an earlier filling.
        slot->child("Icon")->get<Image>()->setEnabled(false);
        slot->child("Text")->setActive(false);
        if (need == needs.end()) continue;
        const auto [itemId, needed] = *need;
        fillNeedSlot(*slot, materials.get(itemId), CharacterRank::held(materials, itemId), needed);
        ++need;
    }
}

void ZT_WinCharacterRankUpConfirm::CloseDialog() {
    ZT_Sound::playClick();
    close();
}
