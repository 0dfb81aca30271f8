/*
 * Keeps one caster per character id and steps its running skill through a small state machine:
 * WAIT, SKILL_CUTIN, SKILL and back to WAIT. The set-up methods fill the casters' skill lists, a
 * tap in the skill window or a direct call leads to _begin, and updateSkill, called repeatedly,
 * carries the skill row by row until _finish records the use. Uses are written into the shared
 * battle and friend rows, so the later queries and the window read them from there. Both step
 * waits are 0 until switchBattleSpeed has been called.
 */
#include "battle/sides/CharacterSkills.h"

#include "battle/BattleTurns.h"
#include "battle/CardBattle.h"
#include "battle/Telops.h"
#include "battle/sides/BattleDeck.h"
#include "core/Debug.h"
#include "data/records/Avatar.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "ui/windows/ZT_WinBase.h"

// Ids count from 1 but SkillUser is given an index from 0, which is why _addCaster passes nId - 1:
// id 1 becomes index 0.
CharacterSkills::Caster::Caster(CharacterSkills& owner, int nIdx)
    : SkillUser(*owner.field, owner.policy_, nIdx, owner.nActCount), battle(*owner.field) {}

int CharacterSkills::Caster::characterType() const {
    return int(cLTempFriend ? E_TARGET_TYPE::CHARA_FRIEND : E_TARGET_TYPE::CHARA_PLAYER);
}

std::optional<int> CharacterSkills::Caster::totalAttack() {
    return battle.deck().getTotalAtk();
}

// --- who has which; a skill without rows is as none ---

CharacterSkills::Caster& CharacterSkills::_addCaster(int nId) {
    // Also reached from the window methods, so a character without skills can get a caster with an
    // empty list. Being in dicCaster_ is therefore no proof of having a skill.
    if (!dicCaster_.has(nId)) dicCaster_.set(nId, make<Caster>(*this, nId - 1));
    return *dicCaster_.get(nId);
}

void CharacterSkills::_setAvatarItemSkill(int nId, const L_USER_AVATAR_ITEM* item, const Skills& listSkill,
                                          const BattleSkills& cLTempBattleSkill) {
    // No item in the slot leaves the character as he was.
    if (!item) return;
    using enum E_AVATAR_ITEM_SKILL_IDX;
    for (auto [nItemSkillIdx, nSkillId, nSkillLv] : {std::tuple{PRIMARY, item->PRIMARY_SKILL_ID, item->PRIMARY_SKILL_LV},
                                                     {SECONDARY, item->SECONDARY_SKILL_ID, item->SECONDARY_SKILL_LV}}) {
        // The use counter is looked up by the skill id as text. The item's slot is kept beside the
        // skill because the position in listSkill may differ from it: if the primary is dropped,
        // the secondary takes index 0.
        PlayerSkill skill{cLTempBattleSkill->find(&L_TEMP_BATTLE_SKILL::SKILL_ID, toText(nSkillId)),
                          {listSkill, nSkillId, nSkillLv},
                          nItemSkillIdx};
        // Player skills without a counter row never enter the list. usesLeft, the window and
        // _finish depend on this, as they read the row without a check.
        if (nSkillId >= 1 && skill.cLTempBattleSkill && !skill.steps.empty())
            _addCaster(nId).listSkill.push_back(std::move(skill));
    }
}

void CharacterSkills::_setFriendItemSkill(int nId, const Ref<L_TEMP_FRIEND>& cLTempFriend, const Skills& listSkill) {
    SkillSteps steps(listSkill, ZT_BattleMaster::cut(cLTempFriend->SKILL_ID), ZT_BattleMaster::cut(cLTempFriend->SKILL_LV));
    Caster& caster = _addCaster(nId);
    // The friend's row is set even when the skill has no steps, so continueFriend can still reach
    // it. A caster with this row is treated as a friend everywhere else.
    caster.cLTempFriend = cLTempFriend;
    // A friend has no counter row, so usesLeft must not be called on his skill.
    if (!steps.empty()) caster.listSkill.push_back({nullptr, std::move(steps)});
}

