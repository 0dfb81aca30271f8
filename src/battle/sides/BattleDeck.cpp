/*
 * Runs the party's cards through a turn: it sorts the saved rows into slots, sends chosen cards to
 * the circles, shares out circle bonuses and poison, and brings the cards home. listAtkCardId
 * holds slots in order of attack and nAttackCard points into it, with -1 while none attacks; skill
 * points and cool times depend on it. comebackAttackCard therefore resets it only after the last
 * card has been handled. Flights are timed by the clock, so a pause is made good by moving their
 * start times. Touches reach the cards through the slot number in their object's name.
 */
#include "battle/sides/BattleDeck.h"

#include "battle/BattleTurns.h"
#include "battle/CardBattle.h"
#include "battle/TimingCircles.h"
#include "battle/ZT_BattleCountDown.h"
#include "battle/ZT_BattleEffect.h"
#include "battle/sides/EnemySide.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
constexpr vec3 BASE_POS_BATTLE_CARD_AREA{0, 164, 0};

/// The friend's card begins the second row.
int slotOf(const L_TEMP_DECK& row) {
    if (row.IS_LEADER == 1) return BattleDeck::LEADER_CARD_IDX;
    if (row.IS_FRIEND == 1) return BattleDeck::FRIEND_CARD_IDX;
    // DECK_ORDER counts from 1 and the friend's slot is left out. With the friend in slot 5,
    // orders 1 to 5 go to slots 0 to 4 and order 6 goes to slot 6.
    return row.DECK_ORDER <= BattleDeck::FRIEND_CARD_IDX ? row.DECK_ORDER - 1 : row.DECK_ORDER;
}

/// What the costume leaves of the damage of poison.
float poisonFactor(const Ref<ListOf<L_TEMP_AVATAR_SKILL>>& listAvatarSkill) {
    // Several skills add up: values of 0.25 and 0.5 leave 0.25 of the damage. Beyond 1 in total
    // the factor stops at 0, so poison never heals.
    float fFactor = 1;
    for (auto& row : listAvatarSkill)
        if (row->SCENE != ZT_QuestDef::E_SCENE::QUEST && row->SKILL_TYPE == E_SKILL::HALVE_POISON) fFactor -= row->VALUE;
    return std::max(fFactor, 0.f);
}

/// The card's picture stands beside the message.
void showPicture(Object& window, const BattleCard& card) {
    const Ref<Object> message = window.child("Message");
    const Ref<Object> picture = GX_wxUtility::createImage("Card", &window, card.body()->child("Card")->get<Image>()->sprite());
    picture->setRect({.position = {-158, message->anchoredPosition().y}, .sizeDelta = {180, 240}});
    ZT_Master::createAttributeIcon(card.cL_Card->ATTRIBUTE_TYPE, "m", *picture, Align::upperLeft, {0, 0}, 44);
    message->setAnchoredPosition(message->anchoredPosition() + vec2(104, 0));
    // Moved by 104 and narrowed by 208, a message with a centred pivot keeps its right edge and
    // gives up 208 on the left to the picture.
    message->setSizeDelta(message->sizeDelta() - vec2(208, 0));
    message->get<Label>()->setAlign(Align::middleLeft);
    // The text may shrink to 14 to fit the narrower box but does not grow beyond its present size.
    message->get<Label>()->setBestFit(true, 14, message->get<Label>()->fontSize());
}
}  // namespace

void BattleDeck::_createDeckArea() {
    goDeckArea = Object::make("BattleDeckArea", Object::find(ZT_QuestDef::HIERARCHY_BATTLE_DECK_BASE));
    goDeckArea->setPosition(BASE_POS_BATTLE_CARD_AREA);
}

std::vector<Ref<L_TEMP_DECK>> BattleDeck::_rowsBySlot(const Ref<ListOf<L_TEMP_DECK>>& listDeck) {
    std::vector<Ref<L_TEMP_DECK>> rows(ZT_QuestDef::DECK_CARD_NUM_MAX);
    // The conversion to size_t turns a negative slot into a huge one, so a single test drops rows
    // on both sides of the range. If two rows claim a slot the later one wins; unclaimed slots
    // stay null.
    for (auto& row : listDeck)
        if (const size_t nSlot = slotOf(*row); nSlot < rows.size()) rows[nSlot] = row;
    return rows;
}

