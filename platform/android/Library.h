#pragma once

#include "engine/host/Host.h"

/// The library's one, from its loading on.
engine::Host& host();
