#pragma once
#include "engine/object/Component.h"
#include "engine/object/Routine.h"
#include "ui/windows/ZT_WindowMng.h"

/// The road from the deck window into a raid's battle: checks, prepare, start, move. The window closes before the requests go out,
/// so this sits on the page below it, and also hears the buttons of all dialogs that the deck editor opens.
class RaidDeparture : public Component {
    COMPONENT(RaidDeparture)
public:
    /// That of the raid's map or, without one, of the home scene.
    static Ref<RaidDeparture> find();

    /// The start button, with the deck that is shown. Boss and guild mate are those of `UserSelectRaidInfo`.
    void OnClickQuestStart(int nDeckId, bool hasLeader);
    /// Goes by the dialog's name; one that it doesn't know closes back to the window before it.
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    /// Opens the dialog of `ZT_Guild::RaidCode`; false if that code has none. `sButton` is a text id in place of the usual one.
    bool tellRaidCode(const char* sButton = nullptr);

    bool isRaidStart = false;  // the requests are under way, or the battle is about to begin

private:
    bool hasChallenge();
    Routine prepareRaid();
    void showAlreadyKilled();
    void _createErrorDialog(const char* sTitle, const char* sMessage, const char* sName);
};
