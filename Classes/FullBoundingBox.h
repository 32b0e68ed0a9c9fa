#pragma once

#include "Game.h"

/// The box around a node and everything below it, hidden nodes too, in the space of the node's parent. Only two
/// corners of each box are converted: what stands under a turned or mirrored parent counts as it falls.
Rect fullBoundingBox(const Node* node);
/// The full box that the node would have unturned and unmirrored, with its anchor where it is. Its parts count as they stand.
Rect uprightBoundingBox(const Node* node);
/// The box of `node` in the space of the parent of `space`; in world space when that has no parent.
Rect boundingBoxConvertedToNodeSpace(const Node* space, const Node* node);
