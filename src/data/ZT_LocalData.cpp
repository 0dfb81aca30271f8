/*
 * Stores records as enciphered text tables, one file for each record class, and reads them back.
 * saveRows turns rows into a table, enciphers it and writes it only if the bytes differ from the
 * file. loadRows deciphers, lets Header match the names in the first line to the columns of the
 * class, lets Filter choose rows, and hands each filled record to a callback. A damaged file also
 * loses its entry in the version table. The functions at the end delete stored data in an order
 * that allows for an interruption.
 */
#include "data/ZT_LocalData.h"

#include <algorithm>
#include <charconv>

#include "core/ZT_Def.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Player.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Encoding.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "net/EncryptDecrypt256.h"

// A file holds UTF-8 with a byte-order mark: the enciphered table. Its first line names the columns, each further line is a row,
// the fields are parted by tabs.

namespace {
// Stands in front of the enciphered bytes, not inside them, so it has to come off before
// deciphering.
constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

// Comparing addresses works because recordClass yields one object for each class. Only U_STATUS
// lies in the save point directory; clearing the cache directory leaves it alone.
Text pathOf(const RecordClass& type) {
    bool status = &type == &recordClass<U_STATUS>();
    return (status ? ZT_Def::LOCAL_SAVEPOINT_DIR : ZT_Def::LOCAL_SAVECACHE_DIR) + toBase64(type.name);
}

void appendField(std::string& line, int32_t value) {
    // The longest value, -2147483648, takes 11 characters. to_chars writes no final zero, so the
    // returned pointer marks the end.
    char digits[12];
    line.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
}
void appendField(std::string& line, float value) { line += toText(value); }
void appendField(std::string& line, const Text& value) {
    // A raw tab or line end would cut the field or row in two. Both strings run in parallel: a tab
    // is found at place 2 and becomes a backslash and the t at place 2.
    constexpr std::string_view parting = "\r\n\t", letters = "rnt";
    size_t from = 0;
    for (size_t at; (at = value.find_first_of(parting, from)) != value.npos; from = at + 1) {
        line.append(value, from, at - from);
        line += '\\';
        line += letters[parting.find(value[at])];
    }
    line.append(value, from);
}

template <class Number>
bool readField(std::string_view field, Number& value) {
    // The whole field has to be used up: 12 fits, while 12a, an empty field and a number too large
    // for the type do not.
    auto [end, fault] = std::from_chars(field.data(), field.data() + field.size(), value);
    return fault == std::errc() && end == field.data() + field.size();
}
bool readField(std::string_view field, Text& value) {
    value = Text(field);
    for (size_t at = 0; (at = value.find('\\', at)) != value.npos; ++at) {
        // Behind a backslash at the very end c_str() gives the final zero, which is none of the
        // three letters, so the backslash stays.
        char letter = value.c_str()[at + 1];
        if (letter == 'r' || letter == 'n' || letter == 't')
            value.replace(at, 2, 1, letter == 'r' ? '\r' : letter == 'n' ? '\n' : '\t');
    }
    return true;
}

// --- tables ---

/// The text of a table file; nothing if it is no enciphered text.
std::optional<std::string> readTable(const RecordClass& type) {
    auto bytes = Files::read(pathOf(type));
    if (!bytes) return {};
    std::string_view text = *bytes;
    if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
    auto table = EncryptDecrypt256().DecryptRJ256(text);
    // Zero bytes left over at the end would cling to the last field and spoil a number there. If
    // there is nothing but zeros, npos + 1 wraps round to 0 and the table becomes empty.
    if (table) table->resize(table->find_last_not_of('\0') + 1);
    return table;
}

/// Cuts a line off the text; false if there is none left.
bool nextLine(std::string_view& text, std::string_view& line) {
    // The end is a null pointer, not an empty text: after a final line break there is still one
    // empty line, which is a valid row for a class with a single text column.
    if (!text.data()) return false;
    size_t end = text.find('\n');
    line = text.substr(0, end);
    text = end == text.npos ? std::string_view() : text.substr(end + 1);
    return true;
}

// Two tabs give three fields, and an empty line gives one empty field. The fields are views into
// the table and last only as long as it does.
void split(std::string_view line, std::vector<std::string_view>& fields) {
    fields.clear();
    for (size_t end; (end = line.find('\t')) != line.npos; line.remove_prefix(end + 1)) fields.push_back(line.substr(0, end));
    fields.push_back(line);
}

/// What the first line of a file says about the fields of its rows.
class Header {
public:
    // Matching by name lets a file have its columns in another order, or more or fewer of them.
    // With old set, GUILD_ID is looked for as GUILDID.
    Header(const RecordClass& type, const std::vector<std::string_view>& names, bool old) : columns_(names.size()) {
        for (auto& column : type.columns) {
            Text name = old ? replaceAll(column.name, "_", "") : Text(column.name);
            auto found = std::find(names.begin(), names.end(), name);
            if (found != names.end()) columns_[found - names.begin()] = &column;
        }
    }

