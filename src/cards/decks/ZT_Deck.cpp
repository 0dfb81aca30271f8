#include "cards/decks/ZT_Deck.h"

#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "cards/decks/DeckEdit.h"
#include "cards/pages/CardDetail.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_User.h"
#include "data/records/Replies.h"
#include "engine/base/Preferences.h"
#include "engine/motion/ClipPlayer.h"
#include "quest/UserSelectQuestInfo.h"

REGISTER(ZT_Deck)

namespace {
bool isStageSelect() { return ZT_GameMaster::getInstance().TargetMode == FriendMode::StageSelect; }

template <class Row>
bool marksSlot(const Ref<ListOf<Row>>& rows, int deckId, int slot) {
    return std::any_of(begin(rows), end(rows), [=](auto& row) { return row->DECK_ID == deckId && row->DECK_ORDER == slot; });
}

Text withBonus(int total, int bonus) { return format("{0}({1}{2})", total, bonus >= 0 ? "+" : "", bonus); }

std::vector<DeckLimit> debugLimits() {
    const std::vector<Text> kinds = split(Preferences::getText("eventLimitId", "0"), ";");
    const std::vector<Text> values = split(Preferences::getText("eventLimitValue", "0"), ";");
    std::vector<DeckLimit> limits;
    for (size_t i = 0; i < std::min(kinds.size(), values.size()); ++i) limits.emplace_back(kinds[i], values[i]);
    return limits;
}
}  // namespace

DeckTotals ZT_Deck::readTotals() const {
    if (isStageSelect()) return StoredDecks::totalsOf(ZT_LocalData::loadData<L_DECK_STATUS>());
    return StoredDecks::totalsOf(ZT_LocalData::loadData<U_DECK_STATUS>());
}

void ZT_Deck::Init(int deckId, Ref<ListOf<L_DECK_STATUS>> statuses, Specials specials, EventSpecials eventSpecials,
                   LeaderSpecials leaderSpecials) {
    objQuestStageSelect = Object::find("QuestStageSelect");
    loadUserStatus();
    loadDeckCards();
    loadDeckTotals();
    initViewDeckId = deckId == 0 ? MainDeckId : deckId;
    if (isStageSelect()) {
        statuses = ZT_LocalData::loadData<L_DECK_STATUS>();
        specials = ZT_LocalData::loadData<L_DECK_SPECIAL_CARD>();
        eventSpecials = ZT_LocalData::loadData<L_DECK_EVENT_SPECIAL_CARD>();
    }
    if (statuses) customDeckStatusDic = StoredDecks::totalsOf(statuses);
    settingObjects();
    SetDeckCards(specials, eventSpecials, leaderSpecials);
    SelectDeckId = isDeckId(initViewDeckId) ? initViewDeckId : MainDeckId;
    ChangeDeck(SelectDeckId);
}

void ZT_Deck::settingObjects() {
    findParts();
    CardScreens::setCaptions(deckContents, {{"DeckStatus/ChangeMainDeckButton/Text", "SetMainDeck"},
                                          {"DeckStatus/DeckAtt/LabelAttTotal", "AttackTotal"},
                                          {"DeckStatus/DeckDef/LabelDefTotal", "DefenseTotal"},
                                          {"DeckStatus/DeckHP/LabelHPTotal", "HpTotal"},
                                          {"DeckStatus/DeckCost/LabelCostTotal", "CostTotal"}});
    CardScreens::setCaptions(part("DebugDialog"), {{"OK", "GoToQuest"}});
    CardScreens::setCaptions(part("MultiSelectButton"), {{"Text", "DeckMultiSelectButton"}});
    goButton = part("GotoQuestButton");
    // The editor has no quest to keep a deck out of, and the card list beside it has a "Mask" of its own.
    if (!limitMask_ && !get<DeckEdit>()) limitMask_ = part("Mask");
    for (const char* name : {"Mask1", "Mask2"})
        if (const Ref<Object> shade = limitMask_ ? limitMask_->child(name) : nullptr) shade->get<Image>()->setColor({0, 0, 0, 0.125f});
    CardScreens::setText(limitMask_, "Text", "");
    ResetGrayOutCard();
}

// --- slots ---

