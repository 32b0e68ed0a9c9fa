/*
 * Builds the empty outline with a transparent picture for each body part over it, and reveals
 * those pictures as parts arrive. The enumeration's values serve as child tags, so a part is found
 * by its type alone. The level raises the public count when it sends a part, then reports each
 * arrival and asks whether the set is complete.
 */
#include "levels/Level1/GVFillCharacter.h"

#include "GVLevel.h"
#include "characters/GrubwickSprite.h"

namespace {

constexpr float fadeSeconds = 0.1f;

/// In the order of the enumeration; places are from the outline's middle, in shares of it.
constexpr struct { const char* picture; Vec2 place; } partTable[] = {
    {"brains_fill.png", {-0.31f, 0.1f}},
    {"hands_fill.png",  {-0.06f, -0.315f}},
    {"hat_fill.png",    {0.1f, 0.318f}},
    {"head_fill.png",   {0, 0}},
    {"legs_fill.png",   {-0.065f, -0.42f}},
    {"tshirt_fill.png", {-0.068f, -0.3f}},
};

int tagOf(CharacterBodyParts part)
{
    return static_cast<int>(part);
}

}

// The sizes must match exactly; any other window takes the wide layout.
bool silhouette::isClassicLayout()
{
    const Size window = stage().windowSize();
    return window == Size{960, 640} || window == Size{1024, 768} || window == Size{2048, 1536};
}

float silhouette::pictureScale()
{
    return stage().windowSize().width >= 1920 ? 2 : 1;
}

GVFillCharacter* GVFillCharacter::createWithRect(const Rect& rect)
{
    // The position must be set before the outline is placed, since that subtracts it, and the
    // outline must exist before `createMox` reads its position.
    GVFillCharacter* character = make<GVFillCharacter>();
    character->setSize(rect.size());
    character->setPosition(rect.origin());
    character->addFillBatchNode();
    character->createMox();
    return character;
}

void GVFillCharacter::addFillBatchNode()
{
    sheets().add("sprites_level1_iPhone.plist");
    add(fillBatchNode = Node::create());
    const float scale = silhouette::pictureScale();
    const Size window = stage().windowSize();
    const Vec2 foot = silhouette::isClassicLayout() ? Vec2{0.75f, 0.088f} : Vec2{0.715f, 0.096f};
    outline = GVLevel::addPicture(fillBatchNode, "norvelEmpty.png", 0, {}, scale);
    const auto [width, height] = outline->boundingBox().size();
    // The foot is given in shares of the window, so half the height lifts the middle above it, and
    // subtracting the position turns window places into own ones. In a 1024 x 768 window with the
    // origin at {800, 140}, an outline 200 high lands at about {-32, 27.6}.
    outline->setPosition(Vec2{foot.x * window.width, foot.y * window.height + height / 2} - position());

    // Counts up from 0 as pictures are added, so the calls must follow the enumeration: six from
    // the table, then the closed eyes as 6.
    int tag = 0;
    const auto addPart = [&](const char* picture, Vec2 place) {
        Sprite* part = GVLevel::addPicture(fillBatchNode, picture, 0, place, scale);
        part->setTag(tag++);
        part->setOpacity(0);
    };
    for (const auto& [picture, place] : partTable)
        addPart(picture, outline->position() + Vec2{place.x * width, place.y * height});
    addPart("eyes_closed.png", {13, 0});

    Node* head = fillBatchNode->child(tagOf(CharacterBodyParts::head));
    // Placed in the head's own coordinates, so these eyes go wherever the head goes.
    closedEyes = GVLevel::addPicture(head, "eyes_closed.png", 0, {0.625f * head->size().width, 0.5f * head->size().height});
    closedEyes->setOpacity(0);
}

void GVFillCharacter::createMox()
{
    GrubwickSprite* moxSprite = GrubwickSprite::createWithPositionAndSize({0, 0}, {100, 100});
    moxSprite->setPosition(outline->position());
    moxSprite->setAnchor(0.5f, 0.725f);
    moxSprite->setVisible(false);
    add(moxSprite, 2, 9292);
}

void GVFillCharacter::enableBodyPartByType(CharacterBodyParts part)
{
    Node* picture = fillBatchNode->child(tagOf(part));
    // The head and the eyes on it have separate opacities, so both are set, and at once. Both
    // hands share one picture, so the second hand to arrive merely fades it to the same 255.
    if (part == CharacterBodyParts::head) {
        picture->setOpacity(255);
        closedEyes->setOpacity(255);
    } else {
        picture->run(act::fadeTo(fadeSeconds, 255));
    }
}

bool GVFillCharacter::checkIfAllBodyPartsCollected()
{
    // Parts are counted when sent, so this can hold while one is still in the air.
    if (collectedPartsCount != allParts)
        return false;
    fillBatchNode->child(tagOf(CharacterBodyParts::closedEyes))->run(act::fadeOut(fadeSeconds));
    outline->run(act::fadeOut(fadeSeconds));
    return true;
}
