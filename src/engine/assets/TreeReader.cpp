/*
 * Builds loose object trees from the XML of a template or scene, in three passes. The first walks
 * the elements, makes objects and components and applies at once what belongs to the object
 * itself, such as its place; texts for component fields are only queued. The second fills those
 * fields once all objects exist, so a field can refer to an object further down in the file. The
 * third settles objects that told no size, which needs the pictures from the second. Faults are
 * logged with their place in the file, and reading goes on.
 */
#include "engine/assets/TreeReader.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstring>
#include <deque>

#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"

namespace {
// The depth bounds the recursion of addObject; the number also caps the last row that a `repeat`
// may name.
constexpr int mostDepth = 100, mostObjects = 20000;

/// What an element of a template stands for: the components of its object, the main one first.
struct Element {
    std::string_view name;
    // The order matters: fillField gives an attribute to the first component with a field of that
    // name, so on a button the Button is asked before the Image.
    std::vector<std::string_view> components;
    bool isFlat = true;    // has a rectangle
    bool isClear = false;  // unless it gets a picture or colour: it only takes touches
};

const Element* findElement(std::string_view name) {
    static const std::vector<Element> elements = {
        {"object", {}},
        {"text", {"Label"}},
        {"image", {"Image"}},
        {"button", {"Button", "Image"}, true, true},
        {"toggle", {"Toggle"}},
        {"slider", {"Slider"}},
        {"scroll", {"ScrollView", "Mask", "Image"}, true, true},
        {"pages", {"PageView", "Mask", "Image"}, true, true},
        {"bar", {"ScrollBar", "Image"}, true, true},
        {"mask", {"Mask", "Image"}, true, true},
        {"group", {"OpacityGroup"}},
        {"grid", {"GridLayout"}},
        {"row", {"RowLayout"}},
        {"column", {"ColumnLayout"}},
        {"canvas", {"Canvas"}},
        {"camera", {"Camera"}, false},
        {"sprite", {"SpriteRenderer"}, false},
        {"mesh", {"MeshRenderer"}, false},
        {"figure", {"Figure"}, false},
        {"bone", {}, false},
        {"part", {"FigurePart"}, false},
        {"particles", {"ParticleSystem"}, false},
        {"trail", {"TrailRenderer"}, false},
    };
    auto found = std::find_if(elements.begin(), elements.end(), [name](const Element& element) { return element.name == name; });
    return found == elements.end() ? nullptr : &*found;
}

std::vector<Text> words(const Text& text) {
    std::vector<Text> parts = split(text, " ");
    // Several blanks in a row give empty parts, which would otherwise count as faulty numbers or
    // words.
    std::erase_if(parts, [](const Text& part) { return part.empty(); });
    return parts;
}

/// Up to four numbers; none if anything else is among them.
std::vector<float> readNumbers(const Text& text) {
    std::vector<float> numbers;
    for (const Text& part : words(text)) {
        auto number = readFloat(part);
        // A fifth number makes the whole text invalid. An empty text gives an empty list too, so
        // setters that take numbers need to check only the count.
        if (!number || numbers.size() == 4) return {};
        numbers.push_back(*number);
    }
    return numbers;
}

struct Anchors {
    vec2 min{0.5f}, max{0.5f};
};

std::optional<Anchors> readAnchors(const Text& text) {
    std::vector<float> n = readNumbers(text);
    if (n.size() == 2) return Anchors{{n[0], n[1]}, {n[0], n[1]}};
    if (n.size() == 4) return Anchors{{n[0], n[1]}, {n[2], n[3]}};
    // One or three numbers get here too and fail as unknown words. Words start from the centre,
    // and a later one overrides an earlier one on its axis: "left high" gives min (0, 0) and max
    // (0, 1), an empty text the centre.
    Anchors anchors;
    for (const Text& word : words(text)) {
        if (word == "left") anchors.min.x = anchors.max.x = 0;
        else if (word == "right") anchors.min.x = anchors.max.x = 1;
        else if (word == "bottom") anchors.min.y = anchors.max.y = 0;
        else if (word == "top") anchors.min.y = anchors.max.y = 1;
        else if (word == "wide") anchors.min.x = 0, anchors.max.x = 1;
        else if (word == "high") anchors.min.y = 0, anchors.max.y = 1;
        else if (word == "fill") anchors = {vec2(0), vec2(1)};
        else if (word != "center") return {};
    }
    return anchors;
}

// What every object has, and no component. The setters tell whether the text fits.

using Numbers = std::vector<float>;
struct PlaceAttribute {
    std::string_view name;
    bool isForRectangles;
    bool (*set)(Object& object, const Text& text, const Numbers& numbers);
};

bool setPosition(Object& object, const Text&, const Numbers& n) {
    if (n.size() != 2 && n.size() != 3) return false;
    // Two numbers keep the present z. On a rectangle, x and y are then set again as the place
    // relative to the anchors.
    object.setPosition({n[0], n[1], n.size() == 3 ? n[2] : object.position().z});
    if (object.hasRect()) object.setAnchoredPosition({n[0], n[1]});
    return true;
}

bool setRotation(Object& object, const Text&, const Numbers& n) {
    if (n.size() != 1 && n.size() != 3) return false;
    object.setRotation(n.size() == 1 ? vec3(0, 0, n[0]) : vec3(n[0], n[1], n[2]));
    return true;
}

bool setScale(Object& object, const Text&, const Numbers& n) {
    if (n.empty() || n.size() > 3) return false;
    // "2" scales all three axes by 2, while "2 3" gives (2, 3, 1).
    object.setScale(n.size() == 1 ? vec3(n[0]) : vec3(n[0], n[1], n.size() == 3 ? n[2] : 1));
    return true;
}

bool setActive(Object& object, const Text& text, const Numbers&) {
    auto active = readBool(text);
    if (active) object.setActive(*active);
    return active.has_value();
}

bool setLayer(Object& object, const Text& text, const Numbers&) {
    auto layer = readInt(text);
    if (layer) object.setLayer(*layer);
    return layer.has_value();
}

bool setSize(Object& object, const Text&, const Numbers& n) {
    if (n.size() != 2) return false;
    object.setSizeDelta({n[0], n[1]});
    return true;
}

bool setAnchors(Object& object, const Text& text, const Numbers&) {
    auto anchors = readAnchors(text);
    if (anchors) object.setAnchors(anchors->min, anchors->max);
    return anchors.has_value();
}

bool setPivot(Object& object, const Text& text, const Numbers&) {
    auto place = readAnchors(text);
    // A pivot is written like anchors but is a single point, so the lower corner is taken: "top
    // left" gives (0, 1).
    if (place) object.setPivot(place->min);
    return place.has_value();
}

/// Left, bottom, right, top; or the sides and the others; or one for all.
bool setMargins(Object& object, const Text&, const Numbers& n) {
    if (n.empty() || n.size() == 3) return false;
    // The index is 0 for a single number, which then serves both axes, and 1 otherwise. "1 2 3 4"
    // gives low (1, 2) and high (3, 4), so a size delta of (-4, -6) and, with the pivot in the
    // middle, the position (-1, -1). The pivot must therefore be final before this runs.
    vec2 low(n[0], n[n.size() > 1]), high = n.size() == 4 ? vec2(n[2], n[3]) : low;
    object.setSizeDelta(-low - high);
    object.setAnchoredPosition(glm::mix(low, -high, object.rect().pivot));
    return true;
}

// A name in this table hides a component field of the same name from plain attributes, except
// where setAttribute lets one through for objects without a rectangle. A new row can thus take a
// word away from components.
const PlaceAttribute* findPlaceAttribute(std::string_view name) {
    static constexpr PlaceAttribute attributes[] = {
        {"name", false, [](Object& object, const Text& text, const Numbers&) { return object.setName(text), true; }},
        {"tag", false, [](Object& object, const Text& text, const Numbers&) { return object.setTag(text), true; }},
        {"active", false, setActive},
        {"layer", false, setLayer},
        {"pos", false, setPosition},
        {"rotation", false, setRotation},
        {"scale", false, setScale},
        {"size", true, setSize},
        {"anchors", true, setAnchors},
        {"pivot", true, setPivot},
        {"margins", true, setMargins},
    };
    for (const PlaceAttribute& attribute : attributes)
        if (attribute.name == name) return &attribute;
    return nullptr;
}

/// "5" gives 0 to 4, "1..5" what it says.
std::optional<std::pair<int, int>> readRange(std::string_view text) {
    size_t points = text.find("..");
    auto first = points == text.npos ? 0 : readInt(text.substr(0, points));
    auto last = points == text.npos ? readInt(text) : readInt(text.substr(points + 2));
    // Negative starts are refused because a number_ below 0 tells `filled` that no repetition is
    // running. "0" gives 0 to -1 and "5..1" runs backwards; both pass here and make no rows.
    if (!first || !last || *first < 0 || *last > mostObjects) return {};
    return std::pair(*first, points == text.npos ? *last - 1 : *last);
}

/// The lines of a text that stands indented between tags.
Text joinedLines(std::string_view text) {
    std::vector<Text> lines = split(trimmed(text), "\n");
    for (Text& line : lines) line = trimmed(line);
    return join(lines, "\n");
}

Component* componentNamed(const Object& object, std::string_view className) {
    for (Component* component : object.components())
        if (component->className() == className) return component;
    return nullptr;
}

/// The first name of the path may lie at any depth; the shallowest match wins.
Object* findBelow(std::deque<Object*> queue, std::string_view path) {
    // Goes through the trees level by level. For "Left/Text" each object named Left is asked for
    // its child Text; if it has none, the search goes on to the next Left, also a deeper one.
    size_t slash = path.find('/');
    for (; !queue.empty(); queue.pop_front()) {
        Object* at = queue.front();
        if (at->name() == path.substr(0, slash))
            if (Object* found = slash == path.npos ? at : at->child(path.substr(slash + 1)).get()) return found;
        queue.insert(queue.end(), at->children().begin(), at->children().end());
    }
    return nullptr;
}

Text nameOf(const std::type_info& kind) {
    // The demangler allocates with malloc, hence `free` as the deleter. It turns a type name such
    // as "7Texture" into "Texture" for the log.
    std::unique_ptr<char, decltype(&free)> name(abi::__cxa_demangle(kind.name(), nullptr, nullptr, nullptr), free);
    return name.get();
}
}  // namespace

