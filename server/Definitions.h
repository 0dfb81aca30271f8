#pragma once
#include "data/Record.h"

/// The game's definitions: for each record class a file NAME.tsv, a folder NAME of such files, or both, read when they are first
/// asked for. A file's first line names its columns; "\n" in a text breaks the line, an empty place keeps the column's default.
class Definitions {
public:
    struct Table {
        std::vector<Ref<DB_TableBase>> rows;
        int version = 0;  // another one whenever the file has changed; 0 without a file
    };

    explicit Definitions(Text folder) : folder_(std::move(folder)) {}

    const Table& table(const RecordClass& type);

    template <class T>
    ListOf<T> all() {
        ListOf<T> rows;
        for (auto& row : table(recordClass<T>()).rows) rows.push_back(static_cast<T*>(row.get()));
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

private:
    Text folder_;
    Dict<Text, Table> tables_;
};

/// Fills a row with whatever another one knows by the same names: so a player's card learns what the game says of it.
void join(DB_TableBase& row, const DB_TableBase& other);