bool CharacterSkills::isUseSkill_player(int nId) const {
    return dicCaster_.has(nId) && !dicCaster_.get(nId)->listSkill.empty();
}

bool CharacterSkills::isUseSkill_friend(int nId) const {
    if (!isUseSkill_player(nId)) return false;
    // The id must be a friend's, as a player's caster has no such row to read.
    const L_TEMP_FRIEND& row = *dicCaster_.get(nId)->cLTempFriend;
    return row.SKILL_ID > 0 && row.IS_MEET == 1 && row.IS_EXEC == 0;
}

std::vector<Ref<L_TEMP_BATTLE_SKILL>> CharacterSkills::getBattleSkill(int nId) const {
    std::vector<Ref<L_TEMP_BATTLE_SKILL>> rows;
    // The rows come in the order of listSkill, and as player skills all have one, an index here is
    // also the index for usePlayerSkill.
    if (const Ref<Caster> caster = dicCaster_.get(nId))
        for (const PlayerSkill& skill : caster->listSkill)
            if (skill.cLTempBattleSkill) rows.push_back(skill.cLTempBattleSkill);
    return rows;
}

bool CharacterSkills::isHoldingSkill(int nId, int nSkillIdx) const {
    const auto rows = getBattleSkill(nId);
    // The cast turns a negative index into a huge one, so it fails the range check too. With
    // COUNT_TOTAL 3, a COUNT of 2 still holds a use and 3 does not.
    return size_t(nSkillIdx) < rows.size() && rows[nSkillIdx]->COUNT < rows[nSkillIdx]->COUNT_TOTAL;
}

void CharacterSkills::continueChara(int nId) {
    // The rows are shared with the casters, so every skill of the character has all its uses
    // again.
    for (auto& row : getBattleSkill(nId)) row->COUNT = 0;
}

void CharacterSkills::continueFriend(int nId) {
    const Caster* caster = dicCaster_.get(nId);
    // After a continue, a friend already met counts as having acted and will not be offered again;
    // one not yet met keeps his chance.
    if (caster && caster->cLTempFriend->IS_MEET == 1) caster->cLTempFriend->IS_EXEC = 1;
}

// --- using one ---

void CharacterSkills::switchBattleSpeed(float fSpeed) {
    // Waits shrink as speed grows: at speed 2 they are 0.1 and 0.35 seconds.
    fSpd_SkillNormal = 0.2f / fSpeed;
    fSpd_SkillRepeat = 0.7f / fSpeed;
}

void CharacterSkills::usePlayerSkill(int nId, int nIdx) {
    Debug::Log(format("Use Skill : {0}", nIdx));
    // The turn logic may refuse, and then nothing has been started or counted.
    if (!field->turns().usePlayerSkill()) return;
    _begin(*dicCaster_.get(nId).get(), nIdx);
    field->playBattleSE(E_BATTLE_SE::S_MAGICAL_SKILL);
}

void CharacterSkills::useFriendSkill(int nId) {
    _begin(*dicCaster_.get(nId).get(), 0);
}

void CharacterSkills::_begin(Caster& caster, int nSkillIdx) {
    bUseSkill = true;
    // Must precede steps(), which picks the skill by this index.
    caster.nUseSkillIdx = nSkillIdx;
    caster.steps().restart();
    caster.eBattleState = E_BATTLE_STATE::SKILL_CUTIN;
    _announce(bool(caster.cLTempFriend), caster.steps().first().SKILL_NAME);
}

void CharacterSkills::_announce(bool isFriend, const Text& sSkillName) {
    field->playCaption(isFriend ? CardBattle::Caption::FRIEND_SKILL : CardBattle::Caption::MAGICAL_SKILL, sSkillName);
}

void CharacterSkills::updateSkill() {
    // Leaving out waiting casters also keeps steps() from indexing an empty list.
    for (auto& [nId, caster] : dicCaster_)
        if (caster->eBattleState != E_BATTLE_STATE::WAIT) _updateCaster(*caster.get());
}

