/*
 * Lets a tester edit both decks of a match and have it fought out at once. update leads through
 * the phases: setup, fade in, drawing, fade out and the change to the card battle. The page works
 * on its own copies of users and cards, which the edit window changes group by group. run passes
 * copies of these on to cPvp and cPvpLog, _updateDraw then advances the match, and finishRun
 * stores the log and either shows it or leaves for the battle.
 */
#include "debug/match/PvpDebugEdit.h"

#include "core/Debug.h"
#include "core/ZT_Loading.h"
#include "data/ZT_LocalData.h"
#include "debug/match/ZT_WinPvpGroupEdit.h"
#include "engine/ui/Label.h"
#include "pvp/ZT_PvpMaster.h"

REGISTER(PvpDebugEdit)

namespace {
// Groups are numbered through both sides. If a side had 5 groups, index 7 would belong to the
// second user (7 / 5 = 1) and be its group 2 (7 % 5), counted from 0.
constexpr int sides = 2, groupsOfSide = ZT_PvPDef::PVP_DECK_GROUP_MAX, cardsOfGroup = ZT_PvPDef::PVP_DECK_GROUP_CARD_MAX;

/// What the edit window changes, by the beginnings of its keys.
constexpr std::pair<const char*, int32_t L_TEMP_PVP_DECK::*> editedColumns[] = {
    {"Cost_", &L_TEMP_PVP_DECK::COST}, {"Hp_", &L_TEMP_PVP_DECK::HP},          {"Atk_", &L_TEMP_PVP_DECK::ATT},
    {"Def_", &L_TEMP_PVP_DECK::DEF},   {"CardId_", &L_TEMP_PVP_DECK::CARD_ID},
};

// DECK_ORDER starts at 1 and runs through all groups. With 3 cards to a group, order 5 would give
// (5 - 1) % 3 = 1, the second place.
int placeInGroup(const L_TEMP_PVP_DECK& card) { return (card.DECK_ORDER - 1) % cardsOfGroup; }

// The lists hold references, so each row is made anew; copying the list alone would let both sides
// change the same rows.
template <class Row>
Ref<ListOf<Row>> copyOfRows(const Ref<ListOf<Row>>& rows) {
    auto copies = make<ListOf<Row>>();
    for (auto& row : rows) copies->emplace_back(make<Row>())->copy(*row);
    return copies;
}

Ref<ListOf<L_TEMP_PVP_USER>> defaultUsers() {
    auto users = make<ListOf<L_TEMP_PVP_USER>>();
    for (int id = 1; id <= sides; ++id) {
        L_TEMP_PVP_USER& user = *users->emplace_back(make<L_TEMP_PVP_USER>());
        user.PLAYER_ID = user.TEAM_ID = id;
    }
    return users;
}

// Deals the same card to every place of both decks. With 15 cards to a deck, i = 16 would become
// order 2 of player 2.
Ref<ListOf<L_TEMP_PVP_DECK>> defaultCards() {
    auto cards = make<ListOf<L_TEMP_PVP_DECK>>();
    for (int i = 0; i < sides * ZT_PvPDef::PVP_DECK_CARD_MAX; ++i) {
        L_TEMP_PVP_DECK& card = *cards->emplace_back(make<L_TEMP_PVP_DECK>());
        card.PLAYER_ID = i / ZT_PvPDef::PVP_DECK_CARD_MAX + 1;
        card.DECK_ORDER = i % ZT_PvPDef::PVP_DECK_CARD_MAX + 1;
        card.COST = 15, card.HP = 681, card.ATT = 521, card.DEF = 526, card.CARD_ID = 8;
    }
    return cards;
}
}  // namespace

