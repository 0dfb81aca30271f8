/*
 * Builds both sides' cards and acts out one log entry at a time. setupPlaylog() checks an entry
 * and stores it in the attacking group; playLog(), called again and again, then moves that group
 * by its eAct: forward, a pause while the effect flies, and back. The effect's callback,
 * _charaAction(), applies the damage and starts the way back. isWait() tells when all groups are
 * at rest, and the next entry should be set up only then, since a group holds just one.
 */
#include "cards/ZT_Card.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Math.h"
#include "engine/assets/Template.h"
#include "engine/object/Time.h"
#include "pvp/scene/MatchShow.h"
#include "pvp/scene/MatchSide.h"
#include "pvp/scene/PvpCardBattle.h"
#include "ui/guidance/ZT_ShakeObject.h"

namespace {
// The places in nLogInfo; attackFields is their number. {3, 7, 120} means that the group with log
// number 3 hits number 7 for 120.
enum AttackField { attackerField, targetField, damageField, attackFields };

/// The rival's side is the player's, seen in a mirror; what has to be read is turned back.
void mirrorDeckArea(Object& goArea) {
    const vec3 mirrored{-1, 1, 1};
    goArea.setAnchors({1, 0.5f}, {1, 0.5f});
    // Turns the positions about the anchor, which now lies on the right edge: {-100, 20} becomes
    // {100, -20}.
    for (const char* name : {"Base", "Deck"}) goArea.child(name)->setAnchoredPosition(-goArea.child(name)->anchoredPosition());
    goArea.child("Base/Scale")->setScale(mirrored);
    // A second mirroring cancels the one inherited from "Base/Scale", -1 * -1 = 1, so these
    // objects read normally. The search starts at index 1, so a name that begins with "_Riv"
    // doesn't count by that alone.
    goArea.child("Base")->walk([&](Object& go) {
        if (go.name().find("_Riv", 1) != Text::npos) go.setScale(mirrored);
        return true;
    });
}

// The limits are tried from the highest down, so they must fall in this order; the one without a
// suffix lies between L and M.
int fontSizeOf(int nDamage) {
    using namespace ZT_PvPDef;
    if (nDamage >= FONT_SIZE_DAMAGE_LL) return FONT_SIZE_FRY_MESSAGE_LL;
    if (nDamage >= FONT_SIZE_DAMAGE_L) return FONT_SIZE_FRY_MESSAGE_L;
    if (nDamage >= FONT_SIZE_DAMAGE) return FONT_SIZE_FRY_MESSAGE;
    return nDamage >= FONT_SIZE_DAMAGE_M ? FONT_SIZE_FRY_MESSAGE_M : FONT_SIZE_FRY_MESSAGE_S;
}

std::pair<const char*, FloatingTexts::E_FONT_COLOR> kindOfHit(bool bCritical, float fRatio) {
    using enum FloatingTexts::E_FONT_COLOR;
    // A critical hit hides the effect of the attributes: with a ratio of 0.5 it still reads
    // CRITICAL, not RESIST. Otherwise 0.5 is RESIST, 1.5 is WEAK and exactly 1 adds no word.
    if (bCritical) return {"CRITICAL!\n", DAMAGE_CRITICAL};
    if (fRatio < 1) return {"RESIST\n", DAMAGE_RESIST};
    if (fRatio > 1) return {"WEAK\n", DAMAGE_WEAK};
    return {"", DAMAGE};
}
}  // namespace

void ZT_PvpPlayer::init(PvpCardBattle& page) { cCardBattle = &page; }

void ZT_PvpPlayer::createDeckArea(int nPlayerId, Object* goParent) {
    PlayerInfo& player = playerOf(nPlayerId);
    const bool isNear = player.cLPvpUser->TEAM_ID == 1;
    player.goDeckArea = instantiate("Graphics/Pvp/Prefab/DeckArea", goParent);
    player.goDeckArea->setName(isNear ? "Player" : "Rival");
    if (!isNear) mirrorDeckArea(*player.goDeckArea);
    for (int i = 0; i < ZT_PvPDef::PVP_DECK_GROUP_MAX; ++i) createCard(player, i);
}

void ZT_PvpPlayer::createCard(PlayerInfo& player, int nDeckIdx) {
    ZT_PvpDeckGroup& group = player.listGroup[nDeckIdx];
    const Ref<Object> goSlot = player.goDeckArea->child("Deck/Card_" + toText(nDeckIdx));
    // A group without a leader gets no card. Its goCard stays none, by which shownGroup() and
    // isWait() know to pass over it.
    if (group.nLeaderIdx == 0) return goSlot->setActive(false);
    group.sPlayerName = player.goDeckArea->name();
    group.goCard = instantiate("Graphics/Common/Prefab/CardUnit", goSlot);
    group.goCard->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}});
    group.goCard->setIndex(1);  // before its ground, behind gauge and marks
    group.goCard->add<ZT_ShakeObject>();
    group.goCard->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_M, group.nCardId);
    ZT_Card::SetAttributeIcon(group.goCard, group.nAttribute, ZT_Def::CardSpriteSize::CardMix, true);
    if (const Ref<Object> goIcon = group.goCard->child("AttributeCardMix")) goIcon->setAnchoredPosition({-62, 86});  // of a smaller card
    MatchSide::showGroup(group);
}

ZT_PvpDeckGroup* ZT_PvpPlayer::shownGroup(int nLogNumber) {
    for (PlayerInfo& player : listPlayer)
        for (ZT_PvpDeckGroup& group : player.listGroup)
            if (group.goCard && group.logNumber() == nLogNumber) return &group;
    return nullptr;
}

