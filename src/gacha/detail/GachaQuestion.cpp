/*
 * Words the window for a draw and decides whether the player can pay for it. The detail screen
 * first calls isItEnoughForGacha to choose between the "enough" and the "short" type, then about,
 * which has a GachaWording build the body, the answers and the number of draws. The two parts must
 * agree on what counts as payment: coins, purchased coins alone, yell points or event points. The
 * answers' names are a contract with GachaDetail::onAnswer, which acts on them.
 */
#include "gacha/detail/GachaQuestion.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "engine/base/Format.h"

namespace {
using ZT_CommonText::Get;

/// Words the windows of one offer.
class GachaWording {
public:
    explicit GachaWording(const GachaQuestion::Offer& offer)
        : gacha(offer.gacha), isPaidPress(offer.isPaidPress), free(offer.status.FREE_STONE), paid(offer.status.PURCHASE_STONE),
          yell(offer.status.YELL_POINT), balance(free + paid) {
        // Without an event point id the balance stays the sum of both kinds of coins. With one it
        // becomes the total of those points, or 0 with an empty name if the player has no record
        // of them.
        if (gacha.USE_EVENT_POINT_ID == 0) return;
        balance = offer.eventPoint ? offer.eventPoint->TOTAL : 0;
        if (offer.eventPoint) pointName = offer.eventPoint->EVENT_POINT_NAME;
    }

    // Each case pairs a body with its answers. The full card box is the one listed type that
    // leaves the switch, to the text below it.
    GachaQuestion of(ZT_Def::GachaDialogType type) const {
        using enum ZT_Def::GachaDialogType;
        const Text &single = gacha.SINGLE_DESCRIPTION, &many = gacha.N_TIMES_DESCRIPTION;
        const Text noYell = Get("Gacha_YouDontHaveEnoughYellPoint"), noPoints = Get("Gacha_YouDontHaveEnoughEvent", pointName);
        const int price = gacha.SINGLE_PAY_VALUE, manyPrice = gacha.N_TIMES_PAY_VALUE;
        switch (type) {
            case NormalGachaEnough: return yellChoice();
            case YellGachaEnough: return once(yellBody(single, price), "NormalGachaSingle");
            // The price shown is for the draws the points allow: at 200 each, 1500 points give 7
            // draws and a price of 1400.
            case TenTimeYellGachaEnough: return inARow(yellBody(single, price * runOf(yell)), "NormalGachaTimesARow", runOf(yell));
            case RareGachaEnough: return stoneSingle();
            case TenTimeRareGachaEnough: return stoneMany();
            case EventGachaEnough: return once(eventBody(single, price), "EventGachaSingle");
            case TenTimeEventGachaEnough: return inARow(eventBody(many, manyPrice), "EventGachaTimesARow", runOf(balance));
            case VoltageGachaEnough: return once(voltageBody(single, master.nNowVoltagePoint), "VoltageGachaSingle");
            case TenTimeVoltageGachaEnough: return inARow(voltageBody(many, master.nNowVoltagePoint), "VoltageGachaTimesARow", {});
            case NormalGachaPointShort:
            case YellGachaPointShort: return notice(yellBody(noYell, price));
            case TenTimeYellGachaPointShort: return notice(yellBody(noYell, manyPrice));
            case RareGachaCoinShort: return stoneSingleShort();
            case TenTimeRareGachaCoinShort: return stoneShort(manyPrice);
            case EventGachaCoinShort: return notice(eventBody(noPoints, price));
            case TenTimeEventGachaCoinShort: return notice(eventBody(noPoints, manyPrice));
            case VoltageGachaCoinShort:
            // Here the price is the full gauge, the same mark that dialogFor compares with.
            case TenTimeVoltageGachaCoinShort: return notice(voltageBody(noPoints, master.nMaxVoltagePoint));
            case ShowProbability: return notice(Get("Gacha_Probability") + "\n");
            case YourCardsLimitIsOver: break;
        }
        return {Get("Card") + Get("MessageOver") + "\n" + Get("YouMayExpandBoxOrDecreaseCard"),
                {{"ExpandCardBox", Get("BoxExpand")}, {"CardSell", Get("CardSell")}, {"CardStrengthen", Get("CardStrengthen")}}};
    }

private:
    // --- buttons ---
    static GachaQuestion notice(const Text& body) { return {body, {{"Cancel", Get("OK")}}}; }
    // Cancel comes first and the draw second; yellChoice relies on this order. An empty times
    // tells the screen to keep the count it has.
    static GachaQuestion question(const Text& body, const char* name, const Text& label, std::optional<int> times = {}) {
        return {body, {{"Cancel", Get("Gacha_Cancel")}, {name, label}}, times};
    }
    static GachaQuestion once(const Text& body, const char* name) { return question(body, name, Get("Gacha_RollGacha"), 1); }
    // The label needs a number, so a missing count is worded as 0, while the question itself still
    // carries none.
    static GachaQuestion inARow(const Text& body, const char* name, std::optional<int> times) {
        return question(body, name, Get("Gacha_RollGacha_continiouslyNtim", times.value_or(0)), times);
    }

