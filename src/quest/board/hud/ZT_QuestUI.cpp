#include "quest/board/hud/ZT_QuestUI.h"

#include <cmath>

#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "engine/base/Numbers.h"
#include "engine/object/Tween.h"
#include "engine/ui/controls/Button.h"
#include "quest/board/Quest.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
/// The counter of each rank of item: the chest with a paid coin counts as a golden one, notes have the last.
constexpr int TREASURE_TYPE_CHANGE[] = {0, 1, 2, 3, 3, 0, 0, 0, 0, 0, 10};
constexpr float lowHpRatio = 0.2f;

void showButtonSprite(const Ref<Object>& goButton, std::string_view sName) {
    if (goButton) goButton->get<Image>()->setSprite(GX_Sprite::getSprite("ZT_SP_QuestUI", sName));
}

void showText(const Ref<Object>& go, const Text& sText) { go->get<Label>()->setText(sText); }
}  // namespace

void ZT_QuestUI::init() { cQuest = Quest::find(); }

void ZT_QuestUI::setupQuestUI() {
    const Ref<Object> go = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, ZT_QuestDef::HIERARCHY_QUEST_UI, cQuest->goLayout);
    for (const char* part : {"Upper", "Under"}) cQuest->addDrawParts_quest(go->child(part));
    goQuestSpeedBtn = _forward(go->child("Upper/SpeedUp_Btn"));
    goQuestPauseBtn = _forwardPause(go->child("Upper/Pause_Btn"));
    goQuestHp = go->child("Under/HP_Base");
    goQuestHpBar = goQuestHp->child("HP_Gauge_Mask/HP_Gauge");
    goGetItem = go->child("Under/GetItem_Base/Grid");
    goGp = go->child("Under/GetItem_Base/GP");
}

void ZT_QuestUI::setupBattleUI() {
    goBattleUI = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, ZT_QuestDef::HIERARCHY_BATTLE_UI, cQuest->goLayout);
    const Ref<Object> goBackGround = goBattleUI->child("BackGround"), goUpper = goBattleUI->child("PlayerArea/Upper"),
                      goDeck = goBattleUI->child("PlayerArea/Under/Deck_Base");
    ZT_Master::resizeTransform_fullScreen(*goBackGround, *cQuest->goCanvasUI);
    GX_wxUtility::addCanvas(*goBackGround, true, -1);  // behind the enemies
    for (auto& part : {goBackGround, goUpper, goDeck}) cQuest->addDrawParts_battle(part);

    goBattleSpeedBtn = _forward(goUpper->child("SpeedUp_Btn"));
    goBattleAutoBtn = _forward(goUpper->child("Auto_Btn"));
    _forward(goUpper->child("Skip_Btn"));
    _forwardPause(goUpper->child("Pause_Btn"));
    goBattleSkillBtn = _forward(goDeck->child("Skill_Button"));
    setSkillBtn(false);
    goBattleHp = goDeck->child("HP_Base");
    goBattleHpBar = goBattleHp->child("HP_Gauge_Mask/HP_Gauge");
    goBattleHpIcon = goBattleHp->child("HP_Gauge_Symbol/HP_Heart");
}

Ref<Object> ZT_QuestUI::_forward(const Ref<Object>& goButton) {
    if (goButton) goButton->get<Button>()->onClick.add(bind(this, [this, goButton] { cQuest->onClick(goButton); }));
    return goButton;
}

Ref<Object> ZT_QuestUI::_forwardPause(const Ref<Object>& goButton) {
    const Ref<ZT_MouseEvent> touch = goButton->add<ZT_MouseEvent>();
    touch->onShortTap = bind(cQuest.get(), &Quest::onClick);
    if (ZT_Master::isVersion_enableDebug()) touch->onLongTap = bind(cQuest.get(), &Quest::onLongTap);
    goButton->setActive(!cQuest->bTutorialNavi);
    return goButton;
}

/// The gauges flicker when little is left.
void ZT_QuestUI::update() {
    if (!goQuestHpBar || !(goQuestHpBar->scale().x > 0 && goQuestHpBar->scale().x < lowHpRatio)) return;
    fFlashingTime += 0.1f;
    if (fFlashingTime >= 180) fFlashingTime -= 180;
    _tintHpBars(std::abs(std::cos(180 - fFlashingTime)));
}

void ZT_QuestUI::_tintHpBars(float fBrightness) {
    for (auto& bar : {goQuestHpBar, goBattleHpBar}) bar->get<Image>()->setColor({fBrightness, fBrightness, fBrightness, 1});
}

void ZT_QuestUI::updateHpBar(float fRatio) {
    const L_TEMP_STATUS& status = *cQuest->cL_TempStatus;
    for (auto& bar : {goQuestHpBar, goBattleHpBar}) bar->setScale({fRatio, 1, 1});
    Tween::scale(goBattleHp->child("HP_Gauge_Mask/HP_Loss"), {fRatio, 1, 1}, {.time = 0.35f, .delay = 0.35f});
    goBattleHpIcon->setPosition({blend(0, ZT_QuestDef::SIZE_HP_BAR_W, fRatio), 0, 0});
    showText(goQuestHp->child("HP"), format("{0} / {1}", status.HP, status.HP_TOTAL));
    showText(goBattleHp->child("HP"), format("{0}/{1}", status.HP, status.HP_TOTAL));
    _tintHpBars(1);
    fFlashingTime = 0;
}

void ZT_QuestUI::drawHurt() {
    const Ref<Object> goHurt = goBattleUI->child("BackGround/Hurt");
    goHurt->setActive(true);
    goHurt->get<Image>()->setColor({1, 1, 1, 1});
    Tween::alpha(goHurt, 0, {.time = 0.4f, .ease = Ease::quadOut, .done = bind(this, [goHurt] { goHurt->setActive(false); })});
}

void ZT_QuestUI::updateGetItem(const L_TEMP_GET_ITEM& cLGetItem) {
    using namespace ZT_QuestDef;
    const int nType = cLGetItem.TYPE, nRank = cLGetItem.ITEM_RANK;
    if (nType == E_ITEM::EXP || nType == E_ITEM::UNLOCK_KEY || nType == E_ITEM::YELL) return;
    if (nType == E_ITEM::GP && nRank == 0) {
        nGp = toInt(double(nGp) + cLGetItem.VALUE);
        return showText(goGp, toText(nGp));
    }
    const bool isEventPoint = nType >= 1001 && nType <= 10000;
    if (isEventPoint || nRank < 0 || nRank >= std::ssize(TREASURE_TYPE_CHANGE)) return;
    const int nSlot = TREASURE_TYPE_CHANGE[nRank];
    showText(goGetItem->child(format("GetItemList{0}/Num", nSlot)), toText(++listGetItemNum[nSlot]));
}

void ZT_QuestUI::setSpeedBtn(float fSpeed, bool bAuto) {
    const char* sName = bAuto ? "autobtn_on.png" : fSpeed == ZT_QuestDef::SPEED_UP ? "speed_on.png" : "speed_off.png";
    for (auto& goButton : {goQuestSpeedBtn, goBattleSpeedBtn}) showButtonSprite(goButton, sName);
}

void ZT_QuestUI::setAutoBtn(bool bOn) { showButtonSprite(goBattleAutoBtn, bOn ? "autobtn_on.png" : "autobtn_off.png"); }
void ZT_QuestUI::setSkillBtn(bool bInteractable) { goBattleSkillBtn->get<Button>()->setInteractable(bInteractable); }
void ZT_QuestUI::drawPauseBtn() { goQuestPauseBtn->setActive(true); }
