/*
 * Builds the characters' figures, places them and lets them move by chance. setup has to come
 * first, since the choice of motions needs its table of target sets; addChara then builds hidden
 * figures, and setPos_All places and shows those that have a row. From there update plays motions
 * as their timers run out. dicChara holds the figures by key and the registry's L_USER_AVATAR_HOME
 * list the rows; nHomeId ties the two together as an index into that list, so whatever adds or
 * takes away rows has to keep it right.
 */
#include "home/ZT_HomeAvatar.h"

#include <algorithm>

#include "avatar/model/AvatarModel.h"
#include "core/AssetBundleMng.h"
#include "core/Debug.h"
#include "core/ZT_Clock.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/object/Time.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
constexpr vec3 INIT_POS{0}, DIR_RIGHT{1, 1, 1}, DIR_LEFT{-1, 1, 1};
// Seconds until a motion, and how many more chance may add: the first after she is placed, and the later ones.
constexpr float ANIM_START_WAIT_TIME = 1, ANIM_START_RANDOM_TIME = 4, ANIM_WAIT_TIME = 3, ANIM_RANDOM_TIME = 12;
constexpr char LABEL_SP_ANIM[] = "SP_", LABEL_SP_ANIM_BASE[] = "_Base", LABEL_SP_ANIM_FACE[] = "_Face";

// One layout for setPos_All. fSize scales the figure and zoom the world around it: one alone comes
// to 0.5 * 1.2 = 0.6, three or more to 0.3 * 0.65 = 0.195, before the scene's own scale.
struct PosInfo {
    float fSize;
    vec2 vecRect;  // how far chance moves all but the first
    std::span<const vec2> listPos;
    float zoom;  // of their world, so that all stand on the ground between the buttons
};
constexpr vec2 placeOfOne[] = {{0, 0}}, placesOfTwo[] = {{-1.1f, 0}, {1.1f, 0}};
// Their number is also the most that setPos_All places: rows past the sixth are left alone.
constexpr vec2 placesOfMore[] = {{0, -0.6f}, {1.8f, -0.3f}, {-1.4f, -0.2f}, {-0.6f, 1}, {1, 0.7f}, {-2, 0.6f}};
/// For one, for two, and for more.
constexpr PosInfo POS_INFO[] = {
    {0.5f, {0, 0}, placeOfOne, 1.2f}, {0.5f, {0, 0}, placesOfTwo, 0.85f}, {0.3f, {0.6f, 0.4f}, placesOfMore, 0.65f}};

ListOf<L_USER_AVATAR_HOME>& homeRows() { return *gameData().listL_UserAvatarHome; }

double momentIn(float least, float more) { return Time::now() + least + Random::range(0.f, 1.f) * more; }
// Sets the ids apart by height until the layout is made: id 30 starts at y = 1.5.
vec3 firstPlaceOf(int nCharaId) { return INIT_POS + vec3(0, float(nCharaId) / 20, 0); }
bool isSpecialMotion(const M_AVATAR_ANIMATION& row) { return row.MOTION_NAME.find(LABEL_SP_ANIM) != Text::npos; }

void standAt(ZT_HomeAvatar::CharaInfo& chara, vec2 place) {
    chara.vecPos = {place, place.y};  // who stands higher stands behind
    chara.goChara->setPosition(chara.vecPos);
}

/// Without a start it is always; without an end never.
bool _isTime(int64_t now, const Text& sStart, const Text& sEnd) {
    const int64_t start = ZT_Master::convertDateTime(sStart);
    return start == 0 || (start <= now && now < ZT_Master::convertDateTime(sEnd));
}

