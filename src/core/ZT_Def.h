#pragma once
#include <type_traits>

/// What the whole game treats as fixed: measures, names of shared assets, and enumerations that several features use.
namespace ZT_Def {
/// Columns hold plain numbers; they compare with members of the enumerations here: `card->RARE == CardRarity::Rare`.
template <class E>
    requires std::is_enum_v<E>
constexpr bool operator==(int number, E member) { return number == static_cast<int>(member); }

// Folders in the data folder, as `Files` takes them.
inline constexpr char LOCAL_SAVEPOINT_DIR[] = "LocalData/";  // the player's status
inline constexpr char LOCAL_SAVECACHE_DIR[] = "LocalData/";  // all other tables
inline constexpr char LOCAL_ASSETBUNDLE_DIR[] = "";          // asset bundles, with the ending ".pack"

inline constexpr float SCREEN_SIZE_WIDTH = 640, SCREEN_SIZE_HEIGHT = 1136;
inline constexpr float SCREEN_SIZE_ASPECT = 1.775f;
inline constexpr float SCREEN_SIZE_ASPECT_MIN = 1.333333f;  // below, the picture gets bars left and right
inline constexpr float SCREEN_SIZE_ASPECT_MAX = 2.055555f;  // above, the layout shrinks

inline constexpr int FPS_LV1 = 20, FPS_LV2 = 30, FPS_LV3 = 45, FPS_LV4 = 60, FPS_LV5 = 120;
inline constexpr int FPS_DEFAULT = FPS_LV2;
/// The frame rate of a level of performance, as the sliders of the settings name it.
constexpr int frameRateOf(float level) { return level == 1 ? FPS_LV2 : level == 0 ? FPS_LV1 : FPS_LV3; }

inline constexpr float DEFAULT_FADE_TIME = 0.4f;
inline constexpr float LONG_TAP_TIME = 1;
inline constexpr float SWIPE_DISTANCE = 40;  // pixels; a shorter way is a tap
inline constexpr int MULTIPLE_API_CONNECT_NUM = 1;  // entries of a request queue looked at in a frame

inline constexpr const char* CHARA_NAME[] = {"NONE", "Noza", "Juv", "Vyx", "Nirel", "Borun", "Sadia"};

inline constexpr char BASE_SCHEME[] = "https";
inline constexpr int DEFAULT_BG_ID = 1;

// Shared resources.
inline constexpr char RES_FONT[] = "Font";
inline constexpr char TEX_NAME_SYS[] = "ZT_SP_Common";
inline constexpr char RES_SP_DEFAULT[] = "SpriteDefault";
inline constexpr char RES_SP_DIFFUSE[] = "SpriteDiffuse";
inline constexpr char RES_SD_MESH[] = "ShaderMesh";
inline constexpr char RES_SD_PARTICLE[] = "ShaderParticle";
inline constexpr char RES_ANIM_COMMON_BTN[] = "Button_Animation";

// Music, sounds and voices.
inline constexpr char BGM_MAIN[] = "Mornavel_Master1";
inline constexpr char BGM_KELVARO_SONG[] = "Kelvaro_Song_Master1";
inline constexpr char BGM_KELVARO_INST[] = "BGM_KELVARO";
inline constexpr char SE_CLICK_OK[] = "ClickSound_OK";
inline constexpr char SE_CLICK_CANCEL[] = "ClickSound_Cancel";
inline constexpr char SE_CLICK_TIPS[] = "SE-C01-0929_4416";
inline constexpr char SE_SAMPLE[] = "jump_small";
inline constexpr char VO_TITLE_CALL[] = "noza_voice_001";
inline constexpr char VO_START_CALL[] = "noza_voice_002";
inline constexpr char GACHA_POP_CARD[] = "se_quest_slip_1";
inline constexpr char VO_COSTUME_CHANGE[] = "vo_costume_change";
inline constexpr char VO_SYNTHESIS_GREAT_SUCCESS[] = "vo_synthesis_great_success";
inline constexpr char VO_SYNTHESIS_SUCCESS[] = "vo_synthesis_success";
inline constexpr char VO_DEPARTURE[] = "vo_departure";
inline constexpr char VO_LV_UP[] = "vo_lv_up";
inline constexpr char GACHA_SUCCESS[] = "vo_gacha_success";
inline constexpr char VO_PVP_START[] = "vo_pvp_start";
inline constexpr char VO_PVP_FINISH[] = "vo_pvp_finish";
inline constexpr char QUEST_UNLOCK[] = "SE_Quest_Unlock";
inline constexpr char SE_POINT_UP[] = "kirakira_019";
inline constexpr char SE_PRESENT_START[] = "AS_optic_angle";
inline constexpr char SE_PRESENT_END[] = "Reward_AddVoice_172";

enum class E_PLATFORM { OTHER, IOS, ANDROID };
inline constexpr int PLATFORM = int(E_PLATFORM::ANDROID);  // as the server knows this client

enum class E_NAVI_TYPE { NONE, TIPS, WINDOW, TIPS_CHARA_PLAY, TIPS_NAVI, TIPS_NAVI_RESIZE };
enum class E_CARD_TYPE { CUT_IN, CARD_M, CARD_S };
enum class E_CHARA_TYPE { ENEMY, NOZA, JUV, VYX, NIREL, BORUN, SADIA, UNIT = 20, NONE = 100, JUV_VYX = 1001, ALL = 20000 };
enum class E_AVATAR_VERTION { RELEASE, RENEWAL_V2 };

enum class CardSortType {  // the lists go by their own, in cards/sort/CardSortFrame.h
    None, Attack, Defense, HP, StrengthenCard, Cost, Rarity, Favorite, GotDate, Level, BookId, CardId, Id,
};
enum class SortOrder { Desc = -1, Asc = 1 };
enum class CardCategory { Normal, LimitBreak, Mix, Gold };
enum class CardViewLabelType {  // the lists go by their own, in cards/sort/CardSortFrame.h
    None, Attack, Defense, HP, Strengthen, Cost, Rarity, Favorite, GotDate, Level, BookId, Id, Name, Type,
};
enum class CardRarity { NONE, Normal, NormalPlus, Rare, RarePlus, SRare, SRarePlus, SSRare, SSRarePlus, MAX };
enum class CardOwnType { None, Owned, Owning };
enum class CardSpriteSize {
    Small, Medium, Large, DeckSmall, DeckMedium, DeckSelect, PvPDeck, Gacha, GachaReport, Present, Exchange, Mission, Reward,
    CardSell, CardMix, CardLimitBreak, CardMixResult, CardLimitBreakResult, Quest,
};
enum class E_CARD_SCENE { NONE, EDIT, STRENGTHEN, STRENGTHEN_SELECT, LIMITBREAK, LIMITBREAK_SELECT, SELL, BOX, MAX };
enum class ClickSoundType { None, OK, Cancel };
enum class E_EVENT_QUEST_TYPE {
    Daily = 1, PrivateQuest, MeetQuest, ClearQuest, ExtraQuest, RaidQuest, StepQuest, LimitQuest, UnlockQuest, EpisodeEvent,
};

/// Ids of the reminders that the device shows.
enum E_PUSH_REGIST { STAMINA = 39390001, BP, SEARCH, EXPLORE };

/// Endings of the names of card sprites.
namespace CardSpriteSizeName {
inline constexpr char Small[] = "_S", Medium[] = "_M", Large[] = "_L";
}

struct CardSortData {  // the lists go by their own, in cards/sort/CardSortFrame.h
    CardSortType SortType = CardSortType::None;
    SortOrder Order{};
};
}  // namespace ZT_Def