    size_t size() const { return columns_.size(); }
    // The null check matters: columns_ holds null for unknown names, and a search for null would
    // hit one of those. What is not found gives size().
    size_t find(const Column* column) const {
        return column ? std::find(columns_.begin(), columns_.end(), column) - columns_.begin() : size();
    }

    // Needs at least as many fields as the header has, which loadRows checks first. It stops at
    // the first unreadable field and leaves the record half filled.
    bool fill(DB_TableBase& record, const std::vector<std::string_view>& fields) const {
        bool fits = true;
        for (size_t i = 0; i < columns_.size() && fits; ++i)
            if (columns_[i]) columns_[i]->visit(record, [&](auto& value) { fits = readField(fields[i], value); });
        return fits;
    }

    /// A line of names, not chance bytes.
    static bool isOne(std::string_view line) {
        // Emptiness is tested separately because all_of is true for an empty line.
        return !line.empty() && std::all_of(line.begin(), line.end(), [](char c) {
            return (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c == '\t';
        });
    }

private:
    std::vector<const Column*> columns_;  // of each field; none for a name that the class does not have
};

/// Which rows are asked for.
class Filter {
public:
    Filter(const RecordClass& type, const Header& header, const ZT_LocalData::detail::Selection& selection)
        : all_(selection.mode == ZT_LocalData::AND) {
        for (auto& [name, value] : selection.conditions) {
            const Column* column = type.column(name);
            if (!column || column->kind != Column::Kind(value.index()))
                logError(format("{0} has no such column to compare with: {1}", type.name, name));
            // A condition with an unknown column is kept after logging. If it were dropped, AND
            // would take rows that nobody asked for. The pointer leads into the selection, which
            // has to outlive the filter.
            tests_.push_back({header.find(column), &value});
        }
    }

