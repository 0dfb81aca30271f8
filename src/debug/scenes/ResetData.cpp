/*
 * Starts with the "Log" object hidden behind a fade-in; preferences are deleted only when the
 * click operation runs.
 */
#include "debug/scenes/ResetData.h"

#include "core/Debug.h"
#include "core/ZT_Loading.h"
#include "data/ZT_PlayerPrefs.h"

REGISTER(ResetData)

void ResetData::start() {
    goLog = Object::find("Log");
    goLog->setActive(false);
    ZT_Loading::startFadeIn();
}

void ResetData::onClickPlayerPrefasReset() {
    Debug::Log("Reset PlayerPrefas!!");
    ZT_PlayerPrefs::deleteAll();
}
