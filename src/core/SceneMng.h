#pragma once
#include "core/Singleton.h"
#include "engine/object/Routine.h"

/// Puts one scene in the place of another, for `ZT_GameMain`. A name with a folder is a template, which is put into the empty scene.
class SceneMng : public SingletonComponent<SceneMng> {
    COMPONENT(SceneMng)
public:
    static constexpr char EMPTY_SCENE[] = "Empty";

    void changeScene(const Text& sSceneName);
    void addScene(const Text& sSceneName);  // the present one stays
    const Text& getActiveSceneName() const;
    const Text& getPrevSceneName() const { return sPrevScene; }

private:
    Routine replaceScene(Text sSceneName);

    Text sCurrentScene, sPrevScene;  // as they were asked for
    Routine change_;
};
