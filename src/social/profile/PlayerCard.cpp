/*
 * Fills the parts of a template that present a player, and finds the stand or creates the model
 * for it.
 */
#include "social/profile/PlayerCard.h"

#include "avatar/model/AvatarModel.h"
#include "cards/ZT_Card.h"
#include "core/ZT_Master.h"
#include "engine/ui/Label.h"

namespace PlayerCard {
// A null owner, an unknown path or an object without a Label ends in no write, so a mistyped path
// shows only as a text that never changes.
void write(const Ref<Object>& owner, std::string_view path, const Text& text) {
    const Ref<Object> go = owner ? owner->child(path) : nullptr;
    if (Label* label = go ? go->peek<Label>() : nullptr) label->setText(text);
}

void show(const Ref<Object>& go, bool isShown) {
    if (go) go->setActive(isShown);
}

void showTitle(const Ref<Object>& classText, const Text& title) {
    if (!classText) return;
    // The object must carry a Label; SetClassText makes sure of that before it calls.
    classText->get<Label>()->setText(title);
    classText->setActive(!title.empty());
    show(classText->parent()->child("Band"), !title.empty());
}

void showLeader(const Ref<Object>& cardSprite, int nCardId, int nAttribute) {
    constexpr float iconSize = 26;
    if (!cardSprite) return;
    cardSprite->getOrAdd<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, nCardId);
    ZT_Master::createAttributeIcon(nAttribute, "s", *cardSprite, Align::upperLeft, {0, 0}, iconSize);
}

// Null if AvatarModel creates none, so callers test the result before they call setup on it.
Ref<ZT_Avatar> createModel(ZT_Avatar::E_VERSION eVersion, int nCharacterId) {
    const Ref<ZT_Avatar> model = AvatarModel::create(eVersion, nCharacterId, Object::findEvenHidden("3DWorld_Costume"));
    if (model) model->setScale(vec3(eVersion == ZT_Avatar::E_VERSION::FIRST ? 0.46f : 0.5f));
    return model;
}

Ref<Object> stand() {
    // The stand below "BG_Canvas" is preferred over any other object of that name.
    const Ref<Object> behindPages = Object::findEvenHidden("BG_Canvas/Stand");
    return behindPages ? behindPages : Object::findEvenHidden("Stand");
}
}  // namespace PlayerCard
