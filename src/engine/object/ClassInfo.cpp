/*
 * Keeps the list of component classes and finds their operations and fields by name, converts the
 * values passed to operations, and reads template text into fields. Look-ups by member name go
 * through a cache per class, which is filled by a search over all the classes that fit the
 * component, ranked by their number of ancestors. Ranks and answers are kept once worked out, so
 * classes and their members have to be registered before the first look-up that concerns them.
 */
#include "engine/object/ClassInfo.h"

#include <charconv>
#include <unordered_map>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Palette.h"
#include "engine/object/Component.h"

namespace {
/// Of several fitting classes, the one that derives from all others: it has the most ancestors among them.
template <class Entry>
const Entry* findMember(const Component& component, std::string_view name, std::vector<Entry> ClassInfo::*list) {
    const Entry* best = nullptr;
    // Starts below the lowest rank, 0, so that a member of a class without ancestors can win too.
    // With C derived from B and B from A, all known and none abstract, the ranks are 2, 1 and 0,
    // and C's entry hides one of the same name in A. On a tie the class registered first keeps its
    // place.
    int bestRank = -1;
    for (const ClassInfo* info : ClassInfo::all()) {
        if (!info->fits || !info->fits(component)) continue;
        for (const Entry& entry : info->*list) {
            if (entry.name != name) continue;
            int rank = ClassInfo::ancestors(*info);
            if (rank > bestRank) best = &entry, bestRank = rank;
        }
    }
    return best;
}

/// The answers per class, since templates and clips ask the same again and again.
template <class Entry>
const Entry* cachedMember(const Component& component, std::string_view name, std::vector<Entry> ClassInfo::*list) {
    // Each entry type has its own table, so an operation and a field of the same name don't
    // collide. The pointers lead into the vectors of the ClassInfo, which must not grow
    // afterwards.
    static std::vector<std::unordered_map<std::string, const Entry*>> known;
    size_t id = component.info().id;
    if (known.size() <= id) known.resize(id + 1);
    auto [found, isNew] = known[id].try_emplace(std::string(name));
    // A null answer is kept as well, so a name that no class offers is searched for only once per
    // class.
    if (isNew) found->second = findMember(component, name, list);
    return found->second;
}
}  // namespace

const std::vector<ClassInfo*>& ClassInfo::all() {
    // Created at the first use, because REGISTER fills it from static initializers of several .cpp
    // files, whose order among each other is not fixed.
    static std::vector<ClassInfo*> list;
    return list;
}

ClassInfo& ClassInfo::add(std::string_view name) {
    // Never deleted: references and pointers to it are handed out and stay valid while the list
    // grows.
    auto* info = new ClassInfo;
    info->name = name;
    auto& list = const_cast<std::vector<ClassInfo*>&>(all());
    // The id is the place in the list; the tables here that are kept per class use it as their
    // index.
    info->id = int(list.size());
    list.push_back(info);
    return *info;
}

const ClassInfo* ClassInfo::find(std::string_view name) {
    for (const ClassInfo* info : all())
        if (info->name == name) return info;
    return nullptr;
}

// Counts by trial: it makes a component of the class and asks every other known class whether it
// fits. The constructor of the class therefore runs once for this, outside any tree, and the
// sample is deleted on return.
int ClassInfo::ancestors(const ClassInfo& info) {
    if (info.rank >= 0) return info.rank;
    info.rank = 0;
    if (!info.create) return info.rank;  // abstract: below every class that can be made
    std::unique_ptr<Component> sample(info.create());
    for (const ClassInfo* other : all())
        if (other != &info && other->fits && other->fits(*sample)) ++info.rank;
    return info.rank;
}

const Operation* ClassInfo::operation(const Component& component, std::string_view name) {
    return cachedMember(component, name, &ClassInfo::operations);
}

const Field* ClassInfo::field(const Component& component, std::string_view name) {
    return cachedMember(component, name, &ClassInfo::fields);
}

// Counts from 0 without gaps, so that `isOf` can use the numbers as columns.
int nextTypeId() {
    static int last = 0;
    return last++;
}

