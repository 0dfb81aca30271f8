#pragma once
#include <span>

#include "engine/base/Dict.h"
#include "engine/object/Object.h"

class Animator;
class Sprite;

/// The banners and cut-ins of a quest or raid, the name of a skill on a ribbon below them, and the prompt that lets a paused one go on. Each
/// is made once and then only shown and hidden. Kind 0 is none; then come the owner's own kinds, then the twelve of every battle.
/// One whose template is missing is over at once.
class Telops : public Asset {
public:
    struct TelopInfo {
        const char* sFilePath;  // the bundle
        const char* sFileName;
        bool bAnimEvent;  // its clip calls operations
        bool bScaleOne;   // it is drawn in units of the canvas
    };
    static constexpr float TIME_SKILL_TEXT_DRAW = 1.4f;

    /// `sAnimEvent`: the component that hears the clips' events.
    Telops(std::span<const TelopInfo> ownKinds, Text sAnimEvent);

    void setup(Object* goParent);  // the prompt and the skill's name
    void load(int eTelop, vec3 vecScale);
    void setParent(Object* goParent);
    void update();
    void release();
    /// For those that begin from now on.
    void switchBattleSpeed(float fSpeed);

    /// With no kind only the name is shown. An empty name takes the former one away.
    void play(int eTelop, const Text& sSkillName);
    void play(int eTelop, std::string_view sSpPath, const Ref<Sprite>& sp, const Text& sSkillName);
    void stop(int eTelop);
    void pouse(int eTelop);
    void setPos(int eTelop, vec3 vecPos);
    void deleteTelop(int eTelop);  // forgets it; its object stays
    void drawTouth();
    void hideTouth();

    bool isPlay(int eTelop) const;
    bool isAnimComplete() const;  // none is shown
    bool isAnimComplete(int eTelop) const;

protected:
    virtual void _onClick();  // on the prompt

    int ePlayTelop = 0;

private:
    struct Telop {
        Ref<Object> goTelop;
        Ref<Animator> anim;

        bool isOver() const;
    };

    void _drawSkillName(const Text& sSkillName);

    std::vector<TelopInfo> TELOP_INFO;
    Text sAnimEvent_;
    Dict<int, Telop> dicTelop;
    Ref<Object> goTouch, goSkillRibbon, goTextSkill;
    double fDrawStartTime = 0;
    float fSpd_TextDraw = TIME_SKILL_TEXT_DRAW, fSpd_Play = 1;
};
