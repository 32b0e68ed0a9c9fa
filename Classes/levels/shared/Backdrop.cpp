/*
 * Fills the view with a picture or a group of nodes that is smaller than it. A backdrop takes the
 * view back into its own space, cuts each axis separately into spans that pair a stretch of that
 * space with a stretch of the picture, and draws a quad for each pairing of a column with a row. A
 * frieze instead visits its children once per period. Scrolling wraps the position by a length
 * after which the pattern repeats, so the jump doesn't show.
 */
#include "levels/shared/Backdrop.h"

#include "GVSingleton.h"
#include "engine/draw/Renderer.h"

namespace {

constexpr int mostCopies = 64;                  // along one axis, of something that has shrunk to next to nothing

struct Range { float from, to; };
struct Copies { int first, last; };

/// Those that reach into the view; copy 0 lies between 0 and the length.
Copies copiesIn(Range view, float length)
{
    // Clamped because a float beyond the range of int has no defined conversion. A view from 250
    // to 1130 with length 400 gives floor(0.625) = 0 and floor(2.825) = 2, so copies 0 to 2, both
    // included.
    const float first = std::clamp(std::floor(view.from / length), -1e9f, 1e9f);
    const float more = std::min<float>(std::floor(view.to / length) - first, mostCopies);
    return {static_cast<int>(first), static_cast<int>(first + std::max(0.0f, more))};
}

/// Along one axis: a stretch of the sprite's own space, and the stretch of the picture that shows there.
struct Span {
    Range place, picture;

    // Point p of the place shows picture point factor * p + offset. For 400 to 800 showing 399.5
    // to 0.5, the factor is -0.9975 and the offset 798.5, so 800 gives 0.5.
    float factor() const { return (picture.to - picture.from) / (place.to - place.from); }
    float offset() const { return picture.from - factor() * place.from; }
};

/// One axis of a picture.
struct Axis {
    Backdrop::Beyond beyond;
    float length;
    Range stored;                               ///< a sheet leaves out a clear margin
    bool flipped;

    Span copy(int number) const
    {
        // In this form the end of one full copy and the start of the next are the same float,
        // (number + 1) * length, so no crack opens between them.
        const auto at = [=, this](float point) { return (number + point / length) * length; };
        const Range inside{stored.from + 0.5f, stored.to - 0.5f};       // or a sheet's gaps would show as seams
        // A flipped sprite's odd mirrored copies come out unflipped. The test is for != 0 because
        // -1 % 2 is -1.
        if (flipped != (beyond == Backdrop::mirrored && number % 2 != 0))
            return {{at(length - stored.to), at(length - stored.from)}, {inside.to, inside.from}};
        return {{at(stored.from), at(stored.to)}, inside};
    }

    template <class Draw> void forSpansIn(Range view, const Draw& draw) const
    {
        if (beyond == Backdrop::repeated || beyond == Backdrop::mirrored) {
            const auto [first, last] = copiesIn(view, length);
            for (int number = first; number <= last; ++number)
                draw(copy(number));
            return;
        }
        const auto [place, picture] = copy(0);
        draw(Span{place, picture});
        // Equal picture ends make the factor 0, so the whole stretch shows one line of pixels.
        // Where both axes do this, a corner shows a single pixel.
        if (beyond == Backdrop::smeared && view.from < place.from)
            draw(Span{{view.from, place.from}, {picture.from, picture.from}});
        if (beyond == Backdrop::smeared && view.to > place.to)
            draw(Span{{place.to, view.to}, {picture.to, picture.to}});
    }
};

float wrapped(float value, float period)
{
    // fmod by 0 would give NaN, so an axis without a period stays unwrapped.
    return period != 0 ? std::fmod(value, period) : value;
}

}

bool Backdrop::init(const std::string& picture, Beyond sideways, Beyond upAndDown)
{
    if (!Sprite::init())
        return false;
    this->sideways = sideways;
    this->upAndDown = upAndDown;
    const Sprite* model = GVSingleton::createCenteredSprite(picture);
    setFrame(model->frame());
    setSize(model->size());                     // a missing picture has one too
    setPosition(stage().windowSize().width / 2, stage().windowSize().height / 2);
    return true;
}

float Backdrop::fitHeight(float windows)
{
    setScale(windows * stage().windowSize().height / size().height);
    return scale();
}

float Backdrop::fitWidth(float windows)
{
    setScale(windows * stage().windowSize().width / size().width);
    return scale();
}

void Backdrop::stretchOverWindow(float windows)
{
    const auto [width, height] = stage().windowSize() * windows;
    setScale(width / size().width, height / size().height);
}

void Backdrop::alignLeft()
{
    setAnchor(0, anchor().y);
    setX(0);
}

void Backdrop::alignBottom()
{
    setAnchor(anchor().x, 0);
    setY(0);
}

void Backdrop::scrollBy(Vec2 way)
{
    // Mirrored copies match again only after two lengths. With width 500 at scale 0.8 the period
    // is 800, and -810 becomes -10.
    const auto period = [](Beyond beyond, float length) { return beyond == repeated || beyond == mirrored ? 2 * length : 0; };
    const auto [x, y] = position() + way;
    setPosition(wrapped(x, period(sideways, size().width * scaleX())), wrapped(y, period(upAndDown, size().height * scaleY())));
}

void Backdrop::draw(Renderer& renderer, const Transform& world)
{
    if (!frame())
        return;
    const Rect view = world.inverted().apply(renderer.view());
    const Rect stored = frame()->stored();
    const Axis columns{sideways, size().width, {stored.minX(), stored.maxX()}, isFlippedX()};
    const Axis rows{upAndDown, size().height, {stored.minY(), stored.maxY()}, isFlippedY()};
    columns.forSpansIn({view.minX(), view.maxX()}, [&](const Span& x) {
        rows.forSpansIn({view.minY(), view.maxY()}, [&](const Span& y) {
            const Vec2 outline[] = {{x.place.from, y.place.from}, {x.place.to, y.place.from}, {x.place.to, y.place.to}, {x.place.from, y.place.to}};
            const Transform toPicture{x.factor(), 0, 0, y.factor(), x.offset(), y.offset()};
            renderer.shape(*this, world, outline, {frame()->texture(), shader(), blend()}, toPicture.then(frame()->toTexture()));
        });
    });
}

bool Frieze::init(Vec2 period)
{
    this->period = period;
    // A period of {0, 0} gives no line to repeat along, and visit would divide by it.
    return period.length() > 0;
}

void Frieze::scrollBy(Vec2 way)
{
    const auto [x, y] = position() + way;
    setPosition(wrapped(x, period.x * scaleX()), wrapped(y, period.y * scaleY()));
}

void Frieze::visit(Renderer& renderer, const Transform& parentToWorld)
{
    const Transform place = toParent();
    const Rect view = place.then(parentToWorld).inverted().apply(renderer.view());
    const auto [first, last] = period.x != 0 ? copiesIn({view.minX(), view.maxX()}, period.x) : copiesIn({view.minY(), view.maxY()}, period.y);
    // Taking away the image of the origin leaves scale and turn without the translation: a period
    // of {300, 0} at scale 0.5 steps by {150, 0}.
    const Vec2 step = place.apply(period) - place.apply(Vec2{});
    // One more at either end, for children that reach over by a period. The shift is in the
    // parent's points, so it is applied after this node's own transform and before the parent's.
    for (int number = first - 1; number <= last + 1; ++number)
        Node::visit(renderer, Transform{1, 0, 0, 1, number * step.x, number * step.y}.then(parentToWorld));
}
