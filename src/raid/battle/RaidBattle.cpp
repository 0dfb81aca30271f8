/*
 * Runs a raid battle as a chain of phases, advanced once per frame: request the bundles, wait for
 * them, set up the parts, fade in, play the turns, fade out, and go to the next scene. The turn
 * logic comes from BattleTurns, which calls back into the overrides here for the choice of cards,
 * the turn count, saving and the decision. The data lives in `cRaid`, which the page and its parts
 * share. A result moves the turns to their end, where the damage is reported unless the player
 * retired.
 */
#include "raid/battle/RaidBattle.h"

#include "battle/BattleLook.h"
#include "core/AssetBundleMng.h"
#include "core/AudioMng.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Cards.h"
#include "engine/base/Log.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "raid/battle/ZT_RaidEnemy.h"
#include "raid/battle/ZT_RaidPlayer.h"
#include "raid/battle/ZT_RaidPlayerDeck.h"
#include "raid/battle/ZT_RaidUI.h"
#include "raid/requests/ClearUserGuildRaidAPI.h"

REGISTER(RaidBattle)

Ref<RaidBattle> RaidBattle::find() {
    const Ref<Object> go = Object::find("RaidBattle");
    return go ? go->get<RaidBattle>() : nullptr;
}

RaidBattle::RaidBattle() : BattleTurns(static_cast<CardBattle&>(*this)) {}
// Only RaidPageBase is copied from the sample. The turns, the parts and the flags begin anew.
RaidBattle::RaidBattle(const RaidBattle& sample) : RaidPageBase(sample), BattleTurns(static_cast<CardBattle&>(*this)) {}
RaidBattle::~RaidBattle() = default;

void RaidBattle::start() {
    // The field and the combo rate are filled from `cRaid` before any part is made, so `cRaid`
    // must be there when the page starts.
    setupField({cRaid->listSkill, cRaid->listAvatarSkill, cRaid->listBonusSymbol, cRaid->listBonusVolume});
    fComboRate = cRaid->cStatus->COMBO_RATE;
    cRaidUI = make<ZT_RaidUI>(*this);
    cRaidBg = make<ZT_RaidBg>();
    cTelop = make<ZT_RaidTelop>();
    cFryMess = make<ZT_RaidFryMess>();
    cEffect = make<ZT_RaidEffect>();
    cCircle = make<ZT_RaidCircle>(*this);
    cCountDown = make<ZT_RaidCountDown>();
    cDeck = make<ZT_RaidPlayerDeck>(*this);
    cEnemy = make<ZT_RaidEnemy>(*this);
    cPlayer = make<ZT_RaidPlayer>(*this);
    setParts({this, cDeck, cEnemy, cPlayer, cCircle, cCountDown, cEffect, cFryMess, cTelop, cRaidUI});
    ePhase = E_PHASE::CONNECTING;
}

void RaidBattle::update() {
    // The phase goes first, so the parts see its change in the same frame. They are updated in
    // every phase, also before _setup has run, and have to bear that.
    _updatePhase();
    cTelop->update();
    cRaidUI->update();
    cFryMess->update();
    cEffect->update();
    cCircle->update();
    cDeck->update();
    cEnemy->update();
    cPlayer->update();
}

void RaidBattle::onDestroy() {
    // The page may be destroyed before its start has made the parts.
    if (cRaidUI) cRaidUI->release();
}

