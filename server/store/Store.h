#pragma once
#include <initializer_list>
#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

#include "net/EncryptDecrypt256.h"
#include "engine/base/Text.h"

struct sqlite3;

/// The store can't be opened, read or written. What it held before is still there.
struct StoreError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// One text can't be read; all others still can.
struct DamagedText : StoreError {
    using StoreError::StoreError;
};

/// The file of all that outlasts the server: texts by owner and name, and the answers that were given. All are enciphered, since
/// they hold what proves who somebody is. One server at a time can have it open.
class Store {
public:
    /// Without a file it lasts as long as this object.
    explicit Store(const Text& file);

    /// Empty if there is none.
    std::string read(std::string_view owner, std::string_view name);
    std::vector<Text> owners(std::string_view start, std::string_view name);
    /// For all owners whose names start so, and whose texts can be made anew: those that are damaged no longer count as theirs, but
    /// are kept.
    void setDamagedAside(std::string_view start);

    /// What is written counts only after `commit`, and is on the disk by then.
    void write(std::string_view owner, std::string_view name, std::string_view text);
    void commit();
    void rollBack();

    /// Nothing for a transaction that is new; an empty text for one so old that only its having happened is known.
    std::optional<std::string> answer(int player, std::string_view transaction);
    void keepAnswer(int player, std::string_view transaction, std::string_view reply);
    void forgetAnswer(int player, std::string_view transaction);

private:
    using Values = std::initializer_list<std::string_view>;
    /// Gives the first column of all rows.
    std::vector<std::string> run(const char* statement, Values values = {});
    void change(const char* statement, Values values);
    std::optional<std::string> reveal(const std::string& stored) const;  // none if it is damaged
    std::string decipher(const std::string& stored, std::string_view what) const;
    [[noreturn]] void fail();

    Text file_;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> base_;
    EncryptDecrypt256 cipher_;
};
