// The page itself, and which character is in view.
#include "avatar/dressing/AvatarChange.h"

#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/list/ZT_AvatarList.h"
#include "avatar/model/AvatarModel.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "engine/draw/Screen.h"
#include "engine/object/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/PageView.h"
#include "home/HomePages.h"
#include "ui/footer/Footer.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/widgets/UiParts.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(AvatarChange)

namespace {
void putStageOnLayer(const char* name) {
    if (Ref<Object> stage = Object::findEvenHidden("3D_Canvas")) stage->get<Canvas>()->setLayerName(name);
}
}  // namespace

void AvatarChange::onPageStart() {
    AvatarItemModel = get<ZT_AvatarItem>();
    list_ = get<ZT_AvatarList>();
    list_->setType(ZT_AvatarList::AvatarListType::AvatarChange);
    list_->IsShowStockAvatarNumHeader = true;
    home().setEnableMenuBtn(true);
    CardScreens::takeFooter({});
    placeStage();
    dressIconsAndArrows();
    for (auto& row : ZT_LocalData::loadData<L_USER_AVATAR>({{"IS_ACTIVE", Avatar::AVATAR_STATUS_ACTIVE}}))
        SetOncharacterId = row->CHARACTER_ID;
    loadSortRecord();
    Init();
    showLeader();
    AvatarModel::loadPlainSheets(bind(this, [this](Ref<Texture> sheet) { plainSheets_.push_back(sheet); }));
    ZT_Navigation::drawNavigation("CostumeChange", "");
}

/// On a tall screen the stage moves up, and all that is laid out around it with it: the list gets the room.
void AvatarChange::placeStage() {
    constexpr float usual = 3.15f, high = 3.73f;
    const float height = float(Screen::height()) / float(Screen::width()) > ZT_Def::SCREEN_SIZE_ASPECT_MAX ? high : usual;
    worldObj = Object::findEvenHidden("3DWorld_Costume");
    putStageOnLayer("Default");
    openScrollView(height);
    const float rise = (height - usual) * worldObj->scale().y;
    object().setSizeDelta({0, 2 * rise});
    object().setPivot({0.5f, 0.5f - rise / object().size().y});  // its place stays 0, where a costume's detail puts it back
    object().setPosition(vec3(0));
    child("NavigationBar")->get<ZT_DrawStyle>()->setBasePos({0, -44 - 2 * rise, 0});
}

void AvatarChange::onPageIn() { connect(waitForGuidance()); }

Routine AvatarChange::waitForGuidance() {
    while (ZT_Navigation::isLoading()) co_await nextFrame();
}

void AvatarChange::Init() {
    SetExecButton(false);
    loadModels();
    isInitEnd = isBackButton = false;
    InitLoad(isReload);
    SetLavelOnSort("");
    if (Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>()) userId = status->USER_ID, maxCost = status->AVATAR_COST_MAX;
    SetCostumeItems();
    showTab();
    if (std::exchange(isReload, false)) {
        const Ref<Object> content = child("Content");
        const vec3 place{0, content->position().y, 0};
        content->setPosition(place + vec3(10000, 0, 0));
        Tween::move(content, place, {.time = 0.2f, .ease = Ease::expoOut, .axes = Axes::x});
    }
    isInitEnd = true;
    IsSetExecButton();
    isTapStatus = false;
    doGoToScreen();
}

void AvatarChange::InitLoad(bool isReload) {
    if (isReload) return;
    for (int tab = 1; tab <= tabs; ++tab) {
        const Ref<Object> button = child(format("tab{0}", tab));
        UiParts::dress(button, Text("tab_off_") + parts_[tab - 1].tab);
        button->get<Button>()->disabledSprite = UiParts::sprite(Text("tab_on_") + parts_[tab - 1].tab);
    }
    dress({{"ItemData", "Costume_Change_Text_Background"}, {"Content/Background", "bg_blue"}, {"Backdrop/Room", "Costume_FittingRoom"}});
}

Routine AvatarChange::doGoToScreen() {
    co_await endOfFrame();
    scrollView->goTo(nCharacterId - 1);
}

