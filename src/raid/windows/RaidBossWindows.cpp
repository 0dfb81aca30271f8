/*
 * Fills the windows about a raid boss from the rows in the game data. The base class takes the
 * boss's id from the window's parameters, and each window then finds its row by that id: the
 * detail window among the present enemies, the result window among the results. The helpers for
 * boss, HP and reward fields are templates shared by these row types, so their columns must keep
 * the same names. When a row is not found, the window stays unfilled.
 */
#include "raid/windows/RaidBossWindows.h"

#include "cards/CardScreens.h"
#include "core/Debug.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "raid/map/RaidAreaSelect.h"
#include "raid/map/RaidResults.h"
#include "ui/widgets/UiParts.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(RaidBossWindow)
REGISTER(ZT_WinGuildRaidDetail)
REGISTER(ZT_WinGuildRaidInfo)
REGISTER(ZT_WinGuildRaidResult)

namespace {
using RaidSprite = RaidAreaSelect::ResourceName;

void dressFromRaid(const Ref<Object>& parent, const char* path, const char* sprite) {
    UiParts::dress(parent->child(path), sprite, RaidBossWindow::RAID_ASSET_PATH);
}

// A missing list gives null just as a missing row does, so callers need a single check.
template <class Row>
Ref<Row> rowOfBoss(const Ref<ListOf<Row>>& rows, int nId) { return rows ? rows->find(&Row::RAID_ENEMY_ID, nId) : nullptr; }

// A maximum of 0 gives 0 instead of a division by zero. 300 of 1200 gives 0.25.
double shareOfBoss(int part, int nHpMax) { return nHpMax > 0 ? double(part) / nHpMax : 0; }

/// With the sign of its attribute to the left of the letters.
void showBossName(Object& label, const Text& sName, int nAttribute, float fIconScale) {
    label.get<Label>()->setText(sName);
    // The width follows the letters, so the text has to be set first. The icon hangs on the
    // label's left edge, and a wider label would leave a gap before the name.
    label.setSize({label.get<Label>()->preferredWidth() + 8, label.size().y});
    ZT_Master::createAttributeIcon(nAttribute, "s", label, Align::middleCenter, {0, 0}, 0);
    const Ref<Object> icon = label.child("AttributeIcon");
    if (!icon) return;
    // The icon's right edge is pinned to the middle of the label's left edge, so it lies wholly
    // outside the label whatever its scale.
    icon->setPivot({1, 0.5f});
    icon->setAnchors({0, 0.5f}, {0, 0.5f});
    icon->setAnchoredPosition({0, 0});
    icon->setScale({fIconScale, fIconScale, 1});
}

template <class Row>
void showBossField(const Ref<Object>& field, const Row& boss, const Text& sHp) {
    field->child("Image_Boss")->get<ZT_ImageLoader>()->setup_assetBundle(boss.ENEMY_DETAIL_ASSET_PATH, boss.ENEMY_DETAIL_ASSET_NAME);
    dressFromRaid(field, "Field_Hp/Field_Bar/Frame", RaidSprite::Raid_hp_off);
    for (const char* path : {"Field_Hp/Field_Bar/Mask", "Field_Hp/Field_Bar/Mask/Bar"}) dressFromRaid(field, path, RaidSprite::Raid_hp_on);
    // The bar is shortened by its horizontal scale: HP 300 of 1200 gives 0.25. The text beside it
    // comes ready from the caller, as the windows word it differently.
    field->child("Field_Hp/Field_Bar/Mask/Bar")->setScale({float(shareOfBoss(boss.HP, boss.HP_MAX)), 1, 1});
    CardScreens::setText(field, "Field_Hp/Text_Hp", sHp);
}

template <class Row>
void showRewardField(const Ref<Object>& field, const Row& boss) {
    dressFromRaid(field, "Image_Label", RaidSprite::Raid_heading_reward);
    dressFromRaid(field, "Field_Item/Bg", RaidSprite::Raid_sub_box);
    // With no icons named, the heading and the box are still dressed but stay empty.
    if (boss.DETAIL_REWARD_ICON_ASSET_NAME.empty()) return;
    // The column holds sprite names parted by commas: "a.png,b.png" makes UnitRaidItem_0 and
    // UnitRaidItem_1, both from the same asset path.
    for (int i = 0; const Text& sprite : split(boss.DETAIL_REWARD_ICON_ASSET_NAME, ",")) {
        const Ref<Object> item = instantiate(Text(RaidResults::folder) + "UnitRaidItem", field->child("Field_Item/Scroll View/Content"));
        item->setName(format("UnitRaidItem_{0}", i++));
        item->child("Item")->get<ZT_ImageLoader>()->setup_assetBundle(boss.DETAIL_REWARD_ICON_ASSET_PATH, sprite);
        // The list names sprites without amounts, so there is no number to show.
        item->child("Item/Num")->setActive(false);
    }
}

WinParams descriptionParams(const L_GUILD_RAID_ENEMY& boss, const Text& sNo, const Text& sYes, const Text& sOk) {
    using namespace ZT_WindowMng;
    // Texts and sounds are given for the left, right and centre buttons alike, so the same set
    // serves both windows that show a description.
    return {{KEY_TITLE, ""}, {KEY_L_BTN, sNo}, {KEY_R_BTN, sYes}, {KEY_C_BTN, sOk}, {KEY_SE_L_CLICK, ZT_Def::SE_CLICK_CANCEL},
            {KEY_SE_R_CLICK, ZT_Def::SE_CLICK_OK}, {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK}, {KEY_SE_CLOSE, ZT_Def::SE_CLICK_CANCEL},
            {KEY_MESSAGE, boss.DISCRIPTION}};
}
}  // namespace

