/*
 * Turns the steps of a skill, written as words in S_SKILL_STEP, into the numbered rows that a
 * battle works with. Each word is looked up in a fixed list: addRows takes the steps whose word is
 * an active deed, passiveRows those whose word is a passive one, and each passes over the other's
 * steps, so one skill may have both kinds. The description is handled apart from the rows: explain
 * replaces the figures of the first level with those of a higher one.
 */
#include "server/battle/Skills.h"

#include "battle/ZT_QuestDef.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Definitions.h"

namespace {
using Base = ZT_QuestDef::E_SKILL_PARAM_BASE_TYPE;
using ActsOn = ZT_QuestDef::E_SKILL_TARGET_PARAM_TYPE;

// What a word of DOES comes to in numbers. An entry that leaves out the last two fields acts on
// STATUS and takes its value as it stands, not as a share of something.
struct Deed {
    std::string_view word;
    E_SKILL type;
    ActsOn actsOn = ActsOn::STATUS;
    Base base = Base::SET_VALUE;
};

constexpr Deed activeDeeds[] = {
    {"attack", E_SKILL::ATK, ActsOn::HP, Base::ATK},
    {"volley", E_SKILL::REPEAT_ATTACK, ActsOn::REPEAT_ATK, Base::ATK},
    {"counter", E_SKILL::COUNTER_ATTACK, ActsOn::STATUS, Base::ATK},
    {"heal", E_SKILL::HEAL, ActsOn::HP, Base::MAX_HP},
    {"attackUp", E_SKILL::BUFF, ActsOn::ATK, Base::ATK},
    {"defenceUp", E_SKILL::BUFF, ActsOn::DEF, Base::DEF},
    {"attackDown", E_SKILL::DEBUFF, ActsOn::ATK, Base::ATK},
    {"defenceDown", E_SKILL::DEBUFF, ActsOn::DEF, Base::DEF},
    {"slow", E_SKILL::PLUS_COOLTIME, ActsOn::COOL_TIME},
    {"hasten", E_SKILL::MINUS_COOLTIME, ActsOn::COOL_TIME},
    {"charge", E_SKILL::PLUS_SKILLPOINT, ActsOn::SKILL_POINT},
    {"drain", E_SKILL::MINUS_SKILLPOINT, ActsOn::SKILL_POINT},
    {"dispel", E_SKILL::BUFF_RELEASE},
    {"cure", E_SKILL::DEBUFF_RELEASE},
    {"poison", E_SKILL::POISON},
    {"deadlyPoison", E_SKILL::DEADLY_POISON},
    {"freeze", E_SKILL::FREEZE},
    {"darkness", E_SKILL::DARKNESS},
    {"confuse", E_SKILL::CONFUSION},
    {"mute", E_SKILL::ATK_ZERO},
    {"breakDefence", E_SKILL::DEF_ZERO},
    {"blockAttacks", E_SKILL::NOMAL_ATK_INVALID},
    {"blockSkills", E_SKILL::SKILL_ATK_INVALID},
    {"blockBuffs", E_SKILL::BUFF_INVALID},
    {"blockDebuffs", E_SKILL::DEBUFF_INVALID},
    {"blockFreeze", E_SKILL::FREEZE_INVALID},
    {"blockSlow", E_SKILL::ADD_COOLTIME_INVALID},
};

// No entry names a base, so passive rows have SET_VALUE there. A word must not stand in both
// lists, or one step would give a battle row and a passive row at once.
constexpr Deed passiveDeeds[] = {
    {"moreAttack", E_SKILL::PASSIVE_BUFF, ActsOn::ATK},
    {"moreDefence", E_SKILL::PASSIVE_BUFF, ActsOn::DEF},
    {"lessDefence", E_SKILL::PASSIVE_DEBUFF, ActsOn::DEF},
    {"moreHp", E_SKILL::PASSIVE_HP_MAX_UP, ActsOn::MAX_HP},
    {"boostBlow", E_SKILL::PASSIVE_SKILL_BUFF, ActsOn::CARD_S_ATK},
    {"boostBurst", E_SKILL::PASSIVE_SKILL_BUFF, ActsOn::CARD_M_ATK},
    {"boostVolley", E_SKILL::PASSIVE_SKILL_BUFF, ActsOn::CARD_S_REPEAT_ATK},
    {"boostHeal", E_SKILL::PASSIVE_SKILL_BUFF, ActsOn::CARD_M_HEAL},
    {"boostCalledBurst", E_SKILL::PASSIVE_SKILL_BUFF, ActsOn::BATTLE_M_ATK},
    {"weakenHeal", E_SKILL::PASSIVE_SKILL_DEBUFF, ActsOn::CARD_M_HEAL},
    {"resistPoison", E_SKILL::HALVE_POISON},
    {"endure", E_SKILL::PASSIVE_ENDURE},
};

struct Meaning {
    std::string_view word;
    int number;
};
/// Of M_TARGET_SET.
constexpr Meaning targetSets[] = {{"self", 40},   {"cards", 41},    {"friend", 42},  {"leader", 43},   {"front", 44},        {"back", 45},
                                  {"others", 46}, {"everyone", 50}, {"enemies", 60}, {"singers", 102}, {"characters", 20000}};
// The words for OF. They replace the base of the deed, so "attack" with OF "maxHp" is measured by
// the maximum HP instead of the attack.
constexpr Meaning skillBases[] = {{"value", int(Base::SET_VALUE)}, {"defence", int(Base::DEF)},   {"attack", int(Base::ATK)},
                                  {"result", int(Base::SKILL_VALUE)}, {"damage", int(Base::DAMAGE)}, {"maxHp", int(Base::MAX_HP)}};

template <class T, size_t count>
const T* byWord(const T (&known)[count], std::string_view word) {
    for (const T& entry : known)
        if (entry.word == word) return &entry;
    return nullptr;
}

// An unknown word, an empty one included, is logged with its skill and becomes 0. The row is still
// made, so a misspelt target shows up in the log and not as a missing step.
template <size_t count>
int meaningOf(const Meaning (&known)[count], const S_SKILL_STEP& step, const Text& word) {
    const Meaning* meaning = byWord(known, word);
    if (!meaning) logContent("S_SKILL_STEP", 0, format("skill {0}: \"{1}\" means nothing", step.SKILL_ID, word));
    return meaning ? meaning->number : 0;
}

// Fills one row from three sources: the skill gives name and IDs, the deed the kind of effect, the
// step the target and figures.
Ref<L_TEMP_SKILL> battleRow(const M_SKILL& skill, const S_SKILL_STEP& step, const Deed& deed, int level) {
    auto row = make<L_TEMP_SKILL>();
    row->SKILL_ID = float(skill.SKILL_ID);
    row->SKILL_DETAIL_ID = skill.SKILL_DETAIL_ID;
    row->SKILL_LV = float(level);
    row->SKILL_NAME = skill.SKILL_NAME;
    row->EFFECT_ID = step.EFFECT_ID;
    row->SKILL_TYPE = int(deed.type);
    row->TARGET_SET_ID = meaningOf(targetSets, step, step.TARGET);
    row->TARGET_AMOUNT_TYPE = step.COUNT > 0 ? step.COUNT : int(E_TARGET_RANGE::ALL);
    row->TARGET_PARAMATER = int(deed.actsOn);
    row->BASE_PARAMATER = step.OF.empty() ? int(deed.base) : meaningOf(skillBases, step, step.OF);
    // Follows from the base just chosen, so it has to come after it. With OF "value" the same deed
    // turns from a percentage into a plain amount.
    row->IS_PERCENTAGE = row->BASE_PARAMATER != int(Base::SET_VALUE);
    row->IS_CONTINUOUS = step.TURNS > 0 || step.WEARS_OFF > 0;
    row->IS_IGNORE_DEFENCE = step.MANNER.find("pierce") != Text::npos;
    row->IS_FIXED_VALUE = step.MANNER.find("fixed") != Text::npos;
    row->SKILL_ORDER = step.ORDER;
    row->ORDER_WEIGHT = step.WEIGHT;
    // Both ends are equal, so the value has no spread. A VALUE of 120 with a GROWTH of 10 gives
    // 140 at level 3.
    row->VALUE_RANGE_MIN = row->VALUE_RANGE_MAX = float(step.valueAt(level));
    row->DURATION = toText(step.TURNS);
    row->FREQUENCY = toText(step.HITS);
    row->NORMALIZE_PROBABILITY = toText(step.WEARS_OFF);
    row->ATTRIBUTE_TYPE = step.ATTRIBUTE;
    return row;
}

/// Where a text has this number, and not only as a part of a longer one.
size_t findFigure(const Text& text, const Text& figure, size_t from) {
    // At the start of the text, place - 1 wraps round to the largest size_t. The comparison with
    // the size catches that, so nothing is read out of bounds.
    const auto isDigit = [&text](size_t place) { return place < text.size() && text[place] >= '0' && text[place] <= '9'; };
    // Looking for "5%" in "15%, then 5%" first hits the end of "15%", sees the digit before it and
    // goes on to the second place.
    size_t place = text.find(figure, from);
    while (place != Text::npos && (isDigit(place - 1) || isDigit(place + figure.size()))) place = text.find(figure, place + 1);
    return place;
}
}  // namespace