void RaidBattle::_updatePhase() {
    using enum RaidPageBase::E_PHASE;
    switch (ePhase) {
        case NONE:
            // Here the page stands still; _keepSprites chooses this phase when it gives up.
            return;
        case CONNECTING:
            return _requestBundles();
        case WAIT:
            if (!ZT_ApiAssetMng::isConnect()) _keepSprites();
            return;
        case SETUP:
            return _setup();
        case ACT_IN:
            if (!ZT_Loading::isFade()) ePhase = DRAW;
            return;
        case DRAW:
            // An open window halts the turns, though the parts are still updated.
            if (!ZT_WindowMng::isDrawWindow()) _updateDraw();
            return;
        case ACT_OUT:
            if (!ZT_Loading::isFade() && !ZT_WindowMng::isDrawWindow()) ePhase = HIDE;
            return;
        case HIDE:
            // Who has given the report up finds the raid again from the title.
            if (!ZT_ApiMng::isConnect() && !ZT_WindowMng::isDrawWindow()) cRaid->setNextScene(bReporting ? ZT_GameMain::TITLE : ZT_GameMain::HOME);
            return;
    }
}

// --- getting ready ---

/// Those who would use a bundle that the list doesn't know do without.
void RaidBattle::_requestBundles() {
    using namespace ZT_QuestDef;
    std::vector<Text> paths{"common", ASSETBUNDLE_PATH_BATTLE_PREFABS, ASSETBUNDLE_PATH_BATTLE_EFFECT, ASSETBUNDLE_PATH_QUEST};
    for (auto& enemy : cRaid->listEnemy) paths.push_back(enemy->ASSET_PATH);
    // A cut-in is requested only for a card whose master is known and that has a skill.
    for (auto& card : cRaid->listDeck)
        if (const Ref<M_CARD> master = gameData().dicM_Card->get(toText(card->CARD_ID)); master && card->SKILL_ID > 0)
            paths.push_back(master->ASSET_PATH + "_cutin");
    paths.push_back(cRaid->cStatus->ASSET_BG_PATH);
    for (const Text& path : paths) {
        const auto onBundle = bind(this, [this, path](const Ref<Bundle>& bundle) { cRaid->_onGetAssetBundleAPI(path, bundle); });
        // An empty path is passed over without a warning. The name is lowered for loading, but the
        // callback gets it as written.
        if (!path.empty() && !ZT_ApiAssetMng::load(lower(path), onBundle)) logWarning("the raid names the unknown bundle " + path);
    }
    ZT_BattleMaster::loadBattleSounds();
    ePhase = E_PHASE::WAIT;
}

void RaidBattle::_keepSprites() {
    // The one bundle the battle can't do without. The phase is set to NONE first, so this check
    // isn't repeated on the next frame.
    if (!AssetBundleMng::isAssetBundle(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST)) {
        ePhase = E_PHASE::NONE;
        return cRaid->giveUp("the bundle with its frame is missing");
    }
    BattleLook::keepSprites("common", "ZT_SP_Attribute");
    BattleLook::keepCommonSprites();
    ZT_Sound::setup();
    ePhase = E_PHASE::SETUP;
}

void RaidBattle::_setup() {
    using namespace ZT_QuestDef;
    const L_TEMP_RAID_STATUS& status = *cRaid->cStatus;
    // Any stored value other than SPEED_UP means normal speed.
    fSpeed = ZT_PlayerPrefs::getData(ZT_PlayerPrefs::RAID_SPEEDUP) == SPEED_UP ? SPEED_UP : SPEED_NORMAL;
    cRaidUI->setupBattleUI();
    cRaidBg->setup();
    cTelop->setup();
    cFryMess->setup();
    cEffect->setup();
    cCircle->setup();
    cCountDown->setup();
    cDeck->setup();
    cEnemy->setup();
    cPlayer->setup();

    updateHpBar();
    cEnemy->setParent();
    cRaidUI->setSpeedBtn(fSpeed);
    // fSpeedPrev begins at 0, so any other speed gets through to the parts although this call
    // isn't forced. They have been set up by now.
    switchQuestSpeed(false);
    ZT_Sound::loadPlayBGM(status.ASSET_BGM_NAME, lower(status.ASSET_BGM_PATH), BGM_FADE_IN_TIME);

    // Unloading comes after the setups and the start of the music, which may still draw on these
    // bundles.
    AssetBundleMng::unload(ASSETBUNDLE_PATH_QUEST);
    for (auto& enemy : cRaid->listEnemy) AssetBundleMng::unload(lower(enemy->ASSET_PATH));
    for (const Text& path : {status.ASSET_BG_PATH, status.ASSET_BGM_PATH}) AssetBundleMng::unload(lower(path));
    _fadeIn();
}

