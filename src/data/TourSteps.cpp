/*
 * Registers three tour steps when the program starts. One rewrites a stored table's file, one asks
 * the server for the player's tables and lists where they differ from the device's, and one tells
 * whether music plays. Each is a coroutine that ends with a text, empty when all is well and
 * otherwise saying what is wrong. The comparison hands its findings back through a reference into
 * the waiting coroutine.
 */
#include <map>

#include "core/AudioMng.h"
#include "core/ZT_Def.h"
#include "data/Filler.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Player.h"
#include "engine/app/Tour.h"
#include "engine/base/Encoding.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "net/EncryptDecrypt256.h"
#include "net/ZT_ApiMng.h"

namespace {
// The UTF-8 byte order mark, three bytes in front of the encrypted text. The array also has a
// closing zero, hence sizeof textMark - 1 below.
constexpr char textMark[] = "\xEF\xBB\xBF";

/// `stored U_STATUS former` writes a table's file as the first versions of the game did, `stored U_STATUS damaged` spoils it.
Tour::Outcome changeStored(Tour::Words words) {
    if (words.size() != 2) co_return "it needs a table and what becomes of it";
    const Text path = ZT_Def::LOCAL_SAVECACHE_DIR + toBase64(words[0].text);
    const auto bytes = Files::read(path);
    if (!bytes) co_return "there is no such table";
    // The first half stays, such as 50 of 101 bytes, so the encrypted text breaks off in the
    // middle.
    if (words[1] == "damaged") co_return Files::write(path, bytes->substr(0, bytes->size() / 2)) ? "" : "it can't be written";
    if (words[1] != "former") co_return "a table can't become this";

    auto table = EncryptDecrypt256().DecryptRJ256(std::string_view(*bytes).substr(sizeof textMark - 1));
    if (!table) co_return "it can't be read";
    // Cuts the zero bytes that the decrypted text may end in, so they don't become part of the
    // text that is encrypted again.
    table->resize(table->find_last_not_of('\0') + 1);
    const size_t header = table->find('\n');
    // Only the first line loses its underscores: a column CARD_ID would be called CARDID there,
    // while the rows below keep theirs.
    const std::string former = replaceAll(table->substr(0, header), "_", "") + table->substr(header);
    co_return Files::write(path, textMark + EncryptDecrypt256().EncryptRJ256(former)) ? "" : "it can't be written";
}

/// Asks for the player's tables, takes none of them over, and tells the first difference from the stored ones.
class TableComparison : public ZT_ApiBase {
public:
    // The text must outlive the request, since onReply appends to it through the reference.
    TableComparison(Text* difference, OnSuccess onSuccess)
        : ZT_ApiBase("/setting", "GetUserTableAPI", std::move(onSuccess), "TRANSACTION"), difference_(*difference) {}

private:
    void onReply(const JsonValue& reply) override {
        const auto status = ZT_Master::convartClass_fromDic<U_STATUS>(reply["U_STATUS"]);
        // Stamina grows with time, and a deed shows in the missions' badge only with the next reply that has a status.
        compare(*ZT_User::Status(), *status, {"STM", "STM_HEAL_DATE", "MISSION_REWARD_COUNT"});
        compare<L_CARD>(reply, {"ID"});
        compare<L_USER_AVATAR>(reply, {"ID"});
        compare<L_USER_AVATAR_ITEM>(reply, {"ID"});
        compare<L_USER_AVATAR_MATERIAL>(reply, {"MATERIAL_ID"});
        compare<U_DECK>(reply, {"DECK_ID", "DECK_ORDER"});
        compare<U_DECK_STATUS>(reply, {"DECK_ID"});
        compare<U_PVP_DECK>(reply, {"DECK_ID", "DECK_ORDER"});
        compare<U_GUILD_RAID_DECK>(reply, {"DECK_ID", "DECK_ORDER"});
    }

    template <class T>
    void compare(const JsonValue& reply, std::initializer_list<const char*> keyColumns) {
        const Text name(recordClass<T>().name);
        // Rows meet by key and not by position; index 0 is the device and 1 the server. A row with
        // DECK_ID 2 and DECK_ORDER 1 gets the key " 2 1", whose leading space sets it off from the
        // table's name in the message.
        std::map<Text, std::array<std::vector<Ref<T>>, 2>> rows;
        const Ref<ListOf<T>> sides[] = {ZT_LocalData::loadData<T>(), ZT_Master::convartClass_fromDics<T>(reply[name])};
        for (int side : {0, 1})
            for (auto& row : sides[side]) {
                Text key;
                for (const char* column : keyColumns) key += " " + textOf(*row, *recordClass<T>().column(column));
                rows[key][side].push_back(row);
            }
        for (auto& [key, found] : rows) {
            // Only a single row on each side can be compared column by column. Otherwise the
            // counts are told, even equal ones such as 2 and 2, because a repeated key doesn't say
            // which rows belong together.
            if (found[0].size() == 1 && found[1].size() == 1) compare(*found[0][0], *found[1][0], {});
            else difference_ += format("\n{0}{1}: {2} here, {3} on the server", name, key, int(found[0].size()), int(found[1].size()));
        }
    }

    void compare(const DB_TableBase& here, const DB_TableBase& there, std::initializer_list<std::string_view> apart) {
        for (const Column& column : here.type().columns)
            if (textOf(here, column) != textOf(there, column) && std::ranges::find(apart, column.name) == apart.end())
                difference_ += format("\n{0}.{1}: {2} here, {3} on the server", Text(here.type().name), Text(column.name), textOf(here, column),
                                      textOf(there, column));
    }

    static Text textOf(const DB_TableBase& row, const Column& column) {
        Text text;
        column.visit(row, [&text](const auto& value) { text = format("{0}", value); });
        return text;
    }

    Text& difference_;
};

Tour::Outcome agrees(Tour::Words) {
    // A running request could still change the stored tables, so the question waits until none is
    // left. The locals live in the coroutine until the answer is in.
    co_await until([] { return !ZT_ApiMng::isConnect(); });
    Text difference;
    Tracked asker;
    co_await ZT_ApiMng::answer<TableComparison>(&asker, &difference);
    co_return difference;
}

/// No picture shows it.
Tour::Outcome music(Tour::Words) { co_return AudioMng::isPlayBgm() ? "" : "it is silent"; }

// The constant exists for its initializer, which makes the three calls; the final true merely
// gives it a value.
const bool added = (Tour::addStep("stored", changeStored), Tour::addStep("agrees", agrees), Tour::addStep("music", music), true);
}  // namespace
