/*
 * Plans ahead by working out where each danger will be at each coming step. play() has to run
 * first: it notes how the flowers move and how long ago vines were added, and survey() looks these
 * notes up. survey() turns bees, spikes and flowers into boxes that shift with the step. after()
 * then follows a single climb, leap or wait through those boxes and gives the spot where it ends,
 * or nothing if he would be hurt or the move is barred.
 */
#include "levels/Level43/Level43.h"
#include "levels/shared/Boxes.h"
#include "tests/levels/ClimbingPlayer.h"

#include <ranges>

namespace {

/// Leaps whenever the way is clear of bees, spikes and flowers, and else climbs. Every fifth vine calls a wave of bees:
/// before it he lets the last wave pass, for two together can corner him.
class Level43Player : public ClimbingPlayer<Level43> {
public:
    using ClimbingPlayer::ClimbingPlayer;

private:
    struct Flower { float y, rise; };           ///< in a step; 0 until he has seen it move

    static constexpr int leapSteps = 15, waveSteps = 200;

    /// To the next vine that can hurt, and along it into what it carries.
    void playToLose() override
    {
        if (!isReady())
            return;
        // A block does not hurt, so a vine with one is left like an empty one. On any other he
        // climbs towards the height of what it carries.
        const Level43Obstacles* vine = level.vines[level.currentVine];
        if (!vine->hasObstacle || vine->child("BlockObstacle"))
            make(leap);
        else
            make(vine->getRopeObstaclePosition().y > level.hero->position().y ? up : down);
    }

    void play() override
    {
        for (const Level43Obstacles* vine : level.vines) {
            if (const Node* flower = vine->child("FlowerObstacle")) {
                const float y = flower->position().y;
                // On first sight the entry is made with the present height, so rise comes out as
                // 0, which stands for unknown. Seen at 300 and then at 304, a flower has a rise of
                // 4.
                Flower& seen = flowers.try_emplace(vine->tag(), Flower{y, 0}).first->second;
                seen = {y, y - seen.y};
            }
        }
        const float beeStep = level.isSlowMotionActive ? 0.4f : 1;
        // A changed number of vines starts the count again. In slow motion a step counts 0.4, as
        // bees then fly at 200 instead of 500, so 200 counted steps take 500 real ones.
        stepsSinceWave = std::exchange(vinesSeen, level.vines.size()) == level.vines.size() ? stepsSinceWave + beeStep : 0;
        ClimbingPlayer::play();
    }

    Spot survey() override
    {
        const float height = window.height;
        // Window heights per step: at a height of 750, 500 * 750 / 640 / 60 makes about 9.8, and
        // slow motion about 3.9.
        const float beeSpeed = (level.isSlowMotionActive ? 200 : 500) * height / 640 / 60;
        for (const Node* bee : level.bees())
            if (bee->position().x > level.vines[level.currentVine]->position().x - 0.2f * window.width)
                addDanger(middleOf(fullBoundingBox(bee), 0.7f), flight(beeSpeed));
        // Must stand between the two loops: here dangers holds bees alone, while a spike or flower
        // added earlier would keep the sky from counting as clear.
        isSkyClear = dangers.empty() && stepsSinceWave > waveSteps;
        for (const Level43Obstacles* vine : level.vines | std::views::drop(level.currentVine)) {
            const Node* spike = vine->child("SpikeObstacle");
            const Node* item = spike ? spike : vine->child("FlowerObstacle");
            if (!item)
                continue;
            const Size size = item->size() * (item->scale() * (spike ? 0.6f : 0.8f));
            const Rect box = boxAround(vine->position() + item->position(), size);
            // A spike stays where it is and a moving flower follows heightAt(). A flower whose
            // direction is still unknown blocks the middle half of the window's height.
            if (spike)
                addDanger(box, flight(0));
            else if (const Flower flower = flowers.at(vine->tag()); flower.rise != 0)
                addDanger(box, [=, this](int step) { return Vec2{0, heightAt(flower, step) - flower.y}; });
            else
                addDanger({box.x, 0.25f * height, box.width, 0.5f * height}, flight(0));
        }
        return {0, level.currentVine, level.hero->position().y};
    }

