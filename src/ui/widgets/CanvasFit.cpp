/*
 * Remembers the size of the outermost canvas and calls the given function when update finds
 * another.
 */
#include "ui/widgets/CanvasFit.h"

#include "engine/ui/Canvas.h"

REGISTER(CanvasFit)

void CanvasFit::setup(Callback<void(const Object& goCanvas)> fit) {
    fit_ = std::move(fit);
    // Noted without a call, so fit first runs at a later change of size.
    if (const Object* goCanvas = canvas()) size_ = goCanvas->sizeDelta();
}

void CanvasFit::update() {
    const Object* goCanvas = canvas();
    if (goCanvas && std::exchange(size_, goCanvas->sizeDelta()) != goCanvas->sizeDelta()) fit_(*goCanvas);
}

const Object* CanvasFit::canvas() const {
    const Object* found = nullptr;
    for (Ref<Object> at = &object(); at; at = at->parent())
        if (at->peek<Canvas>()) found = at.get();
    // The walk goes on to the top, so the last canvas met wins.
    return found;
}
