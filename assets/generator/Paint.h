#pragma once

#include "Table.h"

#include <cairo.h>

struct Rgba {
    double red = 0, green = 0, blue = 0, alpha = 1;

    Rgba lighter(double share) const;   ///< towards white, or towards black below 0
};

/// What fills a shape: one colour, or two that run from top to bottom or from the middle outwards.
struct Paint {
    enum class Kind { even, downwards, outwards };

    Rgba first;
    Rgba second;
    Kind kind = Kind::even;

    /// Sets it as the source for the current path. Even colours are lit from above when `isLit`.
    void apply(cairo_t* cairo, bool isLit, double spread = 0) const;
    std::string text() const;           ///< as a table would write it
};

/// Reads "sand", "#e0c080", "sand+20", "white/50", "sky>white" or "sun@white/0".
Paint readPaint(const std::string& text, const Scope& scope, const Tables& tables, const Command& place);
