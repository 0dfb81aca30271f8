#pragma once
#include "avatar/model/ZT_Avatar.h"
#include "core/ZT_Def.h"
#include "ui/widgets/ZT_MouseEvent_Avatar.h"

/// The player's characters on my page. Now and then each plays a motion out of M_AVATAR_ANIMATION, and at once when she is tapped.
/// Who stands there is told by the registry's L_USER_AVATAR_HOME: the first row is the one who leads. Avatars go by their asset
/// names, "keys".
class ZT_HomeAvatar : public Asset {
public:
    enum E_STATE { WAIT, HIDE, DRAG, RETURN_WAIT, ANIM };

    struct CharaInfo {
        int nId = 0;  // of the character
        Ref<ZT_Avatar> cAvatar;
        Ref<Object> goChara;
        vec3 vecDragPos{0}, vecPos{0};
        ZT_MouseEvent_Avatar::E_DIR eDir = ZT_MouseEvent_Avatar::RIGHT;
        E_STATE eState = WAIT;
        int nHomeId = -1;       // her row
        double fAnimTimer = 0;  // when the next motion begins
        std::vector<Ref<M_AVATAR_ANIMATION>> listAnim;
        int nAnimRateMax = 0;
        ZT_Def::E_AVATAR_VERTION eVertion = ZT_Def::E_AVATAR_VERTION::RENEWAL_V2;
    };

    /// Once the tables are there.
    void setup();
    void update();

    /// Builds her, hidden until `setPos_All`, and gives her key. Unless `bMain` she gets a row.
    Text addChara(const Ref<L_USER_AVATAR>& cL_Avatar, bool bMain);
    /// For a row that is there.
    void addChara(const Ref<L_USER_AVATAR>& cL_Avatar, int nHomeId);
    /// She takes the first row, and whoever had it leaves.
    void changeChara(int nCharaId);
    void hide(const Text& sKey);  // and takes her row away
    void hide_all();
    void removeAll(bool bResetData);
    /// Shows all who have a row, placed by their number.
    void setPos_All();

    int getHomeId(std::string_view sKey) const;  // -1 without a row
    const CharaInfo* getChara(std::string_view sKey) const { return dicChara.find(sKey); }
    void setBatchNum(const Text& sNum) { sBatchNum = sNum; }
    void onShortTap(const Ref<Object>& go);

private:
    void addTouchArea(const CharaInfo& chara);
    void _listupAnim(const L_USER_AVATAR& cL_Avatar, CharaInfo& chara);
    bool _isTargetSetId(int nTargetSetId, int nCharaId) const;
    bool loadSpecialClips(const M_AVATAR_ANIMATION& row);
    void _changeAnim(CharaInfo& chara);
    void _setLocalAvatarData(const Text& sKey);
    void _deleteLocalAvatarData(const Text& sKey);

    Dict<Text, CharaInfo> dicChara;
    Text sBatchNum;
    Ref<Object> go3DWorld;
    vec3 worldScale_{1};  // as the scene has it
    Dict<int, std::vector<int>> dicTargetSetid;
    Dict<Text, Ref<Clip>> dicAnimClip;
};
