// The road of bosses.

#include "cards/CardScreens.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "data/ZT_LocalData.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "quest/map/ZT_BackgroundHandler.h"
#include "quest/map/ZT_CameraHandler.h"
#include "raid/UserSelectRaidInfo.h"
#include "raid/map/RaidAreaSelect.h"
#include "ui/widgets/UiParts.h"

namespace {
// ViewSelectArea hands the sky layer to ZT_BackgroundHandler. createAreaData lets the quest camera
// draw both layers, and closeMap leaves it the map layer alone.
constexpr int raidSkyLayer = 8, raidMapLayer = 12;
// Compared with a boss row's STATE, so the values 0 and 1 are fixed by the data. A row with
// another value counts as neither beaten nor open in showBoss.
enum E_BOSS_STATE { BOSS_BEATEN, BOSS_PRESENT };

/// Those parts of a boss's place that the map has.
void dressBossParts(Object& node) {
    using Page = RaidAreaSelect;
    using Name = Page::ResourceName;
    // Both prefixes end in a slash, so that a part's name can be appended to make a path below the
    // boss's node.
    const Text gauge = format("{0}/{1}/", Page::BossZoneObjectName, Page::BossZoneHpObjectName), clear = Text(Page::BossClearObjectName) + "/";
    const std::pair<Text, const char*> parts[] = {
        {gauge + Page::BossZoneBackgroundObjectName, Name::Raid_gauge},
        {gauge + Page::BossZoneFillAreaObjectName + "/" + Page::BossZoneFillObjectName, Name::Raid_gauge_on},
        {clear + "Seal", Name::Raid_clear},
        {clear + Page::BossChestBoxObjectName, Name::Raid_reward},
        {Page::BossIconObjectName, Name::Raid_number},
    };
    // A node that lacks one of the parts is passed over, so maps may leave some out.
    for (auto& [path, sprite] : parts)
        if (const Ref<Object> part = node.child(path)) UiParts::dress(part, sprite, Page::AreaSelectAssetPath);
}

void showBossZone(const Ref<Object>& zone, const L_GUILD_RAID_ENEMY& boss) {
    if (const Ref<Object> icon = zone->child(RaidAreaSelect::BossZoneAttributeObjectName))
        icon->get<Image>()->setSprite(GX_Sprite::getSprite("ZT_SP_Attribute", format("Attribute{0}_s.png", boss.ATTRIBUTE)));
    CardScreens::setText(zone, RaidAreaSelect::BossZoneLabelObjectName,
                         ZT_CommonText::Get("GuildRaidBossNameText", boss.ENEMY_NAME, toText(boss.LOOP_CNT)));
    const Ref<Object> gauge = zone->child(RaidAreaSelect::BossZoneHpObjectName);
    if (!gauge) return;
    // The slider serves as a gauge: with HP_MAX 1200 and HP 300 it stands at a quarter. The range
    // goes in before the value, so that the value is measured against this boss's maximum, and the
    // player cannot drag it.
    Slider& hp = *gauge->get<Slider>();
    hp.setRange(0, float(boss.HP_MAX));
    hp.setValue(float(boss.HP));
    hp.setInteractable(false);
}
}  // namespace

void RaidAreaSelect::InitializeScene() {
    // Without a status no map is built. showBoss reads the raid's dates from cStatus with no check
    // of its own.
    if (cStatus) createAreaData();
}

void RaidAreaSelect::createAreaData() {
    // An empty music table is taken as the sign that the master data is not there. The dialog then
    // takes the place of the map.
    if (ZT_LocalData::countRows(recordClass<M_MUSIC>()) <= 0) return _createErrorDialog(GetMasterMusicError);
    if (!normalViewObj) return;
    normalViewObj->setParent(Object::find("Quest_Canvas"));
    // Set after the new parent, since an anchored position is relative to the parent.
    normalViewObj->setAnchoredPosition(vec2(0));
    normalViewObj->setActive(true);
    QuestCameraObj->get<Camera>()->setLayers({raidSkyLayer, raidMapLayer});
    ViewSelectArea();
}

void RaidAreaSelect::ViewSelectArea() {
    if (!normalViewObj) return;
    // A repeated call replaces the former map, so the boss nodes, the map and the effect go before
    // new ones are made. The effect begins as a child of the map but is handed on to layBehind, so
    // it is destroyed by itself.
    ClearAreaObjects();
    for (auto& former : {mapObj, effectObj})
        if (former) former->destroy();
    mapObj = AssetBundleMng::instantiate(mapBundle(), AreaAssetName, normalViewObj);
    if (!mapObj) return _createErrorDialog(GetMasterEventError);
    mapObj->setName(AreaAssetName);
    mapObj->setAnchoredPosition({320, 320});
    effectObj = mapObj->child("AreaEffect_01");
    if (effectObj) ZT_BackgroundHandler::layBehind(*effectObj, backgroundObj, raidSkyLayer);

    // The key of the dictionary picks the node: key 3 belongs to the child named PreAreaName
    // followed by 3. A boss without such a node is not shown. The nodes are kept in areaObjects
    // for ClearAreaObjects.
    for (auto& [order, boss] : dicL_GuildRaidEnemy)
        if (const Ref<Object> node = mapObj->child(PreAreaName + toText(order))) showBoss(*areaObjects.emplace_back(node), *boss);
    for (Object* road : mapObj->children()) {
        if (!road->name().starts_with("Road")) continue;
        // With nRoadNum at 3, Road3 is drawn as passed and Road4 as still ahead.
        const bool isPassed = numberInName(road->name()) <= nRoadNum;
        UiParts::dress(road, isPassed ? ResourceName::Raid_root_on : ResourceName::Raid_root_off, AreaSelectAssetPath);
    }
}

