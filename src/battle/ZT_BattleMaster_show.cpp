/*
 * Loads and plays the sounds that battles share and opens their windows. Sound names come from the
 * rows of listM_BattleSound, where {0} stands for the player's character in lower case; loading
 * and playing must fill it in alike, or the sound played is not the one loaded. drawWindow finds
 * its texts by the window's name and sends every button to one callback.
 */
#include "battle/ZT_BattleMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/base/Format.h"
#include "ui/windows/ZT_WinQuestDebug.h"

namespace ZT_BattleMaster {
using namespace ZT_QuestDef;

namespace {
struct Question {
    std::string_view name;
    const char *title, *message;  // {0}: the player's coins
};
// drawWindow knows the windows of a lost battle by the address of this title, not by its words. A
// new row must use the constant, as an equal literal may lie elsewhere and the back key would then
// stay on.
constexpr char TITLE_RETIRE[] = "クエストのリタイア", TITLE_LOST[] = "バトルに負けちゃった！";
constexpr char ASK_RETIRE[] = "クエストをリタイアします。\nよろしいですか？";
constexpr Question QUESTIONS[] = {
    {WIN_QUEST_RETIRE, TITLE_RETIRE, ASK_RETIRE},
    {WIN_QUEST_RE_RETIRE, TITLE_RETIRE,
     "取得したアイテム、経験値、\nGPなどが失われてしまいます。\n\n本当にリタイアしても\nよろしいですか？"},
    {WIN_BATTLE_CONTINUE, TITLE_LOST,
     "ＨＰがゼロになりました。\nノザコインを１枚消費して\n復活できます。\n復活しますか？\n所持ノザコイン：{0}枚"},
    {WIN_BATTLE_RE_CONTINUE, TITLE_LOST, "クエストで入手したアイテムや\n経験値、ＧＰは放棄されます。\n本当によろしいですか？"},
    {WIN_BATTLE_USE_NOZACOIN, TITLE_LOST, "ノザコインを１枚消費します。\nよろしいですか？"},
    {WIN_BATTLE_NOT_NOZACOIN, TITLE_LOST, "ノザコインが不足しています！"},
    {WIN_BATTLE_RETIRE, TITLE_RETIRE, ASK_RETIRE},
    {WIN_BATTLE_RE_RETIRE, TITLE_RETIRE,
     "取得したアイテム、経験値、GPなどが失われてしまいます。\n本当にリタイアしてもよろしいですか？"},
};
}  // namespace

void loadBattleSounds() {
    const Text sCharaName = lower(ZT_Def::CHARA_NAME[ZT_User::GetCharaId()]);
    for (auto& sound : ZT_GameData::getInstance().listM_BattleSound)
        if (!sound->SE_NAME.empty()) ZT_Sound::loadAudioClip_notUnload(format(sound->SE_NAME, sCharaName));
    for (auto& effect : ZT_LocalData::loadData<M_EFFECT>()) ZT_Sound::loadAudioClip_notUnload(effect->SE);
}

void playBgm(int nNoteLv, std::string_view sAssetPath) {
    ZT_Sound::loadPlayBGM(format(BGM_STAGE, nNoteLv), sAssetPath, BGM_FADE_IN_TIME);
}

void playM_BattleSound(E_BATTLE_SE eSound, int nBattleType) {
    // MAX and anything above it would read past the end of the name table.
    if (eSound >= E_BATTLE_SE::MAX) return;
    std::vector<Text> names;
    for (auto& row : ZT_GameData::getInstance().listM_BattleSound)
        if (row->BATTLE_TYPE == nBattleType && row->SE_KEY_NAME == SE_BATTLE_NAME[int(eSound)]) names.push_back(row->SE_NAME);
    if (names.empty()) return;
    // Several rows may share a key, and one is picked by chance. The upper bound is left out, so
    // three names give 0 to 2; with no name at all there would be no valid index, hence the return
    // above.
    const Text& name = names[getRandom(0, int(names.size()))];
    ZT_Sound::loadPlaySE(replaceAll(name, "{0}", lower(ZT_Def::CHARA_NAME[ZT_User::GetCharaId()])));
}

void drawWindow(const Text& sName, const ZT_WindowMng::OnButtonClick& onClick) {
    using namespace ZT_WindowMng;
    // Texts and sounds are set for all three buttons, whether the window has one or two.
    WinParams params{{KEY_L_BTN, "いいえ"},
                     {KEY_R_BTN, "はい"},
                     {KEY_C_BTN, "ＯＫ"},
                     {KEY_SE_L_CLICK, ZT_Def::SE_CLICK_CANCEL},
                     {KEY_SE_R_CLICK, ZT_Def::SE_CLICK_OK},
                     {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK},
                     {KEY_SE_CLOSE, ZT_Def::SE_CLICK_CANCEL}};
    // An unknown name is no error: the window still opens, but gets no title or message from here.
    const Question* question = std::ranges::find_if(QUESTIONS, [&](const Question& known) { return sName == known.name; });
    if (question != std::end(QUESTIONS)) {
        params.set(KEY_TITLE, question->title);
        // The number of coins is handed to each message, though only that of WIN_BATTLE_CONTINUE
        // has a place for it.
        params.set(KEY_MESSAGE, format(question->message, ZT_User::GetUserStone()));
        // A lost battle waits for an answer: were the back key to close any of its windows, it would wait for ever.
        if (question->title == TITLE_LOST) params.set(KEY_ENABLE_ESCAPE, "0");
    }
    // Left, right and centre share the callback, so the receiver must tell the answers apart
    // itself. Lacking coins leaves nothing to choose, hence one button.
    addCommonPrefab(CHANGE, sName, params, sName == WIN_BATTLE_NOT_NOZACOIN ? ONE : TWO,
                    {.right = onClick, .left = onClick, .center = onClick});
}

void drawDebugWindow(std::span<const char* const> labels, std::span<const bool> switches, const ZT_WindowMng::OnButtonClick& onClick) {
    ZT_WinQuestDebug::open({labels.begin(), labels.end()}, {switches.begin(), switches.end()}, onClick);
}
}  // namespace ZT_BattleMaster
