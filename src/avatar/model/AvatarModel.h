#pragma once
#include "avatar/model/ZT_Avatar.h"
#include "engine/draw/Texture.h"
#include "engine/object/Callback.h"

/// Makes the model of a character for any screen: of the older rig if her head or her clothes were made for that, else of the
/// present one. At the scale 1 she is a good 4 units high and stands on 0.
namespace AvatarModel {
/// An item that the tables do not know is not of the older kind.
ZT_Avatar::E_VERSION versionOf(const L_USER_AVATAR& row);
/// By the game's items, as the rows of other players name them.
ZT_Avatar::E_VERSION versionOf(int nHairItemId, int nClotheItemId);

/// With her controller, and unseen until a `setup` has dressed her. None, and a log line, without the template: that of the present
/// rig is in the bundle "common".
Ref<ZT_Avatar> create(ZT_Avatar::E_VERSION eVersion, int nCharacterId, Object* goParent);
/// The pictures that both templates come with, decoded beside the frames. While they are kept, making a model holds up no frame.
void loadPlainSheets(const Callback<void(Ref<Texture>)>& keep);
/// For a model that becomes another character.
void giveController(ZT_Avatar& avatar, int nCharacterId);

/// One of the player's costume items, wherever the client keeps it.
Ref<L_USER_AVATAR_ITEM> ownedItem(int nId);
}  // namespace AvatarModel
