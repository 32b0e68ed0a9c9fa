/*
 * Writes effect files into a temporary folder, loads them as particle systems and steps them on a
 * stage. The fixture's defaults are chosen so that the number of steps equals the number of
 * particles, and each test changes the few entries it is about. Counts show when emission starts
 * and ends, and a picture read back pixel by pixel shows where a particle has gone. The last test
 * feeds in broken files and extreme values.
 */
#include "engine/draw/Surface.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/TemporaryFolder.h"

#include <fstream>

using namespace engine;

class ParticlesTest : public StageTest {
protected:
    using Settings = std::map<std::string, std::string>;

    ParticlesTest() { files().setSearchFolders({folder / ""}); }
    // The file access is shared with other tests, so neither the folder nor the list of missing
    // files may outlast this one.
    ~ParticlesTest() override
    {
        files().setSearchFolders({});
        files().forgetMissing();
    }

    /// Red squares of 6 points, one a step, that live 10 s; their picture, a white pixel, is in the file.
    Particles* particles(const Settings& changes = {})
    {
        // 600 particles over a life of 10 s make 60 a second, one for each step of 1/60 s. Changes
        // replace these entries or add to them. Values go into the XML as they are, so they must
        // not contain markup.
        Settings settings{{"maxParticles", "600"}, {"particleLifespan", "10"}, {"duration", "-1"},
                          {"startParticleSize", "6"}, {"finishParticleSize", "6"},
                          {"startColorRed", "1"}, {"startColorAlpha", "1"}, {"finishColorRed", "1"}, {"finishColorAlpha", "1"},
                          {"blendFuncSource", "770"}, {"blendFuncDestination", "771"}, {"textureFileName", "none.png"},
                          {"textureImageData", "H4sIAAAAAAACA+sM8HPn5ZLiYmBg4PX0cAkC0owgzMEGJOVFj3QCKW5PF8eQilvJP/hZGDh/M//N+CVzBijM4Onq57LOKaEJAGsYev5EAAAA"}};
        for (const auto& [key, value] : changes)
            settings[key] = value;
        std::ofstream file(folder / "effect.plist");
        file << "<?xml version='1.0'?><!DOCTYPE plist PUBLIC 'a' 'b'><plist version='1.0'><dict>";
        for (const auto& [key, value] : settings)
            file << "<key>" << key << "</key><string>" << value << "</string>";
        file << "</dict></plist>";
        // The text may still be in the stream's buffer, and it has to be in the file before create
        // reads it.
        file.close();
        return Particles::create("effect.plist");
    }

    TemporaryFolder folder;
};

TEST_F(ParticlesTest, EmitsForItsTime)
{
    Particles* endless = particles();
    // 0.1 s are 6 steps, so 6 particles. Being invisible must not stop the clock.
    Particles* brief = particles({{"duration", "0.1"}});
    brief->setVisible(false);
    Particles* changed = particles();
    changed->setDuration(0.1f);
    Particles* stopped = particles();
    Scene* scene = showScene();
    for (Particles* each : {endless, brief, changed, stopped})
        scene->add(each);

    steps(3);
    stopped->stopEmission();
    steps(2);
    // 5 steps are 0.083 s, still short of 0.1 s.
    EXPECT_TRUE(brief->isEmitting());
    steps(15);
    EXPECT_EQ(endless->livingCount(), 20);
    EXPECT_EQ(brief->livingCount(), 6);
    EXPECT_EQ(changed->livingCount(), 6);
    EXPECT_EQ(stopped->livingCount(), 3);
    EXPECT_TRUE(endless->isEmitting());
    EXPECT_FALSE(brief->isEmitting());
}

TEST_F(ParticlesTest, LeavesWhenTheLastParticleIsGoneIfAsked)
{
    // 12 particles over 0.2 s are again one a step. The 6 of them are born in steps 1 to 6 and
    // live for 12 steps, so some are left after 16 steps and none after 21.
    const Settings shortLived{{"maxParticles", "12"}, {"particleLifespan", "0.2"}, {"duration", "0.1"}};
    Particles* staying = particles(shortLived);
    Particles* leaving = particles(shortLived);
    leaving->setRemovesItself(true);
    Scene* scene = showScene();
    scene->add(staying);
    scene->add(leaving);
    steps(16);
    EXPECT_GT(leaving->livingCount(), 0);
    EXPECT_EQ(scene->childCount(), 2u);
    steps(5);
    // Only the children are compared here, as the system that removed itself may no longer exist.
    EXPECT_EQ(scene->children(), std::vector<Node*>{staying});
    EXPECT_EQ(staying->livingCount(), 0);
}