// --- leaving ---

void AvatarChange::OnBackButtonClick() {
    if (OnTapping) return;
    if (checkSetExecButton()) {
        isBack = true;
        return createDialog();
    }
    if (!isBackButton && !isTapStatus) leave();
}

void AvatarChange::leave() {
    isBack = false;
    home().playSe_Button(true);
    if (SetEndDetails(false)) return avatarController->avatarView(true);
    isBackButton = true;
    home().changePage(ZT_GameMaster::getInstance().TargetMode == FriendMode::StageSelect ? Home::QUEST_STAGE_SELECT
                      : home().getPrevPage() == Home::RAID_AREA_SELECT                   ? Home::RAID_AREA_SELECT
                                                                                         : Home::AVATAR_MENU);
}

void AvatarChange::hideParts() {
    putStageOnLayer("BG");
    if (worldObj) worldObj->setActive(true);  // the sort window may be open
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.TargetMode = FriendMode::List;
    if (!isBackButton || isTapStatus) master.RaidTargetMode = FriendMode::List;  // else the raid's map opens its deck window again
    if (Ref<Footer> footer = Object::findActive<Footer>()) footer->bFooterButtonName.clear();
    CharacterRowPage::hideParts();
}

// --- the character in view ---

/// A drag switches the character as a tap on her icon does.
void AvatarChange::OnEndSnap(int screen) {
    if (screen != nCharacterId && checkSetExecButton()) {
        scrollView->goTo(nCharacterId - 1);
        OnTapping = askBeforeSwitch(screen);
        return;
    }
    if (screen != nCharacterId) switchCharacter(screen);
    CharacterRowPage::OnEndSnap(screen);
}

void AvatarChange::OnButtonCharacterIconClick(int characterId) {
    if (OnTapping) return;
    home().playSe_Button(true);
    if (characterId == nCharacterId) return;
    OnTapping = askBeforeSwitch(characterId);
    if (OnTapping) return;
    switchCharacter(characterId);
    scrollView->goTo(characterId - 1);
}

void AvatarChange::step(int by) {
    if (OnTapping) return;
    home().playSe_Button(true);
    const int neighbour = nCharacterId + by, target = (neighbour + Avatar::characters - 1) % Avatar::characters + 1;
    OnTapping = askBeforeSwitch(target);
    if (OnTapping) return;
    const bool isBeside = target == neighbour && scrollView->page() == nCharacterId - 1;
    switchCharacter(target);
    if (!isBeside) return scrollView->goTo(target - 1);
    by > 0 ? scrollView->next() : scrollView->previous();
}

bool AvatarChange::askBeforeSwitch(int characterId) {
    if (!checkSetExecButton()) return false;
    isCharachange = true;
    ChangeCharacterId = characterId;
    createDialog();
    return true;
}

void AvatarChange::switchCharacter(int characterId) {
    if (isSelect > 0) avatarController->_loadChara(nCharacterId, false);  // she takes off what she has only tried
    setCharacterInView(characterId);
    isFirstSortEnd = false;
    isSelect = list_->SelectedId = 0;
    for (Part& part : parts_) part.selector = part.wearOn = 0;
    const auto rows = avatarController->GetAvatarList(characterId);
    if (!rows) return;
    SetExecButton(false);
    avatarId = rows->front()->ID;
    isChange = true;
    avatarController->ChangeAvatarChara(avatarId, characterId, isReload, false);
    avatarController->checkChangeAvatar(bind(this, &AvatarChange::refreshCharacter));
}

void AvatarChange::refreshCharacter() {
    OnTapping = false;
    SetCostumeItems();
    showTab();
    sortList();
}

void AvatarChange::OnCommitAvatarButtonClick() {
    if (avatarId < 1) return;
    commitLeader(userId, avatarId, nCharacterId);
    SetOncharacterId = nCharacterId;
    showLeader();
}

void AvatarChange::showLeader() {
    const Ref<Object> crown = child("CharacterChange/Leader");
    crown->setActive(isCharacter(SetOncharacterId));
    if (crown->active()) crown->setPosition(iconOf(SetOncharacterId)->position());
}
