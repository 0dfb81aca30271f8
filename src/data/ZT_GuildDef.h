/*
 * Gives guild code its shared numbers, limits and text ids; nothing here runs or holds state. The
 * enumerators are compared with plain integers in records, such as SUBSCRIBE_STATE and POSITION,
 * so their order is part of the data: one inserted in the middle shifts the meaning of those
 * behind it. The operator== taken over from ZT_Def allows these comparisons, and being declared in
 * this namespace it is found wherever one of these enums is an operand. The label arrays are
 * indexed by the same numbers and have to change along with their enums.
 */
#pragma once
#include "core/ZT_Def.h"

/// What guilds go by: limits, the ids of their texts, and the numbers that columns and replies hold.
namespace ZT_GuildDef {
using ZT_Def::operator==;

// Bytes are no measure for these: in UTF-8 a kana takes three, so a name of ten kana is 30 bytes
// long.
inline constexpr int LENGTH_GUILD_NAME_MAX = 10, LENGTH_COMMENT_MAX = 40;  // in characters
inline constexpr int LENGTH_MEMBER_MAX = 20;

/// Of a member.
enum class E_POSITION { NORMAL, LERDER, SUB_LEDER, OTHER };
/// How a guild plays.
enum class E_GUILD_POLICY { SLOWY, NOMAL, ASSAULT };
/// How it takes in applicants.
enum class E_GUILD_SUBSCRIPTION { MANUAL, AUTO };
/// How a player stands to a guild.
enum class E_SUBSCRIPTION_STATE { FREE, SUBSCRIDE, APPLYING, GET_OUT, EXPULSION, DISMISSAL, SCOUT };
// ZT_Guild::setChatList makes rows of type DATE (3) itself and puts them between the messages. MAX
// is no type but the number of those before it, 4.
enum class E_CHAT_TYPE { SYSTEM, STAMP, MESSAGE, DATE, MAX };
// The values 0 to 3 are also the places in LAVEL_MEMBER_SORT, and MAX equals its length.
// ZT_Guild::beginAnew sets the sort type to 0, which is MEMBER_ASCENDING.
enum class E_MEMBER_SORT { MEMBER_ASCENDING, MEMBER_DESCENDING, TOTAL_ASCENDING, TOTAL_DESCENDING, MAX };
/// Why another guild is looked at.
enum class E_INFO_TYPE { SEARCH, SCOUT };

/// Results of guild requests; the server may send others.
enum class E_CODE {
    // NONE is what ZT_Guild::Code holds before the first reply, since its empty braces give 0.
    NONE = 0, SUCCESS = 200,
    // Only the first of a run has its number written out, the others count on from it:
    // CONFLICT_GUILD_NAME is 554.
    NG_WORD = 551, SPACE_WORD, OVER_WORD, CONFLICT_GUILD_NAME,
    // This run goes on over the line break, from 561 to EVENT_PERIOD at 577. A new code belongs at
    // its end; put in between, it would move all that follow away from the numbers in the replies.
    DISSOLVED = 561, OVER_MEMBER, PENALTY_TIME, APPROVED, DESMISSAL, EXPULSION, OTHER_GUILD, CANCEL_SCOUT, GET_OUT, CANCEL_APPLYING,
    APPROVED_SCOUT, DESMISSAL_SCOUT, REQUEST_TIMEOUT, SCOUT_TIMEOUT, WELCOME_GUILD, APPLYING, EVENT_PERIOD,
    // Starts again at 581, so 578 to 580 have no name here.
    CHAT_PENALTY_TIME = 581, NOT_FRIEND,
};
/// Results of guild-raid requests.
enum class E_RAID_CODE {
    NONE = 0, SUCCESS = 200,
    // The number in the name is the distance from 300: LOGIC_ERROR_7 is 307, and the run ends with
    // 310.
    LOGIC_ERROR_1 = 301, LOGIC_ERROR_2, LOGIC_ERROR_3, LOGIC_ERROR_4, LOGIC_ERROR_5, LOGIC_ERROR_6, LOGIC_ERROR_7, LOGIC_ERROR_8,
    LOGIC_ERROR_9, LOGIC_ERROR_10,
    // Runs from 586 to 590. None of these numbers occurs in E_CODE, yet the two enums are separate
    // types and are kept in separate fields of ZT_Guild.
    SYSTEM_MAINTENANCE = 586, OUT_OF_EVENT_TIME, GUILD_NOT_JOIN, ALREADY_KILLED, NEXT_DAY,
};

// Labels by number.
inline constexpr const char* LABEL_POLICY[] = {"まったり", "そこそこ", "がちがち"};
// Indexed by E_GUILD_SUBSCRIPTION. The words mean "no" and "yes" to taking applicants in
// automatically, so MANUAL (0) shows the first.
inline constexpr const char* LABEL_SUBSCRIPTION[] = {"しない", "する"};
// Indexed by E_MEMBER_SORT: order of joining up and down, then strength up and down. MAX would
// read past the end.
inline constexpr const char* LAVEL_MEMBER_SORT[] = {"加入順：昇順", "加入順：降順", "戦力順：昇順", "戦力順：降順"};

// Ids of texts.
inline constexpr char LABEL_MEMBER_COUNT[] = "GuildLabelMemberCount";  // with the count and the capacity
// These strings are keys, not words to show. A constant can be renamed freely, but its string has
// to stay letter for letter what the text is filed under.
inline constexpr char LABEL_GUILD_ID[] = "GuildLabelGuildId";
inline constexpr char LABEL_GUILD_RANKING[] = "GuildLabelGuildRanking";
inline constexpr char LABEL_GUILD_USER_LV[] = "GuildLabelGuildUserLv";
inline constexpr char LABEL_TOTAL_POWER[] = "GuildLabelTotalPower";
inline constexpr char LABEL_GUILD_REMOVE[] = "GuildLabelGuildRemove";
inline constexpr char LABEL_GUILD_WITHDRAWAL[] = "GuildLabelGuildWithdrawal";
inline constexpr char LABEL_GUILD_CANCEL[] = "GuildLabelGuildCancel";
inline constexpr char LABEL_BTN_DISMISSAL[] = "GuildLabelBtnDismissal";
inline constexpr char LABEL_BTN_REJECTION[] = "GuildLabelBtnRejection";
inline constexpr char LABEL_BTN_SCOUT_CANCEL[] = "GuildLabelBtnScoutCancel";
inline constexpr char LABEL_BTN_APPROVAL[] = "GuildLabelBtnApproval";
inline constexpr char LABEL_BTN_CLOSE[] = "GuildLabelBtnClose";
inline constexpr char LABEL_BTN_CONFIRMATION[] = "GuildLabelBtnConfirmation";
inline constexpr char LABEL_SCOUT[] = "GuildLabelScout";

// The first four stand in the order of the codes 551 to 554.
inline constexpr char MESS_NG_WORD[] = "GuildMessNgWord";
inline constexpr char MESS_SPACE_WORD[] = "GuildMessSpaceWord";
inline constexpr char MESS_OVER_WORD[] = "GuildMessOverWord";
inline constexpr char MESS_CONFLICT_GUILD_NAME[] = "GuildMessConflictGuildName";
inline constexpr char MESS_PENALTY_TIME[] = "GuildMessPenaltyTime";
inline constexpr char MESS_ERROR_INFO[] = "GuildMessErrorInfo";
inline constexpr char MESS_NOT_SEARCH_GUILD[] = "GuildMessNotSearchGuild";
inline constexpr char MESS_ERROR_SEARCH[] = "GuildMessErrorSearch";
inline constexpr char MESS_DISSOLVED[] = "GuildMessDissolved";
inline constexpr char MESS_OVER_MEMBER[] = "GuildMessOverMember";
inline constexpr char MESS_MEMBER_MAX[] = "GuildMessMemberMax";
inline constexpr char MESS_OTHER_GUILD[] = "GuildMessOtherGuild";
inline constexpr char MESS_CANCEL_SCOUT[] = "GuildMessCancelScout";
inline constexpr char MESS_CANCEL_APPLY[] = "GuildMessCancelApply";
inline constexpr char MESS_DESMISSAL_APPLY[] = "GuildMessDesmissalApply";
inline constexpr char MESS_APPROVAL_SCOUT[] = "GuildMessApprovalScout";
inline constexpr char MESS_DESMISSAL_SCOUT[] = "GuildMessDesmissalScout";
inline constexpr char MESS_GET_OUT[] = "GuildMessGetOut";
inline constexpr char MESS_EXPULSION_GUILD[] = "GuildMessExpulsionGuild";
inline constexpr char MESS_CHAT_PENALTY_TIME[] = "GuildMessChatPenaltyTime";
inline constexpr char MESS_CHAT_SEND_NG[] = "GuildMessChatSendNg";
inline constexpr char MESS_WELCOME_GUILD[] = "GuildMessWelcomeGuild";
inline constexpr char MESS_APPLYING[] = "GuildMessApplying";
inline constexpr char MESS_EXPIRED[] = "GuildMessExpired";
inline constexpr char MESS_EVENT_PERIOD[] = "GuildMessEventPeriod";
inline constexpr char MESS_DEFAULT_COMMENT[] = "GuildMessDefaultComment";  // of a new guild
inline constexpr char MESS_CREATE_GUILD[] = "GuildMessCreateGuild";  // with the name
inline constexpr char MESS_APPLY[] = "GuildMessApply";
inline constexpr char MESS_APPLY_CANCEL_CHECK[] = "GuildMessApplyCancelCheck";
inline constexpr char MESS_APPLY_CANCEL[] = "GuildMessApplyCancel";
inline constexpr char MESS_APPLY_COME[] = "GuildMessApplyCome";
inline constexpr char MESS_APPLY_DESMISSAL_CHECK[] = "GuildMessApplyDesmissalCheck";
inline constexpr char MESS_APPLY_DESMISSAL[] = "GuildMessApplyDesmissal";  // for the applicant
inline constexpr char MESS_APPLY_DESMISSAL_DONE[] = "GuildMessApplyDesmissalDone";  // for the leader
inline constexpr char MESS_APPROVED[] = "GuildMessApproved";
inline constexpr char MESS_APPROVAL[] = "GuildMessApproval";
inline constexpr char MESS_APPROVAL_CHECK[] = "GuildMessApprovalCheck";
inline constexpr char MESS_EXPULSION_CHECK[] = "GuildMessExpulsionCheck";
inline constexpr char MESS_EXPULSION[] = "GuildMessExpulsion";
inline constexpr char MESS_SCOUT_CHECK[] = "GuildMessScoutCheck";
inline constexpr char MESS_SCOUT_FRIEND[] = "GuildMessScoutFriend";
inline constexpr char MESS_SCOUT_CANCEL_CHECK[] = "GuildMessScoutCancelCheck";
inline constexpr char MESS_SCOUT_CANCEL[] = "GuildMessScoutCancel";
inline constexpr char MESS_SCOUT_DESMISSAL_CHECK[] = "GuildMessScoutDesmissalCheck";
inline constexpr char MESS_SCOUT_DESMISSAL[] = "GuildMessScoutDesmissal";
inline constexpr char MESS_JOIN_GUILD_CHECK[] = "GuildMessJoinGuildCheck";
inline constexpr char MESS_JOIN_GUILD[] = "GuildMessJoinGuild";
inline constexpr char MESS_WOTHDRAWAL_GUILD_CHECK[] = "GuildMessWothdrawalGuildCheck";
inline constexpr char MESS_WOTHDRAWAL_GUILD[] = "GuildMessWothdrawalGuild";
inline constexpr char MESS_REMOVE_GUILD_CHECK[] = "GuildMessRemoveGuildCheck";
inline constexpr char MESS_REMOVE_GUILD[] = "GuildMessRemoveGuild";
}  // namespace ZT_GuildDef
