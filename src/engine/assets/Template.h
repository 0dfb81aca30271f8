#pragma once
#include "engine/assets/Resources.h"
#include "engine/object/Object.h"

/// A stored object tree, written as XML (see docs/templates.md). Kept as a tree that does not live, of which copies are made.
class Template : public Asset {
public:
    /// Reads a template. Faults of single objects or attributes are logged with file and line and left out; a text that is no XML
    /// gives none.
    static Ref<Template> read(std::string_view xml, const AssetSource& source, std::string_view path);
    Template(Text name, std::vector<Object*> roots) : name_(std::move(name)), roots_(std::move(roots)) {}
    ~Template() override;

    /// A copy bears exactly the template's name. Without a parent it stands at the root.
    Ref<Object> instantiate(Object* parent = nullptr) const;
    /// Only one child of it.
    Ref<Object> instantiateChild(std::string_view path, Object* parent = nullptr) const;
    const Text& name() const { return name_; }
    /// The trees as they are stored, to be read only: one root, in scenes any number.
    const std::vector<Object*>& roots() const { return roots_; }

private:
    Text name_;
    std::vector<Object*> roots_;
};

/// Makes a copy of the built-in template at the path; what does not exist gives none and one log line.
Ref<Object> instantiate(std::string_view path, Object* parent = nullptr);
