#pragma once

#include "actors/CommonNode.h"

/// A coin to collect. Once scaled it has the size of its picture, whose middle stays on the lower-left corner of its box.
class CoinTop : public CommonNode {
public:
    static CoinTop* create() { return make<CoinTop>(); }

    virtual void startAnimationCoin();          ///< it spins
    virtual void stopAnimationCoin();

    void setupChildSprites() override;
    void setupInitialScale(float referenceWidth) override;

private:
    Sprite* coin = nullptr;
};
