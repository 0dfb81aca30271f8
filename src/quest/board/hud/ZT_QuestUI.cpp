/*
 * Creates the interface of the board and the battle and keeps hit points, finds and speed buttons
 * up to date. init comes first, as it fetches the quest that the other methods use; the two setups
 * then create the parts that the updates write to. The counts of finds are held here and grow with
 * each call of updateGetItem, so the quest's setup passes in the stored finds to restore them.
 */
#include "quest/board/hud/ZT_QuestUI.h"

#include "core/AssetBundleMng.h"
#include "engine/base/Numbers.h"
#include "quest/board/Quest.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
/// The counter of each rank of item: the chest with a paid coin counts as a golden one, notes have the last.
constexpr int TREASURE_TYPE_CHANGE[] = {0, 1, 2, 3, 3, 0, 0, 0, 0, 0, 10};

void showText(const Ref<Object>& go, const Text& sText) { go->get<Label>()->setText(sText); }
}  // namespace

void ZT_QuestUI::init() {
    cQuest = Quest::find();
    onClick_ = bind(cQuest.get(), &Quest::onClick);
    onLongTap_ = bind(cQuest.get(), &Quest::onLongTap);
}

void ZT_QuestUI::setupQuestUI() {
    const Ref<Object> go = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, ZT_QuestDef::HIERARCHY_QUEST_UI, cQuest->goLayout);
    for (const char* part : {"Upper", "Under"}) cQuest->addDrawParts_quest(go->child(part));
    goQuestSpeedBtn = _forward(go->child("Upper/SpeedUp_Btn"));
    goQuestPauseBtn = _forwardPause(go->child("Upper/Pause_Btn"));
    // Hidden during the tutorial, until drawPauseBtn shows it.
    goQuestPauseBtn->setActive(!cQuest->bTutorialNavi);
    goQuestHp = go->child("Under/HP_Base");
    listHpBar_.push_back(goQuestHp->child("HP_Gauge_Mask/HP_Gauge"));
    goGetItem = go->child("Under/GetItem_Base/Grid");
    goGp = go->child("Under/GetItem_Base/GP");
}

void ZT_QuestUI::setupBattleUI() {
    for (auto& part : _createFrame(cQuest->goLayout, *cQuest->goCanvasUI)) cQuest->addDrawParts_battle(part);
    goBattlePauseBtn->setActive(!cQuest->bTutorialNavi);
}

void ZT_QuestUI::updateHpBar(float fRatio) {
    // The ratio comes from the caller but the numbers from the status, so the hit points must be
    // changed before this is called.
    const L_TEMP_STATUS& status = *cQuest->cL_TempStatus;
    _showHp(fRatio, format("{0}/{1}", status.HP, status.HP_TOTAL));
    showText(goQuestHp->child("HP"), format("{0} / {1}", status.HP, status.HP_TOTAL));
}

void ZT_QuestUI::updateGetItem(const L_TEMP_GET_ITEM& cLGetItem) {
    using namespace ZT_QuestDef;
    const int nType = cLGetItem.TYPE, nRank = cLGetItem.ITEM_RANK;
    if (nType == E_ITEM::EXP || nType == E_ITEM::UNLOCK_KEY || nType == E_ITEM::YELL) return;
    // GP of rank 0 adds its value to one sum, while GP of a higher rank goes on and is counted as
    // an item.
    if (nType == E_ITEM::GP && nRank == 0) {
        nGp = toInt(double(nGp) + cLGetItem.VALUE);
        return showText(goGp, toText(nGp));
    }
    // Types 1001 to 10000 have no counter here. The test of the rank keeps the lookup inside the
    // table: 10 is the last that passes.
    const bool isEventPoint = nType >= 1001 && nType <= 10000;
    if (isEventPoint || nRank < 0 || nRank >= std::ssize(TREASURE_TYPE_CHANGE)) return;
    const int nSlot = TREASURE_TYPE_CHANGE[nRank];
    // Ranks can share a slot: one find of rank 3 and one of rank 4 show 2 in GetItemList3. Rank 10
    // uses slot 10, so listGetItemNum needs 11 places.
    showText(goGetItem->child(format("GetItemList{0}/Num", nSlot)), toText(++listGetItemNum[nSlot]));
}

void ZT_QuestUI::setSpeedBtn(float fSpeed, bool bAuto) {
    // Auto play goes before speed: with bAuto set, fSpeed makes no difference to the picture.
    const char* sName = bAuto ? "autobtn_on.png" : fSpeed == ZT_QuestDef::SPEED_UP ? "speed_on.png" : "speed_off.png";
    for (auto& goButton : {goQuestSpeedBtn, goBattleSpeedBtn}) _showButtonSprite(goButton, sName);
}

void ZT_QuestUI::drawPauseBtn() { goQuestPauseBtn->setActive(true); }
