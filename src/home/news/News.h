#pragma once
#include <vector>

#include "engine/object/Component.h"
#include "home/TryLink.h"

struct L_SHORT_NEWS;

/// The ticker of the header: short news that run by, one after the other. A tap leads to what the present one tells of.
class News : public Component {
    COMPONENT(News)
public:
    using ShortNewsTryMoveType = TryLink::Kind;

    Ref<Object> goNewsText;
    FIELD(goNewsText);
    float fMoveDistanceSec = 39;
    FIELD(fMoveDistanceSec);
    bool bIsSetUp = false;  // the player's tables are there

    void start() override;
    void update() override;
    void OnShortNews();
    OPERATION(OnShortNews);

private:
    void Initialize();
    void _updateNews();
    void showLine();

    std::vector<Ref<L_SHORT_NEWS>> listL_ShortNews;
    size_t nNewsPointer = 0;
    vec3 startPos{0};
    float fWidthText = 0;
    Text sNews;  // as the status told them last: a draw may have used up the tickets that a line names
};