void CharacterSkills::_updateCaster(Caster& caster) {
    SkillSteps& steps = caster.steps();
    if (caster.eBattleState == E_BATTLE_STATE::SKILL_CUTIN) {
        // The first row waits for the caption to end. It is then used without an advance, since
        // restart has already put the steps at the beginning.
        if (!field->telops().isAnimComplete()) return;
        caster.eBattleState = E_BATTLE_STATE::SKILL;
    } else {
        // Two things hold back the next row: the time since the last one, longer between repeats,
        // and acts still counted in nActCount.
        if (Time::now() - caster.fMoveStartTime < (steps.isRepeating() ? fSpd_SkillRepeat : fSpd_SkillNormal) || nActCount > 0)
            return;
        // The steps are told whether an enemy is left, as the rows before may have felled the last
        // one.
        steps.advance(field->getEnemyAliveCount() > 0);
        if (steps.isOver()) return _finish(caster);
    }
    caster.fMoveStartTime = Time::now();
    caster._useSkill(steps.pick(), steps.isRepeat());
}

void CharacterSkills::_finish(Caster& caster) {
    bUseSkill = false;
    caster.eBattleState = E_BATTLE_STATE::WAIT;
    // A use is recorded only here, at the end of the skill. The cheat spares the player's counter
    // but not the friend's single use.
    if (caster.cLTempFriend)
        caster.cLTempFriend->IS_EXEC = 1;
    else if (!field->isCheat(CardBattle::Cheat::ENDLESS_MAGIC))
        ++caster.listSkill[caster.nUseSkillIdx].cLTempBattleSkill->COUNT;
}

// --- the window ---

void CharacterSkills::openWindow_MagicalSkill(int nId) {
    // The click handler gets only the row, so the character has to be remembered here.
    nSkillWindowId = nId;
    const std::vector<PlayerSkill>& skills = _addCaster(nId).listSkill;
    WinParams params{{"SkillNum", toText(int(skills.size()))}};
    for (size_t i = 0; i < skills.size(); ++i) {
        params.set(format("SkillName_{0}", i), skills[i].steps.first().SKILL_NAME);
        params.set(format("SkillCount_{0}", i), toText(skills[i].usesLeft()));
        params.set(format("SkillCountTotal_{0}", i), toText(skills[i].cLTempBattleSkill->COUNT_TOTAL));
        // With COUNT_TOTAL 3 and COUNT 1, two uses are left and the flag is 1; at 3 of 3 it is 0,
        // though the row is still listed.
        params.set(format("SkillUse_{0}", i), skills[i].usesLeft() > 0 ? "1" : "0");
    }
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_MagicalSkill", "Graphics/Battle/Prefab/", params,
                                {.right = bind(this, &CharacterSkills::onSkillClick)});
}

void CharacterSkills::onSkillClick(const Ref<Object>& goRow, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    using namespace ZT_WindowMng;
    const Caster& player = _addCaster(nSkillWindowId);
    const int nIdx = numberInName(goRow->name());
    // Taps are ignored while a skill of this character runs, as _begin would restart it halfway,
    // and so are rows whose number has no skill.
    if (player.eBattleState != E_BATTLE_STATE::WAIT || size_t(nIdx) >= player.listSkill.size()) return;
    const PlayerSkill& skill = player.listSkill[nIdx];
    if (eBtnType == TWO) {
        const Text sMessage = format("{0}\n\n残り使用回数：{1}回", skill.steps.first().SKILL_EXPLAIN, skill.usesLeft());
        addCommonPrefab(ADD, "Win_SkillDetile",
                        {{KEY_TITLE, skill.steps.first().SKILL_NAME}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, "閉じる"}}, ONE,
                        {.center = bind(this, &CharacterSkills::onSkillDetileClose)});
    } else if (eBtnType == ONE && skill.usesLeft() > 0) {
        closeWindow(0);
        usePlayerSkill(nSkillWindowId, nIdx);
    }
}

void CharacterSkills::onSkillDetileClose(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE) {
    ZT_WindowMng::closeWindow(goWindow->get<ZT_WinBase>()->nPrevId);
}
