#include "quest/battle/ZT_QuestDeck.h"

#include "battle/ZT_BattleCountDown.h"
#include "battle/ZT_BattleEffect.h"
#include "cards/ZT_Card.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Math.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "quest/battle/Battle.h"
#include "quest/battle/ZT_BattleCircle.h"
#include "quest/board/Quest.h"

namespace {
constexpr char HIERARCHY_DECK_BASE_QUEST[] = "Quest_UI/Under/Deck_Base/Grid";
constexpr vec3 BASE_POS_BATTLE_CARD_AREA{0, 164, 0};

/// The friend's card begins the second row.
int slotOf(const L_TEMP_DECK& row) {
    if (row.IS_LEADER == 1) return ZT_QuestDeck::LEADER_CARD_IDX;
    if (row.IS_FRIEND == 1) return ZT_QuestDeck::FRIEND_CARD_IDX;
    return row.DECK_ORDER <= ZT_QuestDeck::FRIEND_CARD_IDX ? row.DECK_ORDER - 1 : row.DECK_ORDER;
}

/// What the costume leaves of the damage of poison.
float poisonFactor(const Ref<ListOf<L_TEMP_AVATAR_SKILL>>& listAvatarSkill) {
    float fFactor = 1;
    for (auto& row : listAvatarSkill)
        if (row->SCENE != ZT_QuestDef::E_SCENE::QUEST && row->SKILL_TYPE == E_SKILL::HALVE_POISON) fFactor -= row->VALUE;
    return std::max(fFactor, 0.f);
}
}  // namespace

void ZT_QuestDeck::init() {
    cQuest = Quest::find();
    goBattleDeckArea = Object::make("BattleDeckArea", Object::find(ZT_QuestDef::HIERARCHY_BATTLE_DECK_BASE));
    goBattleDeckArea->setPosition(BASE_POS_BATTLE_CARD_AREA);
}

void ZT_QuestDeck::setup(const Ref<ListOf<L_TEMP_DECK>>& listDeck, const Ref<ListOf<L_TEMP_SKILL>>& listSkill) {
    const Ref<Object> goGrid = Object::find(HIERARCHY_DECK_BASE_QUEST);
    for (int nSlot = 0; nSlot < ZT_QuestDef::DECK_CARD_NUM_MAX; ++nSlot) {
        cardInfo.push_back(make<DeckCard>(*cQuest, *this, nSlot));
        cardInfo.back()->goCard = instantiate("Graphics/Common/Prefab/CardUnit", goGrid);
    }
    for (auto& row : listDeck)
        if (const size_t nSlot = slotOf(*row); nSlot < cardInfo.size()) cardInfo[nSlot]->cL_Card = row;
    for (auto& card : cardInfo) _setupCard(*card, listSkill);
    for (auto& card : cardInfo)
        if (!card->sPath_Cutin.empty()) AssetBundleMng::unload(card->sPath_Cutin);
}

void ZT_QuestDeck::_setupCard(DeckCard& card, const Ref<ListOf<L_TEMP_SKILL>>& listSkill) {
    if (!card.cL_Card) {
        card.goCard->get<ZT_Card>()->giveUp();
        return card.goCard->get<Image>()->setEnabled(false);
    }
    if (card.cL_Card->SKILL_TRIGGER > 0) card.skill = SkillSteps(listSkill, card.cL_Card->SKILL_ID, card.cL_Card->SKILL_LV);
    card.setupPictures(goBattleDeckArea);
    card.eCardState = E_CARD_STATE::WAIT;
    for (auto& row : cQuest->cLTempCastStatus)
        if (row->CAST_CHARACTER == E_CHARA_TYPE::CARD && row->CAST_CHARACTER_IDX == card.nIdx + 1) card._addCastStatus(row, true);
}

void ZT_QuestDeck::changeDrawParent(E_PARENT eParent) {
    if (eParent != E_PARENT::BATTLE) return;
    for (auto& card : cards()) card->drawBattleCard();
    fPauseTime = 0;
}

void ZT_QuestDeck::switchBattleSpeed(float fSpeed) {
    fSpeed_ = fSpeed;
}

void ZT_QuestDeck::continuePlayer() {
    for (auto& card : cards()) {
        L_TEMP_DECK& row = *card->cL_Card;
        card->endCastStatus(E_CAST_STATUS::DEBUFF);
        if (row.SKILL_ID > 0) row.SKILL_POINT = row.SKILL_TRIGGER;
        row.TEMP_COOL_TIME = row.EX_COOL_TIME = 0;
        card->_updateSkillPoint();
    }
}

