#pragma once
#include <unordered_map>

#include "data/Record.h"
#include "server/rules/Calendar.h"

/// The game's definitions: for each record class a file NAME.tsv, a folder NAME of such files, or both, read when they are first
/// asked for. A file's first line names its columns; "\n" in a text breaks the line, an empty place keeps the column's default, and
/// "@raid.start" or "@raid.end" is a date of the calendar. All requests share the rows: change only copies of them.
class Definitions {
public:
    struct Table {
        std::vector<Ref<DB_TableBase>> rows;
        int version = 0;  // another one whenever a file or one of its dates has changed; 0 without a file
    };

    explicit Definitions(Text folder) : folder_(std::move(folder)) {}

    const Table& table(const RecordClass& type);

    template <class T>
    ListOf<T> all() {
        ListOf<T> rows;
        for (auto& row : table(recordClass<T>()).rows) rows.push_back(static_cast<T*>(row.get()));
        return rows;
    }
    /// The rows with this value: `tables.all(&S_DROP::QUEST_ID, id)`.
    template <class V, class T>
    ListOf<T> all(V T::*column, const std::type_identity_t<V>& value) {
        ListOf<T> rows;
        for (auto& row : table(recordClass<T>()).rows)
            if (static_cast<T*>(row.get())->*column == value) rows.push_back(static_cast<T*>(row.get()));
        return rows;
    }
    /// The first row with this value: `tables.find(&M_CARD::CARD_ID, id)`.
    template <class V, class T>
    Ref<T> find(V T::*column, const std::type_identity_t<V>& value) {
        for (auto& row : table(recordClass<T>()).rows)
            if (static_cast<T*>(row.get())->*column == value) return static_cast<T*>(row.get());
        return {};
    }
    Text setting(std::string_view key);
    int setting(std::string_view key, int otherwise);

    /// The latest round of a period of S_PERIOD that has begun by now, or by that moment.
    Period period(std::string_view name) { return period(name, now_); }
    Period period(std::string_view name, const DateTime& moment);
    void setNow(const DateTime& now) { now_ = now; }

private:
    struct Known : Table {
        int filesVersion = 0;
        std::vector<std::pair<Text*, Text>> dates;  // places in rows, and what stands there in the file
        DateTime datedAt;
    };

    Known read(const RecordClass& type) const;
    void setDates(Known& table);

    Text folder_;
    DateTime now_;
    std::unordered_map<const RecordClass*, Known> tables_;
};

/// Fills a row with whatever another one knows by the same names: so a player's card learns what the game says of it.
void join(DB_TableBase& row, const DB_TableBase& other);

/// A new row made of others, the later ones counting more: `joined<L_CARD>(*definition, owned)`.
template <class T, class... Others>
Ref<T> joined(const Others&... others) {
    auto row = make<T>();
    (join(*row, others), ...);
    return row;
}
