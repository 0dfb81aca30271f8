#pragma once
#include <span>

#include "engine/base/Text.h"
#include "engine/object/Callback.h"

/// The hub of the client: sets all managers up, steps them in every frame, and is the only way from one scene to another.
namespace ZT_GameMain {
enum E_SCENE {
    TITLE, HOME, QUEST, QUEST_RESULT, PVP_CARD_BATTLE, RAID_BATTLE, MINI_SCRATCH, MINI_AMIDA_LOTTERY, OPENING, SERVICE_END, SERVICE_END2,
    DEBUG_MENU, DEBUG_SOUND, DEBUG_TEMPO, DEBUG_LOCAL_DATA, DEBUG_AVATAR, DEBUG_TELOP, DEBUG_EFFECT,
};

void init();
void update();
void remove();  // lets go of what all screens share
/// Ends the music, downloads, windows, guidance and story of the present scene. The new one comes over the next frames.
void changeScene(E_SCENE eScene);
/// By its name; also to a scene that is none of the game's, such as those of the gallery.
void changeScene(const Text& sName);
E_SCENE getPrevScene();
std::span<const char* const> getSceneNames();  // by E_SCENE
/// What the back key does while no window is open.
void setOnClickEscape(Callback<void()> act);
}  // namespace ZT_GameMain
