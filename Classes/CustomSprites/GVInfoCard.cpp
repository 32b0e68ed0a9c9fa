/*
 * Places a card's picture, rows and info text in shares of the card's size and flips the card
 * between its two sides. `placeCard` has to come first, since the other measures start from the
 * size, and `addInfo` before the info button is asked for or the card is turned, as both use what
 * it creates. A turn moves the anchor to the centre, swaps the sides midway through the virtual
 * `showInfo`, and ends in `endTurn`, which restores the anchor and the button.
 */
#include "CustomSprites/GVInfoCard.h"

#include "CustomSprites/GVScreen.h"
#include "GVSingleton.h"

namespace {

// In shares of the card
constexpr Vec2 margin{0.08f, 0.05f};
constexpr float rowWidth = 1 - 2 * margin.x;
constexpr float rowHeight = 0.2f;
constexpr Color noteColor{88, 102, 32};

}

void GVInfoCard::placeCard(const Rect& rect)
{
    setAnchor(0, 0);
    setPosition(rect.origin());
    setPart({{}, rect.size()});
    setColor(black);
    setOpacity(150);
}

// The picture and the rows stand below each other, with equal gaps.

Rect GVInfoCard::pictureBox() const
{
    const auto [width, height] = size();
    // On a card of 400 by 500 the side is min(200, 336) = 200 and the picture's lower edge is at
    // 475 - 200 = 275. On a narrow card the row width limits it instead.
    const float side = std::min(0.4f * height, rowWidth * width);
    return {(width - side) / 2, (1 - margin.y) * height - side, side, side};
}

Vec2 GVInfoCard::rowPlace(int row) const
{
    // Continues the example: the rows are 100 high and start at 275 - 125 = 150 and 275 - 250 =
    // 25, with gaps of 25 between and below them.
    return {margin.x * size().width, pictureBox().y - (row + 1) * (margin.y + rowHeight) * size().height};
}

Sprite* GVInfoCard::createRow(const std::string& picture, int row) const
{
    Sprite* element = GVSingleton::createSpriteWithImageName(picture);
    const float scale = rowHeight * size().height / element->size().height;
    const float filling = rowWidth * size().width / element->size().width;
    const float window = stage().windowSize().height;
    // A picture that would be wider than the row at full row height is squeezed to the row's
    // width: 300 by 50 on that card has scale 2 and filling 1.12, so it becomes 336 by 100. At the
    // two window heights named here it is also stretched to that width.
    const bool fillsWidth = window == 1536 || window == 3072 || scale > filling;
    element->setScale(fillsWidth ? filling : scale, scale);
    element->setPosition(rowPlace(row));
    return element;
}

Sprite* GVInfoCard::addNote(int row, const char* text, const Rect& box)
{
    Sprite* note = createRow("BackgroundIAPButton_2.png", row);
    note->setColor(noteColor);
    add(note);
    // The unscaled size, because the label is a child of the note and takes on its scale.
    const auto [width, height] = note->size();
    Label* label = GVSingleton::createAppLabel(text, 0.65f * box.height * height);
    label->setAlignment(Align::center, VerticalAlign::center);
    label->setBox(box.width * width, box.height * height);
    label->setColor(goldColor);
    label->setPosition(box.x * width, box.y * height);
    note->add(label);
    return note;
}

Sprite* GVInfoCard::addFullBar(int row)
{
    Sprite* bar = addNote(row, "Full Bar", {0.1725f, 0.1f, 0.95f, 0.8f});
    const auto [width, height] = bar->size();
    Sprite* life = GVSingleton::createCenteredSprite("IconLive.png");
    life->setScale(0.7f * height / life->size().height);
    life->setPosition(0.22f * width, 0.5f * height);
    bar->add(life);
    return bar;
}

Label* GVInfoCard::addText(const std::string& text, float y)
{
    Label* label = GVSingleton::createAppLabel(text, 0.081f * size().height);
    label->setAlignment(Align::center, VerticalAlign::center);
    label->setBox(0.9f * size().width, 0.35f * size().height);
    label->setColor(goldColor);
    label->setPosition(margin.x * size().width, y);
    add(label);
    return label;
}

void GVInfoCard::addInfo(const std::string& text)
{
    const auto [width, height] = size();
    sheets().add("MenuItems-hd.plist");
    infoButton = GVSingleton::createSpriteWithImageName("menubtn_info.png");
    infoButton->setScale(0.28f * pictureBox().height / infoButton->size().height);
    const Size button = infoButton->boundingBox().size();
    // Keeps half a margin to the right and upper edges. It needs the scaled bounding box, so the
    // scale is set before.
    infoButton->setPosition((1 - margin.x / 2) * width - button.width, (1 - margin.y / 2) * height - button.height);
    add(infoButton, 1);                         // on a narrow card the picture reaches below it
    infoLabel = addText(text, rowPlace(0).y - 0.175f * height);
    infoLabel->setVisible(false);
}

// The two sides

bool GVInfoCard::touchedInfoButton(const Touch& touch) const
{
    const Rect box = getInfoButtonSize();
    return Rect(box.x - box.width / 2, box.y - box.height / 2, 2 * box.width, 2 * box.height).contains(pointFromWorld(touch.location));
}

void GVInfoCard::turnOver()
{
    turning = true;
    infoButton->setVisible(false);
    standBy({0.5f, 0.5f});
    // Settled before the flip starts and captured by value, so the later call does not depend on
    // what is visible by then.
    const bool toInfo = !isInfoVisible();
    // The sides change after 0.07 of the 0.15 s, when the card is seen nearly edge-on and the swap
    // hardly shows.
    run(act::sequence(act::together(act::flipTurnBy(0.15f, 180), act::sequence(act::wait(0.07f), act::call([=, this] { showInfo(toInfo); }))),
                      act::call([this] { endTurn(); })));
}

void GVInfoCard::endTurn()
{
    setFlipTurn(0);                             // the other side isn't mirrored
    standBy({0, 0});
    infoButton->setVisible(true);
    turning = false;
}

void GVInfoCard::standBy(Vec2 newAnchor)
{
    // The old anchor must be read before it is replaced. Going from (0, 0) to (0.5, 0.5) on a card
    // of 400 by 500 at (10, 20) moves the position to (210, 270), which leaves the card where it
    // was; going back subtracts the same.
    const Vec2 way = newAnchor - anchor();
    const Size box = boxSize();
    setAnchor(newAnchor);
    setPosition(position() + Vec2{way.x * box.width, way.y * box.height});
}

void GVInfoCard::onExit()
{
    // A card taken away in the middle of a turn would otherwise keep its button hidden, its
    // centred anchor and `turning` set.
    if (turning)
        endTurn();
}