// --- the cards ---

Ref<DeckCard> ZT_QuestDeck::getCard(int nSlot) const {
    return size_t(nSlot) < cardInfo.size() && cardInfo[nSlot]->cL_Card ? cardInfo[nSlot] : nullptr;
}

std::vector<Ref<DeckCard>> ZT_QuestDeck::cards() const {
    std::vector<Ref<DeckCard>> found = cardInfo;
    std::erase_if(found, [](auto& card) { return !card->cL_Card; });
    return found;
}

Ref<DeckCard> ZT_QuestDeck::actingCard() const {
    return size_t(nAttackCard) < listAtkCardId.size() ? cardInfo[listAtkCardId[nAttackCard]] : nullptr;
}

int ZT_QuestDeck::getTotalAtk() const {
    double total = 0;
    for (auto& card : cards()) total += card->attack();
    return ZT_BattleMaster::cut(total);
}

int ZT_QuestDeck::getTotalDef() const {
    double total = 0;
    for (auto& card : cards()) total += card->defense();
    return ZT_BattleMaster::cut(total);
}

bool ZT_QuestDeck::isCardMoveEnd() const {
    return std::ranges::none_of(cardInfo, [](auto& card) { return card->eCardState == E_CARD_STATE::MOVE; });
}

bool ZT_QuestDeck::isCardShake() const {
    return std::ranges::any_of(cardInfo, [](auto& card) { return card->isShake(); });
}

