#pragma once
#include <map>
#include <optional>

#include "core/Enumerations.h"
#include "core/Singleton.h"
#include "data/Record.h"

struct ID_LIST;
struct L_CARD;
struct L_DIALOG;
struct L_EXCHANGE;
struct L_EXCHANGE_ITEM;
struct L_FRIEND;
struct L_GACHA_LIST;
struct L_MISSION;
struct L_MUSIC_VOLTAGE_REWARD;
struct L_TEMP_PVP_LOG;
struct L_TEMP_PVP_RESULT_ITEM;
struct L_TEMP_RESULT_ITEM;
struct L_USER_AVATAR;
struct L_USER_AVATAR_BOOK;
struct L_USER_AVATAR_CHARACTER_RANK_UP;
struct L_USER_AVATAR_ITEM;
struct M_ATTRIBUTE_EFFECTIVE;
struct M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM;
struct QUEST_LIMIT_CHECK_DATA;
struct U_EVENT;
struct U_QUEST;
struct U_STATUS;
enum class CardListType;

/// The blackboard: values that requests and screens leave for other screens. Each stays until somebody writes it again, from
/// scene to scene; nothing is saved.
class ZT_GameMaster : public Singleton<ZT_GameMaster> {
public:
    static constexpr int AVATAR_STATUS_NON = 0, AVATAR_STATUS_ACTIVE = 1;
    static constexpr int A_MODEL_FALSE = 0, A_MODEL_TRUE = 1;
    enum class E_NEWS_STATUS { NONE, CREATED, CLOSED };

    ZT_GameMaster();

    /// The last stored avatar of the user with this state and id; 0 stands for any.
    Ref<L_USER_AVATAR> GetUserAvatar(int user_id, int status, int id) const;
    Ref<L_USER_AVATAR> GetUserActiveAvatar(int user_id) const { return GetUserAvatar(user_id, AVATAR_STATUS_ACTIVE, 0); }
    /// The stored costume; a blank one if there is none.
    Ref<L_USER_AVATAR_ITEM> GetUserAvatarItem(int itemId) const;

    /// Takes the factors between attributes once: what comes later in this run changes nothing.
    void setAttributeEffective(const Ref<ListOf<M_ATTRIBUTE_EFFECTIVE>>& listAttrEff);
    /// The factor of an attack by one attribute on another.
    float getAttribute_Ratio(int nAttrFormer, int nAttrAhead) const;

    // --- login bonuses and the dialogs of the home scene: a count above 0 opens the bonus's dialog ---
    int nComebackBonusLoginCount = 0;
    Text sComebackBonusBackground, sComebackBonusBackgroundToday, sComebackBonusBackgroundTomorrow;
    int nFriendYellBonusFriendNum = 0, nFriendYellBonusOtherNum = 0, nFriendYellBonusTotalPoint = 0;
    int nLoginBonusLoginMonth = 0, nLoginBonusLoginCount = 0;
    Text sLoginBonusBackground;
    bool bLoginBonusIs7days = false;  // the bonus is a sheet of seven days
    int nLoginBonus7DaysSeatId = 0, nLoginBonus7DaysCount = 0;
    Text sLoginBonus7DaysBackground;
    int nLoginComboCount = 0;  // days in a row
    int nLoginMonthTotalCount = 0, nLoginMonthTotalRewardDays = 0;
    Text sLoginMonthTotalRewardName, sLoginMonthTotalRewardAssetPath, sLoginMonthTotalRewardAssetName;
    int nLoginMonthTotalRewardCardAttributeType = -1;  // -1: no card
    int nPaymentLoginBonusLoginCount = 0;              // of paying members
    Text sPaymentLoginBonusBackground;
    int nPaymentLoginBonusIsLasyDay = 0;  // 1: it ends today
    int nLoginBonusEnabled = 0;           // 1: paying members have a bonus now
    int nRookieBonusLoginCount = 0;
    Text sRookieBonusBackground, sRookieBonusBackgroundToday, sRookieBonusBackgroundTomorrow;
    int nPresentReservedPointer = 0;                  // the reserved present shown next
    int nNextUserTalkId = 0;                          // the story played next; 0: none
    E_NEWS_STATUS eNewsStatus = E_NEWS_STATUS::NONE;  // of the news window since the start
    int nCampaignRewardIsSuccess = 0;
    Text sCampaignRewardMessage;

    // --- title and transfer of accounts ---
    int nAppExistNewVersion = 0;
    int nAppIsInitData = 0;  // 1: the server asks the client to empty its data
    int nOpeningTalkId = 0;
    int nIsDebug = 0;      // 1: a player who may use the debug tools
    Text sPrevAppVersion;  // at the player's last start
    int nGameCenterEnabled = 0, nGameCenterFlag = 0;
    Ref<U_STATUS> uGameCenterIDStatus;
    int nUserTransferLv = 0;
    Text sUserTransferUserName, sTransferPassword, sTransferCode;
    Text sMaintenanceWord;
    int nUserNameErrCode = 0;

