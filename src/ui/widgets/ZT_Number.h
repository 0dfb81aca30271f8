#pragma once
#include "core/GX_Sprite.h"
#include "engine/assets/Bundle.h"
#include "engine/object/Component.h"

/// How a number of pictures is written.
struct NumberLook {
    enum E_ALIGNMENT { L_U, U, R_U, L, C, R, L_D, D, R_D };  // the point of the number that stays when it grows
    enum E_PACK { STUFF, EQUALITY };                         // digits as wide as they are, or all as wide as a 0

    E_ALIGNMENT eAlignment = C;
    bool bComma = false;  // parts thousands
    int nDigitNum = 0;    // whole numbers get so many digits, reals so many decimals
    E_PACK ePack = STUFF;
    float fMargin = 0;    // a digit, for the size of the whole
};

/// A number made of pictures, one for each digit and sign, out of an atlas of the program or of an asset bundle. Its object is as
/// large as the number.
class ZT_Number : public Component {
    COMPONENT(ZT_Number)
public:
    enum E_STATE { NONE, INIT, LOAD, DRAW, TEXT };
    using Look = NumberLook;
    using enum NumberLook::E_ALIGNMENT;
    using enum NumberLook::E_PACK;

    bool bLoading = false;  // a circle turns until the bundle has come
    ATTRIBUTE("loading", bLoading);

    /// The pictures are called `sSpName` + "_0.png" and so on. The first set-up counts.
    void setup_resource(const Text& sSpName, const Text& sAssetName, const Text& sAssetPath, const Look& look = {});
    void setup_assetBundle(const Text& sSpName, const Text& sAssetName, const Text& sAssetPath, const Look& look = {});
    static Ref<ZT_Number> create(std::string_view sName, Object* goParent, const Text& sSpName, const Text& sAssetName,
                                 const Text& sAssetPath, const Look& look = {});
    static Ref<ZT_Number> createAssetBundle(std::string_view sName, Object* goParent, const Text& sSpName, const Text& sAssetName,
                                            const Text& sAssetPath, const Look& look = {});

    void setNum(int nNum);
    void setNum(float fNum);
    void setNum(const Text& sNum);  // as it is; what has no picture is left out
    E_STATE getState() const { return ePhase_; }

private:
    bool begin(const Text& sSpName, const Text& sAssetName, const Text& sAssetPath, const Look& look);
    void onBundle(const Ref<Bundle>& bundle);
    void onSprites(GX_Sprite::Sprites sprites);
    void draw();
    Ref<Sprite> sprite(char letter) const;
    Text atlas() const { return sAssetPath_ + sAssetName_; }

    E_STATE ePhase_ = NONE;
    Text sNum_, sSpName_, sAssetName_, sAssetPath_;
    Look look_;
    std::vector<Ref<Object>> goNum_;  // from the last digit on; those not needed are hidden
    Ref<Object> goLoadIcon_;
};
