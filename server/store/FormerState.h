#pragma once
#include "engine/base/Text.h"

class Game;

/// The first version kept all players in one enciphered JSON file. If there is one, they move into the store and the file goes.
/// Throws a `StoreError` if it can't be read.
void takeOverFormerState(Game& game, const Text& file);
