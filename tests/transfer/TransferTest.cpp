/*
 * Checks how an account moves to another device: publishing a password, confirming a code with it,
 * and taking the account over. The steps judge the input before a request goes out, and the
 * replies are handed to onReply() directly. Confirming has to come before keepConfirmed(), which
 * relies on the last confirmed reply. Taking over replaces the stored player completely or leaves
 * him as he was.
 */
#include "../data/Tables.h"
#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Player.h"
#include "net/ZT_ApiMng.h"
#include "transfer/TransferRequests.h"
#include "transfer/TransferSteps.h"

namespace {
class Transfers : public Tables {
protected:
    void TearDown() override {
        ZT_ApiMng::cancelConnect_all();
        Tables::TearDown();
    }
    // Compares what the step returned with whether a request is really under way. Cancelling it
    // lets the next case start without one.
    bool isSent(bool accepted) {
        EXPECT_EQ(ZT_ApiMng::isConnect(), accepted);
        ZT_ApiMng::cancelConnect_all();
        return accepted;
    }
    void start(std::string_view reply) {
        make<StartUserTransferAPI>("1001", "abc123", "1.0.0", ZT_ApiBase::OnSuccess())->onReply(json(reply));
    }
    int storedPlayer() { return ZT_User::loadUserStatus()->USER_ID; }
};
}  // namespace

TEST_F(Transfers, OnlyFittingPasswordsAreSent) {
    // Between 6 and 12 plain letters or digits are accepted. The four wide letters take 12 bytes
    // in UTF-8, so counting bytes alone would let them through.
    for (auto [password, accepted] : {std::pair{"abcde", false},
                                      {"abcdeF", true},
                                      {"123456789012", true},
                                      {"1234567890123", false},
                                      {"abc def", false},
                                      {"ａｂｃｄ", false},
                                      {"abc-def", false},
                                      {"", false}})
        EXPECT_EQ(isSent(TransferSteps::publish(password, {})), accepted) << password;
}

TEST_F(Transfers, OnlyNineDigitsWithAPasswordAreSent) {
    struct Case {
        const char *code, *password;
        bool accepted;
    };
    // The code needs exactly nine plain digits, and leading zeros count. Three wide digits or
    // three wide blanks also make nine bytes and must still be refused. The password is judged
    // less strictly than when it is published: "a b" goes out, and only blanks do not, be they
    // plain or wide.
    for (auto [code, password, accepted] : {Case{"000000100", "abc123", true},
                                            {"100000100", "a b", true},
                                            {"10000010", "abc123", false},
                                            {"10000010 ", "abc123", false},
                                            {"+10000100", "abc123", false},
                                            {"1000001000", "abc123", false},
                                            {"１００", "abc123", false},
                                            {"　　　", "abc123", false},
                                            {"100000100", " 　", false}})
        EXPECT_EQ(isSent(TransferSteps::confirm(code, password, {})), accepted) << code << " " << password;
}

TEST_F(Transfers, AnUnknownCodeOpensNothing) {
    auto confirm = make<ConfirmUserTransferAPI>("1001", "abc123", ZT_ApiBase::OnSuccess());
    // Nothing was confirmed yet, so there is nothing to keep.
    EXPECT_FALSE(TransferSteps::keepConfirmed("100000100", "abc123"));
    // A user id of 0 means that no account was found, although the reply itself is complete.
    confirm->onReply(json(R"({"U_TRANSFER":{"USER_ID":0},"LV":0,"USER_NAME":null})"));
    EXPECT_FALSE(TransferSteps::keepConfirmed("100000100", "abc123"));
    confirm->onReply(json(R"({"U_TRANSFER":{"USER_ID":1001},"LV":"7","USER_NAME":"Noza"})"));
    EXPECT_TRUE(TransferSteps::keepConfirmed("100000100", "abc123"));
    // What is kept is the account's number 1001 and not the nine digits typed.
    EXPECT_EQ(ZT_GameMaster::getInstance().sTransferCode, "1001");
    EXPECT_EQ(ZT_GameMaster::getInstance().nUserTransferLv, 7);
}

TEST_F(Transfers, AnAccountComesWholeOrNotAtAll) {
    ZT_User::SetU_Status(json(R"({"U_STATUS":{"USER_ID":5,"UUID":"own"}})"));
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::USER_ID, 5);
    // The new status is left out, null, or without a user id. Each time the transfer's own part is
    // good, and it must not be stored on its own.
    for (const char* status : {"", R"(,"U_STATUS":null)", R"(,"U_STATUS":{"USER_ID":0,"UUID":"new"})"}) {
        EXPECT_THROW(start(Text(R"({"U_TRANSFER":{"USER_ID":1001,"OLD_UUID":"old"})") + status + "}"), ConversionError) << status;
        EXPECT_EQ(storedPlayer(), 5);
        EXPECT_FALSE(ZT_LocalData::isLocalData<U_TRANSFER>());  // or the next start would forget this player's tables
    }

    const char* whole = R"({"U_TRANSFER":{"USER_ID":1001,"OLD_UUID":"old"},"U_STATUS":{"USER_ID":1001,"UUID":"new"}})";
    const Text folder = Files::folder();
    // Now the reply is good but storing fails. The player in the tables and the one in the
    // preferences must both stay 5, or they would contradict each other.
    Files::setFolder("");  // there is no room left
    EXPECT_THROW(start(whole), ConversionError);
    Files::setFolder(folder);
    EXPECT_EQ(storedPlayer(), 5);
    EXPECT_EQ(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::USER_ID), 5);

    // The very reply that failed above goes through once there is room.
    start(whole);
    EXPECT_EQ(storedPlayer(), 1001);
    EXPECT_EQ(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::USER_ID), 1001);
    EXPECT_EQ(ZT_LocalData::loadData<U_TRANSFER>()->front()->OLD_UUID, "old");
}
