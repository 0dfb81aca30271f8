/*
 * Parses one copy of the text in place and keeps another untouched, so that the offset of a
 * pointer into the first tells the line in the second.
 */
#include "engine/assets/XmlFile.h"

#include <algorithm>

#include "engine/base/Log.h"

XmlFile::XmlFile(std::string_view text, std::string_view path) : path_(path), text_(text), parsed_(text) {
    auto result = document_.load_buffer_inplace(parsed_.data(), parsed_.size(), pugi::parse_default, pugi::encoding_utf8);
    if (result) return;
    fault(parsed_.data() + result.offset, result.description());
    document_.reset();
}

void XmlFile::fault(const char* at, std::string_view message) const {
    size_t place = size_t(at - parsed_.data());
    bool isInside = at >= parsed_.data() && place <= text_.size();
    int line = isInside ? 1 + int(std::count(text_.begin(), text_.begin() + place, '\n')) : 1;
    logContent(path_, line, message);
}
