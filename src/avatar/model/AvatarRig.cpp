/*
 * Dresses a model from up to four bundles, for head, body and both hands, and keeps her hidden
 * until the first full costume has arrived. A setup turns its row into bundle names and requests
 * them; what is at hand is used at once, the rest is fetched and, if slow to decode, queued.
 * Pictures wait in arrived_ until four sheets have settled, then go on together. A missing bundle
 * settles too, so she still appears. The setup number keeps late replies to an earlier costume
 * from being worn.
 */
#include "avatar/model/AvatarRig.h"

#include <algorithm>

#include "core/AssetBundleMng.h"
#include "core/Debug.h"
#include "data/ZT_LocalData.h"
#include "data/records/Battle.h"
#include "data/records/Social.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "net/ZT_ApiAssetMng.h"

namespace {
// Also the number of sheets that must settle before she is shown; the pet is not counted, as it
// comes in place of the right hand.
constexpr int partsOfCostume = 4;
/// In the order of the sheets.
constexpr const char* bundleWords[] = {ZT_Avatar::ASSET_KEY_HEAD, ZT_Avatar::ASSET_KEY_BODY, ZT_Avatar::ASSET_KEY_ITEM_L, ZT_Avatar::ASSET_KEY_ITEM_R};

/// The sheet that a bundle's name tells; -1 if it tells none.
int sheetOfBundle(const Text& name) {
    // The first word found in the name decides, and its index is the sheet.
    for (int sheet = 0; sheet < partsOfCostume; ++sheet)
        if (name.find(bundleWords[sheet]) != Text::npos) return sheet;
    return -1;
}

/// The look that the player has chosen for the item, else the one that its rank has earned.
Text lookOf(const L_USER_AVATAR_ITEM& item, bool isMaxRank) {
    // A stored choice overrides the rank: with IS_CHANGE 1 she wears the ordinary look even at the
    // highest rank, with another value the look of the highest rank.
    if (auto choice = ZT_LocalData::loadFirst<L_USER_AVATAR_CHANGE>({{"ID", item.ID}})) isMaxRank = choice->IS_CHANGE != 1;
    return lower(isMaxRank ? item.MAX_RANK_ASSET_PATH : item.ASSET_PATH);
}

void showPart(const Ref<Object>& part, bool shown) {
    if (part) part->setActive(shown);
}
}  // namespace

void AvatarRig::_init() {
    // The setups call this first, so it has to do its work once only; a second run would register
    // the parts again.
    if (eState != NONE) return;
    goChara = child("Avatar");
    goShadow = child("Shadow");
    if (goChara) {
        animChara = goChara->get<Animator>();
        findParts();
    }
    // She stays unseen until showIfComplete draws her.
    drawAvatar(false);
    if (!ZT_LocalData::isLocalData<L_USER_AVATAR_CHANGE>()) ZT_LocalData::saveData(make<ListOf<L_USER_AVATAR_CHANGE>>());
    eState = INIT;
}

// Registers a part under the sheet that paints it; several parts can share one sheet. It searches
// below goChara, which must be set before.
Ref<Object> AvatarRig::findPart(const Text& path, Sheet sheet) {
    Ref<Object> found = goChara->child(path);
    Ref<FigurePart> part = found ? found->get<FigurePart>() : nullptr;
    // An object without a FigurePart is logged and still returned, possibly as null, but it will
    // not be painted.
    if (!part) return logContent(object().name(), 0, "has no part " + path), found;
    parts_[sheet].push_back(part);
    // Remembers the template's own sprite before a costume covers it; paint returns to it when
    // there is no picture.
    plain_[sheet] = part->sprite();
    return found;
}

// --- what she wears ---

