/*
 * Gathers the running parts from the active objects of the figure's tree and draws them, lowest
 * order first, into one list.
 */
#include "engine/draw/Figure.h"

#include "engine/draw/FigurePart.h"

REGISTER(Figure)

void Figure::draw(DrawList& list) {
    std::vector<FigurePart*> parts;
    object().walk([&](Object& below) {
        bool isOther = &below != &object() && below.peek<Figure>();
        if (!below.activeInTree() || below.destroyed() || isOther) return false;
        for (Component* component : below.components())
            if (FigurePart* part = as<FigurePart>(component); part && part->running()) parts.push_back(part);
        return true;
    });
    // Stable, so that parts of equal order stay as the walk found them.
    std::stable_sort(parts.begin(), parts.end(), [](FigurePart* a, FigurePart* b) { return a->order() < b->order(); });
    for (FigurePart* part : parts) part->draw(list, *this);
}