    // --- synchronisation of tables ---
    Text sMasterManagementNowDate;  // the server's time as the last list of versions told it; the clock counts from it
    int nMasterTableDownloadCnt = 0, nMasterTableDownloadMaxCnt = 0;  // page and last page of the table that came last
    Text sMasterTableTableId;
    Text sUserTableTableId;  // the table asked for by the last user-table request; empty: all

    // --- choice of a quest, the quest and its result ---
    Ref<Object> goSelectAreaObject;  // on the map of areas
    int nSelectAreaId = 0;
    Text stageObjName;                   // the stage's banner from which the unlocking starts
    bool bAreaMapAnimationFlag = false;  // an area is to be unlocked before the player's eyes
    int nBossAnimationFlag = 0;
    int nKeyUnlockFlag = 0;
    int nQuestTalkId = 0;
    int nUserDeckStatusFriendSpecialCard = 0, nUserDeckStatusFriendEventSpecialCard = 0;  // of the friend taken along
    int nQuestStatus = 0, nEventQuestStatus = 0;                                          // of the prepare replies
    int nQuestLimitFlag = 0;                                                              // 1: only some decks or cards may enter
    Ref<ListOf<QUEST_LIMIT_CHECK_DATA>> nQuestLimitCheckData;
    int nResumeQuestIsPlaying = 0;                      // 1: there is one to go on with
    int nQuestIsPlaying = 0, nEventQuestIsPlaying = 0;  // 1: started
    int nErrorCode = 0;                                 // of going on after a defeat
    int nTutorialSkip = 0;
    Text sUserEventQuestStageName;
    int nUserEventQuestGetGp = 0, nUserEventQuestGetExp = 0, nUserEventQuestGetYell = 0, nUserEventQuestGetNoteLv = 0;
    Ref<U_STATUS> cBeforeUStatus, cUserEventQuestUStatus;  // before and after the quest counted
    Ref<U_QUEST> cUserEventQuestUQuest;
    int nBeforeQuestAreaId = 0;  // the furthest area before the quest counted
    Ref<U_EVENT> cUserEventQuestUEvent;
    Ref<ListOf<L_TEMP_RESULT_ITEM>> cUserEventQuestResultItem;
    Ref<ListOf<L_DIALOG>> cClearUserLDialog;
    Text sClearUserExResult;
    Ref<ListOf<L_USER_AVATAR>> listU_Avatar;
    int nUserEventQuestYellPoint = 0, nUserEventQuestItemStatus = 0;
    int nUserEventExpDouble = 0, nUserEventGpDouble = 0, nUserEventDropDouble = 0;

    // --- player battles and raids ---
    int nPvpStatus = 0;  // STATUS of `PreparePvpAPI`: above 0 there are too few battle points
    int nPvPStatus = 0;  // another value, for all its name: ITEM_STATUS of `ClearPvpAPI`
    Ref<ListOf<L_TEMP_PVP_RESULT_ITEM>> cPvPResultItem;
    Ref<U_STATUS> cPvPBeforeUStatus;
    int nUserRaidDeckStatusFriendSpecialCard = 0, nUserRaidDeckStatusFriendEventSpecialCard = 0;
    int nSelectEnemyId = 0;  // on the raid's map
    FriendMode RaidTargetMode = FriendMode::List;
    int nResumeRaidIsPlaying = 0;  // 1: there is one to go on with

    // --- cards and decks ---
    int nTabId = 1;  // of the card list
    int LastSelectedDeckId = 0, LastSelectedPvPDeckId = 1, LastSelectedRaidDeckId = 1;
    int howMuchCostToExpand = 1;  // the step by which a box grows: 1 or 10
    int nCardBoxErrCode = 0;
    int nUserCardSuccess = 0;  // of mixing, powering up and breaking limits
    int nCardStatus = 0;       // of selling
    int nFavorite = 0;

    // --- gacha ---
    int gachaId = 0, gachaTimes = 0;
    int gachaRetry = 0;   // 1: the last draw may be repeated
    int gachaStepUp = 0;  // 1: the price changes from draw to draw
    int specialType = 0;
    ZT_Def::GachaDialogType dialogType = ZT_Def::GachaDialogType::NormalGachaEnough;
    Ref<L_GACHA_LIST> listGachaEvent;  // the one drawn from
    float ScrollValue = 1;
    Ref<ListOf<L_CARD>> lCard;   // won in a box gacha or on an exploration
    Ref<ListOf<L_CARD>> lCard2;  // won in any other gacha
    int nGachaTicketFlag = 0, nGachaTicketCount = 0, nGachaTicketRankCount = 0, nBoxGachaTicketRankCount = 0;
    int nNextBoxFlag = 0, nResetBoxFlag = 0, nNextBoxDialogFlag = 0;
    int nMaxVoltagePoint = 0, nNowVoltagePoint = 0, nBeforeVoltagePoint = 0, nAfterVoltagePoint = 0;  // of the voltage meter
    Ref<ListOf<L_MUSIC_VOLTAGE_REWARD>> listMusicVoltageReward;
    Ref<ID_LIST> listMusicVoltageCardList, listMusicVoltageIdList;
    int nIsVoltageCount = 0, nIsVoltageOverCount = 0;  // rewards by the first and by a second filling
    int nIsFeverSingle = 0, nIsFeverTimeSingle = 0;    // of single draws
    int nIsFeverNTimes = 0, nIsFeverTimeNTimes = 0;
    int nIsPurchaseGacha = 0;  // 0: the button of the timed rare gacha is grey
    int nLimitedGachaTicketItemId = 0;
    Text sLimitedGachaTicketName;

