#pragma once
#include <memory>

#include "engine/base/Dict.h"

/// A value inside a read JSON text: light to copy, valid as long as its document. What is missing, or of another kind,
/// reads as none or as the given default; nothing throws.
class JsonValue {
public:
    enum class Kind { none, boolean, whole, real, text, list, object };

    Kind kind() const;
    bool isNone() const { return kind() == Kind::none; }
    bool isObject() const { return kind() == Kind::object; }
    bool isList() const { return kind() == Kind::list; }

    bool boolean(bool otherwise = false) const;
    int64_t whole(int64_t otherwise = 0) const;     // a real is cut toward 0 and held at the ends of the range
    double real(double otherwise = 0) const;        // a whole number counts too
    Text text(const Text& otherwise = none) const;  // texts only
    std::string_view view() const;                  // the text without a copy; empty for all else

    size_t size() const;                              // of a list or an object
    JsonValue operator[](size_t index) const;         // element of a list, or value of the n-th member
    JsonValue operator[](std::string_view name) const;
    std::string_view name(size_t index) const;        // of the n-th member
    // begin() and end(): over the values of a list, or the members {name, value} of an object in their order.
};

/// A whole JSON text: reading stops after the first value, so NUL bytes may follow.
class Json {
public:
    static Json parse(std::string_view text);  // a text that is no JSON gives a document that tests false
    explicit operator bool() const;
    const Text& error() const;  // place and reason, for the log
    JsonValue root() const;
};

/// Writes compact JSON with all but printable ASCII as \u and four lower-case digits.
class JsonWriter {
public:
    JsonWriter& object();
    JsonWriter& list();
    JsonWriter& end();
    JsonWriter& key(std::string_view name);
    JsonWriter& value(std::string_view text);
    JsonWriter& value(const char* text);
    JsonWriter& value(int64_t number);
    JsonWriter& value(int number);
    JsonWriter& value(double number);
    JsonWriter& value(bool flag);
    JsonWriter& null();
    JsonWriter& raw(std::string_view json);
    JsonWriter& value(const JsonValue& value);
    const std::string& text() const;
};
