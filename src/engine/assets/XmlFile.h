#pragma once
#include <pugixml.hpp>

#include "engine/base/Text.h"

/// A text in XML whose every name and value tells its line, for the log.
class XmlFile {
public:
    XmlFile(std::string_view text, std::string_view path);
    XmlFile(const XmlFile&) = delete;

    /// None, with a log line, if the text is no XML.
    pugi::xml_node root() const { return document_.document_element(); }
    const Text& path() const { return path_; }
    /// `at` is the name or value of a node or attribute.
    void fault(const char* at, std::string_view message) const;

private:
    Text path_;
    std::string text_;
    std::string parsed_;  // the parser works inside it, so names and values lie where they stand in the text
    pugi::xml_document document_;
};
