#pragma once

/// The decks that were shown last, as the pages that edit them note it for the page that chooses one.
struct EditedDecks {
    static inline int LastSelectedDeckId = -1, LastSelectedPvPDeckId = -1;
};
