#pragma once
#include "data/records/Battle.h"
#include "quest/board/tiles/ZT_TileBase.h"

/// A floor that casts a skill on the party each time the player lands on it.
class ZT_TileSkill : public ZT_TileBase {
    COMPONENT(ZT_TileSkill)
public:
    Ref<ListOf<L_TEMP_SKILL>> listTempSkill;  // none if its record names no skill of the quest
    Ref<L_TEMP_SKILL_FLOOR> cLMapSkill;
    float fSkillValueTotal = 0;  // damage and healing of the last time

    void playGimmick() override;

protected:
    void onSetup() override;

private:
    void _cast();
    void _playEffect();
};
