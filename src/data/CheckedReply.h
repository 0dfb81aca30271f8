#pragma once
#include <algorithm>
#include <functional>

#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "engine/base/Format.h"

/// Takes a reply whole or not at all. Each step reads its key at once, and throws a `ConversionError` if that is missing or holds
/// something else; what it does with it waits for `apply`. A table goes by the name of its class, and null is one without rows.
class CheckedReply {
public:
    enum NewRows { dropsNew, addsNew };

    explicit CheckedReply(const JsonValue& reply) : reply_(reply) {}

    template <class T>
    Ref<ListOf<T>> rows() const {
        auto list = make<ListOf<T>>();
        if (const JsonValue found = table(recordClass<T>().name); !found.isNone()) appendRows(*list, found);
        return list;
    }

    template <class T>
    void replaceInMemory() {
        then([list = rows<T>()] { gameData().copyParams(list); });
    }
    template <class T>
    void replace() {
        then([list = rows<T>()] { keep(list); });
    }
    /// `take` gets the known rows with each row of the reply.
    template <class T>
    void change(std::function<void(ListOf<T>&, const Ref<T>&)> take) {
        then([list = rows<T>(), take] {
            const Ref<ListOf<T>> stored = known<T>();
            for (auto& row : list) take(*stored, row);
            keep(stored);
        });
    }
    /// Each row takes the place of the first one with its key.
    template <class T, class C>
    void merge(int C::*key, NewRows how = dropsNew) {
        change<T>([key, how](ListOf<T>& stored, const Ref<T>& row) { put(stored, row, key, how); });
    }
    /// Builds the registry's dictionary of the class anew out of its list.
    template <class T, class C>
    void index(int C::*key) {
        then([key] {
            auto dictionary = gameData().getParamDic<T>();
            dictionary->clear();
            for (auto& row : gameData().getParams<T>()) dictionary->add(toText(row.get()->*key), row);
        });
    }

    void status();                                 // if the reply has one
    void number(std::string_view key, int& into);  // also as a text of digits
    void whole(std::string_view key, int& into);   // only as a number
    void then(std::function<void()> step) { steps_.push_back(std::move(step)); }

    void apply() const;

    /// The stored rows, or without a file those in memory.
    template <class T>
    static Ref<ListOf<T>> known() {
        const auto stored = ZT_LocalData::loadData<T>();
        return stored ? stored : gameData().getParams<T>();
    }

protected:
    template <class T, class C>
    static void put(ListOf<T>& rows, const Ref<T>& row, int C::*key, NewRows how) {
        auto same = std::ranges::find_if(rows, [&](auto& other) { return other.get()->*key == row.get()->*key; });
        if (same != rows.end())
            *same = row;
        else if (how == addsNew)
            rows.push_back(row);
    }
    template <class T>
    static void keep(const Ref<ListOf<T>>& list) {
        gameData().copyParams(list);
        ZT_LocalData::saveData(list);
    }

private:
    JsonValue table(std::string_view key) const;

    JsonValue reply_;
    std::vector<std::function<void()>> steps_;
};