bool Skills::addRows(ListOf<L_TEMP_SKILL>& rows, Definitions& tables, int skillId, int level) {
    // The same skill at another level is a different set of rows, so both numbers have to match.
    // The first match is enough, as the rows of a skill are added together.
    for (auto& row : rows)
        if (row->SKILL_ID == float(skillId) && row->SKILL_LV == float(level)) return true;
    const Ref<M_SKILL> skill = tables.find(&M_SKILL::SKILL_ID, skillId);
    if (!skill) return false;
    int count = 0;
    for (auto& step : tables.all(&S_SKILL_STEP::SKILL_ID, skillId)) {
        const Deed* deed = byWord(activeDeeds, step->DOES);
        // A passive word is no mistake here and is skipped silently; a word in neither list is
        // logged.
        if (!deed && !byWord(passiveDeeds, step->DOES)) logContent("S_SKILL_STEP", 0, format("skill {0}: nothing does \"{1}\"", skillId, step->DOES));
        if (!deed) continue;
        L_TEMP_SKILL& row = *rows.emplace_back(battleRow(*skill, *step, *deed, level));
        // The count runs over the rows added, not over the steps: skill 123 gets 1230, 1231 and so
        // on. Past ten rows the numbers would run into those of skill 124.
        row.SKILL_GROWTH_ID = toText(skillId * 10 + count++);  // by it a counter finds its step again
        row.SKILL_EXPLAIN = explain(tables, skillId, level);
    }
    return count > 0;
}

