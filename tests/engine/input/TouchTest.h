/*
 * Sets up a scene with one camera and one canvas and plays a finger on it. pixel() takes a point
 * from canvas units through the world to the screen, InputFeed receives it, and the helper then
 * runs a frame, so its effect can be checked as soon as the call returns. Scene and input are
 * shared by the whole program, hence the clearing before and after each test.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/input/InputFeed.h"
#include "engine/input/Pointer.h"
#include "engine/object/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

/// A canvas before a camera, and a finger. Points are units of the canvas, measured from its centre.
class TouchTest : public testing::Test {
protected:
    void SetUp() override {
        Frame::clear();
        InputFeed::clear();
        camera = makeCamera("Camera", 0);
        screen = makeCanvas("Screen", "Camera");
        Frame::step(0.1);
    }
    void TearDown() override {
        Frame::clear();
        InputFeed::clear();
    }

    static Ref<Camera> makeCamera(const char* name, float depth) {
        Ref<Camera> made = Object::make(name)->add<Camera>();
        made->object().setPosition({0, 0, -10});
        made->depth = depth;
        return made;
    }
    static Ref<Object> makeCanvas(const char* name, const char* camera) {
        Ref<Object> made = Object::make(name);
        made->makeRect();
        made->add<Canvas>()->setCameraName(camera);
        return made;
    }
    /// A picture of this size, measured from the middle of its parent.
    static Ref<Object> box(const char* name, Object* parent, vec2 middle, vec2 size) {
        Ref<Object> made = Object::make(name, parent);
        made->setSizeDelta(size);
        made->setAnchoredPosition(middle);
        made->add<Image>();
        return made;
    }

    vec2 pixel(vec2 point) const { return camera->worldToScreen(screen->toWorld(vec3(point, 0))); }
    void press(vec2 point) { InputFeed::press(pixel(point)), Frame::step(frame); }
    void move(vec2 point) { InputFeed::move(pixel(point)), Frame::step(frame); }
    void release(vec2 point) { InputFeed::release(pixel(point)), Frame::step(frame); }
    void tap(vec2 point) { press(point), release(point); }
    void drag(vec2 from, vec2 to, int steps = 5) {
        press(from);
        // Counts from 1, as the press has already been at the start; the last step lands on the
        // end, and with one step the finger jumps there.
        for (int i = 1; i <= steps; ++i) move(from + (to - from) * (float(i) / steps));
        release(to);
    }
    void wait(float seconds) {
        // Whole frames only, so it may wait up to a frame longer than asked.
        for (float passed = 0; passed < seconds; passed += frame) Frame::step(frame);
    }

    Ref<Camera> camera;
    Ref<Object> screen;
    float frame = 1 / 30.f;
};
