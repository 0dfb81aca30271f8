#pragma once
#include "avatar/stage/Avatar.h"
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

class PageView;

/// A page that shows the player's characters on the costume stage, which it carries on its own object.
class CharacterPage : public PageBase {
    COMPONENT(CharacterPage)
public:
    void wake() override;

protected:
    static bool isCharacter(int characterId) { return characterId >= 1 && characterId <= Avatar::characters; }
    /// Gives the pictures at these paths below the page sprites of "uiparts".
    void dress(std::initializer_list<std::pair<const char*, const char*>> pictures);
    void write(std::string_view path, const Text& text);
    void setPressable(std::string_view path, bool isPressable);
    /// Can be pressed and is white, or is gray.
    static void turnDisplay(Object& target, bool enableFlag);

    ZT_WindowMng::Buttons windowButtons();
    virtual void onWindowClick(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {}

    /// Makes her the one who leads, on my page at once. The notice "Costume_Change" follows the server's answer.
    void commitLeader(int userId, int avatarId, int characterId);

    Ref<Avatar> avatarController;
};

/// One that has the six side by side in the scroll view of the stage, and their icons in its child "CharacterChange".
class CharacterRowPage : public CharacterPage {
    COMPONENT(CharacterRowPage)
public:
    int nCharacterId = 1;  // in view
    ATTRIBUTE("character", nCharacterId);

    void hideParts() override;
    /// The view has come to rest on this character.
    virtual void OnEndSnap(int screen);
    void ChangeCheckIcon();
    static void turnIconsDisplay(Object& target, bool enableFlag, bool checkFlag);

protected:
    /// `height`: of the view's upper edge, in units of the world.
    void openScrollView(float height);
    void loadModels();
    /// Only those whom the player has can be pressed.
    void dressIconsAndArrows();
    Ref<Object> iconOf(int characterId) const;
    void setCharacterInView(int characterId);

    Ref<PageView> scrollView;
    bool OnTapping = false;  // a tap is being handled
    bool isReload = false;   // the page is set up again, and the models stay as they are
};
