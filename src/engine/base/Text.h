#pragma once
#include <string>
#include <string_view>

/// Stands for "no text at all", as a reply gives it where it holds null.
struct NoText {};
inline constexpr NoText none;

/// A text in UTF-8. Beside empty it can be none; as soon as it holds a character it is not.
class Text : public std::string {
public:
    using std::string::string;
    Text() = default;
    Text(NoText) : none_(true) {}
    Text(std::string text) : std::string(std::move(text)) {}
    Text(std::string_view text) : std::string(text) {}
    Text(const char* text) : std::string(text ? text : ""), none_(!text) {}

    bool isNone() const { return none_ && empty(); }

private:
    bool none_ = false;
};

template <>
struct std::hash<Text> : std::hash<std::string> {};