// --- the turns ---

void RaidBattle::_updateDraw() {
    // Between START and END the turn logic has control. Those two wait until no card is moving and
    // the telop is over.
    if (ePhaseDraw != E_SUB_PHASE_DRAW::START && ePhaseDraw != E_SUB_PHASE_DRAW::END) return _updateTurn();
    if (!cDeck->isCardMoveEnd() || !isTelopOver()) return;
    ePhaseDraw == E_SUB_PHASE_DRAW::START ? _beginTurn() : _updateEnd();
}

/// Asked at the start of a turn too: a raid that is resumed after its last turn gets no further one.
bool RaidBattle::_isDecided() const {
    // With a TURN_MAX of 10, a TURN of 9 lets the battle go on and 10 decides it, even if both
    // sides still stand.
    return BattleTurns::_isDecided() || cRaid->cStatus->TURN >= cRaid->cStatus->TURN_MAX;
}

// A negative nNextSlot means that no slot is left to fill.
void RaidBattle::_updateChoice(int nNextSlot) {
    if (eBattleMode == E_BATTLE_MODE::AUTO) {
        if (nNextSlot >= 0) setCardIdx(nNextSlot);
        // All slots are taken while cards may still be set, so auto mode cuts that phase short.
        // Returning here leaves the end of the choice to a later call.
        if (nNextSlot < 0 && isSetAttackCard() && isCardSetPhase()) return skipCardSet(false);
    }
    // The choice ends when the slots are full, or when the time for setting is over and the last
    // card has landed.
    if (nNextSlot < 0 || (!isCardSetPhase() && cDeck->isCardMoveEnd())) _endChoice();
}

bool RaidBattle::_hasMagicalSkill() const {
    return cPlayer->isUseSkill();
}

void RaidBattle::_onTurnCounted() {
    // While this is on the count stands still, so the turn limit doesn't come nearer.
    if (bDebugMode[TURN_STOP]) return;
    ++cRaid->cStatus->TURN;
    cRaidUI->updateTurn();
}

/// The status comes last: only with it the turn is over.
void RaidBattle::saveLocalData() {
    using ZT_LocalData::saveData;
    saveData(cRaid->listBattleSkill);
    saveData(cRaid->listBattleDamage);
    _saveSymbols(cRaid->listBattleSymbol);
    _saveCastStatus();
    _saveDeck();
    saveData(cRaid->listEnemy);
    saveData(cRaid->listGetItem);
    saveData(cRaid->cStatus);
}

// --- the end ---

void RaidBattle::_decide() {
    // Winning takes both a living party and no enemy left. If both sides fall together, or the
    // turns run out with an enemy standing, the raid is lost.
    setBattleResult(isAlivePlayer() && cEnemy->isAnnihilation() ? E_BATTLE_RESULT::WIN : E_BATTLE_RESULT::LOSE);
}

void RaidBattle::setBattleResult(E_BATTLE_RESULT eNew) {
    eResult = eNew;
    // From here _updateDraw leads to _updateEnd instead of a further turn.
    ePhaseDraw = E_SUB_PHASE_DRAW::END;
    // It may end while cards are being set, and the end waits for those that fly.
    cDeck->resumptionCardMove();
    cCountDown->hide();
    cCircle->hideBattleCircle();
    cRaidUI->setSkillBtn(false);
    if (eResult == E_BATTLE_RESULT::WIN) _drawVictory();
    if (eResult == E_BATTLE_RESULT::LOSE) _drawDefeat();
}

int RaidBattle::getTotalDamage() const {
    // Summed as a double, since many large hits could exceed an int before `cut` is applied.
    double total = 0;
    for (auto& hit : cRaid->listBattleDamage) total += hit->DAMAGE;
    return ZT_BattleMaster::cut(total);
}

