/*
 * Builds the quest's deck twice over, as small cards below the board and as battle cards, and
 * readies it for a battle or a continue. Both lists run by slot, so a battle card finds its small
 * picture through nIdx.
 */
#include "quest/battle/ZT_QuestDeck.h"

#include "cards/ZT_Card.h"
#include "engine/assets/Template.h"
#include "engine/ui/Image.h"
#include "quest/board/Quest.h"

namespace {
constexpr SkillPolicy CARD_POLICY;
constexpr char HIERARCHY_DECK_BASE_QUEST[] = "Quest_UI/Under/Deck_Base/Grid";
}  // namespace

ZT_QuestDeck::ZT_QuestDeck(Quest& quest) : BattleDeck(quest), cQuest(&quest) {}

void ZT_QuestDeck::setup(const Ref<ListOf<L_TEMP_DECK>>& listDeck) {
    // The index is the list's size before the push, so the cards are numbered 0, 1, 2 in slot
    // order.
    for (auto& row : _rowsBySlot(listDeck)) listCard.push_back(make<BattleCard>(*this, CARD_POLICY, int(listCard.size()), row));
    _setupCards(cQuest->cLTempCastStatus);
    for (auto& card : listCard) _addSmallCard(*card);
    for (auto& card : cards()) card->goBattleCard->setActive(false);
}

void ZT_QuestDeck::_addSmallCard(const BattleCard& card) {
    const Ref<Object> goCard = instantiate("Graphics/Common/Prefab/CardUnit", Object::find(HIERARCHY_DECK_BASE_QUEST));
    // Added for an empty slot too; otherwise later cards would find the wrong picture by their
    // nIdx.
    listSmallCard_.push_back(goCard);
    if (!card.cL_Card) {
        goCard->get<ZT_Card>()->giveUp();
        return goCard->get<Image>()->setEnabled(false);
    }
    goCard->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, card.pictureId());
    ZT_Card::SetAttributeIcon(goCard, card.cL_Card->ATTRIBUTE_TYPE, ZT_Def::CardSpriteSize::Quest, true);
}

void ZT_QuestDeck::changeDrawParent(E_PARENT eParent) {
    // Going back to QUEST needs no work here.
    if (eParent != E_PARENT::BATTLE) return;
    for (auto& card : cards()) {
        const Ref<Sprite>& spCard = listSmallCard_[card->nIdx]->get<Image>()->sprite();
        card->body()->child("Card")->get<Image>()->setSprite(spCard);
        // A card without a cut-in picture of its own uses its small one.
        if (!card->spCutin) card->spCutin = spCard;
        card->goBattleCard->setActive(true);
    }
    fPauseTime = 0;
}

void ZT_QuestDeck::continuePlayer() {
    for (auto& card : cards()) {
        L_TEMP_DECK& row = *card->cL_Card;
        card->endCastStatus(E_CAST_STATUS::DEBUFF);
        // Fills the gauge of a card that has a skill; _updateSkillPoint has to follow, once the
        // row is changed.
        if (row.SKILL_ID > 0) row.SKILL_POINT = row.SKILL_TRIGGER;
        row.TEMP_COOL_TIME = row.EX_COOL_TIME = 0;
        card->_updateSkillPoint();
    }
}
