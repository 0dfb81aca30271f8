#pragma once

/// The decks that their editors have worked on last. Screens go by those of `ZT_GameMaster`, which every change of deck sets.
struct EditedDecks {
    static inline int LastSelectedDeckId = -1, LastSelectedPvPDeckId = -1;
};
