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
    /// `take` gets the stored rows, or without a file those in memory, with each row of the reply.
    template <class T>
    void change(std::function<void(ListOf<T>&, const Ref<T>&)> take) {
        then([list = rows<T>(), take] {
            auto stored = ZT_LocalData::loadData<T>();
            if (!stored) stored = gameData().getParams<T>();
            for (auto& row : list) take(*stored, row);
            keep(stored);
        });
    }
    /// Each row takes the place of the first one with its key.
    template <class T, class C>
    void merge(int C::*key, NewRows how = dropsNew) {
        change<T>([key, how](ListOf<T>& stored, const Ref<T>& row) {
            auto known = std::ranges::find_if(stored, [&](auto& other) { return other.get()->*key == row.get()->*key; });
            if (known != stored.end())
                *known = row;
            else if (how == addsNew)
                stored.push_back(row);
        });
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

private:
    JsonValue table(std::string_view key) const;
    template <class T>
    static void keep(const Ref<ListOf<T>>& list) {
        gameData().copyParams(list);
        ZT_LocalData::saveData(list);
    }

    JsonValue reply_;
    std::vector<std::function<void()>> steps_;
};