// Calls `test` once for each pair of class and type and then answers from the table. The answer
// must therefore depend on the component's class alone, not on its state.
bool isOf(const Component& component, int type, bool (*test)(const Component&)) {
    enum Answer : char { unknown, no, yes };
    static std::vector<std::vector<char>> answers;
    size_t id = component.info().id;
    if (answers.size() <= id) answers.resize(id + 1);
    auto& row = answers[id];
    // New places start as `unknown`, which differs from a kept `no`.
    if (row.size() <= size_t(type)) row.resize(type + 1, unknown);
    if (row[type] == unknown) row[type] = test(component) ? yes : no;
    return row[type] == yes;
}

// --- arguments of operations -------------------------------------------------------------------------------------------------

namespace detail {
template <>
Ref<Object> operationArgument(const OperationValue& value) {
    auto* object = std::get_if<Ref<Object>>(&value);
    return object ? *object : Ref<Object>();
}
template <>
Object* operationArgument(const OperationValue& value) { return operationArgument<Ref<Object>>(value).get(); }
// A switch counts as 1 or 0; an unreadable text, an object or no value at all gives 0.
template <>
float operationArgument(const OperationValue& value) {
    if (auto* number = std::get_if<float>(&value)) return *number;
    if (auto* number = std::get_if<int>(&value)) return float(*number);
    if (auto* flag = std::get_if<bool>(&value)) return *flag;
    if (auto* text = std::get_if<Text>(&value)) return readFloat(*text).value_or(0.f);
    return 0;
}
template <>
int operationArgument(const OperationValue& value) {
    // Taken directly, since a float holds whole numbers exactly only up to 16777216; 16777217
    // would come out as 16777216. Switches and floats take the way over float below.
    if (auto* number = std::get_if<int>(&value)) return *number;
    if (auto* text = std::get_if<Text>(&value)) return readInt(*text).value_or(0);
    return toInt(operationArgument<float>(value));
}
template <>
bool operationArgument(const OperationValue& value) {
    // Text has to be read as a switch before the numeric way, which would turn a word into 0. For
    // the other kinds, anything but 0 is true.
    if (auto* text = std::get_if<Text>(&value)) return readBool(*text).value_or(false);
    return operationArgument<float>(value) != 0;
}
template <>
Text operationArgument(const OperationValue& value) {
    if (auto* text = std::get_if<Text>(&value)) return *text;
    if (auto* number = std::get_if<int>(&value)) return toText(*number);
    if (auto* number = std::get_if<float>(&value)) return toText(*number);
    if (auto* flag = std::get_if<bool>(&value)) return toText(*flag);
    return none;
}

// The first fitting component in the object's order; null if there is none or no object.
Component* componentOf(const Ref<Object>& object, bool (*fits)(const Component&)) {
    if (!object) return nullptr;
    for (Component* component : object->components())
        if (fits(*component)) return component;
    return nullptr;
}

// `names` must have 64 entries, with each name at the index equal to its value, because the caller
// casts the index back to the enumeration. In "Align::left" the last colon is at 6, so "left" is
// compared and the scope left out.
int findMember(const std::string_view* names, std::string_view text) {
    for (int i = 0; i < 64; ++i) {
        size_t colon = names[i].rfind(':');  // a value without a name is spelled as a cast
        if (colon != names[i].npos && names[i].substr(colon + 1) == text) return i;
    }
    return -1;
}

std::vector<Text> listParts(const Text& text) {
    std::vector<Text> parts;
    // Blank text is an empty list, not a list with one blank element.
    if (trimmed(text).empty()) return parts;
    for (const Text& part : split(text, ",")) parts.push_back(trimmed(part));
    return parts;
}
}  // namespace detail

// --- fields ------------------------------------------------------------------------------------------------------------------

