#pragma once
#include "data/records/Social.h"
#include "guild/GuildPage.h"

/// The player's own guild: its chat, its members, and for the leader its applicants, those he scouts and its settings.
class GuildDetail : public GuildPage {
    COMPONENT(GuildDetail)
public:
    enum class E_TAB { TOP, MEMBER, CHAT };
    enum class E_TAB_MEMBER { MEMBER, APPLY, SCOUT };

    void onPageStart() override;
    void update() override;

    void InputMessage(const Text& text);
    OPERATION(InputMessage);

private:
    void onButton(const Text& name) override;
    void onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE eType) override;
    void onWindowsGone() override;
    /// The page is drawn anew from the reply when the dialog has gone.
    void reportAndRedraw(std::initializer_list<Outcome> outcomes) { hasReply_ = true, report(outcomes); }
    bool isLeader() const;
    void drawStatus();
    void _changeDrawTab(E_TAB tab);
    void _drawBatch();

    // --- members ---
    void _changeDrawMemberList(E_TAB_MEMBER tab);
    void addRow(Object& grid, const Ref<L_GUILD_MEMBER>& member);
    void onRowButton(const Text& button, const Ref<L_GUILD_MEMBER>& member);
    // Each asks about `lMember`.
    void _onClickMember();
    void _onClickApplyMember(const Text& button);
    void _onClickScoutMember();
    void askToLeave();
    /// What the right button of a window does; true if the window stays until the answer's takes its place.
    bool act(const Object& goWindow);
    void _onDismissalGuildAPI();
    void _onApprovalApplyGuildAPI();
    void _onRefuseApplyGuildAPI();
    void _onCancelScoutGuildAPI();
    void _onDissolutionGuildAPI();
    void _onWithdrawalGuildAPI();
    static WinParams settings(const Text& comment, int policy, int subscription);  // for the editor
    void _onCustomGuildAPI();

    // --- chat ---
    void onChatButton(const Text& name);
    void fetchChat();
    void _onGetGuildChatAPI();
    void _onSendGuildChatAPI();
    void _drawChat();
    void openStamps();
    void closeStamps();
    void addStampButton(Object& parent, int stampId);
    void _onClickStamp(int stampId);
    void selectStamp(int stampId);  // 0: none

    E_TAB eTab = E_TAB::CHAT;
    E_TAB_MEMBER eTabMember = E_TAB_MEMBER::MEMBER;
    Ref<L_GUILD_MEMBER> lMember;  // whom the open window or the request is about
    Text sGuildNameBuf = "";      // for the message after it has gone
    Text sInputName = "";
    WinParams sentSettings_;  // until the server has answered; refused ones come back into the editor
    int nSelectStamp = 0;
    bool hasReply_ = false;   // the tab has to be drawn anew when its dialog has gone
    bool isShutOut_ = false;  // by what the chat was answered
    Ref<Object> goTabMember, goTabChat, goWin_Stamp;
};
