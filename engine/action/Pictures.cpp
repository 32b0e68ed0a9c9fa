/*
 * Plays picture sequences, fills progress meters and flips sprites. These actions accept any node,
 * but look for the type they need with a dynamic_cast in each change and leave other nodes as they
 * are. The timed ones are tweens; the flips are instants whose opposites are made only when asked
 * for.
 */
#include "engine/action/Parts.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Shapes.h"
#include "engine/draw/Sprite.h"

namespace engine {

namespace {

using Pictures = std::vector<Kept<SpriteFrame>>;

class Frames : public Tween<Frames> {
public:
    bool init(const Pictures& pictures, float seconds)
    {
        this->pictures = pictures;
        setDuration(seconds);
        return true;
    }
    Action* copy() const override { return make<Frames>(pictures, duration()); }
    Action* reversed() const override { return make<Frames>(Pictures(pictures.rbegin(), pictures.rend()), duration()); }

    // Forgets the last picture, so that a repeated run sets its first one again.
    void begin(Node&) { shown = -1; }
    void apply(Node& node, float fraction)
    {
        // Without this the upper limit of the clamp below would be -1, less than its lower one.
        if (pictures.empty())
            return;
        // A frame whose time has come up to a rounding error is shown.
        const int count = static_cast<int>(pictures.size());
        // Each picture gets an equal share: of 4, the second comes at 0.25. Fraction 1 would give
        // index 4 and is held at 3, and overshooting easings stay within the list too.
        const int due = std::clamp(static_cast<int>(fraction * count + 0.001f), 0, count - 1);
        if (due == shown)
            return;
        shown = due;
        if (auto* sprite = dynamic_cast<Sprite*>(&node))
            sprite->setFrame(pictures[due]);
    }

private:
    Pictures pictures;
    int shown = -1;
};

class Progress : public Tween<Progress> {
public:
    bool init(float seconds, float from, float to)
    {
        setDuration(seconds);
        this->from = from;
        this->to = to;
        return true;
    }
    Action* copy() const override { return make<Progress>(duration(), from, to); }
    Action* reversed() const override { return make<Progress>(duration(), to, from); }

    void apply(Node& node, float fraction)
    {
        // Writes the exact end at fraction 1, free of rounding errors.
        if (auto* meter = dynamic_cast<ProgressMeter*>(&node))
            meter->setPercent(fraction == 1 ? to : from + (to - from) * fraction);
    }

private:
    float from = 0;
    float to = 0;
};

}

namespace act {

Action* frames(const std::vector<SpriteFrame*>& pictures, float secondsPerFrame)
{
    Pictures found;
    // Null entries are dropped and take no time: 5 pictures with one null at 0.1 s each last 0.4
    // s.
    for (SpriteFrame* picture : pictures)
        if (picture)
            found.push_back(picture);
    return make<Frames>(found, found.size() * secondsPerFrame);
}

Action* frames(const std::vector<std::string>& names, float secondsPerFrame)
{
    std::vector<SpriteFrame*> pictures;
    for (const std::string& name : names)
        pictures.push_back(SpriteFrame::find(name));
    return frames(pictures, secondsPerFrame);
}

Action* flipX(bool flipped)
{
    return instant([=](Node& node) {
        if (auto* sprite = dynamic_cast<Sprite*>(&node))
            sprite->setFlippedX(flipped);
    }, [=] { return flipX(!flipped); });
}

Action* flipY(bool flipped)
{
    return instant([=](Node& node) {
        if (auto* sprite = dynamic_cast<Sprite*>(&node))
            sprite->setFlippedY(flipped);
    }, [=] { return flipY(!flipped); });
}

Action* progress(float seconds, float from, float to) { return make<Progress>(seconds, from, to); }

}

}
