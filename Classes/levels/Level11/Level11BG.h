#pragma once

#include "levels/shared/Backdrop.h"

/// The raft's river: the water flows to the right, and the banks over it pass to the left. It stands at first.
class Level11BG : public Layer {
public:
    static Level11BG* create() { return make<Level11BG>(); }
    bool init() override;

    float pictureScale() const { return background->scale(); }     ///< raft and rows are measured by it
    void setSpeed(float seconds) { speed = seconds; }               ///< for a quarter of the window
    void startMovement() { startUpdate(); }
    void stopMovement() { stopUpdate(); }

protected:
    void update(float seconds) override;

private:
    Backdrop* addTiles(const std::string& picture);

    Backdrop* background = nullptr;
    Backdrop* overlay = nullptr;
    float speed = 1;
};
