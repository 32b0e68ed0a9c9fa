#pragma once

#include "actors/Loops.h"
#include "characters/GVTSide.h"

#include <array>

/// The glass jar that a tilt slides along and that fills with water. It is anchored at the middle of its foot.
class Jar : public Sprite {
public:
    /// The sheet that holds the pictures must have been added.
    struct Look {
        float width = 0.07f;                    ///< in shares of the window
        std::string glass = "Level2-jar.png";
        std::string reflector = "Level2-reflector.png";
        std::vector<std::string> water = pictures("Level2-water%d.png", 0, 4);
    };
    using Stages = std::array<int, 5>;          ///< the counts from which each water picture shows

    static Jar* create(const Look& look) { return make<Jar>(look); }
    bool init(const Look& look);

    /// All in shares of the jar's picture.
    void addLabel(float fontSize, Size box, float y, Color color = black);
    /// His head looks out from behind the jar and goes with it. The jar must stand at its place in its parent, which
    /// takes him too; `scale` is of the jar's.
    GVTSide* addMox(float scale, int z);

    void showWater(int count, const Stages& stages);
    void showPercent(int percent);
    void flashLabel(Color color, float scale = 1);      ///< for 0.2 s

    /// To the right, for the phone's tilt in g; 0 when that is all but level.
    static float velocityFor(float tilt);
    float steerTo(float x);                     ///< a rocket's velocity; 0 when the jar is near, and now stands there
    void slide(float velocity);                 ///< for one step, as far as the ends allow; it leans by as many degrees
    bool isAtAnEnd() const { return position().x <= leftEnd || position().x >= rightEnd; }

    Sprite* reflector = nullptr;                ///< in its middle
    float leftEnd = 0, rightEnd = 0;            ///< of its way

private:
    void updateMoxPositionWithGlasscup();

    std::vector<Sprite*> waterStages;
    Label* percentLabel = nullptr;
    Color labelColor;
    GVTSide* mox = nullptr;
};
