/*
 * Plants bushes on free grid points, lets them grow and tells when the snake's head runs into one.
 * createBush fills the list that the other methods work on; growth alone never plants the first
 * bush, as it needs one that is still growing. checkCollisions calls touchesBush in each step and
 * treats a touch like the edge.
 */
#include "levels/Level9/Level9.h"

namespace {

constexpr size_t mostBushes = 3;

}

void Level9::createBush()
{
    std::vector<Rect> boxes = occupiedBoxes();
    boxes.push_back(fullBoundingBox(coin));
    const auto isFree = [&](Vec2 point) {
        return std::ranges::none_of(boxes, [=](const Rect& box) { return box.intersects(Bush::getBoundingBoxForBushAtPoint(point)); });
    };
    const std::optional<Vec2> place = drawGridPoint(Rect(0, 0, gridColumns, gridRows), isFree);
    if (!place)
        return;
    Bush* bush = Bush::create(randomNumber() % 2 == 0 ? Bush::green : Bush::red);
    bush->setupInitialScale(size().width);
    bush->setPosition(*place);
    bush->setCascadesOpacity(true);
    add(bush, bushZ);
    bush->growBush();
    bushes.push_back(bush);
}

void Level9::growBushAndCreateNewBushIfFullyGrown()
{
    // The flag flips at each call, so the first call grows a bush, the second returns here, the
    // third grows again.
    if (std::exchange(bushGrowthSkip, !bushGrowthSkip))
        return;
    std::vector<Bush*> growing = bushes;
    std::erase_if(growing, [](const Bush* bush) { return bush->isFullyGrown(); });
    if (growing.empty())
        return;
    if (growing[randomNumber() % growing.size()]->growBush() && !areAllBushesFullyGrown())
        createBush();
}

bool Level9::areAllBushesFullyGrown() const
{
    return bushes.size() == mostBushes && std::ranges::all_of(bushes, &Bush::isFullyGrown);
}

/// The one that is touched turns pale.
bool Level9::touchesBush()
{
    for (Bush* bush : bushes) {
        // The mouth is the middle 80 percent of the head: one 50 wide reaches 20 to either side.
        // Of the bush just the middle half counts, so that grazing its leaves does no harm.
        const Size head = fullBoundingBox(snake->segments().front().getSprite()).size();
        const Rect mouth{snake->headPosition() - Vec2{head.width, head.height} * 0.4f, head * 0.8f};
        const auto [x, y, width, height] = bush->getActualBushBoundingBox();
        const bool isTouched = mouth.intersects({x + 0.25f * width, y + 0.25f * height, 0.5f * width, 0.5f * height});
        // A bush that is no longer touched gets its full opacity back here, in the next step that
        // reaches it.
        bush->setOpacity(isTouched ? 125 : 255);
        if (isTouched)
            return true;
    }
    return false;
}
