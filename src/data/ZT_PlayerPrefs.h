#pragma once
#include <array>
#include <optional>

#include "engine/base/Json.h"
#include "engine/base/Preferences.h"
#include "engine/object/Ref.h"

/// The game's own keys among the preferences. Free keys, such as the names of asset bundles with their versions, live beside
/// them.
namespace ZT_PlayerPrefs {
/// A key and the kind of value that it stands for.
template <class T>
struct Key {
    const char* sKey;
};

inline constexpr Key<int> USER_ID{"userid"};
inline constexpr Key<int> IS_TUTORIAL{"isTutorialUser"};
inline constexpr Key<Text> MENTENANCE_STARTDATE{"StartDate"};
inline constexpr Key<Text> MENTENANCE_ENDDATE{"EndDate"};
inline constexpr Key<float> QUEST_SPEEDUP{"QuestSpeedUpFlag"};
inline constexpr Key<Text> QUEST_START_VOICE{"QuestStartVoice"};
inline constexpr Key<Text> HOME_SHARE_SS_PATH{"HomeShareSSPath"};
inline constexpr Key<float> RAID_SPEEDUP{"RaidSpeedUpFlag"};
inline constexpr Key<int> SERVICE_END{"ServiceEndFlag"};  // 0 running, 1 ended by the server, 2 ended by date
inline constexpr Key<float> CONFIG_BGM_VOLUME{"BGM_Volume"};
inline constexpr Key<float> CONFIG_SE_VOLUME{"SE_Volume"};
inline constexpr Key<float> CONFIG_STAMINA_NOTICE{"StaminaPushSetting"};  // 1: remind of full stamina
inline constexpr Key<float> CONFIG_HOME_QUALITY{"HomePerformanceValue"};
inline constexpr Key<float> CONFIG_QUEST_QUALITY{"QuestPerformanceValue"};
inline constexpr Key<int> DEBUG_TIME_MACHINE_FLAG{"DebugTimeMachineFlag"};
inline constexpr Key<Text> DEBUG_TIME_MACHINE_TIME{"DebugTimeMachineTime"};
inline constexpr Key<int> DEBUG_TIME_MACHINE_CHECK{"DebugTimeMachineCheck"};  // 1: the time set runs on
inline constexpr Key<Text> DEBUG_TIME_MACHINE_SET_TIME{"DebugTimeMachineSetTime"};

/// Whether something else than an asset bundle's version is kept under a name.
bool isTaken(std::string_view name);
/// The keys above with their values, for testers.
Text toString();

inline int getData(Key<int> key, int otherwise = 0) { return Preferences::getInt(key.sKey, otherwise); }
inline float getData(Key<float> key, float otherwise = 0) { return Preferences::getFloat(key.sKey, otherwise); }
inline Text getData(Key<Text> key, const Text& otherwise = "") { return Preferences::getText(key.sKey, otherwise); }
inline Text getData(std::string_view key) { return Preferences::getText(key); }

inline void setData(Key<int> key, int value) { Preferences::setInt(key.sKey, value); }
inline void setData(Key<float> key, float value) { Preferences::setFloat(key.sKey, value); }
inline void setData(Key<Text> key, std::string_view value) { Preferences::setText(key.sKey, value); }
inline void setData(std::string_view key, std::string_view value) { Preferences::setText(key, value); }

template <class T>
void remove(Key<T> key) { Preferences::remove(key.sKey); }
inline void remove(std::string_view key) { Preferences::remove(key); }
inline void deleteAll() { Preferences::removeAll(); }
inline bool save() { return Preferences::save(); }

/// A settings object as a text for one preference, and back. A text that it did not write gives the object's defaults. The object
/// hands over what it consists of by `fields`.
template <class T>
Text Serialize(T& object);
template <class T>
Ref<T> Deserialize(std::string_view text);

// --- details -----------------------------------------------------------------------------------------------------------------

namespace detail {
inline void write(JsonWriter& json, int value) { json.value(value); }
inline void write(JsonWriter& json, bool value) { json.value(value); }
template <class List>
    requires requires(List list) { list.size(); }
void write(JsonWriter& json, const List& values) {
    json.list();
    for (auto& value : values) write(json, value);
    json.end();
}
template <class T>
void write(JsonWriter& json, const std::optional<T>& value) { value ? write(json, *value) : void(json.null()); }

inline bool read(const JsonValue& json, int& value) {
    value = int(json.whole());
    return json.kind() == JsonValue::Kind::whole;
}
inline bool read(const JsonValue& json, bool& value) {
    value = json.boolean();
    return json.kind() == JsonValue::Kind::boolean;
}
template <class List>
    requires requires(List list) { list.size(); }
bool read(const JsonValue& json, List& values) {
    if constexpr (requires { values.resize(1); }) values.resize(json.size());
    bool fits = json.isList() && json.size() == values.size();
    for (size_t i = 0; fits && i < values.size(); ++i) fits = read(json[i], values[i]);
    return fits;
}
template <class T>
bool read(const JsonValue& json, std::optional<T>& value) { return json.isNone() || read(json, value.emplace()); }
}  // namespace detail

template <class T>
Text Serialize(T& object) {
    JsonWriter json;
    json.list();
    object.fields([&json](auto&... values) { return (detail::write(json, values), ..., true); });
    return json.end().text();
}

template <class T>
Ref<T> Deserialize(std::string_view text) {
    Json json = Json::parse(text);
    auto object = make<T>();
    bool fits = object->fields([list = json.root()](auto&... values) {
        size_t at = 0;
        return list.isList() && list.size() == sizeof...(values) && (detail::read(list[at++], values) && ...);
    });
    return fits ? object : make<T>();
}
}  // namespace ZT_PlayerPrefs
