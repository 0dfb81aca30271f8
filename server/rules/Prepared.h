#pragma once
#include "server/Player.h"

/// A step in the making of a player. Everybody begins with those of "new"; a prepared player goes on with his own.
struct S_PREPARED : Record<S_PREPARED> {
    TXT(PLAYER, "");
    INT(ORDER, 50);  // the lower first, then as they stand
    TXT(STEP, "");
    TXT(VALUE, "");
};

/// The steps that a subject knows. They use the ordinary rules.
///
///     const Preparations questPreparations{{"islands", clearIslands}};
class Preparations {
public:
    struct Step {
        std::string_view name;
        void (*run)(Player& player, const Text& value);
    };
    Preparations(std::initializer_list<Step> steps);
};

namespace Prepared {
bool exists(Definitions& tables, const Text& name);
/// Makes a beginner of a player who has nothing yet, and then the prepared player of this name, if one is given.
void make(Player& player, const Text& name = "");
/// Does one step, as a row of the table would. False if there is no such step.
bool step(Player& player, std::string_view name, const Text& value);
}  // namespace Prepared
