#include "avatar/stage/Avatar.h"

#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/model/AvatarModel.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"

REGISTER(Avatar)

namespace {
constexpr vec3 offStage{-5, 0, 0};

bool isCharacter(int nCharacter) { return nCharacter >= 1 && nCharacter <= Avatar::characters; }
}  // namespace

Avatar::Avatar() : userId(readInt(ZT_Config::getInstance().sUserId).value_or(0)) {}

void Avatar::wake() { avatarItemModel = object().getOrAdd<ZT_AvatarItem>(); }

void Avatar::start() {
    Footer = Object::find("Footer");
    TapGuardObj = Object::find("TapGuard");
    if (TapGuardObj) TapGuardObj->setActive(false);
    if (isCreated) Initialize();
}

void Avatar::onDestroy() {
    if (nowChanging) nowChanging->destroy();
    for (Slot& slot : slots_) slot.clear();
}

// --- models ---

void Avatar::Initialize() {
    if (Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>()) userId = status->USER_ID;
    InitializeAnimation();
    if (ZT_GameMaster::getInstance().TargetFriendId != 0) return;
    startTime = float(Time::real());
    if (Ref<L_USER_AVATAR> row = avatarItemModel->GetUserActiveAvatar(userId)) _loadChara(*row);
}

Ref<ListOf<L_USER_AVATAR>> Avatar::GetAvatarList(int characterId) const {
    ZT_LocalData::Conditions conditions{{"USER_ID", userId}};
    if (characterId > 0) conditions.push_back({"CHARACTER_ID", characterId});
    auto rows = ZT_LocalData::loadOrEmpty<L_USER_AVATAR>(conditions);
    return rows->empty() ? nullptr : rows;
}

Ref<ZT_Avatar> Avatar::modelOf(int nCharacter) const { return isCharacter(nCharacter) ? slots_[nCharacter - 1].model : nullptr; }
Ref<Object> Avatar::userAvatar(int nCharacter) const { return modelOf(nCharacter) ? &modelOf(nCharacter)->object() : nullptr; }
Ref<Object> Avatar::userShadow(int nCharacter) const { return isCharacter(nCharacter) ? slots_[nCharacter - 1].shadow : nullptr; }

void Avatar::Slot::clear() {
    if (model) model->object().destroy();
    if (shadow) shadow->destroy();
    *this = {};
}

bool Avatar::clearOtherRig(Slot& slot, ZT_Avatar::E_VERSION eVersion) {
    if (slot.model && slot.model->eVer != eVersion) slot.clear();
    return !slot.model;
}

void Avatar::_loadChara(const L_USER_AVATAR& row) {
    const ZT_Avatar::E_VERSION eVersion = AvatarModel::versionOf(row);
    Ref<ZT_Avatar>& model = slots_[0].model;
    if (clearOtherRig(slots_[0], eVersion))
        model = AvatarModel::create(eVersion, row.CHARACTER_ID, Object::findEvenHidden("3DWorld_Costume"));
    else
        AvatarModel::giveController(*model, row.CHARACTER_ID);
    if (!model) return;
    model->object().setName(MY_AVATAR_OBJECT);
    model->setPos({0, -0.2f, 0});
    model->setScale(eVersion == ZT_Avatar::E_VERSION::FIRST ? vec3(0.46f, 0.46f, 0.5f) : vec3(0.5f));
    model->setup(row);
    model->setActive(isView);
}

void Avatar::_loadChara(const L_USER_AVATAR& row, int nCharacter, bool isReload) {
    if (!isCharacter(nCharacter)) return;
    if (clearOtherRig(slots_[nCharacter - 1], AvatarModel::versionOf(row))) return buildInSlot(row, nCharacter, StartPos);
    if (!isReload) modelOf(nCharacter)->setup(row);
}

void Avatar::_loadChara(int nCharacter, bool isReload) {
    if (auto rows = GetAvatarList(nCharacter)) _loadChara(*rows->front(), nCharacter, isReload);
}

