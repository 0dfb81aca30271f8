#pragma once
#include <concepts>
#include <memory>
#include <tuple>

#include "engine/base/Text.h"

class JsonEntry;

/// A value inside a read JSON text: light to copy, valid as long as its document. What is missing, or of another kind,
/// reads as none or as the given default; nothing throws.
///
///     for (auto [name, value] : object) …
///     for (JsonValue row : list) …
class JsonValue {
public:
    enum class Kind { none, boolean, whole, real, text, list, object };

    JsonValue() = default;
    Kind kind() const;
    bool isNone() const { return kind() == Kind::none; }
    bool isObject() const { return kind() == Kind::object; }
    bool isList() const { return kind() == Kind::list; }

    bool boolean(bool otherwise = false) const;
    int64_t whole(int64_t otherwise = 0) const;     // a real is cut toward 0 and held at the ends of the range
    double real(double otherwise = 0) const;        // a whole number counts too
    Text text(const Text& otherwise = none) const;  // texts only
    std::string_view view() const;                  // the text without a copy; empty for all else

    size_t size() const;                       // of a list or an object
    JsonValue operator[](size_t index) const;  // element of a list, or value of the n-th member
    JsonValue operator[](int index) const { return (*this)[size_t(index)]; }
    JsonValue operator[](std::string_view name) const;
    JsonValue operator[](const char* name) const { return (*this)[std::string_view(name)]; }
    std::string_view name(size_t index) const;  // of the n-th member

    class Iterator;
    Iterator begin() const;
    Iterator end() const;

private:
    friend class Json;
    explicit JsonValue(const void* value) : value_(value) {}

    const void* value_ = nullptr;
};

/// What a walk over a list or an object gives; the key is empty in a list.
class JsonEntry : public JsonValue {
public:
    JsonEntry(std::string_view key, JsonValue value) : JsonValue(value), key(key) {}
    std::string_view key;

    template <size_t index>
    auto get() const {
        if constexpr (index == 0)
            return key;
        else
            return static_cast<const JsonValue&>(*this);
    }
};
template <>
struct std::tuple_size<JsonEntry> : std::integral_constant<size_t, 2> {};
template <size_t index>
struct std::tuple_element<index, JsonEntry> {
    using type = decltype(std::declval<JsonEntry>().get<index>());
};

class JsonValue::Iterator {
public:
    Iterator(JsonValue parent, size_t index) : parent_(parent), index_(index) {}
    JsonEntry operator*() const { return {parent_.name(index_), parent_[index_]}; }
    Iterator& operator++() { return ++index_, *this; }
    bool operator!=(const Iterator& other) const { return index_ != other.index_; }

private:
    JsonValue parent_;
    size_t index_;
};
inline JsonValue::Iterator JsonValue::begin() const { return {*this, 0}; }
inline JsonValue::Iterator JsonValue::end() const { return {*this, size()}; }

/// A whole JSON text: reading stops after the first value, so NUL bytes may follow.
class Json {
public:
    static Json parse(std::string_view text);  // a text that is no JSON gives a document that tests false
    explicit operator bool() const { return bool(document_); }
    const Text& error() const { return error_; }  // place and reason, for the log
    JsonValue root() const;

private:
    struct Document;
    std::shared_ptr<const Document> document_;
    Text error_;
};

/// Writes compact JSON with all but printable ASCII escaped. A text that is none becomes null.
///
///     JsonWriter().object().key("ID").value(7).end().text()
class JsonWriter {
public:
    JsonWriter& object();
    JsonWriter& list();
    JsonWriter& end();
    JsonWriter& key(std::string_view name);
    JsonWriter& value(std::string_view text);
    JsonWriter& value(const char* text);
    template <std::same_as<Text> T>
    JsonWriter& value(const T& text) { return text.isNone() ? null() : value(std::string_view(text)); }
    JsonWriter& value(int64_t number);
    JsonWriter& value(int number);
    JsonWriter& value(float number);
    JsonWriter& value(double number);  // null for what is no number
    JsonWriter& value(bool flag);
    JsonWriter& null();
    JsonWriter& raw(std::string_view json);
    JsonWriter& value(const JsonValue& value);
    const std::string& text() const { return text_; }

private:
    void open(char begin, char end);
    void quote(std::string_view text);

    std::string text_, ends_;  // `ends_` closes what is open
    bool follows_ = false;     // something stands before in the same list or object
};
