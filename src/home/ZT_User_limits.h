#pragma once

namespace ZT_User {
/// Whether a quest may start. If not, a window tells what is too much and leads to where that can be changed.
bool CheckLimitOver();
}  // namespace ZT_User
