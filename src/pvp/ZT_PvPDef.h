#pragma once

/// The vocabulary of matches. The numbers stand in the server's replies and in stored logs, so they never change.
namespace ZT_PvPDef {
/// Of an opponent, beside the player.
enum class E_STRENGTH { NONE, WEAK, EQUAL, STRONG };
enum class E_ISSUE_STATE { WIN, LOSE, DRAW };
/// What an entry of a match's log tells.
enum class E_LOG { GROUP_STATUS, GROUP_ACT, GROUP_ATK, GROUP_ATK_CRI, GROUP_DEAD, TURN_NUM, WINNER, DRAW, MAX };
/// A group's grade, which gives its chance of a critical hit.
enum class E_CRITICAL_RANK { NONE, E, D, C, B, A, S, SS };
/// What a group is doing.
enum class E_ACT { WAIT, ATTACK_SET, ATTACK, ATTACK_BACK, SKILL, DEAD };
enum class E_PLAY_STATE { WAIT, PLAY, RESULT };  // of the replay

constexpr int PVP_DECK_CARD_MAX = 9, PVP_DECK_GROUP_MAX = 3, PVP_DECK_GROUP_CARD_MAX = 3;
constexpr float PVP_CRITICAL_RATE = 1.5f;  // the factor of a critical hit
constexpr int BP_RECOVERY_VALUE = 1;

// By E_CRITICAL_RANK.
inline constexpr float CRITICAL_RATE[] = {0, 0.03f, 0.05f, 0.10f, 0.15f, 0.20f, 0.25f, 0.30f};
inline constexpr const char* CRITICAL_RANK[] = {"-", "E", "D", "C", "B", "A", "S", "SS"};

/// By E_LOG; {n} is an entry's field n.
inline constexpr const char* LOG_FORMAL[] = {
    "\nGrp{0}：COST {1}\n          HP {2} CRI {3}\n          ATK {4} DEF {5}\n",
    "\nGrp{0}が 行動\n",
    "\nGrp{0}が Grp{1}を 通常  攻撃 {2} ダメ\n",
    "\nGrp{0}が Grp{1}を 会心☆攻撃 {2} ダメ\n",
    "Grp{0} ダウン\n",
    "\n{0}ターン\n",
    "\n{0}の勝ち 決着{1}ターン",
    "\n引き分け {0}ターン",
};

// The replay: seconds, and sizes.
constexpr float TIME_MOVE_CARD = 0.2f, TIME_BACK_CARD = 0.5f, TIME_SHAKE_CARD = 0.3f, TIME_MOVE_EFFECT = 0.3f;
constexpr float TIME_RATIO_MAX = 1, TIME_DAMAGE_SHAKE = 0.5f, DAMAGE_SHAKE_WIDTH = 40;
constexpr float GRAPHIC_SCALE = 0.457746f;
// From which damage on a floating number has which size.
constexpr int FONT_SIZE_DAMAGE_S = 0, FONT_SIZE_DAMAGE_M = 1000, FONT_SIZE_DAMAGE = 5000, FONT_SIZE_DAMAGE_L = 10000,
              FONT_SIZE_DAMAGE_LL = 20000;
constexpr int FONT_SIZE_FRY_MESSAGE_S = 24, FONT_SIZE_FRY_MESSAGE_M = 28, FONT_SIZE_FRY_MESSAGE = 32, FONT_SIZE_FRY_MESSAGE_L = 38,
              FONT_SIZE_FRY_MESSAGE_LL = 48;
constexpr int FONT_SIZE_SKILL_NAME = 50;

inline constexpr char FONT_DAMAGE_WEAK[] = "WEAK", FONT_DAMAGE_RESIST[] = "RESIST", FONT_DAMAGE_CRITICAL[] = "CRITICAL";
inline constexpr char MESS_TURN[] = "{0}Turn";
inline constexpr char MESS_RESULT[] = "結果";
inline constexpr char MESS_SPEED_NORMAL[] = "普通", MESS_SPEED_SPEEDY[] = "早い";
inline constexpr char MESS_HEAL_TIME[] = "(残り {0:00}:{1:00})";
inline constexpr char MESS_WIN_COUNT[] = "{0}勝", MESS_LOSE_COUNT[] = "{0}敗", MESS_WINNING_STREAK[] = "{0}連勝(最大{1})";
inline constexpr char MESS_STATUS_TOTAL[] = "総合力:{0}";
inline constexpr char MESS_BP_ENPTY[] = "BPがたりません\nノザコインでBPを回復しますか？";
inline constexpr char MESS_FRIEND_BATTLE[] = "{0}さんと\n対戦しますか？";
inline constexpr char MESS_FRIEND_REQUEST[] = "{0}さんに\nフレンド申請しますか？";
inline constexpr char MESS_NOT_HOLDING[] = "開催期間外です";
inline constexpr char MESS_OPPENENT_ISSUE[] = "{0}さんに{1}ました";
inline constexpr char MESS_REWARD_CAUTON[] = "※報酬は直接付与されます";
inline constexpr char MESS_RECOVERY_SUCCESS[] = "BPを回復しました";
inline constexpr char MESS_RECOVERY_ERROR[] = "エラーが発生したため、\nタイトルに戻ります\n({0})";
inline constexpr const char* MESS_ISSUE[] = {"勝ち", "負け", "引き分け"};  // by E_ISSUE_STATE
}  // namespace ZT_PvPDef