/// Ids and ranks are lists; "0" stands for any.
bool _isWearCostume(int nWornId, const Text& sItemIds, const Text& sItemRanks) {
    if (sItemIds == "0") return true;
    Ref<L_USER_AVATAR_ITEM> worn = AvatarModel::ownedItem(nWornId);
    auto names = [](const Text& list, int value) { return std::ranges::any_of(split(list, ","), [value](auto& entry) { return readInt(entry) == value; }); };
    // For the ids "12,15" and the ranks "2,3", item 15 of rank 3 fits and of rank 1 does not. With
    // nothing owned in the slot just "0" fits, and an entry that is no number matches nothing.
    return worn && names(sItemIds, worn->AVATAR_ITEM_ID) && (sItemRanks == "0" || sItemRanks.starts_with("0,") || names(sItemRanks, worn->RANK));
}

bool isDressedFor(const M_AVATAR_ANIMATION& row, const L_USER_AVATAR& avatar) {
    return _isWearCostume(avatar.HAIR_ID, row.HEAD_ID, row.HEAD_RANK) && _isWearCostume(avatar.CLOTHE_ID, row.BODY_ID, row.BODY_RANK) &&
           _isWearCostume(avatar.LEFT_ID, row.ITEM_L_ID, row.ITEM_L_RANK) && _isWearCostume(avatar.RIGHT_ID, row.ITEM_R_ID, row.ITEM_R_RANK);
}
}  // namespace

void ZT_HomeAvatar::setup() {
    removeAll(false);
    sBatchNum = "";
    // The scale is read when the world is found and not again: setPos_All multiplies it by a zoom,
    // and reading it back would make the zooms pile up.
    if (!go3DWorld && (go3DWorld = Object::findEvenHidden("3D_Canvas/3DWorld"))) worldScale_ = go3DWorld->scale();
    dicAnimClip.clear();
    dicTargetSetid.clear();
    for (auto& row : ZT_LocalData::loadData<M_TARGET_SET>()) dicTargetSetid[row->TARGET_SET_ID].push_back(row->TARGET_ID);
}

// --- who stands there ---

Text ZT_HomeAvatar::addChara(const Ref<L_USER_AVATAR>& cL_Avatar, bool bMain) {
    if (!cL_Avatar) return "";
    const Text& sKey = cL_Avatar->ASSET_NAME;
    if (CharaInfo* known = dicChara.find(sKey)) {
        known->vecPos = firstPlaceOf(cL_Avatar->CHARACTER_ID);
    } else {
        Ref<ZT_Avatar> model = AvatarModel::create(AvatarModel::versionOf(*cL_Avatar), cL_Avatar->CHARACTER_ID, go3DWorld);
        if (!model) return "";
        CharaInfo& chara = dicChara[sKey] = {.nId = cL_Avatar->CHARACTER_ID, .cAvatar = model, .goChara = &model->object()};
        // Has to be settled before _listupAnim, which leaves special motions out for this version.
        if (model->eVer == ZT_Avatar::E_VERSION::FIRST) chara.eVertion = ZT_Def::E_AVATAR_VERTION::RELEASE;
        chara.goChara->setName(sKey);
        model->setup(*cL_Avatar);
        addTouchArea(chara);
        _listupAnim(*cL_Avatar, chara);
        standAt(chara, firstPlaceOf(chara.nId));
        chara.goChara->setActive(false);
        chara.fAnimTimer = momentIn(ANIM_WAIT_TIME, ANIM_RANDOM_TIME);
    }
    // changeChara passes true because it puts the row in front itself; here it would go to the
    // end.
    if (!bMain) _setLocalAvatarData(sKey);
    return sKey;
}

