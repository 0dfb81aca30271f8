/*
 * Holds the picture of one deck slot, its flights between deck and circle, and its rest and skill
 * points. setup makes the skill, then the picture, then restores the saved statuses. From there
 * eAtkState tells where the card belongs and eCardState what it is doing. flyToCircle and flyBack
 * only begin a flight; repeated calls of updateFlight move the card until it lands. Rest and
 * points live in the row cL_Card, and the _update methods bring them to the picture.
 */
#include "battle/sides/BattleCard.h"

#include "battle/BattleLook.h"
#include "battle/CardBattle.h"
#include "battle/TimingCircles.h"
#include "battle/sides/BattleDeck.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "engine/base/Palette.h"
#include "engine/object/Time.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Outline.h"
#include "ui/guidance/ZT_ShakeObject.h"
#include "ui/widgets/CanvasFit.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/ZT_MouseEvent.h"

namespace {
constexpr vec2 BASE_POS_BATTLE_CARD{-250, 80}, OFFSET_POS_BATTLE{125, 160};
constexpr int CARDS_IN_A_ROW = 5;

Ref<M_CARD> masterOf(const L_TEMP_DECK& row) {
    return gameData().dicM_Card->get(toText(row.CARD_ID));
}

/// In place of a missing template: without frame and gauge, but it can be played.
Ref<Object> makeBareCard(Object* goParent) {
    using namespace GX_wxUtility;
    // The child names must match those that _createBattleCard and the _update methods look up, and
    // the Image, Label and Outline that they read must be there too.
    const Ref<Object> goCard = createGo("", goParent), goUnit = createGo("CardUnit", goCard);
    for (auto& go : {goUnit, createImage("Card", goUnit, {})}) go->setSizeDelta({108, 144});
    createImage("TypeIcon", goUnit, {})->get<Image>()->setEnabled(false);
    addOutline(*createText("CoolTime", goUnit, "", {.nSize = 28}), {}, {2, 2});
    for (const char* sName : {"CastStatus", "SkillGroove", "Battle_Skill_1", "Battle_SkillMax", "Battle_SkillMax_Symbol"})
        createGo(sName, goUnit);
    return goCard;
}
}  // namespace

BattleCard::BattleCard(BattleDeck& deck, const SkillPolicy& policy, int nIdx, const Ref<L_TEMP_DECK>& row)
    : BattleUnit(*deck.field, policy, nIdx, deck.nActCount), cL_Card(row), deck_(deck) {}

BattleUnit::Stats BattleCard::stats() const {
    // An empty slot has no row to read, so it gets the default values.
    if (!cL_Card) return {};
    const L_TEMP_DECK& row = *cL_Card;
    return {row.HP, row.HP, row.HP, row.ATT, row.DEF, row.SKILL_POINT, row.SKILL_TRIGGER, row.ATTRIBUTE_TYPE};
}

bool BattleCard::isCombo() const {
    return deck_.bSkillCombo;
}

int BattleCard::withCircleBonus(int nAtk) const {
    // nAttackCard is both the place in the order of attack and the number of the circle. While no
    // card is acting the attack stays plain.
    return deck_.actingCard() ? deck_.field->circles().getRaisedAtk(deck_.nAttackCard, nAtk) : nAtk;
}

// --- its pictures ---

void BattleCard::setup(const Ref<ListOf<L_TEMP_CAST_STATUS>>& listSaved) {
    // A card without a trigger keeps an empty skill, and its gauge then never counts as full. This
    // has to come before _createBattleCard, whose call of _updateSkillPoint asks whether the skill
    // is empty.
    if (cL_Card->SKILL_TRIGGER > 0) skill = SkillSteps(field.tables().skills, cL_Card->SKILL_ID, cL_Card->SKILL_LV);
    if (!skill.empty()) _loadCutin();
    _createBattleCard();
    eCardState = E_CARD_STATE::WAIT;
    restoreCastStatus(listSaved);
}

int BattleCard::pictureId() const {
    const Ref<M_CARD> master = masterOf(*cL_Card);
    return master ? readInt(master->ASSET_NAME).value_or(0) : 0;
}

void BattleCard::_loadCutin() {
    const Ref<M_CARD> master = masterOf(*cL_Card);
    if (!master) return;
    // The path is kept even if the picture fails to load, because the deck unloads the bundle of
    // each card whose path is not empty.
    sPath_Cutin = lower(master->ASSET_PATH + "_cutin");
    sKey_Cutin = master->ASSET_NAME;
    spCutin = AssetBundleMng::load<Sprite>(sPath_Cutin, master->ASSET_NAME + ".png");
    if (spCutin) GX_Sprite::add(sKey_Cutin, {spCutin}, GX_Sprite::GAME);
}