void Avatar::buildInSlot(const L_USER_AVATAR& row, int nCharacter, vec3 position) {
    const ZT_Avatar::E_VERSION eVersion = AvatarModel::versionOf(row);
    Ref<Object> place = Object::findEvenHidden(format("3DWorld_Costume/AvatarScrollView/Content/UserAvatar{0}", nCharacter));
    Ref<ZT_Avatar> model = slots_[nCharacter - 1].model = AvatarModel::create(eVersion, row.CHARACTER_ID, place);
    if (!model) return;
    model->object().setName(MY_AVATAR_OBJECT);
    model->setPos(position);
    model->setScale(vec3(eVersion == ZT_Avatar::E_VERSION::FIRST ? 55 : 60));
    model->setup(row);
}

void Avatar::changeCostume(int nType, int nAvatarId, const Ref<L_USER_AVATAR_ITEM>& item, int nHairId, int nClotheId, int nLeftId, int nRightId) {
    const int nCharacter = ZT_GameMaster::getInstance().avatarCharacterId;
    Ref<L_USER_AVATAR> row = avatarItemModel->GetUserAvatar(userId, 0, nAvatarId);
    if (!row || !isCharacter(nCharacter)) return;
    row->HAIR_ID = nHairId, row->CLOTHE_ID = nClotheId, row->LEFT_ID = nLeftId, row->RIGHT_ID = nRightId;
    if (auto place = ZT_AvatarItem::placeOf(nType)) row.get()->*place = item ? item->ID : nType >= AVATAR_ITEM_TYPE_LEFT ? 0 : row.get()->*place;
    if (clearOtherRig(slots_[nCharacter - 1], AvatarModel::versionOf(*row))) return buildInSlot(*row, nCharacter, StartPos2);
    modelOf(nCharacter)->setup(nType, item);
}

void Avatar::delete_() {
    if (Ref<Object> model = userAvatar()) model->destroy();
    slots_[0].model.clear();
}

// --- showing ---

void Avatar::avatarView(bool isView) {
    if (isView) return avatarView(true, {0, 0.25f, 0}, false);
    if (Ref<Object> model = userAvatar()) model->setActive(false);
}

void Avatar::avatarView(bool isView, vec3 pos, bool isRandom) {
    if (!userAvatar()) return;
    isView ? void(checkChange(pos, isRandom)) : avatarView(false);
    isAvatarView = isView;
}

Routine Avatar::checkChange(vec3, bool) {
    if (!userAvatar()) co_await nextFrame();
    while (modelOf(1) && !modelOf(1)->isLoadComplete()) co_await nextFrame();
    co_await showWhenDressed(userAvatar());
}

Routine Avatar::showWhenDressed(Ref<Object> model) {
    while (model && model->get<ZT_Avatar>() && !model->get<ZT_Avatar>()->isLoadComplete()) co_await nextFrame();
    co_await endOfFrame();
    if (model && !changeAnimation) model->setActive(true);
}

Routine Avatar::UserAvatarReload(bool isView, Done callback) {
    if (Ref<Object> model = userAvatar()) model->setPosition(offStage);
    SetOffItemTypes.clear();
    avatarView(isView);
    callback();
    co_return;
}

void Avatar::StandView(bool isView) {
    if (Ref<Object> stand = Object::findEvenHidden("BG_Canvas/Stand")) stand->setActive(isView);
}

void Avatar::friendAvatarView(Ref<Object> FObj, bool isView, vec3 pos, bool isRandom) {
    if (!FObj) return;
    if (isView) return void(checkFriendChange(FObj, pos, isRandom));
    FObj->setPosition(offStage);
    FObj->setActive(false);
}

Routine Avatar::checkFriendChange(Ref<Object> FObj, vec3 pos, bool) {
    if (!FObj) co_return;
    FObj->setActive(true);
    FObj->setPosition(pos);
    friendFlg = true;
}

Routine Avatar::checkFriendChange(vec3) { co_await showWhenDressed(friendAvatar); }

Routine Avatar::checkFriendChange(Ref<Object> FObj, Done callback) {
    if (!FObj) co_return;
    friendFlg = true;
    callback();
}

void Avatar::MeasureAvatarCreate(float rapTime, const Text& msg, bool isSetData, bool isFinish) {
    if (isFinish) return;
    if (preRapTime == 0) preRapTime = startTime;
    if (isSetData) textData += msg + "：" + toText(rapTime - preRapTime) + "\n";
    preRapTime = rapTime;
}
