/*
 * Turns the pictures of a lesson into gestures: a phone into a tilt, an arrow into a swipe, a mark
 * into a tap, and a moving hand into a copy of its stroke. Each look at the scene collects the
 * first picture of each kind, and the first of these four that shows is obeyed. After a gesture
 * comes a short rest before the next look.
 */
#include "tests/levels/ObedientPlayer.h"

#include "actors/Cues.h"

namespace {

constexpr float lean = 0.3f;                    // in g
const std::map<std::string, Vec2> phones = {
    {cue::phone::left, {-lean, 0}}, {"device_tilt1.png", {-lean, 0}},
    {cue::phone::right, {lean, 0}}, {"device_tilt0.png", {lean, 0}},
    {cue::phone::up, {0, lean}}, {cue::phone::down, {0, -lean}}, {cue::phone::normal, {}},
};

// In shares of the picture
struct Way { Vec2 tail, tip; };
const std::map<std::string, Way> arrows = {
    {"Common-arrow.png", {{0.15f, 0.5f}, {0.85f, 0.5f}}},
    {"Level73Arrow.png", {{0.15f, 0.5f}, {0.85f, 0.5f}}},
    {"Common-hand-arrow.png", {{0.5f, 0}, {0.5f, 1}}},
};
constexpr Vec2 fingertip{0.25f, 0.98f};

Vec2 pointOf(const Sprite* sprite, Vec2 share)
{
    // A flipped picture has its shares mirrored, so that a tail at 0 is looked up at 1 and the
    // arrow keeps its direction.
    if (sprite->isFlippedY())
        share.y = 1 - share.y;
    return sprite->pointToWorld(sprite->at(share));
}

/// The first of each kind that shows.
struct Seen {
    explicit Seen(const GVLevel& level)
    {
        for (const Sprite* sprite : look::all<Sprite>(&level)) {
            const std::string picture = look::pictureOf(sprite);
            const Sprite** kind = phones.contains(picture) ? &phone : arrows.contains(picture) ? &arrow
                : picture == "Common-point.png" ? &mark : picture == "Common-hand.png" ? &hand : nullptr;
            if (kind && !*kind && sprite->opacity() > 0 && look::isShown(sprite))
                *kind = sprite;
        }
    }

    const Sprite* phone = nullptr;
    const Sprite* arrow = nullptr;
    const Sprite* mark = nullptr;               ///< where a tapping finger comes down
    const Sprite* hand = nullptr;
};

}

bool ObedientPlayer::seesCue() const
{
    const Seen seen(level);
    return seen.phone || seen.hand;
}

void ObedientPlayer::play()
{
    // Runs on until the gesture is used up, then rests once and clears the flag, so the call after
    // the rest moves again.
    if (!isBusy())
        std::exchange(hasMoved, false) ? rest(0.3f) : move();
}

void ObedientPlayer::move()
{
    const Seen seen(level);
    if (seen.phone) {
        const Vec2 way = phones.at(look::pictureOf(seen.phone));
        tilt(way.x, way.y);
    } else if (seen.arrow) {
        const Way arrow = arrows.at(look::pictureOf(seen.arrow));
        const Vec2 tail = pointOf(seen.arrow, arrow.tail), way = pointOf(seen.arrow, arrow.tip) - tail;
        // Only the direction is the arrow's. The length is 0.3 of the window's height, 225 points
        // in a window 750 high.
        swipe(tail, way * (0.3f * window.height / way.length()), 6);    // as far and as fast as people do, however small it is
    } else if (seen.mark) {
        tap(look::middleOf(seen.mark));
    } else if (seen.hand) {
        followHand(pointOf(seen.hand, fingertip));
    }
    // A tilt, or a hand that is still being watched, leaves no gesture behind, so the scene is
    // looked at again in the next step without a rest.
    hasMoved = isBusy();
}

/// Watches one stroke, from where the hand comes back to until it does so again, and repeats it.
void ObedientPlayer::followHand(Vec2 tip)
{
    // A jump of more than 4 percent of the window's width, about 53 points at 1334, is the hand
    // going back to its start.
    const bool isBack = !stroke.empty() && stroke.back().distance(tip) > 0.04f * window.width;
    // The watching may have begun in mid-stroke, so what came before the first jump is thrown
    // away. With one move per leg the copy keeps the hand's own pace.
    if (isBack && std::exchange(sawStart, true))
        drag(stroke, 1);
    if (isBack)
        stroke.clear();
    stroke.push_back(tip);
}