void BattleDeck::_setupCards(const Ref<ListOf<L_TEMP_CAST_STATUS>>& listSaved) {
    for (auto& card : cards()) card->setup(listSaved);
    // Bundles are let go only after the last card is set up, so cards that share a path can all
    // load from it first.
    for (auto& card : listCard)
        if (!card->sPath_Cutin.empty()) AssetBundleMng::unload(card->sPath_Cutin);
}

void BattleDeck::switchBattleSpeed(float fSpeed) {
    using namespace ZT_QuestDef;
    // These are durations in seconds, not speeds: at speed 1.5 a flight of 0.2 takes about 0.13.
    // fSpeed must not be 0.
    fSpd_CardMove = TIME_MOVE_CARD / fSpeed;
    fSpd_Atk = TIME_ATTACK_WAIT / fSpeed;
    fSpd_AtkSkill = TIME_ATTACK_WAIT_SKILL / fSpeed;
    fSpd_SkillNormal = TIME_SKILL_WAIT / fSpeed;
    fSpd_ComboNormal = TIME_COMBO_WAIT / fSpeed;
    fSpd_SkillRepeat = fSpd_ComboRepeat = TIME_REPEAT_WAIT / fSpeed;
}

// --- the cards ---

Ref<BattleCard> BattleDeck::getCard(int nSlot) const {
    // Gives null for an empty slot and for a number outside the deck, negative ones included, so
    // callers need just one check.
    return size_t(nSlot) < listCard.size() && listCard[nSlot]->cL_Card ? listCard[nSlot] : nullptr;
}

std::vector<Ref<BattleCard>> BattleDeck::cards() const {
    std::vector<Ref<BattleCard>> found = listCard;
    std::erase_if(found, [](auto& card) { return !card->cL_Card; });
    return found;
}

Ref<BattleCard> BattleDeck::actingCard() const {
    // At nAttackCard -1 the conversion makes the index too large, which gives null: no card is
    // acting.
    return size_t(nAttackCard) < listAtkCardId.size() ? listCard[listAtkCardId[nAttackCard]] : nullptr;
}

int BattleDeck::getTotalAtk() const {
    double total = 0;
    for (auto& card : cards()) total += card->attack();
    // The total is cut once, at the end, and not card by card.
    return ZT_BattleMaster::cut(total);
}

int BattleDeck::getTotalDef() const {
    double total = 0;
    for (auto& card : cards()) total += card->defense();
    return ZT_BattleMaster::cut(total);
}

float BattleDeck::addCastStatusCard(int nCard, const Ref<L_TEMP_CAST_STATUS>& row) {
    if (row->CAST_CHARACTER == E_CHARA_TYPE::ENEMY) return field->enemies().addCastStatusEnemy(nCard, row);
    // For the party nCard counts from 1, while slots count from 0.
    return listCard[nCard - 1]->_addCastStatus(row, false);
}

bool BattleDeck::isCardMoveEnd() const {
    // Empty slots stay at NONE and do not hold this up.
    return std::ranges::none_of(listCard, [](auto& card) { return card->eCardState == E_CARD_STATE::MOVE; });
}

bool BattleDeck::isCardShake() const {
    return std::ranges::any_of(listCard, [](auto& card) { return card->isShake(); });
}

bool BattleDeck::isTarget(const BattleCard& card, E_TARGET_TYPE eType) const {
    using enum E_TARGET_TYPE;
    // With no card acting isActing is false for the whole deck: ACTIVE then finds none and
    // NON_ACTIVE finds every card.
    const bool isActing = actingCard() == &card, isInSet = field->isTargetSetId(int(eType), card.cL_Card->TYPE);
    switch (eType) {
        case ACTIVE:
            return isActing;
        case NON_ACTIVE:
            return !isActing;
        case PLAYER:
        case CHARACTER_ALL:
            return true;
        case FRIEND:
            return card.cL_Card->IS_FRIEND == 1;
        case LEADER:
            return card.cL_Card->IS_LEADER == 1;
        case PLAYER_FRONT:
            // Cards that have already attacked are AFTER and still count as front until they fly
            // back.
            return card.eAtkState != E_ATK_STATE::BACK;
        case PLAYER_BACK:
            return card.eAtkState == E_ATK_STATE::BACK;
        case MY_SET_1003:
        case MY_SET_1009:
        case MY_SET_1010:
        case MY_SET_1240:
        case MY_SET_1340:
            return isActing || isInSet;
        default:
            return isInSet;
    }
}

