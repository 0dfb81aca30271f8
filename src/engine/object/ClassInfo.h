#pragma once
#include <bit>
#include <functional>
#include <optional>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/base/Text.h"
#include "engine/object/Object.h"
#include "engine/object/Ref.h"

/// A method that templates and animation clips call by name, with nothing, an object, a switch, a number or a text.
struct Operation {
    Text name;
    bool takesObject;  // without a fixed argument it gets the pressed object
    std::function<void(Component&, const OperationValue&)> call;
};

/// What a template writes into a field: the text of the attribute and the means to find what it names.
/// The template reader implements it.
class FieldSource {
public:
    virtual ~FieldSource() = default;
    virtual const Text& text() const = 0;
    virtual Ref<Object> object(std::string_view path) const = 0;  // of the same template
    /// An asset of the wanted kind by its path; none is reported by the finder.
    virtual Ref<Asset> asset(std::string_view path, const std::type_info& kind) const = 0;
};

/// A field or setter that templates fill by name.
struct Field {
    Text name;
    std::function<bool(Component&, const FieldSource&)> set;  // false: the text does not fit the field
};

/// What is known of a component class by its name: how to make and copy one, its operations and fields.
struct ClassInfo {
    int id = 0;
    Text name;
    Component* (*create)() = nullptr;
    Component* (*copy)(const Component&) = nullptr;
    bool (*fits)(const Component&) = nullptr;  // the component is of this class or derived from it
    bool updates = false;                      // overrides update
    bool updatesLate = false;                  // overrides lateUpdate
    std::vector<Operation> operations;
    std::vector<Field> fields;

    static const ClassInfo* find(std::string_view name);
    static const std::vector<ClassInfo*>& all();
    /// An operation or field of the component's class or of one that it derives from; the most derived wins.
    static const Operation* operation(const Component& component, std::string_view name);
    static const Field* field(const Component& component, std::string_view name);
    static int ancestors(const ClassInfo& info);  // how many known classes it derives from

    mutable int rank = -1;

    static ClassInfo& add(std::string_view name);
};

/// Components of a class are told apart by these numbers; results of dynamic casts are kept per pair of classes.
int nextTypeId();
template <class T>
int typeId() {
    static const int id = nextTypeId();
    return id;
}

// --- what the macros below rest on -------------------------------------------------------------------------------------------

namespace detail {
template <class T>
T operationArgument(const OperationValue& value);
template <>
Ref<Object> operationArgument(const OperationValue& value);
template <>
bool operationArgument(const OperationValue& value);
template <>
int operationArgument(const OperationValue& value);
template <>
float operationArgument(const OperationValue& value);
template <>
Text operationArgument(const OperationValue& value);
template <>
Object* operationArgument(const OperationValue& value);

template <class C, class... Args>
void addOperation(ClassInfo& info, const char* name, void (C::*method)(Args...)) {
    static_assert(sizeof...(Args) <= 1, "an operation takes one argument at the most");
    constexpr bool takesObject = (std::is_same_v<std::decay_t<Args>, Object*> || ... || false) ||
                                 (std::is_same_v<std::decay_t<Args>, Ref<Object>> || ... || false);
    info.operations.push_back({name, takesObject, [method](Component& component, const OperationValue& value) {
                                             (static_cast<C&>(component).*method)(operationArgument<std::decay_t<Args>>(value)...);
                                             (void)value;
                                         }});
}
}  // namespace detail

/// Reads a template's text into a field; further types add their own overload.
bool readField(const FieldSource& source, bool& field);
bool readField(const FieldSource& source, int& field);
bool readField(const FieldSource& source, float& field);
bool readField(const FieldSource& source, std::string& field);
bool readField(const FieldSource& source, Text& field);
bool readField(const FieldSource& source, vec2& field);
bool readField(const FieldSource& source, vec3& field);
bool readField(const FieldSource& source, vec4& field);
bool readField(const FieldSource& source, Rect& field);
bool readField(const FieldSource& source, Color& field);  // "#RRGGBB", "#RRGGBBAA" or a name
bool readField(const FieldSource& source, Ref<Object>& field);
std::optional<Color> readColor(std::string_view text);

namespace detail {
class PartSource : public FieldSource {  // one element of a list
public:
    PartSource(const FieldSource& whole, Text part) : whole_(whole), part_(std::move(part)) {}
    const Text& text() const override { return part_; }
    Ref<Object> object(std::string_view path) const override { return whole_.object(path); }
    Ref<Asset> asset(std::string_view path, const std::type_info& kind) const override { return whole_.asset(path, kind); }

private:
    const FieldSource& whole_;
    Text part_;
};
std::vector<Text> listParts(const Text& text);  // parted by commas
Component* componentOf(const Ref<Object>& object, bool (*fits)(const Component&));

/// The members of an enumeration by name, as the compiler spells them: values 0 to 63.
template <auto Value>
constexpr std::string_view enumName() {
    std::string_view name = __PRETTY_FUNCTION__;
    size_t start = name.find("Value = ") + 8;
    return name.substr(start, name.find_first_of(";]", start) - start);
}
int findMember(const std::string_view* names, std::string_view text);  // -1: none
template <class E, int... N>
bool readEnum(std::string_view text, E& field, std::integer_sequence<int, N...>) {
    static constexpr std::string_view names[64] = {enumName<std::bit_cast<E>(N)>()...};
    int found = findMember(names, text);
    if (found >= 0) field = static_cast<E>(found);
    return found >= 0;
}
}  // namespace detail

