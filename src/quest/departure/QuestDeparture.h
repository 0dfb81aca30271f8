#pragma once
#include "data/records/Battle.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"
#include "ui/windows/ZT_WindowMng.h"

/// The road into a quest: checks, prepare, start, move. It sits on the object of whoever sets off (stage page, deck page, result),
/// who takes the steps that apply there and hears the buttons of the windows that a refusal opens. It ends with that object, so a
/// late reply starts nothing.
///
///     if (!road->checkDeck() || !ZT_User::CheckLimitOver()) co_return;
///     road->rememberChoice();
///     if (co_await road->prepare() != QuestDeparture::READY) co_return;
///     co_await road->startApi();
///     co_await road->leave(home(), isEvent);
class QuestDeparture : public Component {
    COMPONENT(QuestDeparture)
public:
    enum E_OUTCOME { REFUSED, NO_STAMINA, READY };  // REFUSED: a window tells why; the lack of stamina is the caller's to tell
    enum E_MATCH { GO_ON, CHANGE_CHARACTER, GIVE_UP };

    Ref<L_TEMP_PREPARE> choice = make<L_TEMP_PREPARE>();
    /// Without one, a window's button closes it.
    ZT_WindowMng::OnButtonClick onWindowClick;
    /// The stage page leaves an extra event that has ended, so there its window has a name of its own.
    bool tellsExtraEventsApart = false;
    static constexpr char extraEventEnded[] = "Win_EndEvent_Pelmar";
    /// The window that the last refusal has opened. The back key closes it without a word to `onWindowClick`.
    Text sRefusal;

    /// Takes the quest, its cost and the supporter from `UserSelectQuestInfo`.
    void chooseSelected(int nDeckId);

    /// A request is out, or the quest has started: nothing may begin anew.
    bool isUnderWay() const { return isRequestOut || isQuestStart; }

    /// Whether the deck has a leader and the stamina can ever be enough. If not, a window says so.
    bool checkDeck();
    /// Asks a player whose character doesn't sing the area's song whether he wants to go all the same.
    RoutineOf<E_MATCH> checkCharacter();
    /// Keeps the choice of an event quest on the device, for playing it again; forgets the last one in any case.
    void rememberChoice();
    /// Refused without a window while it is under way.
    RoutineOf<E_OUTCOME> prepare();
    /// Where the home scene goes on after this quest was cut short.
    void rememberPlace();
    /// Pays the stamina. From here on the quest is offered for resuming.
    Routine startApi();
    /// From the home scene into the quest's, with a word of the player's character or without.
    Routine leave(class Home& home, bool withVoice);

    /// All steps from a page of the home scene, with the main deck and whomever the server sends along. `sQuest` is area, stage,
    /// quest and (if not the first) board, or event, its quest and sub-quest, as "2-1-3-2".
    Routine setOff(class Home& home, Text sQuest, bool isEvent);

private:
    bool isEvent() const { return choice->IS_EVENT == 1; }
    E_OUTCOME resultCheckPrepareQuest();
    void createErrorDialog(const Text& sName, const char* sTitle, const char* sMessage);

    bool isRequestOut = false, isQuestStart = false;
};
