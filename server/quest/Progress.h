#pragma once
#include <bit>

#include "data/records/Quests.h"
#include "data/records/Replies.h"
#include "server/Player.h"
#include "server/quest/QuestId.h"

/// What a player has done in one quest.
struct P_QUEST : Record<P_QUEST> {
    TXT(QUEST, "");  // the name of its id
    INT(CHALLENGE_COUNT, 0);
    INT(CLEAR_COUNT, 0);
    INT(NOTES, 0);           // a bit for each that he has brought home
    INT(TREASURE_COUNT, 0);  // in his best run
    INT(KEY_IS_GET, 0);
    INT(UNLOCK_PRODUCTION_FLAG, 0);
    INT(HIGH_SCORE, 0);

    bool hasNote(int number) const { return NOTES >> (number - 1) & 1; }
    int noteCount() const { return std::popcount(unsigned(NOTES)); }
};

/// What the last quest of an island tells, which has no board.
struct S_STORY_QUEST : Record<S_STORY_QUEST> {
    INT(AREA_ID, 0);
    INT(TALK_ID, 0);
    TXT(REWARD, "");
};

/// What the server alone knows of an event; most need no row.
struct S_EVENT : Record<S_EVENT> {
    INT(EVENT_ID, 0);
    INT(BOARDS_OF, 0);   // the event whose boards it plays on other days
    INT(AFTER_AREA, 0);  // the island that has to be finished first
};

/// A condition on the deck that may enter an event's quest.
struct S_EVENT_LIMIT : Record<S_EVENT_LIMIT, QUEST_LIMIT_CHECK_DATA> {
    INT(EVENT_ID, 0);
    INT(EVENT_QUEST_ID, 0);
};

/// How far a player has come, and what is open to him. An island has four quests of two boards each and then a story. A board opens
/// when the one before it is cleared, a quest when all notes of the one before it are home, an island after the story of the one
/// before it. The tables of the map's pages are worked out here.
namespace Progress {
constexpr int lesson = 0, bossQuest = 4, storyQuest = 5;

QuestId idOf(const M_QUEST& quest);
QuestId idOf(const M_EVENT_QUEST& quest);
Ref<M_QUEST> findQuest(Definitions& tables, const QuestId& id);
Ref<M_EVENT_QUEST> findEventQuest(Definitions& tables, const QuestId& id);

P_QUEST of(Player& player, const QuestId& id);
P_QUEST& change(Player& player, const QuestId& id);
/// Brings U_QUEST up to what he has cleared.
void advance(Player& player);
/// Makes this the next quest of the islands: he has found everything before it, and not yet played it or any later one.
void moveTo(Player& player, const QuestId& id);

bool isOpen(Player& player, const QuestId& id);  // whatever the date
bool isRunning(Game& game, const QuestId& eventQuest);
/// The island that he has yet to finish before the event lets him in, if any.
Ref<M_AREA> areaBefore(Player& player, int eventId);
int triesLeft(Player& player, const M_EVENT& event);  // today, where they are limited
/// How many voices the song of an island has gained.
int musicLevel(Player& player, int area);
U_EVENT furthestOf(Player& player, int eventId);

ListOf<S_EVENT_LIMIT> limitsOf(Definitions& tables, const QuestId& eventQuest);
bool keepsLimits(Player& player, const QuestId& eventQuest, int deckId);
}  // namespace Progress
