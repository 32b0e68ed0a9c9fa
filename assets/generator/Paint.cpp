/*
 * Turns colour texts into paints, sets paints as cairo sources and writes them as text again. A
 * gradient is split at its sign and each half read as a colour. A name is looked up in the scope
 * first and then in the tables, and the text found there goes through the same reading, so a name
 * can stand for another name. Signs behind a name then lighten, darken or fade the colour.
 */
#include "Paint.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

Rgba readHex(const std::string& text, const Command& place)
{
    const std::string digits = text.substr(1);
    if ((digits.size() != 6 && digits.size() != 3) || digits.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos)
        place.fail("\"" + text + "\" is no colour; write #rgb or #rrggbb");
    // With three digits each one is doubled: in "#fc8" the "c" becomes "cc", which is 204 / 255 =
    // 0.8.
    const auto part = [&](int index) {
        const size_t length = digits.size() / 3;
        std::string pair = digits.substr(index * length, length);
        if (length == 1)
            pair += pair;
        return std::stoi(pair, nullptr, 16) / 255.0;
    };
    return {part(0), part(1), part(2), 1};
}

/// The end of a colour's name, or of the number or the (formula) behind a sign.
size_t endOfValue(const std::string& text, size_t start)
{
    if (start >= text.size() || text[start] != '(')
        return std::min(text.find_first_of("+-/", start), text.size());
    // Signs within the parentheses belong to the formula, so "(i*2+1)/50" ends behind the ")". If
    // the last one is not closed, the value runs to the end of the text.
    int depth = 0;
    for (size_t at = start; at < text.size(); ++at) {
        depth += text[at] == '(' ? 1 : text[at] == ')' ? -1 : 0;
        if (depth == 0)
            return at + 1;
    }
    return text.size();
}

Rgba readColor(const std::string& text, const Scope& scope, const Tables& tables, const Command& place)
{
    size_t at = endOfValue(text, 0);
    const std::string name = text.substr(0, at);
    Rgba color;
    if (name.starts_with('#'))
        color = readHex(name, place);
    else if (const auto given = scope.texts.find(name); given != scope.texts.end())
        color = readPaint(given->second, {}, tables, place).first;
    else if (const Entry* entry = tables.color(name, *place.table); entry && entry->head.words.size() == 3)
        color = readPaint(entry->head.words[2], {}, tables, entry->head).first;
    else
        place.fail("unknown colour \"" + name + "\"");
    // Signs work from left to right: "sand+20/50" goes a fifth of the way to white, then halves
    // the alpha.
    while (at < text.size()) {
        const char sign = text[at];
        const size_t end = endOfValue(text, at + 1);
        const double share = evaluate(text.substr(at + 1, end - at - 1), scope) / 100;
        if (sign == '/')
            color.alpha *= std::clamp(share, 0.0, 1.0);
        else
            color = color.lighter(sign == '+' ? share : -share);
        at = end;
    }
    return color;
}

}

Rgba Rgba::lighter(double share) const
{
    // A share of 0.2 turns 0.5 into 0.6, and -0.2 turns it into 0.4. Beyond 1 or -1 the result
    // stays at white or black.
    const double target = share > 0 ? 1 : 0, amount = std::clamp(std::abs(share), 0.0, 1.0);
    const auto mix = [&](double part) { return part + (target - part) * amount; };
    return {mix(red), mix(green), mix(blue), alpha};
}

void Paint::apply(cairo_t* cairo, bool isLit, double spread) const
{
    if (kind == Kind::even && !isLit) {
        cairo_set_source_rgba(cairo, first.red, first.green, first.blue, first.alpha);
        return;
    }
    // In the picture's own directions, so that the light comes from above however a shape is turned.
    cairo_matrix_t own;
    cairo_get_matrix(cairo, &own);
    // The path has to be traced before this call, as the gradient spans its extents. Those leave
    // out the line width, which is why strokes pass half of it as the spread.
    cairo_identity_matrix(cairo);
    double left, top, right, bottom;
    cairo_path_extents(cairo, &left, &top, &right, &bottom);
    left -= spread, top -= spread, right += spread, bottom += spread;
    const double width = right - left, height = bottom - top;
    cairo_pattern_t* pattern;
    if (kind == Kind::outwards) {
        pattern = cairo_pattern_create_radial(0, 0, 0, 0, 0, 1);
        cairo_matrix_t fit;
        // The matrix maps the shape's box onto the unit circle: for a box 200 wide around x = 300,
        // the right edge at 400 becomes 100 * 2 / 200 = 1. The lower limit of 1 avoids dividing by
        // 0 for flat paths.
        cairo_matrix_init_scale(&fit, 2 / std::max(width, 1.0), 2 / std::max(height, 1.0));
        cairo_matrix_translate(&fit, -(left + right) / 2, -(top + bottom) / 2);
        cairo_pattern_set_matrix(pattern, &fit);
    } else {
        pattern = cairo_pattern_create_linear(0, top, 0, bottom);
    }
    const Rgba start = kind == Kind::even ? first.lighter(0.16) : first;
    const Rgba end = kind == Kind::even ? first.lighter(-0.14) : second;
    cairo_pattern_add_color_stop_rgba(pattern, 0, start.red, start.green, start.blue, start.alpha);
    if (kind == Kind::even)
        cairo_pattern_add_color_stop_rgba(pattern, 0.5, first.red, first.green, first.blue, first.alpha);
    cairo_pattern_add_color_stop_rgba(pattern, 1, end.red, end.green, end.blue, end.alpha);
    // Cairo fixes a source to the matrix in force when it is set, so this has to come before the
    // shape's matrix is put back.
    cairo_set_source(cairo, pattern);
    cairo_pattern_destroy(pattern);
    cairo_set_matrix(cairo, &own);
}

std::string Paint::text() const
{
    const auto write = [](const Rgba& color) {
        char text[40];
        std::snprintf(text, sizeof text, "#%02x%02x%02x/%g", int(std::lround(color.red * 255)), int(std::lround(color.green * 255)),
                      int(std::lround(color.blue * 255)), color.alpha * 100);
        return std::string(text);
    };
    switch (kind) {
    case Kind::downwards: return write(first) + ">" + write(second);
    case Kind::outwards: return write(first) + "@" + write(second);
    default: return write(first);
    }
}

Paint readPaint(const std::string& text, const Scope& scope, const Tables& tables, const Command& place)
{
    const size_t split = text.find_first_of(">@");
    // Each half can carry signs of its own, as in "sky>white/0".
    if (split != std::string::npos)
        return {readColor(text.substr(0, split), scope, tables, place), readColor(text.substr(split + 1), scope, tables, place),
                text[split] == '>' ? Paint::Kind::downwards : Paint::Kind::outwards};
    // A colour that stands for a gradient stays one.
    if (const auto given = scope.texts.find(text); given != scope.texts.end())
        return readPaint(given->second, {}, tables, place);
    if (const Entry* entry = tables.color(text, *place.table); entry && entry->head.words.size() == 3)
        return readPaint(entry->head.words[2], {}, tables, entry->head);
    // A name with signs behind it is not found above and becomes an even colour.
    return {readColor(text, scope, tables, place), {}, Paint::Kind::even};
}