    // --- costumes and characters ---
    int nIsOverCost = 0;
    int nCostumeBoxErrCode = 0, nAvatarItemErrCode = 0, nAvatarErrCode = 0;
    Ref<ListOf<L_USER_AVATAR_ITEM>> listU_AvatarItem;  // what recycling brought
    Ref<ListOf<L_USER_AVATAR_ITEM>> listL_UserAvatarItem;
    Ref<ListOf<L_USER_AVATAR_BOOK>> listL_UserAvatarBook;
    int avatarCharacterId = 0;  // the character in view
    Ref<L_USER_AVATAR_CHARACTER_RANK_UP> lBeforeRankUp, lAfterRankUp;
    std::vector<int> listType, rankUpType;
    int nRankUpType = 1;
    int nRank = 1;
    int nCharaCode = 200;
    int nNextRank = 0, nRankUpFlag = 0;
    int nHpValue = 0, nAtkValue = 0, nDefValue = 0, nGpValue = 0, nExpValue = 0;  // gained by a new rank

    // --- missions ---
    int nMissionMissionId = 0, nMissionMissionIsClear = 0;
    Text sMissionNowDate;
    int nMissionBatchReceiveCount = 0;  // rewards that wait to be received at once
    bool bMissionRewardIsSuccess = false, bMissionRewardIsBatch = false;
    int nMissionRewardStatus = 0, nMissionRewardMissionId = 0;
    std::vector<int> listMissionRewardMissionId;
    ZT_Def::MissionEventType eMissionEventType = ZT_Def::MissionEventType::Daily;
    ZT_Def::MissionDisplayStatusCode eMissionDisplayStatusCode = ZT_Def::MissionDisplayStatusCode::Normal;
    ZT_Def::MissionListType eMissionListType = ZT_Def::MissionListType::Banner;
    Ref<L_MISSION> cDetailMission;
    int MissionId = 0, MissionTypeId = 0;
    int nMissionBannerId = 0;
    float fMissionDailyScrollValue = 1, fMissionEventScrollValue = 1, fMissionNormalScrollValue = 1;

    // --- exchange, items, presents, stamina, explorations ---
    ExchangeEventType eExchangeEventType = ExchangeEventType::Daily;
    ExchangeListType eExchangeListType = ExchangeListType::Banner;
    int nExchangeBannerId = 0;
    float fExchangeDailyScrollValue = 1, fExchangeEventScrollValue = 1, fExchangeNormalScrollValue = 1;
    Ref<L_EXCHANGE> cL_ExchangeSelected;
    Ref<ListOf<L_EXCHANGE_ITEM>> cL_ExchangeItemSelected;
    Ref<Object> goExchangeItem;      // its row in the list
    int nExchangeIsGivePresent = 0;  // 1: what was exchanged lies in the present box
    int nExchangeErrCode = 0;
    Text sExchangeErrMsg;
    ZT_Def::E_ITEM_TYPES eItemEventType = ZT_Def::E_ITEM_TYPES::Normal;
    int nEventPointTabNo = 0;
    Text sEventPointNowDate;
    int nPresentListPageNum = 1;
    bool bPresentIsSuccess = false;
    int nPresentPageNum = 0;  // of the reply to receiving
    int nUserStaminaErrCode = 0;
    int exploreId = 0, exploreType = 0;
    Text charaIconPath, charaIconName, exploreMessage;

    // --- story, music, background ---
    int nNoteLv = 0;
    int nBgmTabId = 0;
    int nBgId = 0;  // of the home scene

    // --- friends, profile, classes ---
    int nInvitationIsSuccess = 0;
    Text sInvitationMessage;
    int nFriendId = 0;  // about to be blocked
    FriendMode TargetMode = FriendMode::List;
    int TargetFriendId = 0;  // shown in detail
    Ref<ListOf<L_FRIEND>> lFriend;
    int nProfileStatus = 0;
    int SetEventClassId = 0;
    Text SetEventClassIdA, SetEventClassIdB, SetEventClassIdC;

    // --- free for screens to use; none does at present ---
    int nAreaMapAnimationId = 0, nQuestIsRaid = 0, nRaidIsPlaying = 0;
    Text sStageMapRurovoText;
    Ref<ListOf<L_TEMP_PVP_LOG>> cPvPTempLog;
    ZT_Def::CardListScene eSceneId = ZT_Def::CardListScene::None;
    CardListType eCardListType{};  // the book
    int GachaListType = 0, GachaGroup = 1, nGachaTicketRankFlag = 0;
    Ref<ListOf<M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM>> dicM_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM;
    int nMissionMissionType = 0;
    Text sSelectMusicAssetPath, sSelectMusicAssetFileName;

private:
    std::optional<std::map<std::pair<int, int>, float>> dicM_AttrEff;
};
