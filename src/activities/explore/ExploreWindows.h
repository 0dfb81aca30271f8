#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The window before an exploration, which the page fills itself, and what all windows of explorations share. The back key closes
/// none of them.
class ZT_WinExplore : public ZT_WinBase {
    COMPONENT(ZT_WinExplore)
public:
    using ZT_WinBase::isFullyShown;

    void cbExploreClick() {}
    OPERATION(cbExploreClick);
    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    void CloseDialog();
    OPERATION(CloseDialog);

protected:
    /// Title and message beside the keys of all dialogs.
    void readKeys(const WinParams& dicParam, std::string_view messagePath);
};

/// How long the explorers will still be away.
class ZT_WinExploreNow : public ZT_WinExplore {
    COMPONENT(ZT_WinExploreNow)
public:
    void setParam(const WinParams& dicParam) override;
};

/// What they have brought, and what one of them has to say.
class ZT_WinExploreComplete : public ZT_WinExplore {
    COMPONENT(ZT_WinExploreComplete)
public:
    void setParam(const WinParams& dicParam) override;

private:
    void showFinds();
};

class ZT_WinExploreResult : public ZT_WinExplore {
    COMPONENT(ZT_WinExploreResult)
};