void RaidBossWindow::setParam(const WinParams& dicParam) {
    // The default sounds are set before the common keys are read, so they cannot overwrite
    // anything taken from the parameters.
    sSeRightClick = sSeCenterClick = ZT_Def::SE_CLICK_OK;
    sSeLeftClick = ZT_Def::SE_CLICK_CANCEL;
    readCommonKeys(dicParam);
    // A missing or unreadable id becomes 0, and the search for the row goes on with that.
    nId = readInt(dicParam.get("RAID_ENEMY_ID")).value_or(0);
}

Ref<L_GUILD_RAID_ENEMY> RaidBossWindow::findEnemy() const { return rowOfBoss(gameData().listL_GuildRaidEnemy, nId); }

// --- before the battle ---

void ZT_WinGuildRaidDetail::setParam(const WinParams& dicParam) {
    // Has to run first, because findEnemy searches by the id that it reads.
    RaidBossWindow::setParam(dicParam);
    enemy = findEnemy();
    // The row is kept in a member, and onDrawInfo checks it again before opening the description.
    if (!enemy) return;
    showBossName(*child("Title/Text"), format("  {0} {1}周目", enemy->ENEMY_NAME, enemy->LOOP_CNT), enemy->ATTRIBUTE, 1.25f);
    showBossField(child("Contents/Field_Boss"), *enemy, format("{0} / {1}", enemy->HP, enemy->HP_MAX));
    dressFromRaid(child("Contents/Field_Boss"), "Btn_BossInfo", RaidSprite::Raid_btn_i);
    showRewardField(child("Contents/Field_Reward"), *enemy);
}

void ZT_WinGuildRaidDetail::onDrawInfo() {
    using namespace ZT_WindowMng;
    // Presses while the window is still opening are ignored.
    if (!isFullyShown()) return;
    if (!enemy) return Debug::Log("敵情報がありません：" + toText(nId));
    WinParams params = descriptionParams(*enemy, "いいえ", "はい", "ＯＫ");
    params.set(KEY_BG_ASSET_PATH, RAID_ASSET_PATH);
    params.set(KEY_BG_ASSET_NAME, RaidSprite::Raid_pop_up);
    // Added on top of this window rather than in its place, so that _onClose can return to it.
    addLoadPrefab(ADD, "Win_GuildRaidInfo", RaidResults::folder, params, {.center = bind(this, &ZT_WinGuildRaidDetail::_onClose)});
}

