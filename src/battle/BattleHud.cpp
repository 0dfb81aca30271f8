/*
 * Builds the battle's frame from a template and keeps its gauge and buttons up to date.
 * _createFrame has to run first, since the other methods work on the objects it finds. The gauge's
 * horizontal scale holds the party's share of hit points: _showHp writes it, and update reads it
 * back to decide on the flicker.
 */
#include "battle/BattleHud.h"

#include <cmath>

#include "battle/ZT_QuestDef.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "engine/base/Numbers.h"
#include "engine/object/Tween.h"
#include "engine/ui/controls/Button.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/ZT_MouseEvent.h"

namespace {
// A share of the full gauge: 30 of 200 points (0.15) flickers, 40 of 200 does not.
constexpr float lowHpRatio = 0.2f;
}  // namespace

std::vector<Ref<Object>> BattleHud::_createFrame(Object* goParent, Object& goCanvas) {
    goBattleUI = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, ZT_QuestDef::HIERARCHY_BATTLE_UI, goParent);
    const Ref<Object> goBackGround = goBattleUI->child("BackGround"), goUpper = goBattleUI->child("PlayerArea/Upper"),
                      goDeck = goBattleUI->child("PlayerArea/Under/Deck_Base");
    ZT_Master::resizeTransform_fullScreen(*goBackGround, goCanvas);
    GX_wxUtility::addCanvas(*goBackGround, true, -1);  // behind the enemies

    goBattleSpeedBtn = _forward(goUpper->child("SpeedUp_Btn"));
    goBattleAutoBtn = _forward(goUpper->child("Auto_Btn"));
    _forward(goUpper->child("Skip_Btn"));
    goBattlePauseBtn = _forwardPause(goUpper->child("Pause_Btn"));
    goBattleSkillBtn = _forward(goDeck->child("Skill_Button"));
    setSkillBtn(false);
    goBattleHp = goDeck->child("HP_Base");
    listHpBar_.push_back(goBattleHp->child("HP_Gauge_Mask/HP_Gauge"));
    goBattleHpIcon = goBattleHp->child("HP_Gauge_Symbol/HP_Heart");
    return {goBackGround, goUpper, goDeck};
}

Ref<Object> BattleHud::_forward(const Ref<Object>& goButton) {
    if (goButton) goButton->get<Button>()->onClick.add(bind(this, [this, goButton] { onClick_(goButton); }));
    return goButton;
}

Ref<Object> BattleHud::_forwardPause(const Ref<Object>& goButton) {
    // Unlike in _forward, which looks the handler up at the click, the handlers are assigned here,
    // so onClick_ and onLongTap_ must be set before _createFrame.
    const Ref<ZT_MouseEvent> touch = goButton->add<ZT_MouseEvent>();
    touch->onShortTap = onClick_;
    if (ZT_Master::isVersion_enableDebug()) touch->onLongTap = onLongTap_;
    return goButton;
}

/// The gauges flicker when little is left.
void BattleHud::update() {
    const float fShare = listHpBar_.empty() ? 0 : listHpBar_.front()->scale().x;
    if (fShare <= 0 || fShare >= lowHpRatio) return;
    // One step per call, in radians. The absolute cosine repeats every pi, so a flicker takes
    // about 31 calls; the first one after _showHp gives |cos(179.9)|, about 0.68.
    fFlashingTime += 0.1f;
    if (fFlashingTime >= 180) fFlashingTime -= 180;
    _tintHpBars(std::abs(std::cos(180 - fFlashingTime)));
}

void BattleHud::_tintHpBars(float fBrightness) {
    for (auto& bar : listHpBar_) bar->get<Image>()->setColor({fBrightness, fBrightness, fBrightness, 1});
}

void BattleHud::_showHp(float fRatio, const Text& sHp) {
    for (auto& bar : listHpBar_) bar->setScale({fRatio, 1, 1});
    Tween::scale(goBattleHp->child("HP_Gauge_Mask/HP_Loss"), {fRatio, 1, 1}, {.time = 0.35f, .delay = 0.35f});
    goBattleHpIcon->setPosition({blend(0, ZT_QuestDef::SIZE_HP_BAR_W, fRatio), 0, 0});
    goBattleHp->child("HP")->get<Label>()->setText(sHp);
    // update leaves the bars alone from a share of 0.2 upwards, so without this a healed party
    // could keep a gauge that stopped in mid-flicker.
    _tintHpBars(1);
    fFlashingTime = 0;
}

void BattleHud::drawHurt() {
    const Ref<Object> goHurt = goBattleUI->child("BackGround/Hurt");
    goHurt->setActive(true);
    // The previous fade ended at alpha 0, so full opacity has to be restored first.
    goHurt->get<Image>()->setColor({1, 1, 1, 1});
    Tween::alpha(goHurt, 0, {.time = 0.4f, .ease = Ease::quadOut, .done = bind(this, [goHurt] { goHurt->setActive(false); })});
}

void BattleHud::_showButtonSprite(const Ref<Object>& goButton, std::string_view sName) {
    if (goButton) goButton->get<Image>()->setSprite(GX_Sprite::getSprite("ZT_SP_QuestUI", sName));
}

void BattleHud::setAutoBtn(bool bOn) { _showButtonSprite(goBattleAutoBtn, bOn ? "autobtn_on.png" : "autobtn_off.png"); }
void BattleHud::setSkillBtn(bool bInteractable) { goBattleSkillBtn->get<Button>()->setInteractable(bInteractable); }