/// The text of one attribute, with the means to find what it names.
class TreeReader::ValueSource : public FieldSource {
public:
    ValueSource(const TreeReader& reader, const Value& value) : reader_(reader), value_(value) {}
    const Text& text() const override { return value_.text; }

    Ref<Object> object(std::string_view path) const override {
        // Runs in the second pass, so it also finds objects that stand later in the file and rows
        // by their numbered names.
        Object* found = reader_.nearest(value_.object, path);
        if (!found) fault("no object " + Text(path));
        return found;
    }

    Ref<Asset> asset(std::string_view path, const std::type_info& kind) const override {
        // The source that the template came from goes first, so its asset wins over a built-in one
        // at the same path.
        Ref<Asset> found = reader_.source_.load(path, kind);
        if (!found) found = Resources::source().load(path, kind);
        if (!found) fault("no " + nameOf(kind) + " " + Text(path));
        return found;
    }

    void fault(std::string_view message) const {
        // Only the first fault of a value is logged. When a setter fails because its asset is
        // missing, the general "can't be" message from fillField is dropped.
        if (!std::exchange(hasFault_, true)) reader_.file_.fault(value_.at, message);
    }

private:
    // Both are references, so the source must not outlive its value; fillField keeps it on the
    // stack for one call.
    const TreeReader& reader_;
    const Value& value_;
    mutable bool hasFault_ = false;
};