BattleDeck::Slots BattleDeck::getTargetCardIdx(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) const {
    Slots candidates;
    for (auto& card : cards())
        if (isTarget(*card, eType)) candidates.push_back(card->nIdx);
    return ZT_BattleMaster::drawTargets(candidates, eRange);
}

// --- setting cards ---

int BattleDeck::desendingOrderCard_setCard() const {
    // The lowest slot that can be played wins; -1 means that there is none.
    for (auto& card : listCard)
        if (card->isSettable()) return card->nIdx;
    return -1;
}

void BattleDeck::setAttackCard(int nSlot, int nCircle) {
    // The new flight gets its own start time. A pause left over from before would make
    // resumptionCardMove push that start too far ahead.
    fPauseTime = 0;
    listCard[nSlot]->flyToCircle(nCircle);
}

void BattleDeck::pauseCardMove() {
    fPauseTime = Time::now();
}

void BattleDeck::resumptionCardMove() {
    if (fPauseTime == 0) return;
    for (auto& card : listCard)
        if (card->eCardState == E_CARD_STATE::MOVE) card->fMoveStartTime += Time::now() - fPauseTime;
    fPauseTime = 0;
}

void BattleDeck::getCircleBonusPoint(const Slots& listSlot) {
    using namespace ZT_QuestDef;
    using enum FloatingTexts::E_FONT_COLOR;
    const TimingCircles& circles = field->circles();
    // p is the circle as well as the place in the list, so listSlot has to be in the order of the
    // circles; addSkillPoint relies on the same.
    for (int p = 0; p < int(listSlot.size()); ++p) {
        const BattleCard& card = *listCard[listSlot[p]];
        auto show = [&](const char* sPattern, int nAmount, float fTime, FloatingTexts::E_FONT_COLOR eColor, const char* sEffect) {
            field->texts().create(format(sPattern, toText(nAmount)), card.worldPos(), FloatingTexts::UP_MOVE, fTime, 32, 0.5f, eColor);
            field->effects().play(sEffect, card.worldPos());
        };
        const int nSymbol = circles.getSymbolData(p)->SYMBOL;
        if (nSymbol == E_ATTACKER_SYMBOL::STAR && card.hasGauge()) {
            // Only shown here; addSkillPoint puts the points on the card.
            show(FRY_MESS_STAR, circles.getSkillBonus(p), 0.5f, STAR, EFFECT_BONUS_SKILL_POINT);
        } else if (nSymbol == E_ATTACKER_SYMBOL::HEART) {
            const int nHeal = circles.getAtkBonus(p, card.cL_Card->HP);
            // The heart takes effect at once, by an amount worked out from the card's own HP.
            field->hitRecoveryTile(float(nHeal), 1);
            show(FRY_MESS_HEART, nHeal, 1, HEAL, EFFECT_BONUS_HEAL);
        } else if (nSymbol == E_ATTACKER_SYMBOL::NOTE) {
            const int nAtk = card.attack();
            // Only the gain is shown: an attack of 100 raised to 120 reads 20. The raise itself
            // comes from BattleCard::withCircleBonus when the card acts.
            show(FRY_MESS_NOTE, circles.getRaisedAtk(p, nAtk) - nAtk, 1, NOTE, EFFECT_BONUS_BUF_ATK);
        }
    }
}

// --- the end of a turn ---

void BattleDeck::damageCard(int nSlot, int nEnemy, int nDamage, E_ATK_TYPE eAtkType, float, bool bCounter) {
    BattleCard& card = *listCard[nSlot];
    // This only notes the damage on the card. A guarded hit is noted as 0 but can still arm a
    // counter.
    card.nDamageValue = ZT_BattleMaster::isGuarded(eAtkType, card.listL_CastStatus) ? 0 : nDamage;
    if (bCounter) _armCounter(card, nEnemy);
}

void BattleDeck::_armCounter(BattleCard& card, int nEnemy) {
    // A card arms one counter at a time. After the first hit its state is COUNTER_WAIT, so a
    // second hit neither changes the target nor raises nCounterCount.
    if (!card.has(E_CAST_STATUS::COUNTER) || card.eCardState != E_CARD_STATE::WAIT) return;
    card.nCounterIdx = nEnemy;
    card.eCardState = E_CARD_STATE::COUNTER_WAIT;
    ++field->turns().nCounterCount;
}

