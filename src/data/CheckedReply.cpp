/*
 * Checks the fields of a server's reply and throws a ConversionError for an unfit one. What a
 * field changes is handed to then() as a step, and apply() runs the collected steps in order.
 */
#include "data/CheckedReply.h"

#include "data/ZT_User.h"
#include "data/records/Player.h"

/// Servers write a table without rows as an empty list too.
JsonValue CheckedReply::table(std::string_view key) const {
    // Looks through the names because an entry without a value is accepted, while a missing one is
    // an error.
    for (auto [name, value] : reply_)
        if (name == key && (value.isNone() || value.isObject() || (value.isList() && value.size() == 0))) return value;
    throw ConversionError(Text(key) + " is missing or no table");
}

void CheckedReply::status() {
    if (reply_["U_STATUS"].isNone() || table("U_STATUS").size() == 0) return;
    // The result is dropped; converting here serves as a check before the step is added.
    ZT_Master::convartClass_fromDic<U_STATUS>(reply_["U_STATUS"]);
    then([reply = reply_] { ZT_User::SetU_Status(reply); });
}

void CheckedReply::number(std::string_view key, int& into) {
    const JsonValue value = reply_[key];
    const auto found = readInt(value.kind() == JsonValue::Kind::whole ? toText(value.whole()) : value.text(""));
    if (!found) throw ConversionError(Text(key) + " is missing or no number");
    // Holds a reference, so `into` must still exist when apply() runs.
    then([&into, found] { into = *found; });
}

void CheckedReply::whole(std::string_view key, int& into) {
    const JsonValue value = reply_[key];
    if (value.kind() != JsonValue::Kind::whole) throw ConversionError(Text(key) + " is missing or no whole number");
    then([&into, found = int32_t(value.whole())] { into = found; });
}

void CheckedReply::apply() const {
    for (auto& step : steps_) step();
}
