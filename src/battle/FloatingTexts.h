#pragma once
#include "engine/object/Object.h"

/// Short texts that appear at a point, move, fade or pulse, and vanish: damage, healing, notices of statuses.
class FloatingTexts : public Asset {
public:
    enum E_DRAW_PATTERN { NORMAL, RANDOM_MOVE, UP_MOVE, DOWN_MOVE, UP_FADE, DOWN_FADE, ZOOM_IN_OUT };
    enum class E_FONT_COLOR { NORMAL, DAMAGE, DAMAGE_WEAK, DAMAGE_RESIST, DAMAGE_CRITICAL, HEAL, STAR, NOTE };

    /// One of the usual kinds, or `{font, line}`, or `{top, bottom, line}`.
    struct Colors {
        Colors(E_FONT_COLOR eColor);
        Colors(Color font, Color line) : Colors(font, font, line) {}
        Colors(Color top, Color bottom, Color line) : top(top), bottom(bottom), line(line) {}

        Color top, bottom, line;
    };

    void setup(Object* goAbove);  // makes the parent of the texts there
    void update();

    /// `fDistance` is in world units; for `ZOOM_IN_OUT` it is what the scale is drawn towards.
    virtual void create(const Text& sMess, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float nDrawTime, int nFontSize, float fDistance,
                        const Colors& colors, float fDelay = 0);
    void create(const Text& sMess, Object* goParent, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float nDrawTime, int nFontSize,
                float fDistance, const Colors& colors, float fDelay = 0);

protected:
    static constexpr char HIERARCHY_PARENT_NAME[] = "FryMess";

private:
    enum class E_STATE { SETUP, MOVE, DELETE };
    struct FryMess {
        E_STATE eState = E_STATE::SETUP;
        Ref<Object> goMess;
        E_DRAW_PATTERN ePattern = NORMAL;
        vec3 vecPosSt{0}, vecPosEd{0};
        float fDistance = 0, fDrawTime = 0;
        double fMoveStartTime = 0, fDelayTime = 0;

        void show();
        void move();
        void keepInView();
    };

    std::vector<FryMess> listFryMess;
    Ref<Object> goParent;
};
