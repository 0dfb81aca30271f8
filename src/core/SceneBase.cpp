/*
 * Finds the scene's canvas by name, ties it to the UI camera and routes the back key to the
 * virtual `onClickEscape`, so that a derived scene's override gets it.
 */
#include "core/SceneBase.h"

#include "core/ZT_GameMain.h"
#include "core/ZT_Master.h"
#include "engine/ui/Canvas.h"

REGISTER(SceneBase)

void SceneBase::setup() {
    object().setName(className());
    goCanvasUI = Object::find("UI_Canvas");
    goLayout = goCanvasUI->child("Layout");
    Ref<Canvas> canvas = goCanvasUI->get<Canvas>();
    canvas->setCameraName("UI_Camera");
    canvas->setPlaneDistance(10);
    canvas->setLayerName("UI");
    Canvas::fitAll();
    ZT_Master::resizeCanvas(*goCanvasUI);
    ZT_GameMain::setOnClickEscape(bind(this, [this] { onClickEscape(); }));
}
