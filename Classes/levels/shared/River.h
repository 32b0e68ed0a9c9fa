#pragma once

#include "levels/shared/Jar.h"

#include <functional>

class RiverMonster;

/// The river on which a jar floats: waves, raft, bottle and a pillar in each corner, from "Level2.plist".
class River : public Node {
public:
    static constexpr int cloudZ = 10;           ///< in the river: over a monster, behind the waves

    /// Puts the jar at its start, but doesn't add it: it belongs in front, beside the river.
    static River* create(Jar* jar) { return make<River>(jar); }
    bool init(Jar* jar);

    void putJarBack();                          ///< for a new run
    void updateRaftPositionWithGlasscup();      ///< after the jar has slid; the raft leans against it
    void addMonster(std::function<float()> nextX);      ///< for a run, in place of the last one

    RiverMonster* monster = nullptr;

private:
    Sprite* addWave(const std::string& picture, int z, float y, float period);
    void addBottle();

    Jar* jar = nullptr;
    Sprite* raft = nullptr;
};

/// It peeks out of the river at ever new places, until it has been tapped.
class RiverMonster : public Sprite {
public:
    static RiverMonster* create(std::function<float()> nextX) { return make<RiverMonster>(std::move(nextX)); }
    bool init(std::function<float()> nextX);

    bool tap(Vec2 touch);                       ///< true once, for a touch on it while it is up; it growls
    Action* brainLeap() const;                  ///< across the river, for a brain that starts at its position

private:
    void addPart(const std::string& picture, float x);
    void peek();

    std::function<float()> nextX;
    bool isUp = false;
    bool tapped = false;
};