    // --- bodies ---
    static Text priced(const Text& head, const Text& price) { return head + "\n" + Get("Gacha_Ntime", 1) + "：" + price; }
    static Text counted(const Text& head, const Text& price, const Text& owned) {
        return priced(head, price) + "\n" + Get("possession") + "：" + owned;
    }
    Text yellBody(const Text& head, int price) const { return counted(head, Get("YellPoint", price), Get("YellPoint", yell)); }
    Text eventBody(const Text& head, int price) const {
        const Text unit = Get("Unit_EventGacha");
        return counted(head, pointName + toText(price) + unit, pointName + toText(balance) + unit);
    }
    // The amount owned is read from ZT_GameMaster, not from balance, since voltage belongs neither
    // to the coins nor to the event points.
    Text voltageBody(const Text& head, int price) const {
        return counted(head, toText(price) + Get("Unit_Expense"), toText(master.nNowVoltagePoint) + Get("Unit_Expense"));
    }
    // A ticket draw is priced at one ticket, whatever the coin price of the gacha.
    static Text ticketBody(const Text& head, int owned) {
        const Text ticket = Get("GachaTicketTitle"), unit = Get("Unit_Per");
        return counted(head, ticket + "1" + unit, ticket + toText(owned) + unit);
    }
    Text freeBody(const Text& head) const { return head + "\n" + Get("LeftFreeGacha") + toText(gacha.FREE_EXEC_CNT) + Get("Gacha_DrawFree"); }
    static Text usedUpBody(const Text& head) { return head + "\n" + Get("Gacha_YouDontHaveFreeCount"); }
    // The line about purchased coins is left out when the offer takes only those. The total held
    // and its split into purchased and free follow in either case.
    Text stoneBody(const Text& head, int price) const {
        return priced(head, Get("Stone") + toText(price) + Get("Unit_Per")) + (isPaidOnly() ? Text() : "\n" + Get("GachaPurchaseCoinText")) +
               "\n" + Get("GachaNozaCoinHaveText", balance) + "\n" + Get("GachaNozaCoinPurchaseText", paid, free);
    }
    /// Free coins go first, where they count.
    Text paymentBody(const Text& head, int price) const {
        // With 30 free, 50 purchased and a price of 40, all 30 free go first, leaving 40 purchased
        // and 0 free. If only purchased coins count, 10 purchased and 30 free remain. The player
        // must be able to pay, or the remainders would fall below zero; shortages use stoneBody
        // alone.
        const int freePart = isPaidOnly() ? 0 : std::min(free, price);
        return stoneBody(head, price) + "\n" + Get("GachaNozaCoinHaveAfterText", balance - price) + "\n" +
               Get("GachaNozaCoinPurchaseText", paid - (price - freePart), free - freePart);
    }

    // --- cases ---
    int runOf(int points) const { return gacha.SINGLE_PAY_VALUE == 0 ? 0 : std::min(points / gacha.SINGLE_PAY_VALUE, 10); }
    // The paid button has a price of its own.
    int singlePrice() const { return isPaidPress ? gacha.PURCHASE_SINGLE_PAY_VALUE : gacha.SINGLE_PAY_VALUE; }
    // Either the gacha takes nothing but purchased coins, or the player pressed the paid button of
    // one that takes both.
    bool isPaidOnly() const { return gacha.PURCHASE_TYPE == 1 || isPaidPress; }
    bool takesTickets() const { return !isPaidPress && gacha.PURCHASE_TYPE == 0; }
    // Two kinds of ticket are kept apart by two counts. This one needs a gacha with a price and
    // without a rank limit; the rank ticket below needs a ticket item named by the gacha.
    bool hasTicket() const { return takesTickets() && master.nGachaTicketCount >= 1 && gacha.SINGLE_PAY_VALUE != 0 && gacha.RANK_MAX_TYPE == 0; }
    bool hasRankTicket() const { return master.nGachaTicketRankCount > 0 && gacha.TICKET_ITEM_ID != 0; }