void BattleDeck::turnEndPhase() {
    const float fFactor = poisonFactor(field->tables().avatarSkills);
    double total = 0;
    for (auto& card : cards()) {
        const float fRate = ZT_BattleMaster::getPoisonRate(card->listL_CastStatus);
        // With 1000 HP, a rate of 0.1 and a factor of 0.5 the card adds 50. Amounts below 1 are
        // skipped together with their effect.
        const int nDamage = ZT_BattleMaster::cut(fFactor * (float(card->cL_Card->HP) * fRate));
        if (nDamage < 1) continue;
        _onPoisoned(*card, nDamage);
        // total is still 0 only for the first poisoned card, so the flag is set once however many
        // suffer.
        field->effects().play(ZT_QuestDef::EFFECT_STATE_POISON, card->worldPos(), total == 0, card->goBattleCard);
        total += nDamage;
    }
    fPauseTime = 0;
    // The party takes the sum as a single hit. The cheat is asked only here, so the effects on the
    // cards still play.
    if (total > 0 && !field->isCheat(CardBattle::Cheat::NO_PARTY_POISON))
        field->damagePlayer(0, 0, ZT_BattleMaster::cut(total), E_ATK_TYPE::POIZON, 1, false, false);
}

int BattleDeck::_skillPointsOf(int nCircle) const {
    return field->circles().getSkillBonus(nCircle);
}

void BattleDeck::addSkillPoint(const Slots& listSlot) {
    // Without an attack in this turn the circles give no points.
    if (nAttackCard < 0) return;
    for (int p = 0; p < int(listSlot.size()); ++p) {
        BattleCard& card = *listCard[listSlot[p]];
        if (!card.hasGauge()) continue;
        if (!field->isCheat(CardBattle::Cheat::NO_SKILL_POINTS)) card.cL_Card->SKILL_POINT += _skillPointsOf(p);
        // Caps the points at the trigger and, if the gauge has just filled, ends the card's rest.
        card._updateSkillPoint();
    }
}

void BattleDeck::_comeBack(BattleCard& card) {
    if (!card.cL_Card) return;
    if (card.eAtkState == E_ATK_STATE::BACK) {
        card.rest();
    } else {
        card.flyBack();
        // A card set to a circle before any attack began returns without cool time. One that
        // attacked gets its full time and does not rest this turn, as only cards in the deck do.
        if (nAttackCard >= 0) card.cL_Card->TEMP_COOL_TIME = card.cL_Card->COOL_TIME;
        if (card.bUseSkill) {
            field->turns().bUseCardSkill = true;
            // A skill frees the card at once. This must follow the line that sets the full cool
            // time, or that would overwrite it.
            card.cL_Card->TEMP_COOL_TIME = 0;
        }
    }
    // Comes after rest, so that a FREEZE the card had during the turn still holds its rest back.
    if (field->isAlivePlayer()) card.courseCastStatus();
    card._updateCoolTime();
}

void BattleDeck::comebackAttackCard() {
    for (auto& card : listCard) _comeBack(*card);
    nAttackCard = -1;
    fPauseTime = 0;
}

// --- touches ---

void BattleDeck::onShortTap(const Ref<Object>& go) {
    // The touched object is the flying part; its parent carries the slot number.
    const Ref<BattleCard> card = getCard(numberInName(go->parent()->name()));
    if (card && card->isSettable() && field->turns().isCardSetPhase()) field->turns().setCardIdx(card->nIdx);
}

void BattleDeck::onLongTap(const Ref<Object>& go) {
    using namespace ZT_WindowMng;
    const Ref<BattleCard> card = getCard(numberInName(go->parent()->name()));
    // A card in flight or acting shows no details, and an open window keeps a second one from
    // being added.
    if (!card || card->eCardState != E_CARD_STATE::WAIT || !field->turns().isCardSetPhase() || isDrawWindow()) return;
    const bool hasSkill = card->cL_Card->SKILL_ID >= 1 && !card->skill.empty();
    const Text sMessage = card->describe(card->restTurns(), hasSkill ? &card->skill.first() : nullptr);
    const int nId = addCommonPrefab(CHANGE, "Win_CardDetail",
                                    {{KEY_TITLE, card->cL_Card->CARD_NAME}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, "閉じる"}}, ONE,
                                    {.center = bind(this, &BattleDeck::onCardDetail)});
    // Without a window the picture is left out, but the countdown is paused all the same.
    if (const Ref<Object> window = getWindow(nId)) showPicture(*window, *card);
    field->countDown().pause();
}

void BattleDeck::onCardDetail(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    if (eBtnType == ZT_WindowMng::THREE) ZT_WindowMng::closeWindow(0);
}
