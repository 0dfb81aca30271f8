#pragma once
#include "engine/ui/Graphic.h"

/// Writes a text letter by letter. Each fades in over two rebuilds of the text, markup is passed over at once. Whoever shows the
/// text sets the pace by asking for the rebuilds.
class ZT_TextEffect : public MeshHook {
    COMPONENT(ZT_TextEffect)
public:
    void reset();  // begins anew
    void skip();   // to the end, at the next rebuild
    bool isEnd() const { return bEnd; }

    void lateUpdate() override;
    void modify(std::vector<Corner>& triangles) override;

private:
    void goOn();

    bool bEnd = false;
    int nCharaCount = 0;  // fully shown
    int fAlpha = 0;       // of the one after them, up to 255
};
