#pragma once
#include <optional>

#include "engine/base/Text.h"

std::string toBase64(std::string_view bytes);
std::optional<std::string> fromBase64(std::string_view text);  // skips white space; nothing for bad input
std::string md5(std::string_view bytes);                       // lower-case hex
std::string sha1(std::string_view bytes);
std::string percentEncoded(std::string_view text);  // for a value in an address
