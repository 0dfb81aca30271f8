/*
 * Gives a card of the deck its battle figure: pictures, flights to the circle and back, skill
 * gauge and resting turns. The figure has a fixed holder, goBattleCard, and inside it goUnit_,
 * which moves, so the holder marks where to return. setupPictures builds it hidden and
 * drawBattleCard reveals it. Points and rest live in the card's row cL_Card, and the methods that
 * change them through a skill also redraw them.
 */
#include "quest/battle/DeckCard.h"

#include "battle/BattleLook.h"
#include "cards/ZT_Card.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "engine/object/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Outline.h"
#include "quest/battle/ZT_BattleCircle.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/Quest.h"
#include "ui/guidance/ZT_ShakeObject.h"

namespace {
constexpr SkillPolicy CARD_POLICY;
constexpr char BATTLE_CARD_NAME[] = "BattleCardUnit_WEXI";
constexpr vec2 BASE_POS_BATTLE_CARD{-250, 80}, OFFSET_POS_BATTLE{125, 160};
constexpr int CARDS_IN_A_ROW = 5;
}  // namespace

DeckCard::DeckCard(Quest& quest, ZT_QuestDeck& deck, int nIdx)
    : BattleUnit(quest, CARD_POLICY, nIdx, deck.nActCount), deck_(deck) {}

BattleUnit::Stats DeckCard::stats() const {
    // An empty slot gets default stats, as it has no row to read.
    if (!cL_Card) return {};
    const L_TEMP_DECK& row = *cL_Card;
    return {row.HP, row.HP, row.HP, row.ATT, row.DEF, row.SKILL_POINT, row.SKILL_TRIGGER, row.ATTRIBUTE_TYPE};
}

bool DeckCard::isCombo() const {
    return deck_.bSkillCombo;
}

int DeckCard::withCircleBonus(int nAtk) const {
    // The circle raises attack just while a card is acting, and by that card's position; otherwise
    // the value passes through unchanged.
    return deck_.actingCard() ? deck_.cQuest->cCircle->getRaisedAtk(deck_.nAttackCard, nAtk) : nAtk;
}

// --- its pictures ---

void DeckCard::setupPictures(Object* goDeckArea) {
    const Ref<M_CARD> master = ZT_GameData::getInstance().dicM_Card->get(toText(cL_Card->CARD_ID));
    if (master && !skill.empty()) _loadCutin(master->ASSET_PATH, master->ASSET_NAME);
    // A missing master row, or an asset name that is no number, falls back to picture 0.
    goCard->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, master ? readInt(master->ASSET_NAME).value_or(0) : 0);
    ZT_Card::SetAttributeIcon(goCard, cL_Card->ATTRIBUTE_TYPE, ZT_Def::CardSpriteSize::Quest, true);
    _createBattleCard(goDeckArea);
}

void DeckCard::_loadCutin(const Text& sAssetPath, const Text& sAssetName) {
    // Just the path is lowered; the name keeps its case, both for the file and as the sprite's
    // key.
    sPath_Cutin = lower(sAssetPath + "_cutin");
    sKey_Cutin = sAssetName;
    spCutin = AssetBundleMng::load<Sprite>(sPath_Cutin, sAssetName + ".png");
    if (spCutin) GX_Sprite::add(sKey_Cutin, {spCutin}, GX_Sprite::GAME);
}

