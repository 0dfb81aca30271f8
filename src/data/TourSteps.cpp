#include "core/ZT_Def.h"
#include "engine/app/Tour.h"
#include "engine/base/Encoding.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "net/EncryptDecrypt256.h"

namespace {
constexpr char textMark[] = "\xEF\xBB\xBF";

/// `stored U_STATUS former` writes a table's file as the first versions of the game did, `stored U_STATUS damaged` spoils it.
Tour::Outcome changeStored(Tour::Words words) {
    if (words.size() != 2) co_return "it needs a table and what becomes of it";
    const Text path = ZT_Def::LOCAL_SAVECACHE_DIR + toBase64(words[0].text);
    const auto bytes = Files::read(path);
    if (!bytes) co_return "there is no such table";
    if (words[1] == "damaged") co_return Files::write(path, bytes->substr(0, bytes->size() / 2)) ? "" : "it can't be written";
    if (words[1] != "former") co_return "a table can't become this";

    auto table = EncryptDecrypt256().DecryptRJ256(std::string_view(*bytes).substr(sizeof textMark - 1));
    if (!table) co_return "it can't be read";
    table->resize(table->find_last_not_of('\0') + 1);
    const size_t header = table->find('\n');
    const std::string former = replaceAll(table->substr(0, header), "_", "") + table->substr(header);
    co_return Files::write(path, textMark + EncryptDecrypt256().EncryptRJ256(former)) ? "" : "it can't be written";
}

const bool added = (Tour::addStep("stored", changeStored), true);
}  // namespace
