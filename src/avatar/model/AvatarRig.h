#pragma once
#include <optional>

#include "avatar/model/ZT_Avatar.h"
#include "engine/assets/Bundle.h"
#include "engine/draw/FigurePart.h"

/// What both rigs share: which bundles a costume needs, waiting for them, and putting their pictures on the parts. Each of the four
/// parts is settled exactly once, a failed one too: then a hand stays empty, and head or body show the template's picture.
class AvatarRig : public ZT_Avatar {
public:
    void wake() override { _init(); }
    /// Finds the parts and hides them. Does nothing the second time.
    void _init();

    void setup(int nUserId, const Text& sHairId, const Text& sClotheId, const Text& sLeftId, const Text& sRightId) override;
    void setup(int nType, const Ref<L_USER_AVATAR_ITEM>& lUserAvatarItem) override;
    void setup(const L_USER_AVATAR& cUserAvatar) override;
    void setup(const L_TEMP_FRIEND& cTempFriend) override;
    void setup(const L_FRIEND& cTempFriend) override;
    void drawAvatar(bool bDraw) override;

    /// Settles the part that the bundle's name tells. One that is no longer wanted is counted but not put on.
    void _onGetAssetBundleAPI(const Text& sKey, const Ref<Bundle>& bundle);

protected:
    /// The pictures of a costume.
    enum Sheet { head, body, left, right, pet, sheets };

    /// Fills `cAvatarInfo` and `eVer`, mostly by `findPart`.
    virtual void findParts() = 0;
    /// What follows the look's name in the bundles of head and clothes.
    virtual const char* suffix() const = 0;

    /// The object at a path below the rig's root; its part will show that picture.
    Ref<Object> findPart(const Text& path, Sheet sheet);
    /// Without a texture it is the template's again.
    void paint(Sheet sheet, const Ref<Texture>& texture);

private:
    struct Undecoded {
        int setupNumber;
        Text name;
        Ref<Bundle> bundle;
    };

    template <class Row>
    void setupFriend(int nUserId, const Row& row);
    void request(Sheet sheet, const Text& bundle);
    void fetch(const Text& name);
    void onBundle(int setupNumber, const Text& name, const Ref<Bundle>& bundle);
    void putOn(const Text& name, const Ref<Bundle>& bundle);
    void decodeNext();
    void wear(Sheet sheet, const Ref<Texture>& texture);
    void settle();
    void showIfComplete();
    void putOnArrived();
    bool hasPicture(Sheet sheet) const;
    const char* pictureName(Sheet sheet) const;

    std::vector<Ref<FigurePart>> parts_[sheets];
    Ref<Sprite> plain_[sheets];  // the template's
    Text wanted_[pet];           // bundles; the pet comes with the right hand's
    std::optional<Ref<Texture>> arrived_[pet];  // not put on yet; without a texture the sheet has failed
    int setups_ = 0;             // whole ones so far
    std::vector<Undecoded> undecoded_;  // the first is with a worker
};
