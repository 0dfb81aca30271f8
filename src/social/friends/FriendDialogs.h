#pragma once
#include "ui/windows/ZT_WindowMng.h"

namespace FriendDialogs {
/// Asks with "No" and "Yes".
void confirm(const Text& name, const Text& title, const Text& message, const ZT_WindowMng::OnButtonClick& onClick);
}  // namespace FriendDialogs
