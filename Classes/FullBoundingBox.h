#pragma once

#include "Game.h"

/// The box around a node and everything below it, hidden nodes too, in the space of the node's parent. Only two
/// corners of each box are converted: what stands under a turned or mirrored parent counts as it falls.
Rect fullBoundingBox(const Node* node);
/// The box of `node` in the space of the parent of `space`; in world space when that has no parent.
Rect boundingBoxConvertedToNodeSpace(const Node* space, const Node* node);
