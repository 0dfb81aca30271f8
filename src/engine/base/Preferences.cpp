/*
 * Keeps settings in a map in memory and mirrors it in one JSON file. The first access loads the
 * file; setters change the map and mark it, and a hook at the end of the frame or at exit writes
 * it as a whole. The type belongs to the value, so a getter of another type gives its default. All
 * state sits in one store without a lock.
 */
#include "engine/base/Preferences.h"

#include <cmath>
#include <cstdlib>
#include <variant>

#include "engine/base/Dict.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/object/Frame.h"
#include "engine/object/Time.h"

namespace {
constexpr const char* file = "preferences.json";
constexpr double delay = 0.5;  // gathers the changes of one action in one write

using Value = std::variant<int, float, Text>;

struct Store {
    Dict<Text, Value> values;
    bool loaded = false, changed = false;
    bool isUnread = false;  // there is a file that can't be read: it must not be replaced
    double since = 0;  // the first change that isn't written
};

Store& store() {
    static Store& instance = *new Store;  // also there for the last write while the program ends
    return instance;
}

Dict<Text, Value> load() {
    Dict<Text, Value> values;
    if (Files::folder().empty()) return values;
    const auto bytes = Files::read(file);
    // A missing file simply means no settings yet. One that exists but gives no bytes blocks
    // `save`.
    store().isUnread = !bytes && Files::exists(file);
    if (!bytes) return values;
    Json json = Json::parse(*bytes);
    if (!json.root().isObject()) {
        Text reason = json ? "not an object" : json.error();
        logContent(file, 0, "the settings can't be read and are back at their first values: " + reason);
        return values;
    }
    // Booleans, nulls, lists and objects are passed over.
    for (auto [key, value] : json.root()) {
        // Every int is exact as a double, and larger numbers are held: 3000000000 becomes
        // 2147483647.
        if (value.kind() == JsonValue::Kind::whole) values.set(key, toInt(value.real()));
        if (value.kind() == JsonValue::Kind::real) values.set(key, float(value.real()));
        if (value.kind() == JsonValue::Kind::text) values.set(key, value.text());
    }
    return values;
}

Dict<Text, Value>& values() {
    if (!store().loaded) {
        // Set before loading, because `load` may log and a listener may ask for a setting; that
        // would start loading again.
        store().loaded = true;
        store().values = load();
    }
    return store().values;
}

void noteChange() {
    // Keeps the time of the first unwritten change, so a steady run of changes can't put the write
    // off for ever.
    if (!store().changed) store().since = Time::real();
    store().changed = true;
}

template <class T>
void set(std::string_view key, T value) {
    Value* present = values().find(key);
    // An equal value causes no write. The comparison includes the type: a float 1 does replace an
    // int 1.
    if (present && *present == Value(value)) return;
    values().set(key, std::move(value));
    noteChange();
}

template <class T>
T get(std::string_view key, T otherwise) {
    const Value* value = values().find(key);
    const T* fitting = value ? std::get_if<T>(value) : nullptr;
    return fitting ? *fitting : otherwise;
}

void saveChanges() {
    if (store().changed) Preferences::save();
}

[[maybe_unused]] const bool preferencesHooked = [] {
    Frame::on(Frame::Phase::end, [] {
        // A time before `since` means that the clock went back; waiting for it to catch up could
        // take long, so the write comes at once.
        if (Time::real() - store().since >= delay || Time::real() < store().since) saveChanges();
    });
    return std::atexit(saveChanges) == 0;
}();
}  // namespace

namespace Preferences {
int getInt(std::string_view key, int otherwise) { return get<int>(key, otherwise); }
float getFloat(std::string_view key, float otherwise) { return get<float>(key, otherwise); }
Text getText(std::string_view key, const Text& otherwise) { return get<Text>(key, otherwise); }
void setInt(std::string_view key, int value) { set<int>(key, value); }
void setFloat(std::string_view key, float value) { set<float>(key, value); }
void setText(std::string_view key, std::string_view value) { set<Text>(key, value); }
bool has(std::string_view key) { return values().has(key); }

void remove(std::string_view key) {
    if (values().remove(key)) noteChange();
}

void removeAll() {
    if (values().empty()) return;
    values().clear();
    noteChange();
}

bool save() {
    // Cleared before the attempt, so a failed write isn't repeated each frame; the next change
    // brings the next attempt.
    store().changed = false;
    if (Files::folder().empty()) return false;
    // Must come before the test of `isUnread`, which is only known once the file has been loaded.
    const auto& present = values();
    if (store().isUnread) return false;
    if (present.empty()) return Files::remove(file);  // also on a full disk
    JsonWriter json;
    json.object();
    for (auto& [key, value] : present) {
        json.key(key);
        if (auto* number = std::get_if<int>(&value)) json.value(*number);
        if (auto* text = std::get_if<Text>(&value)) json.value(std::string_view(*text));
        if (auto* real = std::get_if<float>(&value)) {
            // Written as 3, a float would load as an int and getFloat would give its default.
            // Infinities and not-a-number go to the writer, which makes them null, and `load`
            // skips that.
            if (std::nearbyint(*real) == *real && std::isfinite(*real))
                json.raw(toText(*real) + ".0");  // stays a float
            else
                json.value(*real);
        }
    }
    return Files::write(file, json.end().text());
}

// Drops unwritten changes too; the next access loads the file again.
void reload() { store() = {}; }
}  // namespace Preferences
