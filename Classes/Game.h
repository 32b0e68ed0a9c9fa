#pragma once

/// What every class of the game starts from: it is written in the engine's words.
#include "engine/engine.h"

using namespace engine;