bool ZT_QuestDeck::isTarget(const DeckCard& card, E_TARGET_TYPE eType) const {
    using enum E_TARGET_TYPE;
    const bool isActing = actingCard() == &card, isInSet = cQuest->isTargetSetId(int(eType), card.cL_Card->TYPE);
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

ZT_QuestDeck::Slots ZT_QuestDeck::getTargetCardIdx(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) const {
    Slots candidates;
    for (auto& card : cards())
        if (isTarget(*card, eType)) candidates.push_back(card->nIdx);
    return ZT_BattleMaster::drawTargets(candidates, eRange);
}

// --- setting cards ---

int ZT_QuestDeck::desendingOrderCard_setCard() const {
    for (auto& card : cardInfo)
        if (card->isSettable()) return card->nIdx;
    return -1;
}

void ZT_QuestDeck::setAttackCard(int nSlot, int nCircle) {
    fPauseTime = 0;
    cardInfo[nSlot]->flyToCircle(cQuest->cCircle->getWorldPos(nCircle));
}

void ZT_QuestDeck::pauseCardMove() {
    fPauseTime = Time::now();
}

void ZT_QuestDeck::resumptionCardMove() {
    if (fPauseTime == 0) return;
    for (auto& card : cardInfo)
        if (card->eCardState == E_CARD_STATE::MOVE) card->fMoveStartTime += Time::now() - fPauseTime;
    fPauseTime = 0;
}

void ZT_QuestDeck::getCircleBonusPoint(const Slots& listSlot) {
    using namespace ZT_QuestDef;
    using enum FloatingTexts::E_FONT_COLOR;
    const ZT_BattleCircle& circles = *cQuest->cCircle;
    for (int p = 0; p < int(listSlot.size()); ++p) {
        const DeckCard& card = *cardInfo[listSlot[p]];
        auto show = [&](const char* sPattern, int nAmount, float fTime, FloatingTexts::E_FONT_COLOR eColor, const char* sEffect) {
            cQuest->texts().create(format(sPattern, nAmount), card.worldPos(), FloatingTexts::UP_MOVE, fTime, 32, 0.5f, eColor);
            cQuest->effects().play(sEffect, card.worldPos());
        };
        const int nSymbol = circles.getSymbolData(p)->SYMBOL;
        if (nSymbol == E_ATTACKER_SYMBOL::STAR && card.hasGauge()) {
            show(FRY_MESS_STAR, circles.getSkillBonus(p), 0.5f, STAR, EFFECT_BONUS_SKILL_POINT);
        } else if (nSymbol == E_ATTACKER_SYMBOL::HEART) {
            const int nHeal = circles.getAtkBonus(p, card.cL_Card->HP);
            cQuest->hitRecoveryTile(float(nHeal), 1);
            show(FRY_MESS_HEART, nHeal, 1, HEAL, EFFECT_BONUS_HEAL);
        } else if (nSymbol == E_ATTACKER_SYMBOL::NOTE) {
            const int nAtk = card.attack();
            show(FRY_MESS_NOTE, circles.getRaisedAtk(p, nAtk) - nAtk, 1, NOTE, EFFECT_BONUS_BUF_ATK);
        }
    }
}

// --- the end of a turn ---

void ZT_QuestDeck::damageCard(int nSlot, int nEnemy, int nDamage, E_ATK_TYPE eAtkType, float, bool bCounter) {
    DeckCard& card = *cardInfo[nSlot];
    card.nDamageValue = ZT_BattleMaster::isGuarded(eAtkType, card.listL_CastStatus) ? 0 : nDamage;
    if (!bCounter || !card.has(E_CAST_STATUS::COUNTER) || card.eCardState != E_CARD_STATE::WAIT) return;
    card.nCounterIdx = nEnemy;
    card.eCardState = E_CARD_STATE::COUNTER_WAIT;
    ++cQuest->cBattle->nCounterCount;
}

void ZT_QuestDeck::turnEndPhase() {
    const float fFactor = poisonFactor(cQuest->cLTempAvatarSkill);
    double total = 0;
    for (auto& card : cards()) {
        const float fRate = ZT_BattleMaster::getPoisonRate(card->listL_CastStatus);
        const int nDamage = ZT_BattleMaster::cut(fFactor * (float(card->cL_Card->HP) * fRate));
        if (nDamage < 1) continue;
        cQuest->effects().play(ZT_QuestDef::EFFECT_STATE_POISON, card->worldPos(), total == 0, card->goBattleCard);
        total += nDamage;
    }
    fPauseTime = 0;
    if (total > 0 && !cQuest->isDebug(Quest::POIZON_DAMAGE_CUT))
        cQuest->damagePlayer(0, 0, ZT_BattleMaster::cut(total), E_ATK_TYPE::POIZON, 1, false, false);
}

void ZT_QuestDeck::addSkillPoint(const Slots& listSlot) {
    if (nAttackCard < 0) return;
    for (int p = 0; p < int(listSlot.size()); ++p) {
        DeckCard& card = *cardInfo[listSlot[p]];
        if (!card.hasGauge()) continue;
        if (!cQuest->isDebug(Quest::CARD_SKILL_POINT_ZERO)) card.cL_Card->SKILL_POINT += cQuest->cCircle->getSkillBonus(p);
        card._updateSkillPoint();
    }
}

void ZT_QuestDeck::comebackAttackCard() {
    for (auto& card : cards()) {
        if (card->eAtkState == E_ATK_STATE::BACK) {
            card->rest();
        } else {
            card->flyBack();
            if (nAttackCard >= 0) card->cL_Card->TEMP_COOL_TIME = card->cL_Card->COOL_TIME;
            if (card->bUseSkill) {
                cQuest->cBattle->bUseCardSkill = true;
                card->cL_Card->TEMP_COOL_TIME = 0;
            }
        }
        if (cQuest->isAlivePlayer()) card->courseCastStatus();
        card->_updateCoolTime();
    }
    nAttackCard = -1;
    fPauseTime = 0;
}

// --- touches ---

void ZT_QuestDeck::onShortTap(const Ref<Object>& go) {
    const Ref<DeckCard> card = getCard(numberInName(go->parent()->name()));
    if (card && card->isSettable() && cQuest->cBattle->isCardSetPhase()) cQuest->cBattle->setCardIdx(card->nIdx);
}

void ZT_QuestDeck::onLongTap(const Ref<Object>& go) {
    using namespace ZT_WindowMng;
    const Ref<DeckCard> card = getCard(numberInName(go->parent()->name()));
    if (!card || card->eCardState != E_CARD_STATE::WAIT || !cQuest->cBattle->isCardSetPhase() || isDrawWindow()) return;
    const bool hasSkill = card->cL_Card->SKILL_ID >= 1 && !card->skill.empty();
    const Text sMessage = card->describe(card->restTurns(), hasSkill ? &card->skill.first() : nullptr);
    addCommonPrefab(CHANGE, "Win_CardDetail",
                    {{KEY_TITLE, card->cL_Card->CARD_NAME}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, "閉じる"}}, ONE,
                    {.center = bind(this, &ZT_QuestDeck::onCardDetail)});
    cQuest->cBattleCountDown->pause();
}

void ZT_QuestDeck::onCardDetail(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    if (eBtnType == ZT_WindowMng::THREE) ZT_WindowMng::closeWindow(0);
}
