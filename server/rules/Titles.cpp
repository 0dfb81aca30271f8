/*
 * Reads the class ids in `SET_CLASS_ID` as words of a title and joins their names into the text
 * that others see. An id set that is not valid gives no words at all; only then, and only for a
 * player in the table of neighbours, is a title made up from his id and rank. Whether a word is
 * earned is measured anew at each call.
 */
#include "server/rules/Titles.h"

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Deeds.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Prepared.h"

namespace {
constexpr std::string_view rankMeasure = "rank";

/// A neighbour has done nothing that is counted: he has the words of his rank, and of the others a share that grows with it.
ListOf<S_TITLE> neighbourTitle(Player& neighbour) {
    constexpr int rankWithAll = 40;
    ListOf<S_TITLE> title;
    uint32_t luck = uint32_t(neighbour.id());
    for (const char* part : Titles::wordOrder) {
        ListOf<S_TITLE> words = neighbour.tables().all(&S_TITLE::PART, part);
        const int count = int(words.size());
        int place = 0;
        std::erase_if(words, [&](auto& word) {
            // `place` counts only the words that are not for a rank, in table order, while `count`
            // has all words of the part. With 20 words and rank 10, places 0 to 5 stay, since 5 *
            // 40 is not above 20 * 10, and 6 goes unless its measure is empty.
            const bool isTooHard = word->MEASURE != rankMeasure && place++ * rankWithAll > count * neighbour.status.LV;
            return word->MEASURE == rankMeasure ? !Titles::isEarned(neighbour, *word) : isTooHard && !word->MEASURE.empty();
        });
        if (words.empty()) return {};
        // Starts from the id and has no random part, so a neighbour keeps his title as long as his
        // rank and the table stay the same. The product may wrap, being unsigned.
        luck = luck * 2654435761u + 1;
        title.push_back(words[(luck >> 16) % words.size()]);
    }
    return title;
}

void wearTitle(Player& player, const Text& setClassId) { player.status.SET_CLASS_ID = setClassId; }

const Preparations titlePreparations{{"title", wearTitle}};
}  // namespace

bool Titles::isEarned(Player& player, const S_TITLE& title) {
    return title.MEASURE.empty() || Deeds::measure(player, title.MEASURE) >= title.COUNT;
}

ListOf<S_TITLE> Titles::named(Definitions& tables, const Text& setClassId) {
    const std::vector<Text> ids = split(setClassId, "-");
    if (ids.size() != 1 && ids.size() != std::size(wordOrder)) return {};
    ListOf<S_TITLE> words;
    for (const Text& id : ids) {
        const Ref<S_TITLE> word = tables.find(&S_TITLE::CLASS_ID, readInt(id).value_or(0));
        // Comparing the number's text with the id refuses other spellings, such as "01" for 1. The
        // count of words found so far is the place in `wordOrder` that this one has to fit.
        if (!word || toText(word->CLASS_ID) != id || word->PART != (ids.size() == 1 ? event : wordOrder[words.size()])) return {};
        words.push_back(word);
    }
    return words;
}

Text Titles::textOf(Player& player) {
    ListOf<S_TITLE> words = named(player.tables(), player.status.SET_CLASS_ID);
    if (words.empty() && player.tables().find(&S_NEIGHBOUR::USER_ID, player.id())) words = neighbourTitle(player);
    Text text;
    for (auto& word : words) text += word->CLASS_NAME;
    return text;
}