void BattleCard::_createBattleCard() {
    goBattleCard = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, BATTLE_CARD_NAME, deck_.goDeckArea);
    if (!goBattleCard) goBattleCard = makeBareCard(deck_.goDeckArea);
    // The number at the end is the slot; the touch handlers of the deck read it back from this
    // name.
    goBattleCard->setName(BATTLE_CARD_NAME + toText(nIdx));
    // Slots fill rows of five, downwards. Slot 7 is column 2 of the second row: x = -250 + 2 * 125
    // = 0, y = 80 - 160 = -80.
    goBattleCard->setPosition(
        {BASE_POS_BATTLE_CARD + OFFSET_POS_BATTLE * vec2(nIdx % CARDS_IN_A_ROW, -(nIdx / CARDS_IN_A_ROW)), 0});
    goUnit_ = goBattleCard->child("CardUnit");
    goCastStatus = goUnit_->child("CastStatus");
    _updateSkillPoint();
    // _updateSkillPoint leaves the bar as it was for a card that has a trigger but no skill, so it
    // is hidden here.
    if (cL_Card->SKILL_ID == 0) goUnit_->child("Battle_Skill_1")->setActive(false);

    const bool isLeader = cL_Card->IS_LEADER == 1;
    const Ref<Object> goBadge = goUnit_->child("TypeIcon");
    goBadge->setActive(isLeader || cL_Card->IS_FRIEND == 1);
    BattleLook::setSprite(goBadge, isLeader ? "Battle_DeckIcon_Leader.png" : "Battle_DeckIcon_Friend.png");
    ZT_Master::createAttributeIcon(cL_Card->ATTRIBUTE_TYPE, "s", *goUnit_, Align::upperLeft, {0, 0}, 26);

    const Ref<ZT_MouseEvent> touch = goUnit_->add<ZT_MouseEvent>();
    touch->onShortTap = bind(&deck_, &BattleDeck::onShortTap);
    touch->onLongTap = bind(&deck_, &BattleDeck::onLongTap);
    goUnit_->add<ZT_ShakeObject>()->setup(ZT_QuestDef::DAMAGE_SHAKE_TIME, ZT_QuestDef::DAMAGE_SHAKE_WIDTH);
    // A chosen one keeps to its circle.
    goUnit_->add<CanvasFit>()->setup(bind(this, [this](const Object&) {
        // The target is renewed even in flight, so that updateFlight ends at the new place; a card
        // at rest is moved there at once.
        vecPosEd = eAtkState == E_ATK_STATE::BACK ? goBattleCard->worldPosition() : deck_.field->circles().getWorldPos(nAtkIdx);
        if (eCardState == E_CARD_STATE::MOVE) return;
        goUnit_->setWorldPosition(vecPosEd);
        goUnit_->get<ZT_ShakeObject>()->setPos_origin(goUnit_->position());  // a hit may be on its way
    }));
}

// --- flights ---

void BattleCard::_startFlight(vec3 vecEnd, float fFromScale, float fToScale) {
    // A leap still running would go on changing the scale that updateFlight sets.
    Tween::stop(goUnit_, Tween::Kind::scale);
    eCardState = E_CARD_STATE::MOVE;
    fMoveStartTime = Time::now();
    vecPosSt = worldPos(), vecPosEd = vecEnd;
    fScaleSt = fFromScale, fScaleEd = fToScale;
}

void BattleCard::flyToCircle(int nCircle) {
    nAtkIdx = nCircle;
    // Stays off until the card has landed in the deck again; updateFlight turns it back on.
    goUnit_->get<ZT_MouseEvent>()->setAnimEnable(false);
    _startFlight(deck_.field->circles().getWorldPos(nCircle), 1, ZT_QuestDef::SCALE_ATK_CARD);
    eAtkState = E_ATK_STATE::FRONT;
}

void BattleCard::flyBack() {
    _startFlight(goBattleCard->worldPosition(), ZT_QuestDef::SCALE_ATK_CARD, 1);
    // The card counts as back while it still flies. isSettable therefore asks for WAIT as well, or
    // it could be chosen in the air.
    eAtkState = E_ATK_STATE::BACK;
}

/// It shows whose turn it is.
void BattleCard::leap() {
    // fScaleEd is the scale of the last flight's end. At a circle it is 1.5, so the card jumps to
    // 1.77 and shrinks back to 1.5.
    const vec3 standing{fScaleEd, fScaleEd, 1};
    goUnit_->setScale(standing * vec3(1.18f, 1.18f, 1));
    Tween::scale(goUnit_, standing, {.time = 0.3f});
}

