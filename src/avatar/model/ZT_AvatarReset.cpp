/*
 * Sets the animator's toggles to false and its whole numbers to 0, then evaluates it at once;
 * parameters of other kinds keep their values.
 */
#include "avatar/model/ZT_AvatarReset.h"

#include "engine/motion/Animator.h"

REGISTER(ZT_AvatarReset)

void ZT_AvatarReset::Reset() {
    Ref<Animator> animator = get<Animator>();
    if (!animator) return;
    for (auto& parameter : animator->parameters()) {
        if (parameter.kind == AnimatorGraph::Kind::toggle) animator->setBool(parameter.name, false);
        if (parameter.kind == AnimatorGraph::Kind::whole) animator->setInt(parameter.name, 0);
    }
    animator->evaluate();
}
