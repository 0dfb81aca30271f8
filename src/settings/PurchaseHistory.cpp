/*
 * Writes the numbers of paid and free stones, with their texts, into the page once when it starts.
 */
#include "settings/PurchaseHistory.h"

#include "core/ZT_CommonText.h"
#include "data/ZT_User.h"
#include "engine/ui/Label.h"

REGISTER(PurchaseHistory)

void PurchaseHistory::onPageStart() {
    Ref<U_STATUS> status = ZT_User::Status();
    // Each name stands for a child of the box that has its label in a child "Text", so the names
    // must match the page's objects.
    auto write = [box = child("PurchaseHistoryBox")](const char* name, const Text& text) {
        box->child(Text(name) + "/Text")->get<Label>()->setText(text);
    };
    write("PurchaseHistoryMessage", ZT_CommonText::Get("PurchaseHistory_MessageTitle"));
    write("PurchasedStoneQuantity", ZT_CommonText::Get("PurchaseHistory_LabelPurchasedStoneQuantity", status->PURCHASE_STONE));
    write("FreeStoneQuantity", ZT_CommonText::Get("PurchaseHistory_LabelFreeStoneQuantity", status->FREE_STONE));
    write("Description", ZT_CommonText::Get("PurchaseHistory_MessageDescription"));
}
