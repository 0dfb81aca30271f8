/*
 * Checks which source answers for common texts and settings, and how arguments enter a text.
 * Lookups run before and after a table is stored, and again after setTextDic().
 */
#include "core/ZT_CommonText.h"

#include "../data/Tables.h"
#include "data/records/System.h"

namespace {
class CommonText : public Tables {};
}  // namespace

TEST_F(CommonText, HasBuiltInTextsStoredOnesAndThoseThatCome) {
    EXPECT_EQ(ZT_CommonText::Get("Btn_Reconnect"), "再接続");
    EXPECT_TRUE(ZT_CommonText::Get("Home").isNone());
    EXPECT_EQ(ZT_CommonSetting::Get("STM_HEAL_MINUTE"), "1");
    EXPECT_FALSE(ZT_CommonSetting::Get("HOME").isNone());

    data.setParams<M_TEXT>(json(R"({"1":{"TEXT_ID":"Home","MESSAGE":"家"},"2":{"TEXT_ID":"OK","MESSAGE":"a"},"3":{"TEXT_ID":"OK","MESSAGE":"b"}})"));
    ZT_LocalData::saveData(data.listM_Text);
    EXPECT_EQ(ZT_CommonText::Get("Home"), "家");
    // Storing the table leaves "OK" unchanged. After setTextDic() the last of the two rows wins,
    // "b".
    EXPECT_EQ(ZT_CommonText::Get("OK"), "OK");
    ZT_CommonText::setTextDic(data.listM_Text);
    EXPECT_EQ(ZT_CommonText::Get("OK"), "b");
}

TEST_F(CommonText, TakesArgumentsOneAfterTheOther) {
    EXPECT_EQ(ZT_CommonText::Get("Message_DownloadProgress", 3, "10", 30), "DL中！ 3/10 30%");
    EXPECT_EQ(ZT_CommonText::Get("Message_Progress"), "進捗 {0}％ (現状)");
    // {0} becomes "{1}", which the next argument turns into "y". A placeholder without an argument
    // stays.
    const Text args[] = {"{1}", "y"};
    EXPECT_EQ(ZT_CommonText::replaceArgs("{0}{2:0}", args), "y{2:0}");
}