void ZT_WinGuildRaidDetail::_onClose(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE) {
    // The id comes from the window that was pressed, so this goes back to whichever one lay before
    // it.
    ZT_WindowMng::closeWindow(goWindow->get<ZT_WinBase>()->getPrevWindowId());
}

// --- after it ---

void ZT_WinGuildRaidResult::setParam(const WinParams& dicParam) {
    RaidBossWindow::setParam(dicParam);
    if (const Text* title = dicParam.find(ZT_WindowMng::KEY_TITLE)) setText("Title/Text", *title);
    // One class serves both result windows, and the object's name tells which list to search. The
    // row must still be in its queue here, which is why RaidResults opens the window before
    // erasing it.
    if (object().name() == RaidResults::memberWindow) {
        if (const auto result = rowOfBoss(gameData().listL_GuildRaidResultMember, nId)) showMember(*result);
    } else if (const auto result = rowOfBoss(gameData().listL_GuildRaidResult, nId)) {
        showOwn(*result);
    }
}

void ZT_WinGuildRaidResult::showOwn(const L_GUILD_RAID_RESULT& result) {
    enum { beaten, standing };
    // Any state but 0 and 1 leaves both content blocks as they are.
    if (result.STATE != beaten && result.STATE != standing) return;
    const Ref<Object> contents = child(result.STATE == beaten ? "Contents_Defeat" : "Contents_Continue");
    contents->setActive(true);
    // A beaten boss shows the win sign and the rewards, one still standing its picture and
    // remaining HP. The result field below is filled in both cases.
    if (result.STATE == beaten) {
        dressFromRaid(contents, "Image_Win", RaidSprite::Raid_win);
        showRewardField(contents->child("Field_Reward"), result);
    } else {
        showBossField(contents->child("Field_Boss"), result, ZT_CommonText::Get("GuildRaidResultHp", result.HP, result.HP_MAX));
    }
    const Ref<Object> field = contents->child("Field_Result");
    dressFromRaid(field, "Bg", RaidSprite::Raid_sub_box);
    dressFromRaid(field, "Image_Label", RaidSprite::Raid_heading_result);
    showBossName(*field->child("Text_BossName"), ZT_CommonText::Get("GuildRaidResultBossName", result.ENEMY_NAME, toText(result.LOOP_CNT)),
                 result.ATTRIBUTE, 1);
    // The share is capped, since the damage dealt may exceed the boss's maximum: 1500 of 1200
    // would be 125 and shows as 100.00%, while 300 of 1200 shows as 25.00%. The damage itself is
    // printed uncapped.
    const double percent = std::min(shareOfBoss(result.TOTAL_ATTACK_HP, result.HP_MAX) * 100, 100.);
    CardScreens::setText(field, "Text_Damaged", format("{0} ({1:F2}%)", result.TOTAL_ATTACK_HP, percent));
}

void ZT_WinGuildRaidResult::showMember(const L_GUILD_RAID_RESULT_MEMBER& result) {
    setText("Contents/Text_Label", ZT_CommonText::Get("GuildRaidResultAlreadyKilled", literal(result.USER_NAME), result.ENEMY_NAME));
    showRewardField(child("Contents/Field_Reward"), result);
}

/// Its button has to close it: nobody else listens.
void ZT_WinGuildRaidResult::onDrawInfo() {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    // The description is read from the list of present enemies, not from the result. If the boss
    // is no longer in that list, the press does nothing.
    const Ref<L_GUILD_RAID_ENEMY> boss = findEnemy();
    if (!isFullyShown() || !boss) return;
    // Takes this window's place, unlike the detail window's description, which is added on top.
    addCommonPrefab(CHANGE, "Win_BossInfo", descriptionParams(*boss, Get("No"), Get("Yes"), Get("OK")), ONE,
                    {.center = bind(this, [this](const Ref<Object>&, E_BTN_TYPE) { closeWindow(nEntryId); })});
}
