/*
 * Dresses and drives pages that put the player's characters on the costume stage. Children are
 * reached by path, and the stage comes from the Avatar component, which is fetched on waking and
 * needed by nearly all that follows. A row page opens the scroll view and loads its models; from
 * then on the view reports each stop to OnEndSnap, which records the character in view, lets her
 * move and sets the check on her icon. Hiding the page takes the models and the handlers off the
 * stage again.
 */
#include "avatar/characters/CharacterPage.h"

#include "cards/CardScreens.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PageView.h"
#include "home/Home.h"
#include "home/ZT_HomeAvatar.h"
#include "home/ZT_HomeBg.h"
#include "ui/widgets/UiParts.h"

REGISTER(CharacterPage)
REGISTER(CharacterRowPage)

void CharacterPage::wake() {
    PageBase::wake();
    avatarController = get<Avatar>();
}

void CharacterPage::dress(std::initializer_list<std::pair<const char*, const char*>> pictures) {
    for (auto [path, sprite] : pictures) UiParts::dress(child(path), sprite);
}

void CharacterPage::write(std::string_view path, const Text& text) { CardScreens::setLabelText(child(path), text); }

void CharacterPage::setPressable(std::string_view path, bool isPressable) { child(path)->get<Button>()->setInteractable(isPressable); }

// Alpha stays 1 in both cases, so a disabled target is darkened to half its brightness but does
// not become transparent.
void CharacterPage::turnDisplay(Object& target, bool enableFlag) {
    const float light = enableFlag ? 1 : 0.5f;
    target.get<Button>()->setInteractable(enableFlag);
    target.get<Image>()->setColor({light, light, light, 1});
}

// All four button places get the same handler. A page that overrides onWindowClick tells them
// apart by the button type it is handed; the base version ignores the click.
ZT_WindowMng::Buttons CharacterPage::windowButtons() {
    const ZT_WindowMng::OnButtonClick onClick = bind(this, &CharacterPage::onWindowClick);
    return {onClick, onClick, onClick, onClick};
}

void CharacterPage::commitLeader(int userId, int avatarId, int characterId) {
    // The handler is set before the request goes out, so that it is in place whenever the answer
    // arrives.
    avatarController->OnResult = bind(this, [this] {
        using ZT_CommonText::Get;
        ZT_WindowMng::tell("Costume_Change", Get("Costume_Change"), Get("Costume_CharacterChange") + Get("Message_Success2"),
                           bind(this, &CharacterPage::onWindowClick), "Close");
    });
    // The home page is told without waiting for the answer. If no figure stands there at the
    // moment, the flag is the only thing that carries the change.
    home().bReloadAvatar = true;
    if (home().cHomeAvatar) home().cHomeAvatar->changeChara(characterId);
    avatarController->CommitAvatarChara(userId, avatarId);
}

// --- the six in a row ---

void CharacterRowPage::openScrollView(float height) {
    avatarController->isView = avatarController->isCreated = false;
    // hideParts leaves this object inactive, so the search has to take in hidden objects for the
    // page to open a second time.
    scrollView = Object::findEvenHidden("3DWorld_Costume/AvatarScrollView")->get<PageView>();
    scrollView->object().setActive(true);
    scrollView->object().setAnchoredPosition({0, height});
    scrollView->onSettle = bind(this, &CharacterRowPage::OnEndSnap);
}

void CharacterRowPage::loadModels() {
    // Character numbers start at 1, here and in the other loops. The reload flag goes along with
    // each, as it tells the stage whether the models are to stay as they are.
    for (int characterId = 1; characterId <= Avatar::characters; ++characterId) avatarController->_loadChara(characterId, isReload);
}

// Takes down what openScrollView and loadModels set up. Models and shadows are destroyed one by
// one before the stage's own cleanup, and those that were not loaded are passed over.
void CharacterRowPage::hideParts() {
    if (Ref<Object> stand = home().background().child("Stand")) stand->setPosition({0, -83, 0});
    for (int characterId = 1; characterId <= Avatar::characters; ++characterId)
        for (auto& part : {avatarController->userAvatar(characterId), avatarController->userShadow(characterId)})
            if (part) part->destroy();
    avatarController->delete_();
    // Null if the page is hidden without having opened the view.
    if (scrollView) {
        // The view is found by name on the stage and is not the page's own, so the handler bound
        // to this page and the two arrow buttons are taken off it before it is put away.
        scrollView->onSettle = {};
        scrollView->nextButton = scrollView->previousButton = {};
        scrollView->object().setAnchoredPosition({0, 0.5f});
        scrollView->object().setActive(false);
    }
    PageBase::hideParts();
}

// Keeps two copies of the number equal: the page's own, and the one on the game master, from which
// the rank-up window reads whose price to show.
void CharacterRowPage::setCharacterInView(int characterId) { ZT_GameMaster::getInstance().avatarCharacterId = nCharacterId = characterId; }

// The view's screen number is taken as the character number without any shift. It is stored first
// because the animation and the check icons below both work from nCharacterId.
void CharacterRowPage::OnEndSnap(int screen) {
    setCharacterInView(screen);
    OnTapping = false;
    if (!isReload) avatarController->onAvatarAnimation(nCharacterId);
    ChangeCheckIcon();
}

// --- their icons ---

Ref<Object> CharacterRowPage::iconOf(int characterId) const { return child(Text("CharacterChange/") + ZT_Def::CHARA_NAME[characterId]); }

void CharacterRowPage::dressIconsAndArrows() {
    constexpr char atlas[] = "ZT_Costume";
    dress({{"Left", "_UI_Arrow_Lsize_L"}, {"Right", "_UI_Arrow_Lsize_R"}});
    // The atlas has to be filled before the loop asks it for sprites. Without the bundle nothing
    // is added here.
    if (Ref<Bundle> bundle = AssetBundleMng::getAssetBundle("uiparts")) GX_Sprite::add(atlas, bundle->loadAll<Sprite>(atlas), GX_Sprite::GAME);
    const auto avatars = ZT_LocalData::loadOrEmpty<L_USER_AVATAR>();
    for (int characterId = 1; characterId <= Avatar::characters; ++characterId) {
        const Ref<Object> icon = iconOf(characterId);
        // The file name comes from the object's own name in lower case: an icon called "Abc" asks
        // for "icon_abc.png".
        icon->get<Image>()->setSprite(GX_Sprite::getSprite(atlas, format("icon_{0}.png", lower(icon->name()))));
        UiParts::dress(icon->child("Checked"), "check");
        // The lookup gives null for a character without a row in the player's table, which turns
        // her icon gray. Checks start hidden; ChangeCheckIcon sets the one that applies.
        turnIconsDisplay(*icon, bool(avatars->find(&L_USER_AVATAR::CHARACTER_ID, characterId)), false);
    }
}

void CharacterRowPage::ChangeCheckIcon() {
    // A number outside the range leaves the icons as they were instead of clearing all checks.
    if (!isCharacter(nCharacterId)) return;
    for (int characterId = 1; characterId <= Avatar::characters; ++characterId) turnIconsDisplay(*iconOf(characterId), true, characterId == nCharacterId);
}

void CharacterRowPage::turnIconsDisplay(Object& target, bool enableFlag, bool checkFlag) {
    turnDisplay(target, enableFlag);
    if (Ref<Object> mark = target.child("Checked")) mark->get<Image>()->setEnabled(checkFlag);
}