TreeReader::TreeReader(std::string_view xml, const AssetSource& source, std::string_view path, Text name)
    : file_(xml, path), source_(source), name_(std::move(name)) {}

std::vector<Object*> TreeReader::read() {
    // To be called once, since the roots are moved out at the end, after `nearest` has searched
    // them. In a scene each child of the root element makes a tree of its own; without a root
    // element the list stays empty.
    pugi::xml_node root = file_.root();
    if (root.name() == std::string_view("scene"))
        for (pugi::xml_node node : root) addElement(node, nullptr);
    else if (root)
        addElement(root, nullptr);

    for (const Value& value : fields_) fillField(value);
    for (auto [object, fills] : sizeless_) finishSize(*object, fills);
    return std::move(roots_);
}

// --- objects and components --------------------------------------------------------------------------------------------------

void TreeReader::addElement(pugi::xml_node node, Object* parent) {
    pugi::xml_attribute repeat = node.attribute("repeat");
    if (!repeat) return addObject(node, parent);
    auto range = readRange(repeat.value());
    if (!range) return file_.fault(repeat.name(), Text("no number of rows: ") + repeat.value());

    // A repeat inside another hides the outer number until it is done. Elements below that have no
    // repeat of their own use the number of the closest one around them.
    int outer = number_;
    std::vector<float> step = readNumbers(node.attribute("step").value());
    for (number_ = range->first; number_ <= range->second; ++number_) {
        // addObject returns nothing, so a row that failed, also one beyond the object limit, shows
        // only in the unchanged count.
        size_t before = parent ? parent->childCount() : roots_.size();
        addObject(node, parent);
        const std::vector<Object*> row = parent ? std::vector<Object*>(parent->children()) : roots_;
        if (row.size() == before) break;  // the fault is the same for all
        Object& object = *row.back();
        // Looks at the name as written, before numbers are filled in: "Star" repeated over "1..3"
        // becomes Star1, Star2 and Star3, while "Star{n}" has its number already.
        if (!std::strstr(node.attribute("name").value(), "{n")) object.setName(object.name() + toText(number_));
        // Shifts each row from where its own attributes put it. With "1..5" and the step "0 -40",
        // row 3 moves by (0, -80). A step with fewer than two numbers moves nothing.
        if (step.size() >= 2) object.setPosition(object.position() + vec3(step[0], step[1], 0) * float(number_ - range->first));
    }
    number_ = outer;
}

