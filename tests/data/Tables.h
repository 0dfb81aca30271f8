#pragma once
#include "../engine/base/DataFolder.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "engine/app/Settings.h"

/// Gives each test an empty registry and no stored tables.
class Tables : public DataFolder {
protected:
    void SetUp() override {
        DataFolder::SetUp();
        Settings::set("cipher-key", "0123456789abcdefghijklmnopqrstuv");
        Settings::set("cipher-vector", "ZYXWVUTSRQPONMLKJIHGFEDCBA987654");
        Settings::set("share-account", "");  // one of the built-in texts
        data.init();
    }

    /// Reads a reply's part; its values hold until the next call.
    JsonValue json(std::string_view text) {
        document_ = Json::parse(text);
        EXPECT_TRUE(document_) << text;
        return document_.root();
    }

    ZT_GameData& data = ZT_GameData::getInstance();

private:
    Json document_;
};