void ZT_Deck::SetDeckCards(const Specials& specials, const EventSpecials& eventSpecials, const LeaderSpecials& leaderSpecials) {
    for (int deckId = DeckIdStartNum; deckId <= DeckMaxCount; ++deckId) {
        const UserCards* cards = GetUserDeckCardDatas(deckId);
        for (int slot = DeckCardIdStartNum; slot <= DeckCardMaxCount; ++slot) {
            const Ref<CardSprite> cell = cellOf(deckId, slot);
            if (!cell) continue;
            showCard(*cell, cards ? (*cards)[slot - DeckCardIdStartNum] : nullptr, slot == DeckCardIdStartNum && !isStageSelect());
            wireSlot(*cell);
            if (!cell->CardData) continue;
            Object* const go = &cell->object();
            const bool leads = marksSlot(leaderSpecials, deckId, slot), counts = marksSlot(specials, deckId, slot);
            if (leads) registerMark(ZT_Card::setLeaderSpecialMark(go));
            if (counts) registerMark(ZT_Card::setNormalSpecialMark(go));
            if (leads || counts) ZT_Card::setSpecialFrame(go);
            if (marksSlot(eventSpecials, deckId, slot)) registerMark(ZT_Card::setEventSpecialMark(go));
        }
    }
}

void ZT_Deck::wireSlot(CardSprite& cell) {
    cell.setInteractable(!isStageSelect());
    if (isStageSelect()) return CardScreens::onLongPress(&cell.object(), bind(this, [this, &cell] { onLongTapInQuest(cell); }));
    DeckEdit* const editor = object().peek<DeckEdit>();
    if (!editor) return;
    cell.onClick.add(bind(editor, [editor, &cell] { editor->_onShortTap(&cell.object()); }));
    if (cell.CardData) CardScreens::onLongPress(&cell.object(), bind(editor, [editor, &cell] { editor->_onLongTap(&cell.object()); }));
}

void ZT_Deck::registerMark(const Ref<ClipPlayer>& animation) {
    if (animation && objQuestStageSelect) objQuestStageSelect->call("SetSpecialAnimation", Ref(&animation->object()));
}

void ZT_Deck::SetFriendCard(const Ref<UserCard>& cardData, bool isSpecial, bool isEventSpecial) {
    for (int deckId = DeckIdStartNum; deckId <= DeckMaxCount; ++deckId) {
        const Ref<CardSprite> cell = friendCellOf(deckId);
        if (!cell) continue;
        Object* const go = &cell->object();
        showCard(*cell, cardData, false);
        cell->setInteractable(false);
        CardScreens::onLongPress(go, bind(this, [this, go] { object().call("onLongTapCardSprite", Ref(go)); }));
        if (isSpecial) {
            registerMark(ZT_Card::setNormalSpecialMark(go));
            ZT_Card::setSpecialFrame(go);
        }
        if (isEventSpecial) ZT_Card::setEventSpecialMark(go);
    }
}

// --- totals ---

void ZT_Deck::showDeckName(const Text& number, const Text& name) {
    CardScreens::setText(deckContents, "DeckStatus/DeckInfoTop/DeckNo", number);
    CardScreens::setText(deckContents, "DeckStatus/DeckInfoTop/DeckName", name);
}

void ZT_Deck::showTotals(const DeckStatus& totals) {
    CardScreens::setText(deckContents, "DeckStatus/DeckAtt/ValueAttTotal", withBonus(totals.TotalAttack, totals.BonusAttack));
    CardScreens::setText(deckContents, "DeckStatus/DeckDef/ValueDefTotal", withBonus(totals.TotalDefense, totals.BonusDefense));
    CardScreens::setText(deckContents, "DeckStatus/DeckHP/ValueHPTotal", withBonus(totals.TotalHp, totals.BonusHp));
    CardScreens::setText(deckContents, "DeckStatus/DeckCost/ValueCostTotal", format("{0}/{1}", totals.TotalCost, DeckMaxCost));
}

void ZT_Deck::SetDeckTotalParameter() {
    if (UserSelectQuestInfo::SelectAreaId != 0)
        showDeckName("デッキ", toText(SelectDeckId));
    else
        showDeckName(ZT_CommonText::Get("DeckNo", SelectDeckId), ZT_CommonText::Get("DeckName"));
    if (!customDeckStatusDic) {
        if (const DeckStatus* totals = GetUserDeckStatus(SelectDeckId)) showTotals(*totals);
    } else if (customDeckStatusDic->contains(SelectDeckId)) {
        showTotals(customDeckStatusDic->at(SelectDeckId));
    }
}

void ZT_Deck::ReloadDeckTotalParameter() {
    showDeckName(ZT_CommonText::Get("DeckNo", SelectDeckId), ZT_CommonText::Get("DeckName"));
    if (!isDeckId(SelectDeckId)) return;
    if (!userDeckStatusDic) loadDeckTotals();
    userDeckStatusDic->erase(SelectDeckId);
    const DeckTotals stored = readTotals();
    if (!stored.contains(SelectDeckId)) return;
    DeckStatus totals = (*userDeckStatusDic)[SelectDeckId] = stored.at(SelectDeckId);
    if (const Ref<UserCard> card = UserSelectQuestInfo::SelectFriendCardData) {
        totals.TotalAttack += card->Attack, totals.BonusAttack += card->BonusAttack;
        totals.TotalDefense += card->Defense, totals.BonusDefense += card->BonusDefense;
        totals.TotalHp += card->Hp, totals.BonusHp += card->BonusHp;
    }
    showTotals(totals);
}

