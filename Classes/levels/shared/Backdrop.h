#pragma once

#include "Game.h"

/// A picture that goes on beyond its edges as far as the window shows, however it and its parents are placed, scaled,
/// turned or moved. In all else it is the one sprite: size and box are those of one copy, and its children show once.
///
///     Backdrop* sky = Backdrop::create("sky.png");        // still: in the window's middle
///     const float scale = sky->fitHeight();               // what play is measured by
///
///     Backdrop* road = Backdrop::create("road.png", Backdrop::repeated);
///     road->alignLeft();
///     road->scrollBy({-step, 0});                         // in each update; or move it, or its parent, by an action
class Backdrop : public Sprite {
public:
    /// What lies beyond two opposite edges.
    enum Beyond {
        nothing,
        repeated,                               ///< copies, for a picture whose edges join
        mirrored,                               ///< copies, every other one mirrored: joins any picture
        smeared,                                ///< the outermost pixels: more sky, more ground
    };

    /// From a file or a sheet's frame.
    static Backdrop* create(const std::string& picture, Beyond sideways = mirrored, Beyond upAndDown = smeared)
    {
        return make<Backdrop>(picture, sideways, upAndDown);
    }
    bool init(const std::string& picture, Beyond sideways, Beyond upAndDown);

    float fitHeight(float windows = 1);         ///< scales it to so many heights of the window, and gives that scale
    float fitWidth(float windows = 1);
    void stretchOverWindow(float windows = 1);  ///< each way by a scale of its own
    void alignLeft();                           ///< with x = 0
    void alignBottom();

    /// In the parent's points. Its position stays within two copies of 0, so that it never gets too large to be exact.
    void scrollBy(Vec2 way);

protected:
    void draw(Renderer& renderer, const Transform& world) override;

private:
    Beyond sideways = nothing;
    Beyond upAndDown = nothing;
};

/// Shows its children again and again along a line, as far as the window shows: for a backdrop of several pictures, or
/// for what stands on one. Lay them out between 0 and the period; they may reach over by another period at each end.
class Frieze : public Node {
public:
    static Frieze* create(Vec2 period) { return make<Frieze>(period); }     ///< {length, 0} or {0, length}
    bool init(Vec2 period);

    void scrollBy(Vec2 way);                    ///< as a backdrop's

protected:
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

private:
    Vec2 period;
};