void PvpDebugEdit::update() {
    switch (ePhase) {
        case E_PHASE::SETUP: return _updateSetup();
        case E_PHASE::DRAW: return _updateDraw();
        case E_PHASE::HIDE: return cPvp->changePage(PvpMain::E_PAGE::CARD_BATTLE);
        case E_PHASE::ACT_IN:
        case E_PHASE::ACT_OUT:
            // A fade phase lasts until the loading screen reports no more fading; then fading in
            // leads to drawing, and fading out to hiding.
            if (!ZT_Loading::isFade()) ePhase = ePhase == E_PHASE::ACT_IN ? E_PHASE::DRAW : E_PHASE::HIDE;
            return;
        default: return;
    }
}

void PvpDebugEdit::_updateSetup() {
    // playerOf reads the first two users, so a list with fewer is replaced as a whole. The cards
    // are judged separately and replaced only if there are none.
    listPvpUser = cPvp->listPvpUser->size() < sides ? defaultUsers() : copyOfRows(cPvp->listPvpUser);
    listPvpDeck = cPvp->listPvpDeck->empty() ? defaultCards() : copyOfRows(cPvp->listPvpDeck);
    for (int i = 0; i < sides * groupsOfSide; ++i) showGroup(i);
    cPvp->showBackground("ZT_SP_PvpBackground");
    _gotoFadeIn();
}

// --- the groups --------------------------------------------------------------------------------------------------------------

int PvpDebugEdit::playerOf(int nIdx) const { return listPvpUser->at(nIdx / groupsOfSide)->PLAYER_ID; }

std::vector<Ref<L_TEMP_PVP_DECK>> PvpDebugEdit::cardsOf(int nIdx, int nPlayerId) const {
    std::vector<Ref<L_TEMP_PVP_DECK>> cards;
    // An order of 0 has to be shut out by its own test: (0 - 1) / 3 is 0 in integer division,
    // which would put the card into the first group.
    for (auto& card : listPvpDeck)
        if (card->PLAYER_ID == nPlayerId && card->DECK_ORDER >= 1 && (card->DECK_ORDER - 1) / cardsOfGroup == nIdx % groupsOfSide) cards.push_back(card);
    return cards;
}

void PvpDebugEdit::showGroup(int nIdx) {
    // The rival's objects keep the running number, so their names start at groupsOfSide and not at
    // 0.
    const Ref<Object> goText = child(format("{0}/{1}/Text", nIdx < groupsOfSide ? "Edit_You" : "Edit_Rival", nIdx));
    goText->get<Label>()->setText(_toString_GroupParam(_getGroupParam(nIdx, playerOf(nIdx))));
}

std::optional<ZT_PvpDeckGroup> PvpDebugEdit::_getGroupParam(int nIdx, int nPlayerId) const {
    ZT_PvpDeckGroup group{.nId = nIdx};
    for (auto& card : cardsOf(nIdx, nPlayerId)) {
        // A card that costs less than 1 counts as an empty slot.
        if (card->COST < 1) continue;
        if (placeInGroup(*card) == 0) group.nAtk = card->ATT;
        group.join(*card);
    }
    // A group without attack counts as unregistered. HP and critical grade are settled below,
    // after the loop, because they depend on the cards that have joined.
    if (group.nAtk < 1) return {};
    group.nHp = group.nHpMax;
    group.eCri = ZT_PvpMaster::gradeOf(group.sHashSrc);
    return group;
}

Text PvpDebugEdit::_toString_GroupParam(const std::optional<ZT_PvpDeckGroup>& group) {
    if (!group) return "未登録";
    return format("【Group：{0}】\nCost：{1}\nHP：{2}\nATK：{3}\nDEF：{4}\nCRI：{5}", group->nId, group->nCost, group->nHp, group->nAtk, group->nDef,
                  ZT_PvPDef::CRITICAL_RANK[int(group->eCri)]);
}