TEST_F(ParticlesTest, TheGamesRandomDrawsStayTheSame)
{
    // This is drawn before the seed is set, so the comparison needs a fixture that starts from
    // seed 1 as well. The speed variance makes the particles draw numbers of their own in between.
    const uint32_t next = randomNumber();
    seedRandom(1);
    showScene()->add(particles({{"speedVariance", "50"}}));
    steps(10);
    EXPECT_EQ(randomNumber(), next);
}

TEST_F(ParticlesTest, AParticleIsWhereItsSettingsTakeIt)
{
    const auto surface = Surface::offscreen(100, 100);
    // Gravity of -60 moves a particle by half of that in the first second, hence -30. In the
    // fourth case the radius shrinks from 40 to -40 over 10 s, which is 8 a second and leaves 32.
    const struct { Settings settings; Vec2 afterASecond; } cases[] = {
        {{{"speed", "40"}, {"angle", "90"}}, {0, 40}},
        {{{"speed", "40"}, {"gravityy", "-60"}}, {40, -30}},
        {{{"emitterType", "1"}, {"maxRadius", "40"}, {"minRadius", "40"}, {"rotatePerSecond", "90"}}, {0, 40}},
        {{{"emitterType", "1"}, {"maxRadius", "40"}, {"minRadius", "-40"}}, {32, 0}},
        {{{"speed", "-40"}, {"blendFuncDestination", "1"}}, {-40, 0}},
    };
    for (const auto& test : cases) {
        Particles* one = particles(test.settings);
        // An emission of one step gives a single particle. The first of the 61 steps emits it, the
        // others make up its second.
        one->setDuration(Stage::stepTime);
        showScene()->add(one);
        steps(61);
        const Kept<RenderTexture> canvas = RenderTexture::create(100, 100);
        canvas->clear();
        // The shift brings the system's origin to the middle of the picture.
        canvas->draw(one, {-50, -50});
        int painted = 0;
        Vec2 middle;
        const auto pixels = canvas->read(0, 0, 100, 100);
        for (int i = 0; i < 100 * 100; ++i) {
            if (pixels[i].red != 255 || pixels[i].green != 0)
                continue;
            ++painted;
            // Pixel centres lie at halves: column 50 has its centre at 50.5, which is 0.5 from the
            // middle at 50.
            middle += Vec2{i % 100 - 49.5f, i / 100 - 49.5f};
        }
        // A square of 6 by 6 covers 36 pixels. One row more or less is allowed for its edges.
        EXPECT_NEAR(painted, 36, 6);
        EXPECT_LT((middle / static_cast<float>(painted)).distance(test.afterASecond), 1);
    }
    // The picture named none.png doesn't exist. The embedded one has to be used without a search
    // that would note the name as missing.
    EXPECT_TRUE(files().missing().empty());
}

TEST_F(ParticlesTest, ADamagedFileIsNoneAndStrangeValuesDoNoHarm)
{
    std::ofstream(folder / "damaged.plist") << "<plist><dict><key>maxParticles</key>";
    std::ofstream(folder / "other.plist") << "<map/>";
    // One file is cut off, one is well formed but no property list, and one isn't there.
    for (const char* file : {"damaged.plist", "other.plist", "none.plist"})
        EXPECT_EQ(Particles::create(file), nullptr) << file;

    const auto surface = Surface::offscreen(10, 10);
    // All listed entries get the value at once, the embedded picture too. maxParticles keeps its
    // 600, which is the limit checked below.
    for (const char* value : {"nan", "inf", "-1e30", "1e30", ""}) {
        Settings strange;
        for (const char* key : {"particleLifespan", "particleLifespanVariance", "speed", "angle", "radialAcceleration", "startParticleSize",
                                "finishParticleSizeVariance", "startColorRed", "finishColorVarianceAlpha", "duration", "textureImageData"})
            strange[key] = value;
        Particles* system = particles(strange);
        ASSERT_TRUE(system);
        showScene()->add(system);
        steps(5);
        stage().draw();
        EXPECT_LE(system->livingCount(), 600);
    }
    EXPECT_EQ(particles({{"maxParticles", "-5"}}), nullptr);
    // A life of zero leaves no finite rate to derive from it. Getting through the steps is all
    // that is asked.
    showScene()->add(particles({{"maxParticles", "1e9"}, {"particleLifespan", "0"}}));
    steps(2);
}
