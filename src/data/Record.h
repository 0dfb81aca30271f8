#pragma once
#include <cstddef>
#include <variant>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/object/Ref.h"

class DB_TableBase;

/// What a column holds: a whole number, a float or a text.
using ColumnValue = std::variant<int32_t, float, Text>;

/// One column of a record class. Its name is the server's, spelled as the server spells it.
struct Column {
    enum Kind { whole, real, text };  // as in ColumnValue

    std::string_view name;
    Kind kind;
    ptrdiff_t place;  // in the record

    template <class V>
    V& in(DB_TableBase& record) const;
    /// Calls `use` with the record's value, whatever its kind.
    template <class F>
    void visit(DB_TableBase& record, F use) const;
    template <class F>
    void visit(const DB_TableBase& record, F use) const;
};

/// What files, replies and requests know of a record class: its name and its columns in their fixed order.
class RecordClass {
public:
    RecordClass(std::string_view name, DB_TableBase* (*makeRow)());

    std::string_view name;
    std::vector<Column> columns;

    Ref<DB_TableBase> create() const;
    const Column* column(std::string_view name) const;

private:
    DB_TableBase* (*makeRow_)();
};

/// The one description of a record class, made at its first use.
template <class T>
const RecordClass& recordClass();

/// A row of a table. Lists, the registry and screens share it by reference; it lives as long as any of them holds it.
class DB_TableBase : public Asset {
public:
    virtual const RecordClass& type() const = 0;

    Text toJson() const;
    Dict<Text, ColumnValue> toDic() const;
    /// Takes over all columns of a record of the same class; one of another class is refused and logged.
    virtual bool copy(const DB_TableBase& other);

protected:
    // The default of a column. While a sample record is made, they note the columns. Neither inline nor members: constructors call
    // them thousands of times.
    static int32_t col(const char* name, int32_t* place, int32_t value);
    static float col(const char* name, float* place, float value);
    static Text col(const char* name, Text* place, const char* value);
    static Text col(const char* name, Text* place, NoText);

};

/// The base of every record class; one that names another class as second gets its columns too.
///
///     struct U_PVP_DECK : Record<U_PVP_DECK, U_DECK> {
///         INT(ATTRIBUTE_TYPE, 0);
///     };
template <class T, class Base = DB_TableBase>
struct Record : Base {
    const RecordClass& type() const override { return recordClass<T>(); }
};

/// A column with the default that it keeps where a reply leaves it out.
#define INT(name, value) int32_t name = col(#name, &name, value)
#define FLT(name, value) float name = col(#name, &name, value)
#define TXT(name, value) Text name = col(#name, &name, value)

/// The rows of a table.
template <class T>
class ListOf : public Asset, public std::vector<Ref<T>> {
public:
    /// The first row with this value: `cards->find(&L_CARD::ID, id)`.
    template <class V, class C>
    Ref<T> find(V C::*column, const std::type_identity_t<V>& value) const {
        for (auto& row : *this)
            if (row.get()->*column == value) return row;
        return {};
    }
    /// For those that know the class by its description only. Key and order of precedence are those of dictionaries.
    void add(const Text&, const Ref<DB_TableBase>& row, bool = false) { this->push_back(static_cast<T*>(row.get())); }
    void addTo(std::vector<const DB_TableBase*>& rows) const { for (auto& row : *this) rows.push_back(row.get()); }
};

/// The rows of a table by the text of one of their columns.
template <class T>
class DicOf : public Asset, public Dict<Text, Ref<T>> {
public:
    /// The first row of a key wins unless a later one replaces it; one without a key has no place here.
    void add(const Text& key, const Ref<DB_TableBase>& row, bool replaces = false) {
        if (!key.empty() && (replaces || !this->has(key))) this->set(key, static_cast<T*>(row.get()));
    }
    void addTo(std::vector<const DB_TableBase*>& rows) const { for (auto& [key, row] : *this) rows.push_back(row.get()); }
};

namespace detail {
template <class T>
DicOf<T>& orEmpty(const Ref<DicOf<T>>& dic) {
    static DicOf<T> empty;
    return dic ? *dic.get() : empty;
}
}  // namespace detail

/// Lists and dictionaries are walked by their references; one that is none has no rows:
///
///     for (auto& card : ZT_LocalData::loadData<L_CARD>()) …
template <class T>
Ref<T>* begin(const Ref<ListOf<T>>& list) { return list ? list->data() : nullptr; }
template <class T>
Ref<T>* end(const Ref<ListOf<T>>& list) { return list ? list->data() + list->size() : nullptr; }
template <class T>
auto begin(const Ref<DicOf<T>>& dic) { return detail::orEmpty(dic).begin(); }
template <class T>
auto end(const Ref<DicOf<T>>& dic) { return detail::orEmpty(dic).end(); }

// --- details -----------------------------------------------------------------------------------------------------------------

template <class V>
V& Column::in(DB_TableBase& record) const {
    return *reinterpret_cast<V*>(reinterpret_cast<char*>(&record) + place);
}

template <class F>
void Column::visit(DB_TableBase& record, F use) const {
    if (kind == whole)
        use(in<int32_t>(record));
    else if (kind == real)
        use(in<float>(record));
    else
        use(in<Text>(record));
}

template <class F>
void Column::visit(const DB_TableBase& record, F use) const {
    visit(const_cast<DB_TableBase&>(record), [&use](const auto& value) { use(value); });
}

namespace detail {
template <class T>
constexpr std::string_view className() {
    std::string_view name = __PRETTY_FUNCTION__;
    size_t start = name.find("T = ") + 4;
    return name.substr(start, name.find_first_of(";]", start) - start);
}
}  // namespace detail

template <class T>
const RecordClass& recordClass() {
    static const RecordClass made(detail::className<T>(), []() -> DB_TableBase* { return new T; });
    return made;
}
