#pragma once
#include "data/CheckedReply.h"
#include "data/ReplyTables.h"

/// For replies of which every key may be missing: then, and where a value can't be read, the old one stays. A row that does not fit
/// its table still throws before anything is applied. Keys are named without the prefix.
class OptionalReply : public CheckedReply {
public:
    explicit OptionalReply(const JsonValue& reply) : CheckedReply(reply), whole_(reply) {}

    Text prefix = "";

    JsonValue operator[](std::string_view key) const { return whole_[prefix + Text(key)]; }
    template <class T>
    Ref<ListOf<T>> rowsOf(std::string_view key) const { return ZT_Master::convartClass_fromDics<T>((*this)[key]); }

    template <class T>
    void table(std::string_view key) {
        if (const auto list = rowsOf<T>(key)) then([list] { keep(list); });
    }
    void value(std::string_view key, int& into) {
        then([&into, found = intOf((*this)[key], into)] { into = found; });
    }
    void value(std::string_view key, Text& into) {
        if (const JsonValue found = (*this)[key]; found.kind() == JsonValue::Kind::text) then([&into, found] { into = found.text(); });
    }
    void value(std::string_view key, bool& into) {
        const JsonValue found = (*this)[key];
        then([&into, flag = found.kind() == JsonValue::Kind::text ? readBool(found.view()).value_or(into) : found.boolean(into)] { into = flag; });
    }

private:
    JsonValue whole_;
};
