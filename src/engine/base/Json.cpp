/*
 * Reads JSON into a tree that callers explore through light handles, and writes compact JSON.
 * Json::parse copies the text into a shared document, fills the tree in place and keeps either
 * that document or an error. A handle is only a pointer into the tree, so it must not outlive the
 * last Json that shares the document. The writer appends to one string and remembers which
 * brackets are open and whether a comma is due, so its calls must come in the order of the output,
 * with a key before each member's value.
 */
#include "engine/base/Json.h"

// Its stack counts from a null pointer before it has any memory.
#pragma clang attribute push(__attribute__((no_sanitize("pointer-overflow"))), apply_to = function)
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#pragma clang attribute pop

#include <charconv>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"

namespace {
constexpr int deepest = 500;  // levels: far more than any reply has, far less than the stack holds

// A null pointer stands for a missing value and reads as JSON null, so a chain such as
// root()["a"][3]["b"] can run past a gap without a check at each step.
const rapidjson::Value& valueAt(const void* value) {
    static const rapidjson::Value missing;
    return value ? *static_cast<const rapidjson::Value*>(value) : missing;
}

std::string_view viewOf(const rapidjson::Value& text) { return {text.GetString(), text.GetStringLength()}; }
}  // namespace

// Is itself the handler that the reader reports to. The base's methods are not virtual: the ones
// below take their place only because `read` hands the reader *this as this very type.
struct Json::Document : rapidjson::Document {
    std::string text;  // its strings are read in place
    int depth = 0;

    explicit Document(std::string_view source) : text(source) {}

    rapidjson::ParseResult read() {
        rapidjson::Reader reader;
        rapidjson::InsituStringStream stream(text.data());
        // Strings are decoded inside `text`, which therefore must not change afterwards. Whatever
        // follows the first value is ignored, and numbers arrive as characters in RawNumber.
        constexpr unsigned how =
            rapidjson::kParseInsituFlag | rapidjson::kParseStopWhenDoneFlag | rapidjson::kParseNumbersAsStringsFlag;
        auto parse = [&](rapidjson::Document&) { return !reader.Parse<how>(stream, *this).IsError(); };
        // Populate runs the parse, which leaves the finished value on the document's stack, and
        // makes that value the root only if the parse succeeded.
        Populate(parse);
        return {reader.GetParseErrorCode(), reader.GetErrorOffset()};
    }

    // Called by the reader in place of the base's. Its own reading of numbers is neither exact nor safe for "0e308".
    bool RawNumber(const char* text, rapidjson::SizeType length, bool) {
        const char* end = text + length;
        int64_t whole = 0;
        // Whole only if the integer uses up all characters: "12" does, while "1.5" and "1e3" stop
        // early and become reals. "9223372036854775808" is out of range for int64_t and becomes a
        // real too.
        if (auto read = std::from_chars(text, end, whole); read.ptr == end && read.ec == std::errc()) return Int64(whole);
        double real = 0;
        // A number too large for a double, such as 1e999, gives false, which ends the whole parse
        // with an error.
        return std::from_chars(text, end, real).ec == std::errc() && Double(real);
    }
    // Lists and objects count together. False stops the reader before it recurses further, and the
    // refused level leaves `depth` at 501, by which Json::parse recognises this error.
    bool StartObject() { return ++depth <= deepest && rapidjson::Document::StartObject(); }
    bool StartArray() { return ++depth <= deepest && rapidjson::Document::StartArray(); }
    bool EndObject(rapidjson::SizeType count) { return --depth, rapidjson::Document::EndObject(count); }
    bool EndArray(rapidjson::SizeType count) { return --depth, rapidjson::Document::EndArray(count); }
};

JsonValue::Kind JsonValue::kind() const {
    auto& value = valueAt(value_);
    switch (value.GetType()) {
        case rapidjson::kNullType: return Kind::none;
        case rapidjson::kFalseType:
        case rapidjson::kTrueType: return Kind::boolean;
        case rapidjson::kObjectType: return Kind::object;
        case rapidjson::kArrayType: return Kind::list;
        case rapidjson::kStringType: return Kind::text;
        // RawNumber stores either an int64_t or a double, so 3.0 stays real although its value is
        // whole.
        case rapidjson::kNumberType: return value.IsInt64() ? Kind::whole : Kind::real;
    }
    return Kind::none;
}

bool JsonValue::boolean(bool otherwise) const {
    auto& value = valueAt(value_);
    return value.IsBool() ? value.GetBool() : otherwise;
}

int64_t JsonValue::whole(int64_t otherwise) const {
    auto& value = valueAt(value_);
    // The integer comes first because a way through double would lose digits above 2^53:
    // 9007199254740993 would come back as 9007199254740992.
    if (value.IsInt64()) return value.GetInt64();
    return value.IsNumber() ? toLong(value.GetDouble()) : otherwise;
}

double JsonValue::real(double otherwise) const {
    auto& value = valueAt(value_);
    return value.IsNumber() ? value.GetDouble() : otherwise;
}

Text JsonValue::text(const Text& otherwise) const {
    auto& value = valueAt(value_);
    return value.IsString() ? Text(viewOf(value)) : otherwise;
}

std::string_view JsonValue::view() const {
    auto& value = valueAt(value_);
    return value.IsString() ? viewOf(value) : std::string_view();
}

size_t JsonValue::size() const {
    auto& value = valueAt(value_);
    return value.IsArray() ? value.Size() : value.IsObject() ? value.MemberCount() : 0;
}