void DeckCard::_createBattleCard(Object* goDeckArea) {
    goBattleCard = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, BATTLE_CARD_NAME, goDeckArea);
    goBattleCard->setName(BATTLE_CARD_NAME + toText(nIdx));
    goBattleCard->setPosition(
        {BASE_POS_BATTLE_CARD + OFFSET_POS_BATTLE * vec2(nIdx % CARDS_IN_A_ROW, -(nIdx / CARDS_IN_A_ROW)), 0});
    goUnit_ = goBattleCard->child("CardUnit");
    goCastStatus = goUnit_->child("CastStatus");
    // Works on children of goUnit_, so it can't come before the unit has been found.
    _updateSkillPoint();
    if (cL_Card->SKILL_ID == 0) goUnit_->child("Battle_Skill_1")->setActive(false);

    const bool isLeader = cL_Card->IS_LEADER == 1;
    const Ref<Object> goBadge = goUnit_->child("TypeIcon");
    goBadge->setActive(isLeader || cL_Card->IS_FRIEND == 1);
    // A card that is both leader and friend wears the leader's badge.
    BattleLook::setSprite(goBadge, isLeader ? "Battle_DeckIcon_Leader.png" : "Battle_DeckIcon_Friend.png");
    ZT_Master::createAttributeIcon(cL_Card->ATTRIBUTE_TYPE, "s", *goUnit_, Align::upperLeft, {0, 0}, 26);

    const Ref<ZT_MouseEvent> touch = goUnit_->add<ZT_MouseEvent>();
    touch->onShortTap = bind(&deck_, &ZT_QuestDeck::onShortTap);
    touch->onLongTap = bind(&deck_, &ZT_QuestDeck::onLongTap);
    goUnit_->add<ZT_ShakeObject>()->setup(ZT_QuestDef::DAMAGE_SHAKE_TIME, ZT_QuestDef::DAMAGE_SHAKE_WIDTH);
    goBattleCard->setActive(false);
}

void DeckCard::drawBattleCard() {
    const Ref<Sprite>& spCard = goCard->get<Image>()->sprite();
    goUnit_->child("Card")->get<Image>()->setSprite(spCard);
    // Cards without a skill, or whose cut-in failed to load, show their small picture instead.
    // goCard must have its sprite by now.
    if (!spCutin) spCutin = spCard;
    goBattleCard->setActive(true);
}

// --- flights ---

void DeckCard::_startFlight(vec3 vecEnd, float fFromScale, float fToScale) {
    // A leap still running would fight updateFlight over the scale.
    Tween::stop(goUnit_, Tween::Kind::scale);
    eCardState = E_CARD_STATE::MOVE;
    fMoveStartTime = Time::now();
    // Starts from where the card is now, so a flight may begin before the last one has ended.
    vecPosSt = worldPos(), vecPosEd = vecEnd;
    fScaleSt = fFromScale, fScaleEd = fToScale;
}

void DeckCard::flyToCircle(vec3 vecCircle) {
    goUnit_->get<ZT_MouseEvent>()->setAnimEnable(false);
    _startFlight(vecCircle, 1, ZT_QuestDef::SCALE_ATK_CARD);
    // Set at departure, not on landing; that is why isSettable asks for both WAIT and BACK.
    eAtkState = E_ATK_STATE::FRONT;
}

void DeckCard::flyBack() {
    _startFlight(goBattleCard->worldPosition(), ZT_QuestDef::SCALE_ATK_CARD, 1);
    eAtkState = E_ATK_STATE::BACK;
}

/// It shows whose turn it is.
void DeckCard::leap() {
    // Uses the end scale of the last flight, so a card enlarged in the circle swells by 18 percent
    // and settles at that larger size again.
    const vec3 standing{fScaleEd, fScaleEd, 1};
    goUnit_->setScale(standing * vec3(1.18f, 1.18f, 1));
    Tween::scale(goUnit_, standing, {.time = 0.3f});
}

void DeckCard::updateFlight(float fDuration) {
    // Capped at 1, so a late frame lands exactly on the end. Halfway through the time the scale is
    // halfway too, while the position follows a curve.
    const float t = std::min(float(Time::now() - fMoveStartTime) / fDuration, 1.f);
    const float fScale = std::lerp(fScaleSt, fScaleEd, t);
    goUnit_->setWorldPosition(glm::mix(vecPosSt, vecPosEd, ZT_Math::getBezPoint(0, 1, 1, t)));
    goUnit_->setScale({fScale, fScale, 1});
    if (t < 1) return;
    eCardState = E_CARD_STATE::WAIT;
    if (eAtkState == E_ATK_STATE::BACK) goUnit_->get<ZT_MouseEvent>()->setAnimEnable(true);
}

// --- rest and skill points ---

