#pragma once
#include "engine/object/Callback.h"

/// Plays story talks. Until the scenario player is there, a talk is one page of its text.
namespace ZT_TalvekMng {
/// Reports when the talk is over; at once, as an error, for one that does not exist. With `record` the server learns that it was read.
void drawTalvek(int talkId, Callback<void(bool bError)> onSuccess = {}, bool record = true);
bool isDraw();
void releaseForced();
}  // namespace ZT_TalvekMng