void AvatarRig::setup(const L_USER_AVATAR& row) {
    _init();
    AvatarInfo& info = cAvatarInfo;
    info.nHairId = row.HAIR_ID, info.nClotheId = row.CLOTHE_ID, info.nLeftId = row.LEFT_ID, info.nRightId = row.RIGHT_ID;
    listAvatarItem.clear();
    const auto items = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>();
    // Looks up one worn item, stores its SP type through the reference and returns its bundle
    // name, or an empty one. A missing item still adds a null to listAvatarItem, so that the
    // places in the list stay fixed.
    auto take = [&](int id, int& nSp) {
        Ref<L_USER_AVATAR_ITEM> item = id > 0 ? items->find(&L_USER_AVATAR_ITEM::ID, id) : nullptr;
        listAvatarItem.push_back(item);
        nSp = item ? item->SP_TYPE : 0;
        return item ? lookOf(*item, item->RANK >= item->MAX_RANK) : Text();
    };
    const Text hair = take(row.HAIR_ID, info.nHairSp), clothes = take(row.CLOTHE_ID, info.nClotheSp);
    // The right hand is taken before the left, which makes the list run hair, clothes, right,
    // left. The setup call below has the left first.
    const Text rightHand = take(row.RIGHT_ID, info.nRightSp), leftHand = take(row.LEFT_ID, info.nLeftSp);
    setup(row.ID, hair, clothes, leftHand, rightHand);
}

void AvatarRig::setup(const L_TEMP_FRIEND& row) {
    AvatarInfo& info = cAvatarInfo;
    info.nHairId = row.HAIR_ID, info.nClotheId = row.CLOTHE_ID, info.nLeftId = row.LEFT_ID, info.nRightId = row.RIGHT_ID;
    setupFriend(row.FRIEND_ID, row);
}

void AvatarRig::setup(const L_FRIEND& row) {
    // The row is read for paths instead of ids here; 1 or 0 is enough, since drawAvatar just asks
    // whether the id is at least 1.
    cAvatarInfo.nLeftId = !row.LEFT_ASSET_PATH.empty();
    cAvatarInfo.nRightId = !row.RIGHT_ASSET_PATH.empty();
    setupFriend(row.USER_ID, row);
}

template <class Row>
void AvatarRig::setupFriend(int nUserId, const Row& row) {
    AvatarInfo& info = cAvatarInfo;
    // Set before the bundles are requested, because nRightSp decides which picture is read from
    // the right hand's bundle.
    info.nHairSp = row.HAIR_SP_TYPE, info.nClotheSp = row.CLOTHE_SP_TYPE, info.nLeftSp = row.LEFT_SP_TYPE, info.nRightSp = row.RIGHT_SP_TYPE;
    listAvatarItem.clear();
    setup(nUserId, lower(row.HAIR_ASSET_PATH), lower(row.CLOTHE_ASSET_PATH), lower(row.LEFT_ASSET_PATH), lower(row.RIGHT_ASSET_PATH));
}

void AvatarRig::setup(int nUserId, const Text& sHairId, const Text& sClotheId, const Text& sLeftId, const Text& sRightId) {
    _init();
    cAvatarInfo.nUserId = nUserId;
    // Makes replies to the setup before stale. This and the reset of the count must precede the
    // requests, which can settle at once when a bundle is already loaded.
    ++setups_;
    nDLCount = 0;
    eState = LOAD;
    request(head, sHairId + suffix());
    request(body, sClotheId + suffix());
    // The names for the hands are used without the suffix that head and body get.
    request(left, sLeftId);
    request(right, sRightId);
}

