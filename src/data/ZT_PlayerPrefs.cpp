/*
 * Tells names taken by the game's settings from free ones, and lists the typed settings as text.
 * Both functions walk the same table of keys, where std::visit hands over each key with its own
 * type; the names without a typed key matter only to the check.
 */
#include "data/ZT_PlayerPrefs.h"

#include <algorithm>
#include <variant>

#include "engine/base/Format.h"

namespace ZT_PlayerPrefs {
namespace {
// A key added to the header has to be entered here too, or isTaken reports its name as free and
// toString leaves it out.
constexpr std::variant<Key<int>, Key<float>, Key<Text>> KEY[] = {
    USER_ID, IS_TUTORIAL, MENTENANCE_STARTDATE, MENTENANCE_ENDDATE, QUEST_SPEEDUP, QUEST_START_VOICE, HOME_SHARE_SS_PATH, RAID_SPEEDUP,
    SERVICE_END, CONFIG_BGM_VOLUME, CONFIG_SE_VOLUME, CONFIG_STAMINA_NOTICE, CONFIG_HOME_QUALITY, CONFIG_QUEST_QUALITY,
    DEBUG_TIME_MACHINE_FLAG, DEBUG_TIME_MACHINE_TIME, DEBUG_TIME_MACHINE_CHECK, DEBUG_TIME_MACHINE_SET_TIME,
};

/// What screens keep under names of their own.
constexpr std::string_view otherKeys[] = {
    "SESSION_ID", "rmAssetV1", "pfReset", "refDate", "tutoEnd", "tutoHome", "lbonusTime", "mPassLdayTime", "lrecvTime",
    "QuestSelectType", "QuestSelectAreaId", "eventLimitId", "eventLimitValue",
    "cardBoxSort", "cardBookSort", "cardBoxSortSet", "cardBookSortSet", "avatarBoxSort", "avatarBookSort", "avatarChangeSort",
    "BGM_AREA", "BGM_TAB", "BGM_PATH", "BGM_FILE", "BGM_TITLE", "BGM_LEVEL",
};
}  // namespace

bool isTaken(std::string_view name) {
    auto isNamed = [name](const auto& key) { return std::visit([name](auto typed) { return name == typed.sKey; }, key); };
    return std::ranges::any_of(KEY, isNamed) || std::ranges::find(otherKeys, name) != std::end(otherKeys);
}

Text toString() {
    std::vector<Text> pairs;
    // The key's type picks the getData overload.
    for (auto& key : KEY) pairs.push_back(std::visit([](auto typed) { return format("{0} : {1}", typed.sKey, getData(typed)); }, key));
    return join(pairs, ", ");
}
}  // namespace ZT_PlayerPrefs