void ZT_HomeAvatar::addChara(const Ref<L_USER_AVATAR>& cL_Avatar, int nHomeId) {
    CharaInfo* chara = dicChara.find(addChara(cL_Avatar, false));
    if (!chara || nHomeId < 0 || nHomeId >= int(homeRows().size())) return;
    const L_USER_AVATAR_HOME& row = *homeRows()[nHomeId];
    chara->nHomeId = nHomeId;
    standAt(*chara, {row.POS_X, row.POS_Y});
    if (row.DIR >= ZT_MouseEvent_Avatar::UP && row.DIR <= ZT_MouseEvent_Avatar::RIGHT) chara->eDir = ZT_MouseEvent_Avatar::E_DIR(row.DIR);
    if (row.DIR == ZT_MouseEvent_Avatar::LEFT) chara->goChara->setScale(DIR_LEFT);
    if (row.DIR == ZT_MouseEvent_Avatar::RIGHT) chara->goChara->setScale(DIR_RIGHT);
}

void ZT_HomeAvatar::addTouchArea(const CharaInfo& chara) {
    // The area bears the figure's key as its name, because onShortTap finds the character by the
    // name of the object it is given.
    Ref<Object> area = GX_wxUtility::createImage(chara.goChara->name(), chara.goChara, nullptr);
    area->get<Image>()->setColor({1, 1, 1, 0});
    area->setSizeDelta({2, 4});
    area->setPivot({0.5f, 0});
    area->setPosition(vec3(0));
    Ref<ZT_MouseEvent_Avatar> touch = area->add<ZT_MouseEvent_Avatar>();
    touch->onShortTap = bind(this, &ZT_HomeAvatar::onShortTap);
    touch->setup(0.3f);
}

void ZT_HomeAvatar::changeChara(int nCharaId) {
    auto& rows = homeRows();
    if (!rows.empty()) {
        Text sKey;
        for (auto& [key, chara] : dicChara)
            if (sKey.empty() && chara.nId == nCharaId) sKey = key;
        if (sKey.empty()) sKey = addChara(gameData().listL_UserAvatar->find(&L_USER_AVATAR::CHARACTER_ID, nCharaId), true);
        if (sKey.empty()) return;
        // Both rows go before the new one is put in front. Out of A, B, C, D, with C chosen, A's
        // row goes and the others keep 1, 2 and 3; taking C's row then brings D to 2; with C in
        // front, B at 1 and D at 2 are right again. The name is copied because the row that owns
        // it is erased within the call.
        _deleteLocalAvatarData(Text(rows.front()->CHARACTER_NAME));
        _deleteLocalAvatarData(sKey);
        L_USER_AVATAR_HOME& row = **rows.insert(rows.begin(), make<L_USER_AVATAR_HOME>());
        row.CHARACTER_ID = nCharaId, row.CHARACTER_NAME = sKey;
        row.POS_X = row.POS_Y = 0, row.DIR = ZT_MouseEvent_Avatar::RIGHT, row.IS_ACTIVE = 1;
        dicChara[sKey].nHomeId = 0;
    }
    ZT_LocalData::saveData(gameData().listL_UserAvatarHome);
}

void ZT_HomeAvatar::hide(const Text& sKey) {
    CharaInfo* chara = dicChara.find(sKey);
    if (!chara) return;
    chara->goChara->setActive(false);
    chara->eState = HIDE;
    _deleteLocalAvatarData(sKey);
}

void ZT_HomeAvatar::hide_all() {
    for (auto& [sKey, chara] : dicChara) {
        chara.goChara->setActive(false);
        if (chara.eState != WAIT) chara.vecPos = chara.vecDragPos;
        chara.eState = chara.eState == WAIT ? RETURN_WAIT : WAIT;
    }
}

void ZT_HomeAvatar::removeAll(bool bResetData) {
    if (bResetData) {
        homeRows().clear();
        ZT_LocalData::removeData<L_USER_AVATAR_HOME>();
    }
    for (auto& [sKey, chara] : dicChara) chara.goChara->destroy();
    dicChara.clear();
}

int ZT_HomeAvatar::getHomeId(std::string_view sKey) const { return dicChara.has(sKey) ? dicChara.find(sKey)->nHomeId : -1; }

