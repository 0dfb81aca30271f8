#pragma once
#include "engine/object/Component.h"

/// The picture and count of a reward of any item type: a card with the sign of its attribute, or the icon of anything else. The
/// picture keeps its proportions within the object and appears as soon as its bundle has come; a child "Num", if there is one,
/// tells a count above 1. The object may be given another reward at any time.
///
///     RewardIcon::show(row->child("ItemImg"), *present);
class RewardIcon : public Component {
    COMPONENT(RewardIcon)
public:
    struct Look {
        int type = 0;
        Text assetPath = "", assetName = "";  // of a card the name is its id, and without one it is still a secret
        int count = 1;
        int attribute = 0;  // of a card; 0: as the game's table has it

        /// From a row of any table that names a reward, however its columns are called.
        template <class Row>
        static Look of(const Row& row);
    };

    float attributeSize = 26;  // 0: no sign
    FIELD(attributeSize);

    /// The object gets the component if it lacks it.
    static void show(const Ref<Object>& picture, const Look& look);
    template <class Row>
    static void show(const Ref<Object>& picture, const Row& row) { show(picture, Look::of(row)); }

private:
    void showPicture(const Look& look);
    void showAttribute(const Look& look);
    void showCount(int count);
};

template <class Row>
RewardIcon::Look RewardIcon::Look::of(const Row& row) {
    Look look;
    if constexpr (requires { row.ITEM_TYPE_ID; })
        look.type = row.ITEM_TYPE_ID;
    else if constexpr (requires { row.ITEM_TYPE; })
        look.type = row.ITEM_TYPE;

    if constexpr (requires { row.ITEM_ASSET_NAME; })
        look.assetPath = row.ITEM_ASSET_PATH, look.assetName = row.ITEM_ASSET_NAME;
    else
        look.assetPath = row.ASSET_PATH, look.assetName = row.ASSET_NAME;

    if constexpr (requires { row.ITEM_COUNT; })
        look.count = row.ITEM_COUNT;
    else if constexpr (requires { row.ITEM_NUM; })
        look.count = row.ITEM_NUM;
    else if constexpr (requires { row.VALUE; })
        look.count = row.VALUE;

    if constexpr (requires { row.CARD_ATTRIBUTE_TYPE; })
        look.attribute = row.CARD_ATTRIBUTE_TYPE;
    else if constexpr (requires { row.ATTRIBUTE_TYPE; })
        look.attribute = row.ATTRIBUTE_TYPE;
    return look;
}
