#pragma once
#include "engine/base/Text.h"

/// The game server on this machine. It runs beside the game and ends with it; its players are kept in the data folder.
namespace LocalServer {
/// Starts it and returns at once, with what is wrong for the one who started the game; empty if all is well. Does nothing if the
/// settings name another server. Should it turn out later that it can't run, it says why, and the game ends.
Text start();
/// If it has died, starts it again at the same addresses and waits for it.
void revive();
/// Whether `address` is known, so that nobody waits for it. During a tour it always is: frames are counted there.
bool isReady();
/// Where it listens, as in "https://127.0.0.1:40000"; waits until it does, a few milliseconds after the start. Empty if there is
/// none.
const Text& address();
/// Where its web pages are, likewise.
const Text& webAddress();
/// Ends it as a crash would.
void crash();
void stop();
}  // namespace LocalServer
