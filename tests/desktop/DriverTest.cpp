#include "engine/base/Clock.h"
#include "engine/draw/RenderTexture.h"
#include "engine/node/Stage.h"
#include "engine/settings/Settings.h"
#include "platform/desktop/Driver.h"
#include "platform/desktop/Screen.h"

#include <gtest/gtest.h>

using namespace desktop;
using engine::settings;

TEST(Driver, aKilledGameLeavesItsStoreAndItsClock)
{
    Driver driver(theGame());
    settings().set("Before", 1);
    // The work finds the game launched already, and settings made before it are visible inside.
    const bool good = driver.playUntilKilled([&] {
        driver.tap("Play the game");
        settings().set("Flushed", true);
        settings().flush();
        settings().set("Lost", true);
        driver.later(3600);
        return className(engine::stage().scene()) == "MapScene" && settings().integer("Before") == 1;
    });
    EXPECT_TRUE(good);
    EXPECT_TRUE(settings().boolean("Flushed"));
    EXPECT_FALSE(settings().boolean("Lost"));
    // The clock starts at 1,700,000,000 seconds. To this come the 3600 of later and the tap's four
    // steps of 1/60 second, 66,666 microseconds.
    EXPECT_EQ(engine::wallTime(), (1'700'000'000 + 3600) * int64_t{1'000'000} + 4 * 1'000'000 / 60);

    driver.launch();
    EXPECT_EQ(className(engine::stage().scene()), "TitleScene");
    // The killed game's launch was stored as the first. Its count within the process is back at 1,
    // since that game ran in a process of its own.
    EXPECT_EQ(settings().integer("Launches"), 2);
    EXPECT_EQ(settings().integer("LaunchesOfThisProcess"), 1);
}

TEST(Driver, aFaultOfTheKilledGameIsTold)
{
    Driver driver(theGame());
    EXPECT_FALSE(driver.playUntilKilled([] { return false; }));
    // Even an abort ends just the killed game and comes back as false.
    EXPECT_FALSE(driver.playUntilKilled([]() -> bool { std::abort(); }));
}

TEST(Driver, pixelsCanBeReadWithoutADisplay)
{
    const Driver driver(theGame());
    auto* pixels = engine::RenderTexture::create(4, 4);
    pixels->draw(engine::ColorLayer::create(engine::white, 255, {4, 4}));
    EXPECT_EQ(pixels->read(1, 1, 1, 1).at(0).red, 255);
}

TEST(JavaStandIn, aPurchaseIsGrantedAfterASecond)
{
    Driver driver(theGame());
    driver.launch();
    const JavaStandIn java(theGame(), JavaStandIn::Answers::afterASecond);
    EXPECT_TRUE(engine::javaSide().call({"Shop", "purchaseItemAtIndex", "(I)V", {7}}));
    EXPECT_FALSE(engine::javaSide().call({"Shop", "purchaseNothing", "()V", {}}));
    // A step is 1/60 second, so 59 steps fall just short of the second and the next one completes
    // it.
    driver.steps(59);
    EXPECT_EQ(settings().integer("Bought"), 0);
    driver.steps(1);
    EXPECT_EQ(settings().integer("Bought"), 7);
}
