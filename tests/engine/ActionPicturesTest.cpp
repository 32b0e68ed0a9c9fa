/*
 * Plays picture sequences on a sprite and reads after each step which picture shows. The pictures
 * differ in width, so a run of steps turns into a string of digits that can be compared as a
 * whole. The sprite keeps the last picture of an action that has ended, which the tails of the
 * strings rely on.
 */
#include "StageTest.h"
#include "TemporaryFolder.h"

#include <SDL_image.h>

namespace engine {

namespace {

class ActionPictures : public StageTest {
protected:
    ActionPictures()
    {
        scene->add(sprite);
        const std::vector<uint8_t> rgba(4 * 9, 255);
        const Kept<Texture> texture = Texture::create(9, 1, rgba.data());
        for (const int width : {1, 2, 3})
            pictures.push_back(SpriteFrame::create(texture, Rect(0, 0, static_cast<float>(width), 1)));
    }

    /// The width of the picture that shows after each step: frames differ in it.
    std::string shown(int count)
    {
        std::string widths;
        for (int i = 0; i < count; ++i) {
            steps(1);
            widths += std::to_string(static_cast<int>(sprite->size().width));
        }
        return widths;
    }

    Scene* scene = showScene();
    Sprite* sprite = Sprite::create();
    std::vector<SpriteFrame*> pictures;
};

TEST_F(ActionPictures, EachFrameShowsForItsTimeAndTheLastStays)
{
    // 0.05 s are 3 steps, and the step that reaches a picture's end already shows the next one. So
    // the first picture gives 2 readings in the first round but 3 in the second.
    const Kept<Action> loop = act::frames(pictures, 0.05f);
    sprite->run(act::repeat(loop, 2), 1);
    EXPECT_EQ(shown(17), "11222333111222333");
    EXPECT_TRUE(sprite->isRunning(1));
    EXPECT_EQ(shown(3), "333");
    EXPECT_FALSE(sprite->isRunning(1));
    sprite->run(loop->reversed());
    EXPECT_EQ(shown(10), "3322211111");
}

TEST_F(ActionPictures, ANewDurationHoldsForCopiesAndTheWayBack)
{
    const Kept<Action> stretched[] = {act::frames(pictures, 0.05f), act::easeIn(act::frames(pictures, 0.05f), 1)};
    for (const auto& action : stretched) {
        action->setDuration(0.2f);
        // The new duration must hold for all three parts: 12 steps each, 4 for a picture. The last
        // 1 comes from the 36th step, which ends the action and leaves its picture.
        sprite->run(act::sequence(action.get(), action->copy(), action->reversed()));
        EXPECT_EQ(shown(36), "11122223333" "111122223333" "3333222211111");
    }
}

TEST_F(ActionPictures, FramesByNameLeaveOutWhatIsMissing)
{
    const TemporaryFolder folder;
    files().setSearchFolders({folder / ""});
    SDL_Surface* picture = SDL_CreateRGBSurface(0, 7, 1, 32, 0, 0, 0, 0);
    IMG_SavePNG(picture, (folder / "seven.png").c_str());
    SDL_FreeSurface(picture);

    sprite->run(act::frames({"none.png", "seven.png", "none.png"}, 0.05f), 1);
    EXPECT_EQ(shown(3), "777");
    // The missing names take no time: the action is over after the 3 steps of its one picture.
    EXPECT_FALSE(sprite->isRunning(1));
    // No picture at all is left here, so the endless action changes nothing, and its steps still
    // return.
    sprite->run(act::forever(act::frames({"none.png"}, 0.05f)));
    EXPECT_EQ(shown(3), "777");

    // The sprite lets go of the frame first, so that the texture is unused when forgetUnused()
    // runs. Then the shared file lookup is put back for other tests.
    sprite->setFrame(nullptr);
    stage().clear();
    Texture::forgetUnused();
    files().setSearchFolders({});
    files().forgetMissing();
}

TEST_F(ActionPictures, FlipsAndProgress)
{
    ProgressMeter* meter = ProgressMeter::create(Sprite::create());
    scene->add(meter);
    meter->run(act::progress(0.5f, 100, 0));
    const Kept<Action> flip = act::together(act::flipX(true), act::flipY(true));
    sprite->run(flip);
    steps(15);
    EXPECT_EQ(meter->percent(), 50);
    EXPECT_TRUE(sprite->isFlippedX() && sprite->isFlippedY());
    sprite->run(flip->reversed());
    steps(15);
    EXPECT_EQ(meter->percent(), 0);
    EXPECT_FALSE(sprite->isFlippedX() || sprite->isFlippedY());
}

}

}
