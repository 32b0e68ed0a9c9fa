/*
 * Checks that a hit test counts only those pixels of a sprite that show. Both tests use a picture
 * with an opaque left half and an empty right one, so a point tells which half it met.
 */
#include "GameTest.h"
#include "HitDetectHelper.h"

namespace {

class PixelTest : public GameTest {
protected:
    static constexpr int side = 20;

    /// Opaque black on the left, nothing on the right.
    static Sprite* halfPicture()
    {
        std::vector<uint8_t> pixels;
        // The remainder is the column: pixel 25 lies in column 5 and is opaque, pixel 35 in column
        // 15 and is clear.
        for (int i = 0; i < side * side; ++i)
            pixels.insert(pixels.end(), {0, 0, 0, i % side < side / 2 ? uint8_t{255} : uint8_t{0}});
        return Sprite::create(SpriteFrame::create(Texture::create(side, side, pixels.data()), {0, 0, side, side}));
    }
};

TEST_F(PixelTest, OnlyWhatShowsIsHit)
{
    const Vec2 left{5, 10};
    const Vec2 right{15, 10};
    // Points are measured on the picture at its scale, apart from its place and turn. At twice the
    // size, 15 falls on column 7.5, which is opaque. The child spans 10 to 30, so its opaque half
    // covers 15.
    const struct { const char* name; std::function<void(Sprite*)> change; bool leftHit; bool rightHit; } cases[] = {
        {"plain", [](Sprite*) {}, true, false},
        {"hidden", [](Sprite* sprite) { sprite->setVisible(false); }, false, false},
        {"faded out", [](Sprite* sprite) { sprite->setOpacity(0); }, false, false},
        {"twice as large", [](Sprite* sprite) { sprite->setScale(2); }, true, true},
        {"flipped", [](Sprite* sprite) { sprite->setFlippedX(true); }, false, true},
        {"placed, turned and slanted", [](Sprite* sprite) { sprite->setPosition(300, 200); sprite->setRotation(90); sprite->setSkew({30, 0}); }, true, false},
        {"with a child", [](Sprite* sprite) { sprite->add(halfPicture()); sprite->children()[0]->setPosition(20, 10); }, true, true},
    };
    for (const auto& [name, change, leftHit, rightHit] : cases) {
        Sprite* sprite = halfPicture();
        change(sprite);
        // Compared after the tests, which must leave the sprite where it was.
        const Rect place = sprite->boundingBox();
        EXPECT_EQ(HitDetectHelper::hitTest(sprite, left), leftHit) << name;
        EXPECT_EQ(HitDetectHelper::hitTest(sprite, right), rightHit) << name;
        EXPECT_FALSE(HitDetectHelper::hitTest(sprite, {-5, 10})) << name;
        EXPECT_EQ(sprite->boundingBox(), place) << name;
    }
    EXPECT_FALSE(HitDetectHelper::hitTest(nullptr, left));
}

TEST_F(PixelTest, AMemberOfABatchCountsByItsPictureAlone)
{
    SpriteBatch* batch = SpriteBatch::create("IconBrain.png");
    Sprite* sprite = halfPicture();
    sprite->setScale(3);
    sprite->setFlippedX(true);
    batch->add(sprite);
    // Scale and flip are left out here: 5 is opaque, 15 clear and 25 beyond the picture's 20
    // columns.
    EXPECT_TRUE(HitDetectHelper::hitTest(sprite, {5, 10}));
    EXPECT_FALSE(HitDetectHelper::hitTest(sprite, {15, 10}));
    EXPECT_FALSE(HitDetectHelper::hitTest(sprite, {25, 10}));
    // Now the part begins at column 10, so 5 falls on the clear column 15.
    sprite->setPart({10, 0, 10, 20});
    EXPECT_FALSE(HitDetectHelper::hitTest(sprite, {5, 10}));
    sprite->setPart({0, 0, 20, 20});
    sprite->setVisible(false);
    EXPECT_FALSE(HitDetectHelper::hitTest(sprite, {5, 10}));
}

}
