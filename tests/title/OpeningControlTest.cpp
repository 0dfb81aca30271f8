/*
 * Loads the opening with its pictures and checks that they arrive and are let go again. The
 * control's setup() starts the loading, and isReady() tells when the pictures can be looked at, so
 * nothing is checked before that. Afterwards the movie is destroyed, and the references to one
 * picture show who still holds it.
 */
#include <chrono>
#include <thread>

#include "../ui/Client.h"
#include "engine/assets/Template.h"
#include "engine/ui/Image.h"
#include "title/OpeningControl.h"

namespace {
class OpeningMovie : public Client {};
}  // namespace

TEST_F(OpeningMovie, PicturesComeByTheirNamesAndGoWithIt) {
    Ref<Object> movie = Resources::load<Template>("Scene/Opening")->instantiateChild("UI_Canvas/Layout/Movie", canvas);
    movie->setActive(false);
    auto control = movie->get<OpeningControl>();
    control->setup();
    EXPECT_FALSE(control->isReady());
    // Loading needs real time, so each round sleeps. The limit allows at least 100 seconds before
    // the test gives up.
    for (int frames = 0; frames < 20000 && !control->isReady(); ++frames) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        step();
    }
    ASSERT_TRUE(control->isReady());

    for (const char* name : {"OpeningText_1", "OpeningText_1_2", "OpeningText_2", "OpeningText_2_2", "OpeningText_3", "OpeningText_3_2",
                             "1/1_town2", "1/1_background", "1/1_charactors", "1/1_hill", "1/1_meteor", "1/1_town",
                             "2/2_tree", "2/2_pot", "2/2_piano", "2/2_organ", "2/2_meteor", "2/2_man", "2/2_kettle", "2/2_flower", "2/2_family",
                             "2/2_cup", "2/2_cat", "2/2_boy", "2/2_bear", "2/2_background", "2/2_cat_note", "2/2_flower_note", "2/2_organ_note",
                             "2/2_other_note", "2/2_tree_note", "2/2_pot_note", "2/2_grass", "2/2_family1", "2/2_family2", "2/2_family3",
                             "3/3_background", "3/3_hill", "3/Nirel/3_nirel", "3/Sadia_Borun/3_sadia_borun", "3/Noza/3_noza", "3/Juv_Vyx/3_juv_vyx",
                             "3/3_town"})
        EXPECT_TRUE(movie->child(name)) << name;
    for (auto& image : movie->getBelow<Image>(true)) {
        const Text& name = image->object().name();
        // The comparison works both ways: it also fails if Veil has a picture.
        EXPECT_EQ(bool(image->sprite()), name != "Veil") << name;  // which is plain light
    }

    // Holding one sprite beyond the movie's end makes its count readable.
    Ref<Sprite> sky = movie->child("1/1_background")->get<Image>()->sprite();
    movie->destroy();
    // The movie's references may go some frames later, so three seconds of frames pass before
    // counting.
    wait(3);
    EXPECT_EQ(sky->life()->refs, 2);  // only this test, and the source of all pictures for as long as it does
}