// Changes one part of a dressed model. Neither the setup number nor the count is reset, so the
// four settled sheets still count and the new part shows as soon as it arrives, while the old one
// stays on until then.
void AvatarRig::setup(int nType, const Ref<L_USER_AVATAR_ITEM>& item) {
    _init();
    eState = LOAD;
    const Text look = item ? lookOf(*item, item->RANK == item->MAX_RANK) : Text();
    if (nType == 1 && item) request(head, look + suffix());
    if (nType == 2 && item) request(body, look + suffix());
    if (nType == 3) {
        cAvatarInfo.nLeftId = bool(item);
        if (!item) cAvatarInfo.nLeftSp = 0;
        request(left, look);
    }
    if (nType == 4) {
        cAvatarInfo.nRightId = bool(item);
        // Must be set before the request, which may read the picture at once: 1 means the pet's
        // picture, 0 the one for the hand.
        cAvatarInfo.nRightSp = item && item->SP_TYPE == 1;
        request(right, look);
    }
    // When no bundle was requested, as for a head without an item, this brings a fully dressed
    // model from LOAD back to DRAW.
    showIfComplete();
}

// --- bundles ---

void AvatarRig::request(Sheet sheet, const Text& name) {
    wanted_[sheet] = name;
    // Forgets a picture that arrived for the previous name but was not yet put on.
    arrived_[sheet].reset();
    if (Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(name)) return putOn(name, bundle);
    if (!name.empty()) return fetch(name);
    if (sheet == head || sheet == body) Debug::Log("an avatar without a name for her head or her clothes");
    // No name means an empty sheet: it settles at once, so that the count can still reach four.
    wear(sheet, {});
    settle();
}

void AvatarRig::fetch(const Text& name) {
    // The setup number is copied when the load starts, and onBundle compares it with the one
    // current at the reply.
    ZT_ApiAssetMng::load(name, bind(this, [this, number = setups_, name](const Ref<Bundle>& bundle) { onBundle(number, name, bundle); }));
}

void AvatarRig::onBundle(int setupNumber, const Text& name, const Ref<Bundle>& bundle) {
    if (!bundle && ZT_ApiAssetMng::isContainsKey(name)) return;  // it is tried again
    if (setupNumber == setups_) putOn(name, bundle);
}

/// A sheet that is not decoded yet goes to another thread first, so that no frame has to wait for it.
void AvatarRig::putOn(const Text& name, const Ref<Bundle>& bundle) {
    const int sheet = sheetOfBundle(name);
    // Goes on directly when there is nothing to decode, when the name tells no sheet, or when
    // decoding is quick.
    if (!bundle || sheet < 0 || !bundle->takesLong(pictureName(Sheet(sheet)), typeid(Texture))) return _onGetAssetBundleAPI(name, bundle);
    undecoded_.push_back({setups_, name, bundle});
    // Starts the queue just for its first entry; with more in it a decoding is already running,
    // and its callback takes the next.
    if (undecoded_.size() == 1) decodeNext();
}

/// One after the other, so that no two of them go to the graphics side in one frame.
void AvatarRig::decodeNext() {
    const Undecoded& next = undecoded_.front();
    next.bundle->loadLater<Texture>(pictureName(Sheet(sheetOfBundle(next.name))), bind(this, [this](Ref<Texture>) {
        // The entry being decoded stays at the front until now, so the front is the right one. It
        // is copied because the erase removes it.
        const Undecoded decoded = undecoded_.front();
        undecoded_.erase(undecoded_.begin());
        // Waiting entries of an earlier setup are dropped undecoded.
        std::erase_if(undecoded_, [this](const Undecoded& one) { return one.setupNumber != setups_; });
        if (!undecoded_.empty()) decodeNext();
        if (decoded.setupNumber == setups_) _onGetAssetBundleAPI(decoded.name, decoded.bundle);
    }));
}

void AvatarRig::_onGetAssetBundleAPI(const Text& sKey, const Ref<Bundle>& bundle) {
    const int named = sheetOfBundle(sKey);
    if (!bundle) {
        Debug::Log(sKey + " : _onGetAssetBundleAPI Error");
        // A failed bundle empties the sheets that asked for it by name, as the name is all that is
        // known.
        for (Sheet sheet : {head, body, left, right})
            if (wanted_[sheet] == sKey) wear(sheet, {});
    } else if (named >= 0 && std::ranges::find(wanted_, sKey) != std::end(wanted_)) {
        Ref<Texture> texture = bundle->load<Texture>(pictureName(Sheet(named)));
        if (!texture) Debug::Log(sKey + " : lacks " + pictureName(Sheet(named)));
        wear(Sheet(named), texture);
    }
    // Failures count as well; otherwise one missing bundle would keep her unseen.
    settle();
}