void BattleCard::updateFlight(float fDuration) {
    // The cap at 1 makes a late frame land exactly on the target. With a duration of 0.2, 0.05
    // seconds after the start give t = 0.25.
    const float t = std::min(float(Time::now() - fMoveStartTime) / fDuration, 1.f);
    const float fScale = std::lerp(fScaleSt, fScaleEd, t);
    goUnit_->setWorldPosition(glm::mix(vecPosSt, vecPosEd, ZT_Math::getBezPoint(0, 1, 1, t)));
    goUnit_->setScale({fScale, fScale, 1});
    if (t < 1) return;
    eCardState = E_CARD_STATE::WAIT;
    if (eAtkState == E_ATK_STATE::BACK) goUnit_->get<ZT_MouseEvent>()->setAnimEnable(true);
}

// --- rest and skill points ---

bool BattleCard::isSettable() const {
    // The state is asked first for a reason: an empty slot is never set up and stays at NONE, so
    // its missing row is not touched.
    return eCardState == E_CARD_STATE::WAIT && eAtkState == E_ATK_STATE::BACK && cL_Card->TEMP_COOL_TIME < 1 &&
           cL_Card->EX_COOL_TIME < 1 && !has(E_CAST_STATUS::FREEZE);
}

void BattleCard::rest() {
    if (has(E_CAST_STATUS::FREEZE)) return;
    // Added turns run out before the ordinary ones. With TEMP_COOL_TIME 2 and EX_COOL_TIME 1 the
    // card is free after three calls; a frozen one does not count down.
    int& nTurns = cL_Card->EX_COOL_TIME < 1 ? cL_Card->TEMP_COOL_TIME : cL_Card->EX_COOL_TIME;
    nTurns = std::max(nTurns - 1, 0);
}

void BattleCard::onCoolTime(int nTurns) {
    L_TEMP_DECK& row = *cL_Card;
    row.EX_COOL_TIME += nTurns;
    // What a reduction takes beyond the added turns comes off the ordinary ones. From 3 ordinary
    // and 1 added, -2 gives EX_COOL_TIME -1, which becomes 2 ordinary and 0 added. The rest never
    // falls below 0.
    if (row.EX_COOL_TIME < 0) row.TEMP_COOL_TIME = std::max(row.TEMP_COOL_TIME + std::exchange(row.EX_COOL_TIME, 0), 0);
    _updateCoolTime();
}

void BattleCard::onSkillPoint(int nPoints) {
    cL_Card->SKILL_POINT += nPoints;
    _updateSkillPoint();
}

void BattleCard::skillCombo() {
    eCardState = E_CARD_STATE::WAIT;
    bUseSkill = true;
    skill.restart();
}

void BattleCard::_updateSkillPoint() {
    L_TEMP_DECK& row = *cL_Card;
    row.SKILL_POINT = std::max(std::min(row.SKILL_POINT, row.SKILL_TRIGGER), 0);
    const bool isFull = row.SKILL_TRIGGER >= 1 && row.SKILL_POINT == row.SKILL_TRIGGER && !skill.empty();
    // Only the moment of filling ends the rest. A gauge that was full already does not clear it
    // again, while a card loaded with a full gauge does start without rest.
    if (isFull && !bUseSkill) row.TEMP_COOL_TIME = row.EX_COOL_TIME = 0;
    bUseSkill = isFull;

    const Ref<Object> goBar = goUnit_->child("Battle_Skill_1");
    if (row.SKILL_TRIGGER < 1) {
        goBar->setScale({1, 0, 1});
        goBar->setActive(false);
    } else if (row.SKILL_ID >= 1 && row.SKILL_POINT >= 1) {
        // With 3 of 12 points the bar has a quarter of its height.
        goBar->setScale({1, float(row.SKILL_POINT) / float(row.SKILL_TRIGGER), 1});
        goBar->setActive(true);
    }
    goUnit_->child("SkillGroove")->setActive(hasGauge());
    goUnit_->child("Battle_SkillMax")->setActive(bUseSkill);
    goUnit_->child("Battle_SkillMax_Symbol")->setActive(bUseSkill);
    _updateCoolTime();
}

void BattleCard::_updateCoolTime() {
    constexpr Color white{}, gray{0.5f, 0.5f, 0.5f}, night{0.07f, 0.09f, 0.23f};
    const bool isResting = restTurns() >= 1;
    const Ref<Label> label = goUnit_->child("CoolTime")->get<Label>();
    label->object().setActive(isResting);
    label->setText(format("あと{0}", restTurns()));
    const bool isHeldBack = cL_Card->EX_COOL_TIME >= 1;
    label->setColor(isHeldBack ? Palette::alarm : white);
    label->get<Outline>()->setColor(isHeldBack ? white : night);
    // A frozen card turns gray even without turns to rest, when the label is hidden.
    goUnit_->child("Card")->get<Image>()->setColor(isResting || has(E_CAST_STATUS::FREEZE) ? gray : white);
}