    GachaQuestion yellChoice() const {
        const Text body = yellBody(gacha.SINGLE_DESCRIPTION, gacha.SINGLE_PAY_VALUE);
        // With points for one draw, single and in a row would be the same, so one button is
        // enough. Its name says in a row, but the count of 1 makes it a single draw.
        if (runOf(yell) == 1) return once(body, "NormalGachaTimesARow");
        GachaQuestion choice = inARow(body, "NormalGachaTimesARow", runOf(yell));
        // Placed between Cancel and the draws in a row.
        choice.answers.insert(choice.answers.begin() + 1, {"NormalGachaSingle", Get("Gacha_RollGacha")});
        return choice;
    }
    // Free draws that are left come before every payment. A gacha with a free limit and none left
    // can only be closed, even if coins would do; otherwise a rank ticket is preferred to a common
    // ticket, and that to coins.
    GachaQuestion stoneSingle() const {
        const Text& head = gacha.SINGLE_DESCRIPTION;
        if (gacha.FREE_EXEC_CNT >= 1) return once(freeBody(head), "RareGachaSingle");
        const bool isUsedUp = gacha.FREE_LIMIT_CNT >= 1;
        const Text body = hasRankTicket() ? ticketBody(head, master.nGachaTicketRankCount)
                          : isUsedUp      ? usedUpBody(head)
                          : hasTicket()   ? ticketBody(head, master.nGachaTicketCount)
                                          : paymentBody(head, singlePrice());
        return isUsedUp ? notice(body) : once(body, "RareGachaSingle");
    }
    GachaQuestion stoneMany() const {
        const Text& head = gacha.N_TIMES_DESCRIPTION;
        if (gacha.FREE_EXEC_CNT < 1 && gacha.FREE_LIMIT_CNT >= 1) return notice(usedUpBody(head));
        // The 10 is the recorded count; the answer's name leads onAnswer to send eleven.
        return question(gacha.FREE_EXEC_CNT >= 1 ? freeBody(head) : paymentBody(head, gacha.N_TIMES_PAY_VALUE), "RareGachaElevenTimes",
                        Get("Gacha_RollTenTimesAndOneMore"), 10);
    }
    // Reached when the coins are too few, but a ticket may still pay. A rank ticket allows the
    // draw, a gacha that asks for one the player lacks gives a notice with 0 owned, and after that
    // a common ticket is tried. Only then is the player sent to buy coins.
    GachaQuestion stoneSingleShort() const {
        const Text& head = gacha.SINGLE_DESCRIPTION;
        if (takesTickets() && hasRankTicket()) return once(ticketBody(head, master.nGachaTicketRankCount), "RareGachaSingle");
        if (takesTickets() && gacha.TICKET_ITEM_ID != 0) return notice(ticketBody(Get("Gacha_YouDontHaveEnoughTicket"), 0));
        return hasTicket() ? once(ticketBody(head, master.nGachaTicketCount), "RareGachaSingle") : stoneShort(singlePrice());
    }
    /// It tells nothing of what would be left, which is less than none.
    GachaQuestion stoneShort(int price) const {
        return question(stoneBody(Get("Gacha_YouDontHaveEnoughNozCoin"), price), "wannaBuySomeStones", Get("Gacha_BuySomeStones"));
    }

    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // A reference into the offer, so the wording must not outlive it; about makes and uses it
    // within one expression.
    const L_GACHA_LIST& gacha;
    const bool isPaidPress;
    // Declared before balance, because members are initialised in this order and balance starts as
    // the sum of free and paid.
    const int free, paid, yell;
    int balance;  // of coins, or of the points of an event's draw
    Text pointName;
};
}  // namespace

GachaQuestion GachaQuestion::about(ZT_Def::GachaDialogType type, const Offer& offer) { return GachaWording(offer).of(type); }

// Answers for points and coins only. Tickets and voltage are handled by dialogFor and
// stoneSingleShort.
bool GachaQuestion::isItEnoughForGacha(const Offer& offer, std::string_view button) {
    const L_GACHA_LIST& gacha = offer.gacha;
    const U_STATUS& status = offer.status;
    // Any button other than the single one is measured by the price of the draws in a row.
    if (gacha.GACHA_TYPE == 0) return status.YELL_POINT >= (button == "01TimeYellGachaButton" ? gacha.SINGLE_PAY_VALUE : gacha.N_TIMES_PAY_VALUE);

    const bool isEvent = gacha.GACHA_TYPE == 2;
    // Free coins don't count here, as in the wording for a paid press.
    if (!isEvent && button == "TimeRareGachaButton") return status.PURCHASE_STONE >= gacha.PURCHASE_SINGLE_PAY_VALUE;
    const Text kind = isEvent ? "Event" : "Rare";
    // A limit type of 1 makes every press a single draw, whatever the button is called.
    const bool isSingle = button == "01Time" + kind + "GachaButton" || button == kind + "GachaBanner" || gacha.LIMIT_TYPE == 1;
    // A name that is neither single nor ten times counts as not enough, unless limit type 2 turns
    // it into draws in a row.
    if (!isSingle && button != "10Time" + kind + "GachaButton" && gacha.LIMIT_TYPE != 2) return false;
    const int price = isSingle ? gacha.SINGLE_PAY_VALUE : gacha.N_TIMES_PAY_VALUE;
    // A player without a record of these points can't pay, even if the price is 0.
    if (isEvent) return offer.eventPoint && offer.eventPoint->TOTAL >= price;
    // A free draw left is enough without any coins. Otherwise 20 purchased and 40 free cover a
    // price of 50, but not with purchase type 1, where only the 20 count.
    return gacha.FREE_EXEC_CNT > 0 || status.PURCHASE_STONE + (gacha.PURCHASE_TYPE == 1 ? 0 : status.FREE_STONE) >= price;
}