    bool takes(const std::vector<std::string_view>& fields) const {
        auto holds = [&fields](const Test& test) {
            return test.field < fields.size() && std::visit(
                                                     [&]<class V>(const V& wanted) {
                                                         // A wanted text that is none equals nothing, not
                                                         // even an empty field.
                                                         if constexpr (std::is_same_v<V, Text>)
                                                             if (wanted.isNone()) return false;
                                                         V value{};
                                                         return readField(fields[test.field], value) && value == wanted;
                                                     },
                                                     *test.value);
        };
        // Without conditions AND takes every row and OR takes none; countRows relies on the
        // former.
        return all_ ? std::all_of(tests_.begin(), tests_.end(), holds) : std::any_of(tests_.begin(), tests_.end(), holds);
    }

private:
    struct Test {
        size_t field;  // beyond the last if the file lacks it
        const ColumnValue* value;
    };
    std::vector<Test> tests_;
    bool all_;
};
}  // namespace

namespace ZT_LocalData {
namespace detail {
/// So that the server sends the table again.
void forgetVersion(const RecordClass& type) {
    // Without this a damaged version table would recurse endlessly, since loading it below would
    // report the damage here again.
    if (&type == &recordClass<M_MASTER_MANAGEMENT>()) return;
    auto versions = loadData<M_MASTER_MANAGEMENT>();
    if (versions && std::erase_if(*versions, [&type](auto& row) { return row->TABLE_ID == type.name; })) saveData(versions);
}

bool loadRows(const RecordClass& type, const Selection& selection,
              const std::function<void(const Text& key, const Ref<DB_TableBase>& record)>& add) {
    // A missing file gives false quietly, while a damaged one is logged and its version forgotten.
    if (!exists(type)) return false;
    auto damaged = [&type](int line, std::string_view what) {
        logContent(format("{0} ({1})", pathOf(type), type.name), line, "ローカルデータ読込エラー : " + std::string(what));
        forgetVersion(type);
        return false;
    };

    auto table = readTable(type);
    if (!table) return damaged(0, "no enciphered table");
    std::string_view rest = *table, line;
    if (!nextLine(rest, line) || !Header::isOne(line)) return damaged(1, "no names of columns");

    std::vector<std::string_view> fields;
    split(line, fields);
    Header header(type, fields, selection.old);
    Filter filter(type, header, selection);
    size_t key = header.find(type.column(selection.key));
    Text keyText;
    for (int number = 2; nextLine(rest, line); ++number) {
        split(line, fields);
        if (fields.size() < header.size()) return damaged(number, "a row that is too short");
        // Rows are filtered before they are filled, so a bad number in a row that is not wanted
        // does not count as damage.
        if (!filter.takes(fields)) continue;
        auto record = type.create();
        if (!header.fill(*record, fields)) return damaged(number, "a field that is no number");
        if (key < fields.size()) readField(fields[key], keyText);
        // Earlier rows have already been handed over when a later one proves damaged, so a caller
        // has to drop them if the result is false.
        add(keyText, record);
    }
    return true;
}

bool saveRows(const RecordClass& type, const std::vector<const DB_TableBase*>& rows) {
    std::string table;
    for (auto& column : type.columns) {
        if (!table.empty()) table += '\t';
        table += column.name;
    }
    for (const DB_TableBase* row : rows) {
        if (!row) continue;
        // The break stands before each row, not after it: columns A and B with a row 1, 2 end in
        // the 2. A table without rows is just its names and still loads.
        char parting = '\n';
        for (auto& column : type.columns) {
            table += std::exchange(parting, '\t');
            column.visit(*row, [&table](const auto& value) { appendField(table, value); });
        }
    }
    // The comparison below saves a write only as long as equal tables are enciphered to equal
    // bytes.
    const std::string bytes = std::string(byteOrderMark) + EncryptDecrypt256().EncryptRJ256(table);
    // A quest saves 18 tables within a frame, few of which have changed, and each write waits for the disk.
    if (Files::read(pathOf(type)) == bytes) return true;
    // The journal is written twice for each request.
    const bool isJournal = &type == &recordClass<APITRANSACTION>();
    return Files::write(pathOf(type), bytes, isJournal ? Files::Outlives::crash : Files::Outlives::powerCut);
}

bool exists(const RecordClass& type) { return Files::exists(pathOf(type)); }
void remove(const RecordClass& type) { Files::remove(pathOf(type)); }
}  // namespace detail

// Gives 0 for a table with names alone and -1 for a missing or damaged file. Every record is
// really filled, so one bad number leads to -1.
int countRows(const RecordClass& type) {
    int count = 0;
    bool stored = detail::loadRows(type, {{}, AND}, [&count](const Text&, const Ref<DB_TableBase>&) { ++count; });
    return stored ? count : -1;
}

void removeDataAll(bool bForce) {
    auto& data = ZT_GameData::getInstance();
    const RecordClass *status = &recordClass<U_STATUS>(), *transfer = &recordClass<U_TRANSFER>();
    // Transfer and status are left out here because their turn depends on the steps below.
    for (auto* slots : {&data.GetTypeData(), &data.GetTypeDataList(), &data.GetTypeDataDic()})
        for (auto& slot : *slots)
            if (slot.type != transfer && slot.type != status) detail::remove(*slot.type);
    removeData<U_GUILD>();
    removeData<U_GUILD_MEMBER>();
    removeData<L_GUILD_CHAT>();
    // While it is there, each start removes what another player has left. So this goes on if the game is killed here.
    detail::remove(*transfer);
    if (!bForce) return;
    // Settings that name an account which isn't there would shut the player out for good.
    ZT_PlayerPrefs::remove(ZT_PlayerPrefs::USER_ID);
    // If the settings can't be saved, the status stays as well.
    if (ZT_PlayerPrefs::save()) detail::remove(*status);
}

void removeAssetDataAll_v1() {
    // A copy of the reference, so that loading the list from its file leaves the one in
    // ZT_GameData as it is.
    auto bundles = ZT_GameData::getInstance().dicM_AssetBundleList2;
    if (!bundles || bundles->empty()) bundles = loadData<M_ASSET_BUNDLE_LIST_2>("ASSET_BUNDLE_NAME");
    for (auto& [key, bundle] : bundles) {
        const Text& name = bundle->ASSET_BUNDLE_NAME;
        // A skipped bundle keeps both its setting and its files.
        if (name.empty() || ZT_PlayerPrefs::isTaken(name)) continue;
        ZT_PlayerPrefs::remove(name);
        const std::string file = name + ".pack";
        Files::remove(ZT_Def::LOCAL_ASSETBUNDLE_DIR + file);
        // The ending is encoded too: abc.pack is also removed as YWJjLnBhY2s=.
        Files::remove(ZT_Def::LOCAL_ASSETBUNDLE_DIR + toBase64(file));  // as the first version named it
    }
}
}  // namespace ZT_LocalData
