#include "title/OpeningControl.h"

#include "engine/assets/Resources.h"
#include "engine/ui/Image.h"

REGISTER(OpeningControl)

void OpeningControl::setup() {
    for (const Ref<Image>& image : object().getBelow<Image>(true)) {
        const Text path = "Graphics/TutorialMovie/" + image->object().name();
        if (image->sprite() || !Resources::source().has(path, typeid(Sprite))) continue;  // some are plain colour
        ++nLoading;
        Resources::loadLater<Sprite>(path, bind(this, [this, image](Ref<Sprite> sprite) {
            --nLoading;
            if (!sprite || !image) return;
            image->setSprite(sprite);
            sprite->place();  // goes to the graphics side before it is seen, not in the midst of the movie
        }));
    }
}
