#pragma once
#include "home/Home.h"

struct L_CARD;

/// What the two pages share that reveal a draw, `GachaResult` and `BoxGachaResult`: their buttons, the panel with a card's details,
/// and the way back. They lie over the home scene's page, which knows nothing of them.
class RevealPage : public PageBase {
    COMPONENT(RevealPage)
public:
    /// Ends the reveal at whatever step it is in.
    void GachaAnimationSkip();
    OPERATION(GachaAnimationSkip);
    void CloseGachaResultOkButtonClick();  // also puts the music's volume back
    OPERATION(CloseGachaResultOkButtonClick);
    void CloseGachaResult();
    OPERATION(CloseGachaResult);
    void ShowTheOkayButton(bool isAvailable) { OkButton->setActive(isAvailable); }
    OPERATION(ShowTheOkayButton);

    /// A thumbnail is tapped.
    virtual void onClick(Object* go) { showCardDetail(*go); }
    void showCardDetail(Object& go);
    void closeCardDetail();

    /// Darkens the background and hides all on it but one object, or brings all back.
    void changeColorOfBackground(bool isBlack, const Object* exclusiveObj);
    static void playAppearanceSound(int rarelity);
    static void destroyTargetObj(Object& targetObj, float delayTime) { targetObj.destroy(delayTime); }
    /// Writes the captions of the panel; its pictures are the template's.
    void setSpritesToCardDetailCluster();

    void wake() override;

protected:
    static constexpr char prefabPath[] = "Graphics/Gacha/Prefab/";

    /// After a skip: everything stands as it would at the end.
    virtual void showAll() = 0;
    /// Changes to the page that the draw came from.
    virtual void leave() = 0;

    /// The OK button comes, and cards can be looked at.
    void finish();
    /// Makes a thumbnail show a card, whose details a tap then opens.
    void showCard(Object& thumbnail, const L_CARD& card);
    Routine objPopUpEffect(Ref<Object> gameObj, float howBig, float effectiveTime);

    Ref<Object> GachaResultBackGround, CardDetailClusterObj, OkButton, SkipButton;
    bool isSkiped = false;
    bool cardThumbnailIsPressed = true;  // taps on cards are refused: during the reveal, and while the panel is open

private:
    void close();
    void setCardInfoToCardDetailCluster(const L_CARD& _lCard);
    void setVisibleCardDetails(bool isSetVisible);
    void turnCardCollider(bool isTurningOn);
};