void ZT_Deck::OnEndSnap(int screen) {
    DeckView::OnEndSnap(screen);
    SetDeckTotalParameter();
    ZT_GameMaster::getInstance().LastSelectedDeckId = SelectDeckId;
    if (!isStageSelect()) return;
    SetLimitDeckCards(SelectDeckId, false);
    if (objQuestStageSelect) {
        objQuestStageSelect->call("resetFriendData");
        objQuestStageSelect->call("ResetSpecialAnimation");
    }
    ReloadDeckTotalParameter();
}

// --- replies ---

void ZT_Deck::UpdateMainDeck(int deckId) {
    MainDeckId = deckId;
    CardScreens::enable(changeMainDeckButton, SelectDeckId != MainDeckId);
    const Ref<U_STATUS> status = CardScreens::storedStatus();
    if (!status) return;
    status->MAIN_DECK_ID = deckId;
    ZT_User::SetU_Status(status);
}

void ZT_Deck::RegisterUserDeckList(const Ref<ListOf<U_DECK>>& userDeckList) {
    StoredDecks::mergeSlots(userDeckList);
    loadUserStatus();
    loadDeckCards();
}

void ZT_Deck::RegisterUserDeckList(int deckId, const Ref<ListOf<U_DECK>>& userDeckList) {
    StoredDecks::replaceDeck(deckId, userDeckList);
    loadUserStatus();
    loadDeckCards();
}

void ZT_Deck::RegisterUserDeckStatusList(const Ref<ListOf<U_DECK_STATUS>>& userDeckStatusList) {
    StoredDecks::mergeTotals(userDeckStatusList);
    loadDeckTotals();
}

// --- the limits of an event's quest ---

void ZT_Deck::SetLimitDeckCards(int deckIndex, bool debug) {
    const auto& rows = ZT_GameMaster::getInstance().nQuestLimitCheckData;
    if (!debug && !rows) return;
    std::vector<DeckLimit> limits;
    Text explanation = "";
    if (debug) {
        limits = debugLimits();
    } else {
        for (auto& row : rows) {
            limits.emplace_back(row->EVENT_QUEST_LIMIT_ID, row->EVENT_QUEST_LIMIT_VALUE);
            if (explanation.empty() && !row->EVENT_QUEST_LIMIT_TEXT.empty()) explanation = row->EVENT_QUEST_LIMIT_TEXT;
        }
    }
    const UserCards* cards = GetUserDeckCardDatas(deckIndex);
    if (!cards) return;
    const DeckStatus* totals = GetUserDeckStatus(deckIndex);
    const DeckLimit::Entrant entrant = entrantOf(*cards, totals ? *totals : DeckStatus());
    const auto isKept = [&entrant](const DeckLimit& limit) { return limit.admits(entrant); };
    showLimitVerdict(deckIndex, std::ranges::all_of(limits, isKept), explanation);
}

void ZT_Deck::showLimitVerdict(int deckIndex, bool passes, const Text& explanation) {
    CardScreens::enable(goButton, passes);
    CardScreens::show(limitMask_, !passes);
    if (passes) return ResetGrayOutCard();
    setGrayOutCard(deckIndex);
    CardScreens::setText(limitMask_, "Text", explanation);
}

void ZT_Deck::DebugDeckView() {
    ResetGrayOutCard();
    SetLimitDeckCards(SelectDeckId, true);
}

// --- taps ---

void ZT_Deck::onArrow() {
    CardScreens::playClick();
    if (isStageSelect()) SetLimitDeckCards(SelectDeckId, false);
}

void ZT_Deck::onLongTapInQuest(CardSprite& cell) {
    if (!cell.CardData) return;
    CardScreens::playClick();
    if (CardListWindow* window = CardScreens::window(CardScreens::questSelect)) {
        window->SetFilter(false);
        window->CloseWindow();
    }
    CardDetail::open(cell.CardData, CardListType::DeckSelect, false, false);
    CardScreens::takeFooter(bind(this, &ZT_Deck::OnEndTap));
}

void ZT_Deck::OnEndTap(const Text&) {
    const Ref<Object> window = Object::findEvenHidden(CardScreens::questSelect);
    if (!window) return;
    window->call("CloseDialog");
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
}
