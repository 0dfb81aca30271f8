#pragma once
#include "engine/base/Text.h"

/// The game server on this machine. It runs beside the game and ends with it; its players are kept in the data folder.
namespace LocalServer {
/// Starts it and returns at once, with what is wrong for the one who started the game; empty if all is well. Does nothing if the
/// settings name another server. Should it turn out later that it can't run, it says why, and the game ends.
Text start();
/// Whether it can be asked, so that no frame waits for it. If it has died, it is started again at the same addresses. Should that
/// fail or take 10 s, it counts as ready: what is asked then fails, and the next question tries anew, or finds it if it was only
/// slow. During a tour, where frames are counted, it is waited for.
bool isReady();
/// Where it listens, as in "https://127.0.0.1:40000"; waits for that after the start. Empty if there is none.
const Text& address();
/// Where its web pages are, likewise.
const Text& webAddress();
/// Ends it as a crash would.
void crash();
/// Has it close its store, so that all players are in one file. If it takes longer than 3 s, it ends as by a crash.
void stop();
}  // namespace LocalServer