void TreeReader::addObject(pugi::xml_node node, Object* parent) {
    // Leaves before the depth is raised, so each raise below is matched by its decrease.
    if (depth_ > mostDepth || ++objects_ > mostObjects) return file_.fault(node.name(), "too many objects");
    ++depth_;
    bool isIncluded = node.name() == std::string_view("include");
    if (Object* object = isIncluded ? include(node, parent) : makeObject(node, parent)) {
        if (!parent) roots_.push_back(object);
        addContent(node, *object);
    }
    --depth_;
}

Object* TreeReader::makeObject(pugi::xml_node node, Object* parent) {
    const Element* element = findElement(node.name());
    if (!element) return file_.fault(node.name(), Text("unknown element ") + node.name()), nullptr;

    Text name = node.name();
    name[0] = char(std::toupper(name[0]));
    // A root is first named after the file, any other object after its element, such as "Image". A
    // `name` attribute replaces this in addContent.
    Object* object = Object::makeLoose(parent ? name : name_, parent);
    if (element->isFlat) {
        object->makeRect();
        object->setAnchoredPosition(vec2(0));
        // Whether a picture can give the size is known only after the fields are filled, so the
        // object is noted for finishSize. The flag says that it may fill its parent instead.
        if (!node.attribute("size") && !node.attribute("margins")) sizeless_.push_back({object, !node.attribute("anchors")});
    }
    for (std::string_view component : element->components) addComponent(*object, component, node.name());
    bool isSeen = node.attribute("image") || node.attribute("color") || node.attribute("alpha");
    // Queued before the element's own attributes are read, and only if none of them gives it a
    // look.
    if (element->isClear && !isSeen) fields_.push_back({object, nullptr, "alpha", "0", node.name()});
    return object;
}

/// A copy of another template, which the element's own attributes and children then change.
Object* TreeReader::include(pugi::xml_node node, Object* parent) {
    Text path = filled(node.attribute("template").value());
    // The path may contain a row number. The loaded template has its fields filled and sizes
    // settled already, so the copy is not noted for finishSize, and the attributes here work on
    // top of finished values.
    Ref<Template> part = source_.load<Template>(path);
    if (!part) part = Resources::load<Template>(path);
    if (part) return part->roots()[0]->copyLoose(parent);
    file_.fault(node.name(), "no template " + path);
    return nullptr;
}

Component* TreeReader::addComponent(Object& object, std::string_view className, const char* at) {
    const ClassInfo* info = ClassInfo::find(className);
    // A class that is known but has no create function counts as unknown too.
    if (info && info->create) return object.add(*info);
    file_.fault(at, "unknown class " + Text(className));
    return nullptr;
}

