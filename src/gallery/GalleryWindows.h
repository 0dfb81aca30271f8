#pragma once
#include "core/SceneBase.h"
#include "engine/object/Routine.h"

/// The scene that shows the windows and the guidance which all screens share, each at a button.
class GalleryWindows : public SceneBase {
    COMPONENT(GalleryWindows)
public:
    void start() override;

    void openDialog(Object* button);
    OPERATION(openDialog);
    void openPage();
    OPERATION(openPage);
    void openError();
    OPERATION(openError);
    void openMaterial();
    OPERATION(openMaterial);
    void guide(Object* button);
    OPERATION(guide);
    void showTips();
    OPERATION(showTips);

private:
    Routine endTips();
};
