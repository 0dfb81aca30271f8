/*
 * Builds the common canvas and starts the managers of windows, tips, guidance and the waiting
 * mascot for tests of the surface. No scene runs here, so tests move time with step() or wait(),
 * which update the managers and then the frame. TearDown removes the windows before the objects
 * are cleared.
 */
#pragma once
#include "../data/Tables.h"
#include "core/GX_Sprite.h"
#include "core/ResourceMng.h"
#include "core/ZT_Def.h"
#include "engine/app/App.h"
#include "engine/app/Device.h"
#include "engine/object/Frame.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_DrawStyle.h"
#include "ui/windows/ZT_IconConnect.h"
#include "ui/windows/ZT_WindowMng.h"

/// The layers above all scenes with their managers and the built-in content, but without a scene, a server or a display.
class Client : public Tables {
protected:
    void SetUp() override {
        Tables::SetUp();
        Frame::clear();
        ASSERT_TRUE(Resources::open(App::folder() + "../content/resources.pack"));  // other tests bring their own
        Device::record();
        Object::make("Common")->add<ResourceMng>();
        canvas = Resources::load<Template>("Scenes/Start")->instantiateChild("Common_Canvas");
        // There is no display to give a size, and tests reckon with this one, such as 320 for half
        // the width.
        canvas->setSizeDelta({640, 1136});
        GX_Sprite::init();
        GX_Sprite::loadSprite(ZT_Def::TEX_NAME_SYS, "Graphics/Common/Texture/", GX_Sprite::SYS);
        ZT_IconConnect::init();
        ZT_WindowMng::init();
        ZT_TipsMng::init();
        ZT_Navigation::init();
    }
    void TearDown() override {
        ZT_WindowMng::removeAll();
        Device::connect();
        Frame::clear();
        Tables::TearDown();
    }

    void step() {
        ZT_IconConnect::update();
        ZT_Navigation::update();
        ZT_WindowMng::update();
        ZT_TipsMng::update();
        Frame::step(1 / 30.0);
    }
    void wait(double seconds = 1) {
        // Seconds become whole frames of a thirtieth, and a fraction is dropped: 1.1 seconds are
        // 33 steps.
        for (int frames = int(seconds * 30); frames-- > 0;) step();
    }
    bool isShown(std::string_view path) const { return bool(Object::find(path)); }

    Ref<Object> canvas;
};