void TreeReader::addComponentElement(pugi::xml_node node, Object& object) {
    Component* component = addComponent(object, node.name(), node.name());
    if (!component) return;
    // These values are bound to this very component, so fillField passes over the others. They
    // also skip the table of place attributes: `name` or `size` here means a field of the
    // component.
    for (pugi::xml_attribute attribute : node.attributes())
        fields_.push_back({&object, component, attribute.name(), filled(attribute.value()), attribute.name()});
}

void TreeReader::addContent(pugi::xml_node node, Object& object) {
    pugi::xml_attribute classes = node.attribute("component");
    // Components come before attributes because setAttribute asks which fields the object has. A
    // missing attribute reads as an empty text in pugixml and adds nothing.
    for (const Text& name : words(filled(classes.value()))) addComponent(object, name, classes.name());

    // The others rest on these.
    settleAnchors(node, object);
    // setMargins computes with the pivot, so the order in the file must not decide.
    for (const char* first : {"anchors", "pivot"})
        if (pugi::xml_attribute attribute = node.attribute(first)) setAttribute(object, attribute);

    // These are used up elsewhere; queued as fields they would be logged as unknown attributes.
    static constexpr std::string_view done[] = {"anchors", "pivot", "component", "repeat", "step", "template"};
    for (pugi::xml_attribute attribute : node.attributes())
        if (std::find(std::begin(done), std::end(done), attribute.name()) == std::end(done)) setAttribute(object, attribute);

    for (pugi::xml_node child : node) {
        // Text between the tags fills the field `text`. Its place skips the leading whitespace, so
        // that a fault points at the first visible character.
        if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata)
            fields_.push_back({&object, nullptr, "text", joinedLines(filled(child.value())), child.value() + std::strspn(child.value(), " \r\n\t")});
        else if (std::isupper(child.name()[0]))
            addComponentElement(child, object);
        else if (child.type() == pugi::node_element)
            addElement(child, &object);
    }
}

// --- attributes --------------------------------------------------------------------------------------------------------------

/// Without anchors of their own, margins mean that the object fills its parent, and a size that it does not.
void TreeReader::settleAnchors(pugi::xml_node node, Object& object) {
    if (node.attribute("anchors")) return;
    if (node.attribute("margins")) object.setAnchors(vec2(0), vec2(1));
    bool isSpread = object.rect().anchorMin == vec2(0) && object.rect().anchorMax == vec2(1);
    // With spread anchors a size would be a difference from the parent's size, as in setMargins.
    // An included template that fills its parent is therefore anchored in the middle, where the
    // numbers are the size itself.
    if (node.attribute("size") && isSpread) object.setAnchors(vec2(0.5f), vec2(0.5f));
}

void TreeReader::setAttribute(Object& object, pugi::xml_attribute attribute) {
    setAttribute({&object, nullptr, attribute.name(), filled(attribute.value()), attribute.name()});
}

void TreeReader::setAttribute(const Value& value) {
    size_t point = value.name.rfind('.');
    // "Left.Text.color" is split into the path "Left/Text" and the name "color". The name has no
    // point left, so when setInner calls back, it can't come here again.
    if (point != value.name.npos) return setInner(value, replaceAll(value.name.substr(0, point), ".", "/"), value.name.substr(point + 1));

    const PlaceAttribute* place = findPlaceAttribute(value.name);
    // Widgets of the world have no rectangle and may use its words themselves, as a camera its size.
    if (place && place->isForRectangles && !value.object->hasRect() && hasField(*value.object, value.name)) place = nullptr;
    // Place attributes act at once, so that the step of a repeat can build on them. All others
    // wait in the queue.
    if (place) {
        if (!place->set(*value.object, value.text, readNumbers(value.text))) file_.fault(value.at, value.name + " can't be " + value.text);
        return;
    }
    if (value.name == "image") showPicture(*value.object, value.at);
    fields_.push_back(value);
}

/// What has only taken touches until now, such as the plain button of another template, is seen once it gets a picture.
void TreeReader::showPicture(Object& object, const char* at) {
    if (!hasField(object, "image")) addComponent(object, "Image", at);
    Image* image = object.peek<Image>();
    // Only a picture that is fully clear and has no sprite is made opaque. An `alpha` queued for
    // the object is filled later and still counts.
    if (image && !image->sprite() && image->color().a == 0) image->setAlpha(1);
}