void RaidBattle::_updateEnd() {
    // Tried again each frame until the sound effects have ended.
    if (AudioMng::isPlaySe()) return;
    _fadeOut();
    if (bRetire) return;
    // HIDE reads this to choose the scene: title while it is set, home otherwise. A player who
    // retired never gets here and so goes home.
    bReporting = true;
    ZT_ApiMng::send(make<ClearUserGuildRaidAPI>(cRaid->cStatus->ID, getTotalDamage(), cRaid->listEnemy,
                                                bind(this, &RaidBattle::_onClearUserGuildRaidAPI)));
}

// --- services of the parts ---

bool RaidBattle::isCheat(Cheat eCheat) const {
    switch (eCheat) {
        // DAMAGE_CUT spares both sides, the invincible flags one each.
        case Cheat::PARTY_UNHURT: return bDebugMode[DAMAGE_CUT] || bDebugMode[PLAYER_INVINCIBLE];
        case Cheat::ENEMIES_UNHURT: return bDebugMode[DAMAGE_CUT] || bDebugMode[ENEMY_INVINCIBLE];
        case Cheat::NO_SKILL_POINTS: return bDebugMode[CARD_SKILL_POINT_ZERO];
        case Cheat::ENDLESS_MAGIC: return bDebugMode[CHARA_SKILL_INFINITY];
        default: return false;
    }
}

void RaidBattle::switchQuestSpeed(bool bForced) {
    // Unless forced, an unchanged speed isn't sent again. Forcing repeats it to all five parts.
    if (!bForced && fSpeed == fSpeedPrev) return;
    cPlayer->switchGameSpeed(fSpeed);
    cDeck->switchGameSpeed(fSpeed);
    cEnemy->switchGameSpeed(fSpeed);
    cTelop->switchGameSpeed(fSpeed);
    cEffect->switchGameSpeed(fSpeed);
    fSpeedPrev = fSpeed;
}

float RaidBattle::addCastStatus(int nIdx, const Ref<L_TEMP_CAST_STATUS>& cLCastStatus, bool isSet) {
    // Every kind other than CARD is looked up among the enemies.
    const bool isCard = cLCastStatus->CAST_CHARACTER == int(E_CHARA_TYPE::CARD);
    const Ref<BattleUnit> unit = getUnit(isCard ? E_CHARA_TYPE::CARD : E_CHARA_TYPE::ENEMY, nIdx);
    // Without such a unit nothing is added and the result is 0.
    return unit ? unit->_addCastStatus(cLCastStatus, isSet) : 0;
}

std::vector<vec3> RaidBattle::getCardWorldPos(const std::vector<int>& listAttackPoint) const {
    std::vector<vec3> places;
    // Points of 0 or less stand for no card. {3, 0, 5} gives two places, so the result's indices
    // needn't match those of the list.
    for (int nAttackPoint : listAttackPoint)
        if (nAttackPoint > 0) places.push_back(getCardWorldPos(nAttackPoint));
    return places;
}

void RaidBattle::playCaption(Caption eCaption, const Text& sSkillName) {
    using enum ZT_RaidTelop::E_TELOP;
    // Indexed by the value of Caption, so the order must follow that enum, and a new caption needs
    // its entry here.
    constexpr ZT_RaidTelop::E_TELOP kinds[] = {BATTLE_SET_CARD,     BATTLE_ATTACK, BATTLE_MAGICAL_SKILL,
                                               BATTLE_FRIEND_SKILL, BATTLE_WIN,    BATTLE_LOSE};
    cTelop->play(kinds[int(eCaption)], sSkillName);
}

void RaidBattle::playCutin(const Ref<Sprite>& sp, const Text& sSkillName) {
    cTelop->play(ZT_RaidTelop::BATTLE_CARD_CUTIN, "Cutin/Card", sp, sSkillName);
}