void ZT_HomeAvatar::setPos_All() {
    const int count = std::min(int(homeRows().size()), int(std::size(placesOfMore)));
    if (count == 0) return;
    const PosInfo& layout = POS_INFO[std::min(count, int(std::size(POS_INFO))) - 1];
    if (go3DWorld) go3DWorld->setScale(worldScale_ * layout.zoom);
    const std::vector<int> order = ZT_Math::getNotConflictRandom(count - 1);
    for (int i = 0; i < count; ++i) {
        const Text sKey = homeRows()[i]->CHARACTER_NAME;
        CharaInfo* chara = dicChara.find(sKey);
        if (!chara || chara->nHomeId < 0) continue;
        // The leader stands exactly on her spot; the others are shifted by up to vecRect, which is
        // zero in the layout for two.
        standAt(*chara, layout.listPos[i] + (i == 0 ? vec2(0) : vec2(Random::inUnitSphere()) * layout.vecRect));
        const bool isOlder = chara->eVertion == ZT_Def::E_AVATAR_VERTION::RELEASE;
        // The first faces right. For the others an odd number in order means right and an even one
        // left, where a negative x mirrors the figure.
        const vec2 facing = i == 0 || order[i - 1] % 2 == 1 ? DIR_RIGHT : DIR_LEFT;
        // The older version is drawn a little smaller, 0.3 * 0.92 = 0.276 in a group of three or
        // more, and almost flat in depth.
        chara->goChara->setScale({facing * layout.fSize * (isOlder ? 0.92f : 1), isOlder ? 0.01f : 1});
        chara->fAnimTimer = momentIn(ANIM_START_WAIT_TIME, ANIM_START_RANDOM_TIME);
        chara->eState = WAIT;
        chara->goChara->setActive(true);
        chara->cAvatar->animChara->evaluate();
        _setLocalAvatarData(sKey);
    }
}

// --- rows ---

void ZT_HomeAvatar::_setLocalAvatarData(const Text& sKey) {
    CharaInfo& chara = dicChara[sKey];
    // Sought by character id, not by key, so adding a character again renews her row instead of
    // giving her a second.
    Ref<L_USER_AVATAR_HOME> row = homeRows().find(&L_USER_AVATAR_HOME::CHARACTER_ID, chara.nId);
    if (!row) {
        // The size before the row is added is the index it will get.
        chara.nHomeId = int(homeRows().size());
        row = homeRows().emplace_back(make<L_USER_AVATAR_HOME>());
        row->CHARACTER_ID = chara.nId;
        row->CHARACTER_NAME = sKey;
    }
    row->POS_X = chara.vecPos.x;
    row->POS_Y = chara.vecPos.y;
    row->DIR = chara.eDir;
}

/// The first row is taken away only to be filled again, so the others keep their numbers then.
void ZT_HomeAvatar::_deleteLocalAvatarData(const Text& sKey) {
    CharaInfo* chara = dicChara.find(sKey);
    const auto row = std::ranges::find_if(homeRows(), [&](auto& row) { return chara ? row->CHARACTER_ID == chara->nId : row->CHARACTER_NAME == sKey; });
    if (row == homeRows().end()) return;
    homeRows().erase(row);
    const int nHomeId = chara ? std::exchange(chara->nHomeId, -1) : -1;
    for (auto& [key, other] : dicChara)
        if (nHomeId >= 1 && other.nHomeId > nHomeId) --other.nHomeId;
}

// --- motions ---