ListOf<L_TEMP_AVATAR_SKILL> Skills::passiveRows(Definitions& tables, int skillId, int level) {
    ListOf<L_TEMP_AVATAR_SKILL> rows;
    const Ref<M_SKILL> skill = tables.find(&M_SKILL::SKILL_ID, skillId);
    for (auto& step : tables.all(&S_SKILL_STEP::SKILL_ID, skillId)) {
        const Deed* deed = byWord(passiveDeeds, step->DOES);
        // Without the skill itself there are no rows, even if steps for it exist, since SCENE
        // comes from the skill.
        if (!deed || !skill) continue;
        L_TEMP_AVATAR_SKILL& row = *rows.emplace_back(make<L_TEMP_AVATAR_SKILL>());
        row.ID = skillId * 10 + step->ORDER;
        row.SKILL_ID = toText(skillId);
        row.SKILL_LV = toText(level);
        row.SKILL_TYPE = int(deed->type);
        row.TARGET_SET_ID = meaningOf(targetSets, *step, step->TARGET);
        row.BASE_PARAMATER = int(deed->base);
        row.TARGET_PARAMATER = int(deed->actsOn);
        // A step value of 50 becomes 0.5 for HALVE_POISON and stays 50 for the other deeds.
        row.VALUE = float(step->valueAt(level)) / (deed->type == E_SKILL::HALVE_POISON ? 100 : 1);  // the one that is a factor
        row.SCENE = skill->SCENE;
    }
    return rows;
}

/// The table's text has the figures of the first level, in the order of the steps.
Text Skills::explain(Definitions& tables, int skillId, int level) {
    const Ref<M_SKILL> skill = tables.find(&M_SKILL::SKILL_ID, skillId);
    Text text = skill ? skill->SKILL_EXPLAIN : Text("");
    // The stored text already fits the first level. An unknown skill ends with an empty text.
    if (level <= 1) return text;
    size_t from = 0;
    for (auto& step : tables.all(&S_SKILL_STEP::SKILL_ID, skillId)) {
        if (step->GROWTH == 0) continue;
        const Text first = toText(step->VALUE), now = toText(step->valueAt(level));
        // A figure counts as a percentage unless OF is "value", and the sign is part of the
        // search, so that a plain 20 is not taken for "20%".
        const size_t place = findFigure(text, step->OF == "value" ? first : Text(first + "%"), from);
        if (place == Text::npos) continue;
        // Cuts out the digits alone, by the length of first, so the percent sign stays: "120%"
        // becomes "140%".
        text = text.substr(0, place) + now + text.substr(place + first.size());
        // The next step is searched for behind the new figure. Otherwise, if one step grows from
        // 100 to 120 and the next starts at 120, the second would overwrite the first.
        from = place + now.size();
    }
    return text;
}