void ZT_PvpPlayer::setupPlaylog(int nLogType, const std::vector<int>& nLogInfo) {
    using enum ZT_PvPDef::E_LOG;
    // An entry of another kind, with too few fields, with a group that isn't shown or with
    // negative damage is dropped before anything changes. The later steps rely on this and use the
    // target without testing it.
    if ((nLogType != int(GROUP_ATK) && nLogType != int(GROUP_ATK_CRI)) || nLogInfo.size() < attackFields) return;
    ZT_PvpDeckGroup* attacker = shownGroup(nLogInfo[attackerField]);
    if (!attacker || !shownGroup(nLogInfo[targetField]) || nLogInfo[damageField] < 0) return;
    attacker->setAtk();
    attacker->nLogType = nLogType;
    attacker->nLogInfo = nLogInfo;
    MatchSide::showAttack(*attacker);
}

void ZT_PvpPlayer::playLog() {
    for (PlayerInfo& player : listPlayer)
        for (ZT_PvpDeckGroup& group : player.listGroup) {
            // ATTACK has no branch here: the group stands still in front until the effect calls
            // _charaAction().
            if (group.eAct == ZT_PvPDef::E_ACT::ATTACK_SET) stepForward(group);
            if (group.eAct == ZT_PvPDef::E_ACT::ATTACK_BACK) stepBack(group);
        }
}

void ZT_PvpPlayer::stepForward(ZT_PvpDeckGroup& group) {
    const float t = ZT_Math::elapsed(group.fMoveStartTime, ZT_PvPDef::TIME_MOVE_CARD);
    // fTimeRatioMax shortens the move: at 0.5 the card travels for half of TIME_MOVE_CARD and then
    // jumps to its end. The exact placing below makes the end the same at either pace.
    if (t < cCardBattle->fTimeRatioMax) return placeCard(group, ZT_Math::getBezPoint(0, 1, 1, t), t);
    placeCard(group, 1, 1);
    group.eAct = ZT_PvPDef::E_ACT::ATTACK;
    const Ref<Object> goTarget = shownGroup(group.nLogInfo[targetField])->goCard;
    const auto onHit = [this](ZT_PvpDeckGroup& attacker) { _charaAction(attacker); };
    // The callback uses this, which lives inside the page as a member, so it is bound to the page.
    cCardBattle->cEffect->create("PlayerNormal", group.vecPos, goTarget->worldPosition(), group, bind(cCardBattle.get(), onHit), goTarget);
}

void ZT_PvpPlayer::stepBack(ZT_PvpDeckGroup& group) {
    const float t = ZT_Math::elapsed(group.fMoveStartTime, ZT_PvPDef::TIME_BACK_CARD);
    if (t < cCardBattle->fTimeRatioMax) return placeCard(group, ZT_Math::getBezPoint(1, 0, 0, t), 1 - t);
    placeCard(group, 0, 0);
    group.eAct = ZT_PvPDef::E_ACT::WAIT;
}

/// Both shares are 0 at rest and 1 in front. The way begins at the slot, which moves when the screen changes its size.
void ZT_PvpPlayer::placeCard(ZT_PvpDeckGroup& group, float fShare, float fScaleShare) {
    // The stored positions give only the distance, which is added to the slot's present place.
    // From x 100 to x 300 with a share of 0.5, the card stands 100 to the right of its slot.
    vecBuf = group.vecPos = group.goCard->parent()->worldPosition() + (group.vecPosEd - group.vecPosSt) * fShare;
    group.fScale = glm::mix(group.fScaleSt, group.fScaleEd, fScaleShare);
    group.goCard->setWorldPosition(vecBuf);
    group.goCard->setScale({group.fScale, group.fScale, group.vefScale.z});
}

bool ZT_PvpPlayer::isWait() const {
    // A card that is still shaking from a hit also counts as busy, even though its group is in
    // WAIT.
    for (const PlayerInfo& player : listPlayer)
        for (const ZT_PvpDeckGroup& group : player.listGroup)
            if (group.eAct != ZT_PvPDef::E_ACT::WAIT || (group.goCard && group.goCard->get<ZT_ShakeObject>()->isShake())) return false;
    return true;
}

void ZT_PvpPlayer::_charaAction(ZT_PvpDeckGroup& attacker) {
    ZT_PvpDeckGroup& target = *shownGroup(attacker.nLogInfo[targetField]);
    const int nDamage = attacker.nLogInfo[damageField];
    const bool bCritical = attacker.nLogType == int(ZT_PvPDef::E_LOG::GROUP_ATK_CRI);
    // The damage comes from the log as it stands; the ratio below chooses only the word and the
    // colour.
    target.damage(nDamage);
    MatchSide::showHit(target, bCritical);
    const auto [sWord, eColor] = kindOfHit(bCritical, ZT_GameMaster::getInstance().getAttribute_Ratio(attacker.nAttribute, target.nAttribute));
    cCardBattle->cFryMess->create(format("{0}{1}", sWord, nDamage), target.goCard->worldPosition(), FloatingTexts::RANDOM_MOVE,
                                  cCardBattle->fTimeDrawText, fontSizeOf(nDamage), 0.5f, eColor);
    // Restarts the clock for stepBack(). With the old start time, the way back would count the
    // time already spent on the attack and could be skipped.
    attacker.fMoveStartTime = Time::now();
    attacker.eAct = ZT_PvPDef::E_ACT::ATTACK_BACK;
}