JsonValue JsonValue::operator[](size_t index) const {
    auto& value = valueAt(value_);
    // Covers values that are neither list nor object as well, since their size is 0. A negative
    // int index turns into a huge size_t and ends here too.
    if (index >= size()) return {};
    return JsonValue(value.IsArray() ? value.Begin() + index : &(value.MemberBegin() + index)->value);
}

JsonValue JsonValue::operator[](std::string_view name) const {
    auto& value = valueAt(value_);
    if (!value.IsObject()) return {};
    // Walks the members in order, so the first of several equal names wins and the cost grows with
    // the size of the object.
    for (auto& member : value.GetObject())
        if (viewOf(member.name) == name) return JsonValue(&member.value);
    return {};
}

// Gives an empty name for a list, which is how an entry met while walking a list gets its empty
// key.
std::string_view JsonValue::name(size_t index) const {
    auto& value = valueAt(value_);
    return value.IsObject() && index < value.MemberCount() ? viewOf((value.MemberBegin() + index)->name) : std::string_view();
}

Json Json::parse(std::string_view text) {
    Json json;
    auto document = std::make_shared<Document>(text);
    auto result = document->read();
    if (result)
        json.document_ = std::move(document);
    else
        json.error_ = format("{0} (byte {1})", document->depth > deepest ? "Nested too deeply." : GetParseError_En(result.Code()),
                             result.Offset());
    return json;
}

// The handle keeps an untyped pointer that `valueAt` casts back to Value, so the document must be
// turned into exactly that base first. After a failed parse the pointer is null, and the root
// reads as none.
JsonValue Json::root() const { return JsonValue(static_cast<const rapidjson::Value*>(document_.get())); }

// `raw` sets the comma that may be due before the bracket. Clearing `follows_` afterwards keeps a
// comma away from the first element.
void JsonWriter::open(char begin, char end) {
    raw({&begin, 1});
    ends_ += end;
    follows_ = false;
}

void JsonWriter::quote(std::string_view text) {
    // The two strings run in parallel: the character at one place in `special` is written as a
    // backslash and the letter at the same place in `names`.
    constexpr std::string_view special = "\"\\\b\f\n\r\t", names = "\"\\bfnrt";
    auto unit = [this](char32_t unit) {
        text_ += "\\u";
        for (int shift = 12; shift >= 0; shift -= 4) text_ += "0123456789abcdef"[unit >> shift & 15];
    };
    text_ += '"';
    for (size_t at = 0; at < text.size();) {
        if (size_t name = special.find(text[at]); name != special.npos) {
            text_ += {'\\', names[name]};
            ++at;
            continue;
        }
        // Must move `at` forward, as nothing else in this branch does.
        char32_t point = nextCodePoint(text, at);
        if (point >= ' ' && point <= '~') {
            text_ += char(point);
        } else if (point > 0xFFFF) {
            // Beyond 16 bits JSON needs a surrogate pair. 0xD7C0 is 0xD800 less 0x10000 >> 10,
            // which saves a subtraction: U+1F600 gives 0xD7C0 + 0x7D = 0xD83D, then 0xDC00 | 0x200
            // = 0xDE00.
            unit(0xD7C0 + (point >> 10));
            unit(0xDC00 | (point & 0x3FF));
        } else {
            unit(point);
        }
    }
    text_ += '"';
}

JsonWriter& JsonWriter::object() { return open('{', '}'), *this; }
JsonWriter& JsonWriter::list() { return open('[', ']'), *this; }

JsonWriter& JsonWriter::end() {
    // One `end` too many does nothing.
    if (ends_.empty()) return *this;
    text_ += ends_.back();
    ends_.pop_back();
    follows_ = true;
    return *this;
}

JsonWriter& JsonWriter::key(std::string_view name) {
    // Writes nothing but the comma that may be due. Clearing `follows_` after the colon then keeps
    // the member's value from getting one of its own.
    raw("");
    quote(name);
    text_ += ':';
    follows_ = false;
    return *this;
}

// The one place that writes commas between elements. The text goes in unchecked, so it must be a
// complete JSON value, or empty where the caller appends the rest itself.
JsonWriter& JsonWriter::raw(std::string_view json) {
    if (follows_) text_ += ',';
    text_ += json;
    follows_ = true;
    return *this;
}

JsonWriter& JsonWriter::value(std::string_view text) {
    raw("");
    quote(text);
    return *this;
}
JsonWriter& JsonWriter::value(const char* text) { return text ? value(std::string_view(text)) : null(); }
JsonWriter& JsonWriter::value(int64_t number) { return raw(toText(number)); }
JsonWriter& JsonWriter::value(int number) { return raw(toText(number)); }
JsonWriter& JsonWriter::value(float number) { return std::isfinite(number) ? raw(toText(number)) : null(); }
JsonWriter& JsonWriter::value(double number) { return std::isfinite(number) ? raw(toText(number)) : null(); }
JsonWriter& JsonWriter::value(bool flag) { return raw(flag ? "true" : "false"); }
JsonWriter& JsonWriter::null() { return raw("null"); }

// Copies a read value with all that is below it. The recursion can't go deeper than the nesting
// that Json::parse accepts.
JsonWriter& JsonWriter::value(const JsonValue& value) {
    switch (value.kind()) {
        case JsonValue::Kind::none: return null();
        case JsonValue::Kind::boolean: return this->value(value.boolean());
        case JsonValue::Kind::whole: return this->value(value.whole());
        case JsonValue::Kind::real: return this->value(value.real());
        case JsonValue::Kind::text: return this->value(value.view());
        case JsonValue::Kind::list:
            list();
            for (JsonValue element : value) this->value(element);
            return end();
        case JsonValue::Kind::object:
            object();
            for (auto [name, member] : value) key(name).value(member);
            return end();
    }
    return *this;
}
