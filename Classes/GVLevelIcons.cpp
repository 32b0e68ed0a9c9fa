// The icons of boosters at work.

#include "GVLevel.h"

#include "GVSingleton.h"

namespace {

constexpr int iconZ = 199;
// Marks the bar inside a meter icon: `createMeter` adds it under this tag and `setPotionProgress`
// finds it again by it.
constexpr int meterBarTag = 9888989;
constexpr int meterActionTag = 8889999;
constexpr Color fullMeterColor{255, 215, 0};
constexpr const char* meterName = "BoosterMeter";

/// Tags of the icons by booster type.
constexpr int iconTags[] = {0, 8889989, 8888989, 8898889, 8889889, 8988898, 8899898, 9888889};

// Fits the picture to 0.6 of the icon's width, so the icon must have its size before this is
// called. With an icon 200 wide and a picture 150 wide the scale is 0.6 * 200 / 150 = 0.8, which
// shows it 120 wide.
void addIconPicture(Node* icon, GVBoosterType type)
{
    Sprite* picture = GVSingleton::createCenteredSprite(GVSingleton::getImageNameForBoosterType(type));
    picture->setScale(0.6f * icon->size().width / picture->size().width);
    icon->add(picture);
}

}

bool GVLevel::isBoosterIcon(const Node* node)
{
    // The search starts behind the first entry, as that is a 0 and no booster's tag. A node tagged
    // 0 is therefore not taken for an icon.
    return std::find(std::begin(iconTags) + 1, std::end(iconTags), node->tag()) != std::end(iconTags);
}

void GVLevel::addBoosterButtonAnimation(GVBoosterType type)
{
    if (!pauseScreen || options.boostersSideBySide || type < BoosterRocket || type > BoosterSlowMo || type == BoosterSkip)
        return;
    pauseScreen->disableBoosterButton(type);
    // An icon of the same type goes before the widths are added up below, or the new one would
    // leave room for its own predecessor.
    removeChild(iconTags[type]);
    if (type == BoosterHint && waiting != type)     // then its cue shows
        return;

    // Icons line up from the right edge to the left, so the width already taken moves the new one
    // over. In a window 1000 wide a ring is 100 wide: the first stands at x = 1000 - 52.5 = 947.5,
    // the next beside it at 847.5.
    float shownWidth = 0;
    for (const Node* child : children())
        if (isBoosterIcon(child))
            shownWidth += child->boundingBox().width;

    const bool isTimed = type == BoosterPotion || type == BoosterSlowMo;
    Node* icon = isTimed ? createMeter(type) : createRing(type);
    const Size window = stage().windowSize();
    icon->setScale(0.1f * window.width / icon->size().width);
    const Size size = icon->boundingBox().size();
    const float share = isTimed ? 0.6f : 0.525f;
    icon->setPosition(window.width - share * size.width - shownWidth, share * size.height);
    add(icon, iconZ, iconTags[type]);
    if (clockStands)
        holds.addAll(icon);
    // With 0 seconds the meter stays full until someone calls `setPotionProgress`. A booster that
    // is still waiting doesn't run down yet either.
    if (isTimed && boosterSeconds(type) > 0 && waiting != type)
        setPotionProgress(0, boosterSeconds(type));
}

// Unlike adding, this doesn't ask for `boostersSideBySide`, so the button on the pause screen is
// enabled again in levels without icons too.
void GVLevel::removeBoosterButtonAnimation(GVBoosterType type)
{
    if (!pauseScreen || type < BoosterRespawn || type > BoosterSlowMo)
        return;
    removeChild(iconTags[type]);
    pauseScreen->enableBoosterButton(type);
}

Node* GVLevel::createMeter(GVBoosterType type)
{
    Node* icon = Node::create();
    icon->setName(meterName);
    auto* bar = ProgressMeter::create(GVSingleton::createCenteredSprite("BoosterMeterBar.png"));
    bar->setKind(ProgressMeter::Kind::bar);
    bar->setMidpoint({0.5f, 0.5f});
    bar->setChangeRate({1, 0});
    bar->setPercent(100);
    bar->setColor(fullMeterColor);
    // A bare node has no size of its own. Both `addIconPicture` and the scaling in
    // `addBoosterButtonAnimation` depend on this width.
    icon->setSize(bar->size());
    icon->add(bar, 0, meterBarTag);
    icon->add(GVSingleton::createCenteredSprite("BoosterMeterBG.png"), -1);
    addIconPicture(icon, type);
    return icon;
}

Node* GVLevel::createRing(GVBoosterType type)
{
    Node* icon = Node::create();
    Sprite* ring = GVSingleton::createCenteredSprite("ForceField0.png");
    icon->setSize(ring->size());
    icon->add(ring);
    addIconPicture(icon, type);
    // Enlarged after the icon took its size, so the ring reaches beyond the icon without changing
    // the width by which icons are placed.
    ring->setScale(1.15f);
    ring->run(act::forever(act::frames({"ForceField1.png", "ForceField2.png", "ForceField3.png", "ForceField4.png"}, 0.3f)));
    return icon;
}

// Runs the newest meter from where its bar stands now to `percent` within `duration` seconds. Does
// nothing if no meter shows.
void GVLevel::setPotionProgress(float percent, float duration)
{
    // The meter added last: the one that has just started.
    Node* meter = nullptr;
    for (Node* child : children())
        if (child->name() == meterName)
            meter = child;
    auto* bar = meter ? meter->child<ProgressMeter>(meterBarTag) : nullptr;
    if (!bar)
        return;
    // Bar and icon have separate actions under the same tag. Both must stop, or an earlier
    // countdown would go on beside the new one.
    bar->stopActions(meterActionTag);
    meter->stopActions(meterActionTag);

    const float scale = meter->scale();
    // The pulse comes from 7.5 to 8.5 seconds and the colours below take 5 + 2.5 + 2.5 = 10
    // seconds, which matches the usual `potionSeconds`. Another `duration` changes the pace of the
    // bar but not these times.
    meter->run(act::sequence(act::wait(7.5f), act::scaleTo(0.5f, 1.2f * scale), act::scaleTo(0.5f, scale)), meterActionTag);
    bar->setColor(fullMeterColor);
    bar->run(act::together(act::progress(duration, bar->percent(), percent),
                           act::sequence(act::tintTo(5, {255, 165, 0}), act::tintTo(2.5f, {255, 127, 80}), act::tintTo(2.5f, {255, 69, 0}))),
             meterActionTag);
}
