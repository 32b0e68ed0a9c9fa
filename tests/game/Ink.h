#pragma once

#include "Game.h"

/// The box of what a node really draws, in its parent's space. For small nodes near the parent's origin.
inline Rect inkOf(Node* node)
{
    constexpr int width = 400, height = 150;
    RenderTexture* paper = RenderTexture::create(width, height);
    paper->clear();
    paper->draw(node);
    const auto pixels = paper->read(0, 0, width, height);
    int left = width, right = 0, bottom = height, top = 0;
    for (int i = 0; i < width * height; ++i) {
        if (pixels.at(i).alpha < 128)
            continue;
        left = std::min(left, i % width);
        right = std::max(right, i % width + 1);
        bottom = std::min(bottom, i / width);
        top = i / width + 1;
    }
    return {Vec2(left, bottom), Size(right - left, top - bottom)};
}
