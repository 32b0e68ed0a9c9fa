#pragma once

#include "actors/CommonNode.h"

/// A monster that rolls on two wheels. Its owner moves it along.
class WheeledMonster : public CommonNode {
public:
    enum BoxMoveDirection { left = -1, right = 1 };

    virtual void animateWheels(BoxMoveDirection direction);     ///< until all its animations stop

protected:
    void addWheels(float height);

    std::vector<Node*> wheels;
};
