/*
 * Lays track sections one after another, with `end` as the running point where the next one joins.
 */
#include "actors/TrackCreator.h"

void TrackCreator::createTrackSequence(Node* parent, float referenceWidth, float baseHeight,
                                       const std::vector<MinecartTrack::TrackSectionType>& types,
                                       std::vector<float>& startXs, std::vector<MinecartTrack*>& sections)
{
    Vec2 end{0, baseHeight};
    startXs.push_back(end.x);
    for (const MinecartTrack::TrackSectionType type : types) {
        MinecartTrack* section = MinecartTrack::create(type);
        // Skipped before anything is appended, so a missing section leaves no gap and startXs
        // stays one entry longer than the sections laid.
        if (!section)
            continue;
        // Scaled before it is measured, as the layout needs the size on screen.
        section->setupInitialScale(referenceWidth);
        const Size size = section->getTrackSize();
        const float climb = size.height - section->straightHeight();
        // A falling section is lowered before it is placed, a rising one lifts `end` afterwards.
        // With a climb of 60 and `end` at 200, a falling one is placed at 140 and the next joins
        // there; a rising one is placed at 200 and the next joins at 260.
        if (section->getSectionKind() == MinecartTrack::falling)
            end.y -= climb;
        section->setPosition(end);
        if (section->getSectionKind() == MinecartTrack::rising)
            end.y += climb;
        end.x += size.width;
        startXs.push_back(end.x);
        parent->add(section);
        sections.push_back(section);
    }
}