void PvpDebugEdit::onClick_Edit(const Ref<Object>& go) {
    const int nIdx = numberInName(go->name());
    WinParams params{{ZT_WindowMng::KEY_TITLE, go->name()}, {"Count", toText(cardsOfGroup)}};
    // Each value gets the card's place at the end of its key, such as "Cost_0" for the first.
    // Places without a card get no keys.
    for (auto& card : cardsOf(nIdx, playerOf(nIdx))) {
        const Text sPlace = toText(placeInGroup(*card));
        params.set("DeckOrder_" + sPlace, toText(card->DECK_ORDER));
        for (auto [sKey, column] : editedColumns) params.set(sKey + sPlace, toText((*card).*column));
    }
    const ZT_WindowMng::OnButtonClick onClick = bind(this, &PvpDebugEdit::onClick_EditWindow);
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_PvpGroupEdit", "Graphics/PvP/Prefab/", params, {.right = onClick, .left = onClick});
}

/// What is typed into a slot without a card has no row to go to.
void PvpDebugEdit::onClick_EditWindow(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    // Only this button takes over the input; otherwise the window closes with the rows unchanged.
    // The cards from cardsOf are shared with listPvpDeck, so writing to them changes the deck
    // itself.
    if (eBtnType == ZT_WindowMng::ONE) {
        const Dict<Text, int>& values = go->get<ZT_WinPvpGroupEdit>()->dicGroupParam;
        const int nIdx = values.get("GroupId");
        for (auto& card : cardsOf(nIdx, playerOf(nIdx)))
            for (auto [sKey, column] : editedColumns) (*card).*column = values.get(sKey + toText(placeInGroup(*card)));
        showGroup(nIdx);
    }
    ZT_WindowMng::closeWindow(0);
}

// --- the match ---------------------------------------------------------------------------------------------------------------

void PvpDebugEdit::run(bool bToLog) {
    // A further call while a match is under way is ignored, so it can't swap the decks in the
    // middle.
    if (eSubPhase != E_SUB_PHASE::WAIT) return;
    // The match gets fresh copies, so the edited rows remain on this page for another run.
    cPvp->listPvpUser = copyOfRows(listPvpUser);
    cPvp->listPvpDeck = copyOfRows(listPvpDeck);
    cPvpLog.setup(cPvp->listPvpDeck, cPvp->listPvpUser);
    bLog = bToLog;
    eSubPhase = E_SUB_PHASE::TURN;
}

// A turn takes two calls, one to play it and one to see whether the match is over, which spreads
// the match over several frames.
void PvpDebugEdit::_updateDraw() {
    switch (eSubPhase) {
        case E_SUB_PHASE::WAIT: return;
        case E_SUB_PHASE::TURN:
            cPvpLog.updateTurn();
            eSubPhase = E_SUB_PHASE::FINISH;
            return;
        case E_SUB_PHASE::FINISH:
            if (cPvpLog.isFinish()) return finishRun();
            eSubPhase = E_SUB_PHASE::TURN;
            return;
        case E_SUB_PHASE::END: return _gotoFadeOut();
    }
}

void PvpDebugEdit::finishRun() {
    Debug::Log(format("{0}ターンで決着。勝者 : {1}チーム", cPvpLog.getTurn(), cPvpLog.getWinner()));
    cPvp->listPvpLog = copyOfRows(cPvpLog.listLog);
    ZT_LocalData::saveData(cPvp->listPvpLog);
    // With the log wanted, the page waits for another run; otherwise it fades out towards the card
    // battle.
    eSubPhase = bLog ? E_SUB_PHASE::WAIT : E_SUB_PHASE::END;
    if (!bLog) return;
    ZT_PvpMaster::drawLogWindow(cPvp->listPvpLog, format("勝者 : {0}チーム", cPvpLog.getWinner() == 1 ? "YOU" : "RYBAL"));
    // Reached only when the log is shown. On the way to the battle, cPvp keeps its users and
    // cards. The reset comes last, because the winner and the log are read from cPvpLog above.
    cPvp->listPvpUser->clear();
    cPvp->listPvpDeck->clear();
    cPvpLog.reset();
}