void RaidAreaSelect::showBoss(Object& node, const L_GUILD_RAID_ENEMY& boss) {
    const bool isBeaten = boss.STATE == BOSS_BEATEN;
    // A boss that is present is open only while the raid's time runs. Outside it the boss stays
    // visible but grey, without zone, combo or arrow.
    const bool isOpen = boss.STATE == BOSS_PRESENT && ZT_Master::isInTime(cStatus->START_DATE, cStatus->END_DATE);
    dressBossParts(node);
    CardScreens::show(node.child(BossEnemyObjectName), !isBeaten);
    CardScreens::show(node.child(BossClearObjectName), isBeaten);
    for (const char* part : {BossZoneObjectName, BossComboObjectName, BossArrowObjectName}) CardScreens::show(node.child(part), isOpen);
    SetGrayOutEnemy(node.child(BossEnemyObjectName), !isOpen);
    // A beaten boss keeps the lit square although it is not open; the unlit one is for those that
    // are neither.
    UiParts::dress(node.child(BossSquareObjectName), isBeaten || isOpen ? ResourceName::Raid_boss_on : ResourceName::Raid_boss_off, AreaSelectAssetPath);
    // What follows is for open bosses alone, the press handler included.
    if (!isOpen) return;

    if (const Ref<Object> zone = node.child(BossZoneObjectName)) showBossZone(zone, boss);
    CardScreens::setText(&node, BossComboObjectName, boss.COMBO_CNT == 0 ? Text("") : Text(toText(boss.COMBO_CNT) + ZT_CommonText::Get("GuildRaidComboText")));
    // The id is captured by value, because the handler outlives this call and the row may be gone
    // when the button is pressed.
    node.get<Button>()->onClick.add(bind(this, [this, nId = boss.RAID_ENEMY_ID] {
        // Both places get the id before OnClickAreaImage runs. RaidDeparture later reads the one
        // in UserSelectRaidInfo for its requests.
        ZT_GameMaster::getInstance().nSelectEnemyId = UserSelectRaidInfo::SelectEnemyId = nId;
        OnClickAreaImage();
    }));
}

void RaidAreaSelect::SetGrayOutEnemy(const Ref<Object>& enemy, bool isGrayOut) {
    if (!enemy) return;
    // White undoes an earlier grey, so the same call serves both ways.
    const Color color = isGrayOut ? Color{110 / 255.f, 112 / 255.f, 156 / 255.f, 1} : Color{1, 1, 1, 1};
    enemy->walk([color](Object& part) {
        if (SpriteRenderer* picture = part.peek<SpriteRenderer>()) picture->setColor(color);
        return true;
    });
}

// Brings up the boss's zone once the node's clip has ended. A node that is gone or has no
// ClipPlayer ends the wait too, hence the second check of areaObj afterwards.
Routine RaidAreaSelect::ChangeAreaIcon(Ref<Object> areaObj) {
    co_await until([areaObj] { return !areaObj || !areaObj->peek<ClipPlayer>() || !areaObj->get<ClipPlayer>()->playing(); });
    if (areaObj) CardScreens::show(areaObj->child(BossZoneObjectName), true);
}

void RaidAreaSelect::ClearAreaObjects() {
    // The list is emptied before the first node is destroyed, so areaObjects does not hold dying
    // nodes meanwhile.
    for (auto& node : std::exchange(areaObjects, {}))
        if (node) node->destroy();
}

/// Sky and map lie on other canvases than the page, and do not go with it by themselves.
void RaidAreaSelect::closeMap() {
    // Taking the camera out of the member makes a second call return at once. The camera itself is
    // not destroyed: it gets back its position, size and layer, while the background and the map
    // page are.
    const Ref<Object> camera = std::exchange(QuestCameraObj, nullptr);
    if (!camera) return;
    camera->setWorldPosition(vcameraPos);
    camera->get<Camera>()->size = 4;
    camera->get<Camera>()->setLayers({raidMapLayer});
    camera->get<ZT_CameraHandler>()->isEnabled = false;
    for (auto& part : {backgroundObj, normalViewObj})
        if (part) part->destroy();
}
