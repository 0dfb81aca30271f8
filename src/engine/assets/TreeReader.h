#pragma once
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/assets/XmlFile.h"
#include "engine/object/Component.h"

/// Makes the object trees that a template describes. A fault is logged with its line and costs only itself.
/// Fields are filled once the whole tree exists, since they may refer to any part of it.
class TreeReader {
public:
    /// A root without a name of its own gets the given one.
    TreeReader(std::string_view xml, const AssetSource& source, std::string_view path, Text name);
    std::vector<Object*> read();

private:
    struct Value {
        Object* object;
        Component* component;  // none: the first on the object that has the field
        Text name;
        Text text;
        const char* at;
    };
    class ValueSource;

    void addElement(pugi::xml_node node, Object* parent);
    void addObject(pugi::xml_node node, Object* parent);
    Object* makeObject(pugi::xml_node node, Object* parent);
    Object* include(pugi::xml_node node, Object* parent);
    Component* addComponent(Object& object, std::string_view className, const char* at);
    void addComponentElement(pugi::xml_node node, Object& object);
    void addContent(pugi::xml_node node, Object& object);

    void settleAnchors(pugi::xml_node node, Object& object);
    void setAttribute(Object& object, pugi::xml_attribute attribute);
    void setAttribute(const Value& value);
    void showPicture(Object& object, const char* at);
    void setInner(const Value& value, const Text& path, const Text& name);
    void fillField(const Value& value);
    void finishSize(Object& object, bool fills);

    Text filled(const char* text) const;
    bool hasField(const Object& object, std::string_view name) const;
    Object* nearest(Object* from, std::string_view path) const;

    XmlFile file_;
    const AssetSource& source_;
    Text name_;
    std::vector<Object*> roots_;
    std::vector<Value> fields_;
    std::vector<std::pair<Object*, bool>> sizeless_;  // have neither size nor margins; whether they have no anchors either
    int depth_ = 0, objects_ = 0;
    int number_ = -1;  // of the repeated row that is being read
};