void ZT_HomeAvatar::_listupAnim(const L_USER_AVATAR& cL_Avatar, CharaInfo& chara) {
    const int64_t now = ZT_Master::convertDateTime(ZT_Clock::getServerTime().text("yyyy-MM-dd HH:mm:ss"));
    for (auto& row : ZT_LocalData::loadData<M_AVATAR_ANIMATION>({{"SCENE", Text("HOME")}})) {
        if (!_isTargetSetId(row->TARGET_SET_ID, chara.nId) || !_isTime(now, row->START_DATE, row->END_DATE)) continue;
        if (!isDressedFor(*row, cL_Avatar) || row->RATE < 1) continue;
        // Comes last because it may load clips, which rows already ruled out do not need. The list
        // is filled when the figure is built, so clips that reach memory later do not bring the
        // motion back until she is built anew.
        if (isSpecialMotion(*row) && (chara.eVertion == ZT_Def::E_AVATAR_VERTION::RELEASE || !loadSpecialClips(*row))) continue;
        chara.listAnim.push_back(row);
        chara.nAnimRateMax += row->RATE;
    }
}

bool ZT_HomeAvatar::_isTargetSetId(int nTargetSetId, int nCharaId) const {
    const std::vector<int>* members = dicTargetSetid.find(nTargetSetId);
    return members && std::ranges::find(*members, nCharaId) != members->end();
}

/// False unless they are in a bundle that is in memory.
bool ZT_HomeAvatar::loadSpecialClips(const M_AVATAR_ANIMATION& row) {
    // Both clips are stored together, so the base alone tells that the face is there too.
    if (dicAnimClip.has(row.MOTION_NAME + LABEL_SP_ANIM_BASE)) return true;
    Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(row.SP_ASSET_PATH);
    Ref<Clip> base = bundle ? bundle->load<Clip>(row.SP_ASSET_NAME + LABEL_SP_ANIM_BASE) : nullptr;
    Ref<Clip> face = bundle ? bundle->load<Clip>(row.SP_ASSET_NAME + LABEL_SP_ANIM_FACE) : nullptr;
    if (!base || !face) return false;
    dicAnimClip.set(row.MOTION_NAME + LABEL_SP_ANIM_BASE, base);
    dicAnimClip.set(row.MOTION_NAME + LABEL_SP_ANIM_FACE, face);
    return true;
}

void ZT_HomeAvatar::_changeAnim(CharaInfo& chara) {
    int left = Random::range(0, chara.nAnimRateMax);
    // With rates 50, 30 and 20 and a draw of 65, the first leaves 15 and the second -15, so the
    // second is taken: a row's chance is its share of the sum. An empty list gives no choice, and
    // she just waits again.
    const auto chosen = std::ranges::find_if(chara.listAnim, [&left](auto& row) { return (left -= row->RATE) < 0; });
    if (chosen == chara.listAnim.end()) {
        chara.eState = WAIT;
        chara.fAnimTimer = momentIn(ANIM_WAIT_TIME, ANIM_RANDOM_TIME);
        return;
    }
    const Text& name = (*chosen)->MOTION_NAME;
    if (isSpecialMotion(**chosen))
        chara.cAvatar->playSpAnim((*chosen)->SP_ASSET_NAME, dicAnimClip.get(name + LABEL_SP_ANIM_BASE), dicAnimClip.get(name + LABEL_SP_ANIM_FACE));
    else
        chara.cAvatar->playAnim_fixed(name, true, 0);
    chara.eState = ANIM;
}

void ZT_HomeAvatar::update() {
    for (auto& [sKey, chara] : dicChara) {
        // Timers count in WAIT alone, so a character put away by hide starts nothing here.
        if (chara.eState == WAIT && chara.fAnimTimer < Time::now()) {
            _changeAnim(chara);
        } else if (chara.eState == ANIM && !chara.cAvatar->isStand()) {
            // isStand tells that the motion has run out. The next one follows 3 to 15 seconds
            // later.
            chara.eState = WAIT;
            chara.fAnimTimer = momentIn(ANIM_WAIT_TIME, ANIM_RANDOM_TIME);
        }
    }
}

void ZT_HomeAvatar::onShortTap(const Ref<Object>& go) {
    Debug::Log("onShortTap : " + go->name());
    // A tap does not wait for the timer and also cuts into a motion that is running.
    if (CharaInfo* chara = dicChara.find(go->name())) _changeAnim(*chara);
}