template <class E>
    requires std::is_enum_v<E>
bool readField(const FieldSource& source, E& field) {
    return detail::readEnum(source.text(), field, std::make_integer_sequence<int, 64>());
}
template <class T>
bool readField(const FieldSource& source, Ref<T>& field) {
    if (source.text().empty()) return field.clear(), true;
    if constexpr (std::is_base_of_v<Asset, T>) {
        field = static_cast<T*>(source.asset(source.text(), typeid(T)).get());
    } else {
        field = static_cast<T*>(detail::componentOf(source.object(source.text()), [](const Component& component) {
            return dynamic_cast<const T*>(&component) != nullptr;
        }));
    }
    return bool(field);
}
template <class T>
bool readField(const FieldSource& source, std::vector<T>& field) {
    field.clear();
    for (Text& part : detail::listParts(source.text())) {
        T value{};
        if (!readField(detail::PartSource(source, std::move(part)), value)) return false;
        field.push_back(std::move(value));
    }
    return true;
}

namespace detail {
template <class C, class T>
void addField(ClassInfo& info, const char* name, T C::*member)
    requires(!std::is_function_v<T>)
{
    info.fields.push_back(
        {name, [member](Component& component, const FieldSource& source) { return readField(source, static_cast<C&>(component).*member); }});
}
template <class C, class R, class T>
void addField(ClassInfo& info, const char* name, R (C::*setter)(T)) {
    info.fields.push_back({name, [setter](Component& component, const FieldSource& source) {
                                         std::decay_t<T> value{};
                                         if (!readField(source, value)) return false;
                                         (static_cast<C&>(component).*setter)(std::move(value));
                                         return true;
                                     }});
}

/// The macros below leave what a class offers behind as overloads told apart by their line. Only REGISTER, in the class's own
/// .cpp, turns them into code, so that a header costs the files that include it nothing.
template <int N>
struct Line {};
constexpr int mostLines = 400;  // below COMPONENT

template <class C>
struct Registrar {
    static ClassInfo& make(const char* name) {
        ClassInfo& info = ClassInfo::add(name);
        if constexpr (!std::is_abstract_v<C>) {
            info.create = []() -> Component* { return new C; };
            info.copy = [](const Component& other) -> Component* { return new C(static_cast<const C&>(other)); };
        }
        info.fits = [](const Component& component) { return dynamic_cast<const C*>(&component) != nullptr; };
        info.updates = !std::is_same_v<decltype(&C::update), void (Component::*)()>;
        info.updatesLate = !std::is_same_v<decltype(&C::lateUpdate), void (Component::*)()>;
        addMembers(info, std::make_integer_sequence<int, mostLines>());
        return info;
    }

private:
    using Adder = void (*)(ClassInfo&);

    template <int... N>
    static void addMembers(ClassInfo& info, std::integer_sequence<int, N...>) {
        static constexpr Adder adders[] = {adderOf<C::firstLine_ + 1 + N>()...};
        for (Adder adder : adders)
            if (adder) adder(info);
    }
    template <int N>
    static constexpr Adder adderOf() {
        if constexpr (requires(ClassInfo& info) { C::member_(Line<N>(), info); })
            return [](ClassInfo& info) { C::member_(Line<N>(), info); };
        return nullptr;
    }
};
}  // namespace detail

/// Opens every component class: makes it known by its name, to templates and to `Object::add("Name")`.
/// Its .cpp says REGISTER(Name) once.
#define COMPONENT(Class)                                     \
public:                                                      \
    using Self = Class;                                      \
    const ClassInfo& info() const override;                  \
    static const ClassInfo& classInfo();                     \
                                                             \
private:                                                     \
    friend struct ::detail::Registrar<Class>;                \
    static constexpr int firstLine_ = __LINE__;              \
    template <class Info>                                    \
    static void member_(::detail::Line<0>, Info&) {}

#define REGISTER(Class)                                                          \
    const ClassInfo& Class::classInfo() {                                        \
        static const ClassInfo& info = ::detail::Registrar<Class>::make(#Class); \
        return info;                                                             \
    }                                                                            \
    const ClassInfo& Class::info() const { return classInfo(); }                 \
    [[maybe_unused]] static const ClassInfo& known##Class = Class::classInfo();

#define OFFERED_MEMBER(add, name, member)                                                                  \
    template <class Info>                                                                                  \
    static void member_(::detail::Line<__LINE__>, Info& info) { ::detail::add(info, name, &Self::member); } \
    static_assert(__LINE__ - firstLine_ <= ::detail::mostLines, "too far below COMPONENT to be found")

/// Makes a method callable from templates and clips by its name. Stands on a line of its own behind its declaration.
#define OPERATION(method) OFFERED_MEMBER(addOperation, #method, method)

/// Makes a field fillable from templates by its name. Stands on a line of its own behind its declaration.
#define FIELD(member) OFFERED_MEMBER(addField, #member, member)

/// Makes a setter fillable from templates: ATTRIBUTE("font-size", setFontSize).
#define ATTRIBUTE(name, setter) OFFERED_MEMBER(addField, name, setter)