bool DeckCard::isSettable() const {
    return eCardState == E_CARD_STATE::WAIT && eAtkState == E_ATK_STATE::BACK && cL_Card->TEMP_COOL_TIME < 1 &&
           cL_Card->EX_COOL_TIME < 1 && !has(E_CAST_STATUS::FREEZE);
}

void DeckCard::rest() {
    if (has(E_CAST_STATUS::FREEZE)) return;
    // The extra rest runs out before the normal one: with EX 1 and TEMP 2 a card rests three
    // turns. Frozen turns don't count.
    int& nTurns = cL_Card->EX_COOL_TIME < 1 ? cL_Card->TEMP_COOL_TIME : cL_Card->EX_COOL_TIME;
    nTurns = std::max(nTurns - 1, 0);
}

void DeckCard::onCoolTime(int nTurns) {
    L_TEMP_DECK& row = *cL_Card;
    row.EX_COOL_TIME += nTurns;
    // A reduction uses up the extra rest first and the remainder shortens the normal one: TEMP 3,
    // EX 1 and -2 turns give EX -1, then TEMP 2 and EX 0. Neither ends below 0.
    if (row.EX_COOL_TIME < 0) row.TEMP_COOL_TIME = std::max(row.TEMP_COOL_TIME + std::exchange(row.EX_COOL_TIME, 0), 0);
    _updateCoolTime();
}

void DeckCard::onSkillPoint(int nPoints) {
    cL_Card->SKILL_POINT += nPoints;
    _updateSkillPoint();
}

void DeckCard::_updateSkillPoint() {
    L_TEMP_DECK& row = *cL_Card;
    // The outer max has the last word, so a negative trigger still gives 0 points.
    row.SKILL_POINT = std::max(std::min(row.SKILL_POINT, row.SKILL_TRIGGER), 0);
    const bool isFull = row.SKILL_TRIGGER >= 1 && row.SKILL_POINT == row.SKILL_TRIGGER && !skill.empty();
    // Rest ends at the moment the gauge fills. bUseSkill still holds the old state here; were it
    // set first, this would never happen, and without the check a full card could not be made to
    // rest.
    if (isFull && !bUseSkill) row.TEMP_COOL_TIME = row.EX_COOL_TIME = 0;
    bUseSkill = isFull;

    const Ref<Object> goBar = goUnit_->child("Battle_Skill_1");
    if (row.SKILL_TRIGGER < 1) {
        goBar->setScale({1, 0, 1});
        goBar->setActive(false);
    } else if (row.SKILL_ID >= 1 && row.SKILL_POINT >= 1) {
        // The bar grows with the share of points: 3 of 12 scale it to 0.25.
        goBar->setScale({1, float(row.SKILL_POINT) / float(row.SKILL_TRIGGER), 1});
        goBar->setActive(true);
    }
    goUnit_->child("SkillGroove")->setActive(hasGauge());
    goUnit_->child("Battle_SkillMax")->setActive(bUseSkill);
    goUnit_->child("Battle_SkillMax_Symbol")->setActive(bUseSkill);
    // Comes last because a gauge that has just filled may have ended the rest.
    _updateCoolTime();
}

void DeckCard::_updateCoolTime() {
    constexpr Color white{}, gray{0.5f, 0.5f, 0.5f}, red{1, 0, 0}, night{0.07f, 0.09f, 0.23f};
    const bool isResting = restTurns() >= 1;
    const Ref<Label> label = goUnit_->child("CoolTime")->get<Label>();
    label->object().setActive(isResting);
    label->setText(format("あと{0}", restTurns()));
    // Red tells extra rest from the card's normal one.
    const bool isHeldBack = cL_Card->EX_COOL_TIME >= 1;
    label->setColor(isHeldBack ? red : white);
    label->get<Outline>()->setColor(isHeldBack ? white : night);
    // A frozen card turns gray even with no turns to count, when the label stays hidden.
    goUnit_->child("Card")->get<Image>()->setColor(isResting || has(E_CAST_STATUS::FREEZE) ? gray : white);
}
