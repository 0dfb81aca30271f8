#pragma once
#include "data/Record.h"
#include "gacha/show/RevealPage.h"

class RewardDialog;
struct L_REWARD;

/// The cards of a draw: eggs of light on two staves, which open one by one. A card that the player has not had before steps forward
/// and waits for a tap. The stamp sheet and the list of bonuses follow.
class GachaResult : public RevealPage {
    COMPONENT(GachaResult)
public:
    static constexpr char templatePath[] = "Graphics/Gacha/Prefab/GachaResult";

    /// Where the egg and the card of this number stand.
    static vec3 slot(int cardCnt);

    void onClick(Object* go) override;
    void SpecialGachaDialogClose();
    OPERATION(SpecialGachaDialogClose);
    void OneMoreGacha();
    OPERATION(OneMoreGacha);
    void ShowTheOneMoreButton(bool isAvailable) { GachaResultBackGround->child("OneMoreGachaButton")->setActive(isAvailable); }
    OPERATION(ShowTheOneMoreButton);
    Ref<RewardDialog> CreateRewardDialogLarge(const Ref<ListOf<L_REWARD>>& lRewardList);
    Routine disableTargetObj(Ref<Object> targetObj, float delayTime);

    void wake() override;
    void onPageStart() override { startToShowtheResults(); }

private:
    enum Showing { eggThumbnail, cardThumbnail };  // of a slot: its egg, or what comes out

    void showAll() override;
    void leave() override;

    Routine startToShowtheResults();
    void CreatecardThumbnail(const L_CARD& _lCard, int cardCnt);
    void createEgg(const L_CARD& _lCard, int cardCnt);
    Routine ShowTheCardThumbnailEgg(Ref<L_CARD> _lCard, int cardCnt, Showing whichYouGonnaShow);
    void ShowTheCardThumbnailEggSkip(int cardCnt);
    void placeCard(int cardCnt);
    void nameLoneCard(const L_CARD& _lCard);

    // --- after the cards ---
    Ref<Object> CreateSpecialGachaDialog();  // none if the draw has no sheet
    void showBonusRewards();
    void showButtons();

    // --- a new card ---
    Routine atThefirstTimeWeMet(Ref<Object> targetObj, Ref<L_CARD> _lCard);
    void showLargePicture(Object& thumbnail, const L_CARD& _lCard);
    void newCardPressed();
    Routine shrinkTheCard(Ref<Object> targetObj);

    Ref<ListOf<L_CARD>> lCardDataStrage;
    std::vector<Ref<Object>> thumbnails_, eggs_;
    std::vector<Ref<Asset>> effects_;  // decoded ahead
    Ref<Object> NewCardObj;            // while it waits for its tap
    Routine flight_;
    vec3 tempPosition{0};
    bool isYouGotTheNewCard = false;
};
