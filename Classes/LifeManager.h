#pragma once

#include <cstdint>

/// Gives one life back for every 20 minutes of wall-clock time, and keeps the lives within their bounds.
/// It has no timer: the screens that show lives call `runTiming` in every frame.
class LifeManager {
public:
    static constexpr double secondsPerLife = 1200;
    static constexpr int mostLives = 10;        ///< that the maximum can be raised to

    static LifeManager* getInstance();
    LifeManager() { initialSetup(); }

    void initialSetup();
    void runTiming(float seconds);
    /// Gives lives, or takes them. What would leave the bounds changes nothing.
    void incrementLife(int lives);
    void addAllLives();
    int getMaxLife() const;
    void setMaxLife(int lives);                 ///< ignored above `mostLives`

    // Whoever reacts to a flag clears it
    bool lifeLost = false;
    bool lossShowsOnMap = false;                ///< the map's lives bar shows the life that was lost in a level
    bool levelLost = false;                     ///< or quit
    bool maxLivesChanged = false;

    double elapsedSeconds = 0;                  ///< of the running period, while lives are missing
    double remainingSeconds = 0;

private:
    void startPeriod();

    int64_t periodStart = 0;                    ///< microseconds since the epoch
};