/// "Left.Text.color" belongs to an object below this one, "Left.Text.Outline.color" to a component there.
void TreeReader::setInner(const Value& value, const Text& path, const Text& name) {
    // Child elements of the same node are not found here, since they are made after its attributes
    // are read.
    auto below = [&](std::string_view path) { return findBelow({value.object->children().begin(), value.object->children().end()}, path); };
    if (Object* inner = below(path)) return setAttribute({inner, nullptr, name, value.text, value.at});

    // No object has the whole path, so its last part is tried as a class name. In "Outline.color"
    // there is no slash, and the component is looked for on the object itself; a child named
    // Outline would have won above.
    size_t slash = path.rfind('/');
    Ref<Object> owner = slash == path.npos ? value.object : below(path.substr(0, slash));
    Component* component = owner ? componentNamed(*owner, path.substr(slash + 1)) : nullptr;
    if (!component) return file_.fault(value.at, "no object " + path);
    fields_.push_back({owner, component, name, value.text, value.at});
}

void TreeReader::fillField(const Value& value) {
    ValueSource source(*this, value);
    if (value.name == "enabled") {
        Component* component = value.component ? value.component : value.object->peek<Component>();
        auto enabled = readBool(value.text);
        if (!component || !enabled) return source.fault("enabled can't be " + value.text);
        return component->setEnabled(*enabled);
    }
    for (Component* component : value.object->components()) {
        if (value.component && value.component != component) continue;
        const Field* field = ClassInfo::field(*component, value.name);
        if (!field) continue;
        // The first component with the field decides. If the text does not fit, no other component
        // is tried.
        if (!field->set(*component, source)) source.fault(value.name + " can't be " + value.text);
        return;
    }
    source.fault("unknown attribute " + value.name);
}

/// An object that tells no size takes that of its plain picture. Without such a one it fills its parent if it tells no anchors
/// either.
void TreeReader::finishSize(Object& object, bool fills) {
    Image* image = object.peek<Image>();
    // Spread on one axis is enough: "wide" ties the width to the parent, and the picture's own
    // size would disturb that.
    const bool isSpread = object.rect().anchorMin != object.rect().anchorMax;
    if (image && image->sprite() && image->kind() == Image::Kind::simple && !isSpread)
        image->setNativeSize();
    else if (fills)
        object.setAnchors(vec2(0), vec2(1));
}

// --- texts and names ---------------------------------------------------------------------------------------------------------

/// In repeated rows "{n}" stands for the number, and "{n:00}" for one with a pattern.
Text TreeReader::filled(const char* text) const {
    Text result;
    // Outside of repetitions marks stay as they are. For "Star{n:00}" this appends "Star" and then
    // formats the number with "{0:00}", made from what follows the "n". A mark without a closing
    // brace ends the loop, and the rest is kept as written.
    while (const char* mark = number_ < 0 ? nullptr : std::strstr(text, "{n")) {
        const char* end = std::strchr(mark, '}');
        if (!end) break;
        result.append(text, mark).append(format("{0" + std::string(mark + 2, end + 1), number_));
        text = end + 1;
    }
    return result + text;
}

bool TreeReader::hasField(const Object& object, std::string_view name) const {
    auto& components = object.components();
    return std::any_of(components.begin(), components.end(), [&](Component* component) { return ClassInfo::field(*component, name); });
}

/// The object at a path whose first part lies closest: on or below the given object, else around it, the shallowest first.
/// Those around it can also be named by one of their components.
Object* TreeReader::nearest(Object* from, std::string_view path) const {
    // Each round searches the whole tree below `at`, then moves up one parent. A button in a panel
    // that names "Title" gets one below itself first, then one elsewhere in the panel, before the
    // other roots of a scene are searched.
    for (Object* at = from; at; at = at->parent())
        if (Object* found = findBelow({at}, path)) return found;
    if (Object* found = findBelow({roots_.begin(), roots_.end()}, path)) return found;
    // Tried last, so an object with that name anywhere in the trees wins over a class name. Here
    // the whole path must be the class name.
    for (Object* at = from; at; at = at->parent())
        if (componentNamed(*at, path)) return at;
    return nullptr;
}