    // Follows a flower to its turning point and then mirrors it back. At a height of 750 it swings
    // between 210 and 525 at 4.2 a step: from 504, rising by 4.2, it turns after 5 steps, and at
    // step 25 it is 84 below the top, at 441. A rise of 0 must be kept out, as it divides.
    float heightAt(Flower flower, int step) const
    {
        const float top = 0.7f * window.height, bottom = 0.28f * window.height;
        const float pace = (top - bottom) / (level.isSlowMotionActive ? 150 : 75);
        const float stepsToTurn = ((flower.rise > 0 ? top : bottom) - flower.y) / flower.rise;
        if (step < stepsToTurn)
            return flower.y + flower.rise * step;
        const float back = top - bottom - std::abs(top - bottom - (step - stepsToTurn) * pace);
        return flower.rise > 0 ? top - back : bottom + back;
    }

    /// Mox reaches further up than down.
    void addDanger(const Rect& box, std::function<Vec2(int)> shift)
    {
        // The box grows by his own extent, so that he can be tested as a single point. His longer
        // reach upwards becomes the wider margin below the box.
        const float side = 0.055f * window.width, above = 0.066f * window.width, below = 0.01f * window.width;
        dangers.push_back({{box.x - side, box.y - above, box.width + 2 * side, box.height + above + below}, std::move(shift)});
    }

    std::optional<Spot> after(Spot spot, Move move) const override
    {
        // Nothing is known beyond the last vine, so a spot there counts as having lasted to the
        // horizon.
        if (spot.rope + 1 >= std::ssize(level.vines))
            return Spot{horizon, spot.rope, spot.y};
        const float height = window.height;
        const float climb = move == up ? 0.18f * height : move == down ? -0.18f * height : 0;
        const Vec2 from{level.vines[spot.rope]->position().x, spot.y};
        const Vec2 to{level.vines[spot.rope + (move == leap)]->position().x, std::clamp(spot.y + climb, 0.18f * height, 0.8f * height)};
        const Node* block = level.vines[spot.rope]->child("BlockObstacle");
        const float blockAhead = block ? (block->position().y - spot.y) * (move == up ? 1 : -1) : -1;
        // Refuses a climb that the upper or lower limit swallows, and one towards a block that is
        // too near. A block behind him gives a negative blockAhead and does not matter.
        if (climb != 0 && (std::abs(to.y - from.y) < 1 || (blockAhead > 0 && blockAhead < (move == up ? 0.4f : 0.3f) * height)))
            return {};
        // True on vines 4, 5, 9, 10 and so on. He holds back only where his own vine carries
        // nothing, since waiting beside an obstacle could hurt him.
        const bool nextWaveIsNear = spot.rope >= 4 && (spot.rope + 1) % 5 <= 1;
        if (move == leap && nextWaveIsNear && !isSkyClear && !level.vines[spot.rope]->hasObstacle)
            return {};

        // The steps of the gesture are added to each move below, so a wait takes them off here and
        // lasts waitSteps in all.
        const int steps = move == leap ? leapSteps : move == wait ? waitSteps - gestureSteps : climbSteps;
        for (int step = 0; step <= steps; ++step) {
            const float t = static_cast<float>(step) / steps;
            // A leap rises in an arc over the straight line, highest half-way with a tenth of the
            // window's height.
            const Vec2 hop{0, move == leap ? 0.4f * height * t * (1 - t) : 0};
            if (!isSafe(spot.step + gestureSteps + step, from + (to - from) * t + hop))
                return {};
        }
        return Spot{spot.step + gestureSteps + steps, spot.rope + (move == leap), to.y};
    }

    std::map<int, Flower> flowers;              ///< by vine
    size_t vinesSeen = 0;
    float stepsSinceWave = 0;                   ///< at the bees' usual pace
    bool isSkyClear = false;                    ///< all bees of the last wave have come and gone
};

const bool isKnown = addPlayer<Level43Player>(39, {.longestRun = 120, .randomPieces = 25});

}
