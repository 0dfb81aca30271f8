#pragma once
#include "ui/windows/ZT_WindowMng.h"

/// The common dialogs of the friend pages. All their buttons report to one callback, which tells them apart by name.
namespace FriendDialogs {
/// "No" and "Yes".
void confirm(const Text& name, const Text& title, const Text& message, const ZT_WindowMng::OnButtonClick& onClick);
/// One button, captioned with the text of this id. The back key would pass by what it does, or bring back the question that has
/// been answered.
void tell(const Text& name, const Text& title, const Text& message, const ZT_WindowMng::OnButtonClick& onClick,
          std::string_view button = "Close", bool canEscape = false);
}  // namespace FriendDialogs