const char* AvatarRig::pictureName(Sheet sheet) const {
    constexpr const char* names[sheets] = {"head.png", "body.png", "Item_L.png", "Item_R.png", "pet.png"};
    // A right-hand item with an SP type other than 0 is a pet: the bundle is still the right
    // hand's, but its picture is pet.png.
    return names[sheet == right && cAvatarInfo.nRightSp != 0 ? pet : sheet];
}

void AvatarRig::settle() {
    ++nDLCount;
    showIfComplete();
}

void AvatarRig::showIfComplete() {
    // Compares with less than, because a later change of one part raises the count to 5 and beyond
    // and must still be shown.
    if (nDLCount < partsOfCostume) return;
    // Comes before drawAvatar, which shows hands and pet only if their parts already have a
    // picture.
    putOnArrived();
    drawAvatar(true);
    eState = DRAW;
}

// --- parts ---

void AvatarRig::wear(Sheet sheet, const Ref<Texture>& texture) {
    if (texture && sheet <= body) texture->place();  // as it comes, not with all the others in the frame in which she appears
    // An empty texture is stored too, and differs from no value: it means that the sheet has
    // settled with nothing to wear.
    arrived_[sheet] = texture;
}

/// All at once, so that who becomes another character never has the head of one on the body of the other.
void AvatarRig::putOnArrived() {
    for (Sheet sheet : {head, body, left, right}) {
        // Taking the value out makes sure that each arrival is painted once; sheets without one
        // keep what they show.
        const auto texture = std::exchange(arrived_[sheet], std::nullopt);
        if (!texture) continue;
        const bool isPet = sheet == right && cAvatarInfo.nRightSp != 0;
        // Hand and pet exclude each other, so the one not used now loses its costume picture.
        if (sheet == right) paint(isPet ? right : pet, {});
        paint(isPet ? pet : sheet, *texture);
    }
}

// Without a texture the parts get back the template's sprite. If there is none either, the objects
// for hands and pet are hidden, while head and body have no such step.
void AvatarRig::paint(Sheet sheet, const Ref<Texture>& texture) {
    const Ref<Sprite> sprite = texture ? Sprite::whole(texture) : plain_[sheet];
    for (auto& part : parts_[sheet]) part->setSprite(sprite);
    if (sprite) return;
    if (sheet == left) showPart(cAvatarInfo.goItemL, false);
    if (sheet == right) showPart(cAvatarInfo.goItemR, false);
    if (sheet == pet) showPart(cAvatarInfo.goPet, false);
}

// The first part speaks for the sheet, since paint gives the same sprite to all its parts.
bool AvatarRig::hasPicture(Sheet sheet) const { return !parts_[sheet].empty() && parts_[sheet].front()->sprite(); }

// Head, face and body follow bDraw alone. Hands and pet also need an id of at least 1 and a
// picture, and nRightSp chooses between the last two: with nRightId 5 and nRightSp 2 the pet shows
// and the right hand's item does not.
void AvatarRig::drawAvatar(bool bDraw) {
    const AvatarInfo& info = cAvatarInfo;
    for (auto* list : {&info.listHead, &info.listFace, &info.listBody})
        for (auto& part : *list) showPart(part, bDraw);
    showPart(info.goItemL, bDraw && info.nLeftId >= 1 && hasPicture(left));
    showPart(info.goItemR, bDraw && info.nRightId >= 1 && info.nRightSp == 0 && hasPicture(right));
    showPart(info.goPet, bDraw && info.nRightId >= 1 && info.nRightSp != 0 && hasPicture(pet));
}