namespace {
/// Numbers parted by blanks; a single one counts for all when `spread`.
template <class V>
bool readVector(const Text& text, V& field, int least) {
    // Works on a copy, so a failure halfway leaves the field untouched. The copy starts with the
    // present values: a vec3 needs only two numbers, and "1 2" sets x and y and keeps z.
    V value = field;
    int count = 0;
    for (const Text& part : split(text, " ")) {
        // Several blanks in a row count as one.
        if (part.empty()) continue;
        auto number = readFloat(part);
        if (!number || count >= int(V::length())) return false;
        value[count++] = *number;
    }
    if (count < least) return false;
    field = value;
    return true;
}
}  // namespace

bool readField(const FieldSource& source, bool& field) {
    auto value = readBool(source.text());
    if (value) field = *value;
    return value.has_value();
}
bool readField(const FieldSource& source, int& field) {
    auto value = readInt(source.text());
    if (value) field = *value;
    return value.has_value();
}
bool readField(const FieldSource& source, float& field) {
    auto value = readFloat(source.text());
    if (value) field = *value;
    return value.has_value();
}
bool readField(const FieldSource& source, std::string& field) { return field = source.text(), true; }
bool readField(const FieldSource& source, Text& field) { return field = source.text(), true; }
bool readField(const FieldSource& source, vec2& field) { return readVector(source.text(), field, 2); }
bool readField(const FieldSource& source, vec3& field) { return readVector(source.text(), field, 2); }
bool readField(const FieldSource& source, vec4& field) { return readVector(source.text(), field, 4); }

bool readField(const FieldSource& source, Rect& field) {
    vec4 value;
    // With all four numbers required, nothing of the unset `value` can reach the field.
    if (!readVector(source.text(), value, 4)) return false;
    field = {value.x, value.y, value.z, value.w};
    return true;
}

bool readField(const FieldSource& source, Color& field) {
    auto color = readColor(source.text());
    if (color) field = *color;
    return color.has_value();
}

// Empty text clears the reference and counts as success. A name that isn't found clears it too,
// but returns false.
bool readField(const FieldSource& source, Ref<Object>& field) {
    field = source.text().empty() ? Ref<Object>() : source.object(source.text());
    return source.text().empty() || field;
}

// Names must match exactly, in lower case; hex digits may be of either case.
std::optional<Color> readColor(std::string_view text) {
    static const std::unordered_map<std::string_view, Color> named = {
        {"white", Color::bytes(255, 255, 255)}, {"black", Palette::black},               {"red", Palette::red},
        {"green", Color::bytes(0, 128, 0)},     {"blue", Color::bytes(0, 0, 255)},       {"yellow", Palette::yellow},
        {"orange", Color::bytes(255, 165, 0)},  {"purple", Color::bytes(128, 0, 128)},   {"cyan", Color::bytes(0, 255, 255)},
        {"aqua", Color::bytes(0, 255, 255)},    {"magenta", Color::bytes(255, 0, 255)},  {"fuchsia", Color::bytes(255, 0, 255)},
        {"grey", Color::bytes(128, 128, 128)},  {"gray", Color::bytes(128, 128, 128)},   {"silver", Color::bytes(192, 192, 192)},
        {"brown", Color::bytes(165, 42, 42)},   {"lime", Color::bytes(0, 255, 0)},       {"maroon", Color::bytes(128, 0, 0)},
        {"navy", Color::bytes(0, 0, 128)},      {"olive", Color::bytes(128, 128, 0)},    {"teal", Color::bytes(0, 128, 128)},
        {"darkblue", Color::bytes(0, 0, 160)},  {"lightblue", Color::bytes(173, 216, 230)}, {"clear", {0, 0, 0, 0}},
    };
    if (auto found = named.find(text); found != named.end()) return found->second;
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
    uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    // `from_chars` stops without an error at the first character that isn't a hex digit, as after
    // "12" in "#12x456", so the end has to be checked as well.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    // Six digits get full opacity: "#336699" becomes 0x336699ff, which is then taken apart from
    // the top byte down as red, green, blue and alpha.
    if (text.size() == 7) value = value << 8 | 0xff;
    return Color::bytes(value >> 24, value >> 16 & 0xff, value >> 8 & 0xff, value & 0xff);
}
