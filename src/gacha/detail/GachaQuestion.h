#pragma once
#include <optional>

#include "core/Enumerations.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"

/// What the window before a draw says and offers. The client only tests and shows; the server charges.
struct GachaQuestion {
    struct Answer {
        Text name;  // of its button, by which the page tells what to do
        Text label;
    };
    Text body;
    std::vector<Answer> answers;
    std::optional<int> times;  // of the draws that it offers

    /// A draw, and what the player has to pay it with. His tickets and his gauge are on the blackboard.
    struct Offer {
        const L_GACHA_LIST& gacha;
        const U_STATUS& status;
        Ref<U_EVENT_POINT> eventPoint;
        bool isPaidPress = false;  // the single draw for paid coins
    };
    static GachaQuestion about(ZT_Def::GachaDialogType type, const Offer& offer);
    /// Whether he can pay what the button of this name draws.
    static bool isItEnoughForGacha(const Offer& offer, std::string_view button);
};
