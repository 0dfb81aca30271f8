#pragma once
#include <memory>

#include "data/Record.h"

class Store;

using Rows = std::vector<Ref<DB_TableBase>>;

/// The name of a record class without its namespace, as files, replies and the store have it.
std::string_view tableName(const RecordClass& type);

/// What is stored under one name: all of a player, of a guild, of a raid. It has a table of every record class, empty at first.
/// A table is read when it is asked for, and whatever was done to it is stored at the end of the request.
///
///     struct P_RUNNING_QUEST : Record<P_RUNNING_QUEST> { INT(QUEST_ID, 0); };
///     player.one<P_RUNNING_QUEST>().QUEST_ID = 3;
///     player.rows<U_TALK>().push_back(talk);
class Holdings {
public:
    /// Without a store nothing is read, nor kept. If it forgives damage, a damaged table counts as empty, and is never written.
    Holdings(Store* store, Text owner, bool forgives = false) : store_(store), owner_(std::move(owner)), forgives_(forgives) {}
    Holdings(const Holdings&) = delete;
    virtual ~Holdings() = default;

    template <class T>
    ListOf<T>& rows() { return static_cast<TableOf<T>&>(open(recordClass<T>(), &TableOf<T>::create)).list; }
    /// The first row of its table, made if there is none.
    template <class T>
    T& one() { return rows<T>().empty() ? *add<T>() : *rows<T>().front(); }
    /// A new last row.
    template <class T>
    Ref<T> add() { return rows<T>().emplace_back(make<T>()); }
    /// The row with this value, made if there is none: `player.row(&U_TALK::TALK_ID, 3)`.
    template <class V, class T>
    T& row(V T::*column, const std::type_identity_t<V>& value) {
        if (Ref<T> found = rows<T>().find(column, value)) return *found;
        T& added = *add<T>();
        added.*column = value;
        return added;
    }

    /// Writes the tables that have changed; false if none has.
    bool save();
    /// All is as it was when it was read or last saved. First rows stay the same objects.
    void revert();
    /// What has been done so far needs no storing, since it is done anew whenever the tables are read.
    void settle();

private:
    struct Table {
        virtual ~Table() = default;
        virtual Rows get() const = 0;
        virtual void set(const Rows& rows) = 0;

        const RecordClass* type = nullptr;
        std::string stored;
        bool isDamaged = false;
    };
    template <class T>
    struct TableOf : Table {
        static Table* create() { return new TableOf; }
        Rows get() const override { return {list.begin(), list.end()}; }
        void set(const Rows& rows) override {
            list.clear();
            for (auto& row : rows) list.add("", row);
        }
        ListOf<T> list;
    };

    Table& open(const RecordClass& type, Table* (*create)());

    Store* store_;
    Text owner_;
    bool forgives_;
    std::vector<std::unique_ptr<Table>> tables_;
};
