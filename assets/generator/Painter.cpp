/*
 * Carries out the drawing commands of table entries on a cairo surface. Running an entry takes its
 * commands in turn, unfolds repetitions and conditions, picks from series and then lets each
 * command read its words and options. Most commands trace a path that is then filled or stroked,
 * while "use" runs another entry inside a moved and scaled context. Nested shapes share the
 * context, the pen and the depth, so whatever changes these for a shape has to put them back.
 */
#include "Painter.h"

#include <cairo-ft.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr const char* outlineColor = "outline";
constexpr double radians = M_PI / 180;

struct Point { double x, y; };

/// A round curve through all points, without bulges between near ones.
void traceSmooth(cairo_t* cairo, const std::vector<Point>& points, bool isClosed)
{
    const int count = static_cast<int>(points.size());
    // A closed curve wraps around, so -1 is the last point; count is added because % keeps the
    // minus sign. An open curve repeats its end points instead.
    const auto at = [&](int index) { return isClosed ? points[(index + count) % count] : points[std::clamp(index, 0, count - 1)]; };
    const auto distance = [](Point a, Point b) { return std::hypot(b.x - a.x, b.y - a.y); };
    cairo_move_to(cairo, points[0].x, points[0].y);
    for (int index = 0; index < (isClosed ? count : count - 1); ++index) {
        const Point before = at(index - 1), from = at(index), to = at(index + 1), after = at(index + 2);
        const double length = distance(from, to);
        // Each handle is weighted by the segment's share of the way past its point, so a short
        // segment gets short handles. For points 10 apart this is 10 / 20 / 3, about 0.17, and a
        // tenth more at inner points. At an open end the neighbour is the point itself, which
        // leaves a third of the segment. The 0.001 guards against points that coincide.
        const double out = length / std::max(distance(before, from) + length, 0.001) / 3 * (isClosed || index > 0 ? 1.1 : 1);
        const double in = length / std::max(length + distance(to, after), 0.001) / 3 * (isClosed || index < count - 2 ? 1.1 : 1);
        cairo_curve_to(cairo, from.x + (to.x - before.x) * out, from.y + (to.y - before.y) * out,
                       to.x - (after.x - from.x) * in, to.y - (after.y - from.y) * in, to.x, to.y);
    }
    if (isClosed)
        cairo_close_path(cairo);
}

void traceBox(cairo_t* cairo, double x, double y, double width, double height, double radius)
{
    // Half of each side is the limit, as the corners' arcs would otherwise overlap.
    const double r = std::min({radius, width / 2, height / 2});
    cairo_new_sub_path(cairo);
    cairo_arc(cairo, x + width - r, y + r, r, -M_PI / 2, 0);
    cairo_arc(cairo, x + width - r, y + height - r, r, 0, M_PI / 2);
    cairo_arc(cairo, x + r, y + height - r, r, M_PI / 2, M_PI);
    cairo_arc(cairo, x + r, y + r, r, M_PI, M_PI * 3 / 2);
    cairo_close_path(cairo);
}

/// Each thread has a face of its own: FreeType's are not shared between threads.
cairo_font_face_t* gameFont()
{
    // Made at the thread's first call and then kept. The library and the font stay open because
    // the cairo face goes on using them. If opening fails, nothing is kept and the next call tries
    // again.
    thread_local cairo_font_face_t* const face = [] {
        FT_Library library = nullptr;
        FT_Face font = nullptr;
        if (FT_Init_FreeType(&library) || FT_New_Face(library, GAME_FONT, 0, &font))
            throw std::runtime_error("cannot read the font " GAME_FONT);
        return cairo_ft_font_face_create_for_ft_face(font, 0);
    }();
    return face;
}

}

/// The words behind a command's name, taken one after the other.
struct Painter::Arguments {
    Painter& painter;
    const Command& command;
    const Scope& scope;
    std::vector<std::string> words;
    std::map<std::string, std::string> options;
    // The word at 0 is the command's own name.
    size_t next = 1;

    bool isEmpty() const { return next == words.size(); }

    const std::string& word(const char* what)
    {
        if (isEmpty())
            command.fail(words.front() + ": " + what + " is missing");
        return words[next++];
    }
    double number(const char* what)
    {
        const std::string& text = word(what);
        if (text.starts_with('"'))
            command.fail(words.front() + ": " + what + " must be a number");
        return evaluate(text, scope);
    }
    // The standard value applies when the words have run out, so optional values come last and
    // none can be skipped before a later one.
    double number(const char* what, double otherwise) { return isEmpty() ? otherwise : number(what); }
    Paint paint() { return readPaint(word("the colour"), scope, painter.tables, command); }
    Paint paint(const std::string& text) { return readPaint(text, scope, painter.tables, command); }

    std::vector<Point> points(size_t least)
    {
        std::vector<Point> points;
        // Takes all the words that are left, so nothing can be read after the points. An odd
        // number of values fails with a missing y.
        while (!isEmpty()) {
            const double x = number("x");
            points.push_back({x, number("y")});
        }
        if (points.size() < least)
            command.fail(words.front() + " needs at least " + std::to_string(least) + " points");
        return points;
    }

    // Taking an option removes it, and what remains at the end is reported as unknown.
    bool takeFlag(const std::string& name) { return options.erase(name) > 0; }
    double takeNumber(const std::string& name, double otherwise)
    {
        const auto found = options.extract(name);
        return found ? evaluate(found.mapped(), scope) : otherwise;
    }

    // Has to follow the last word and option a command takes. The drawing methods call it before
    // they paint, so a misspelt option fails before the command leaves a mark.
    void finish()
    {
        if (!isEmpty())
            command.fail(words.front() + ": \"" + unquoted(words[next]) + "\" is too much");
        if (!options.empty())
            command.fail(words.front() + " has no option \"" + options.begin()->first + "\"");
    }
};

Painter::Painter(const Tables& tables, cairo_surface_t* surface) : tables(tables), cairo(cairo_create(surface))
{
    // Round caps are the standing state that stroke returns to after a dashed line.
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
}

void Painter::run(const Entry& entry, const Scope& scope)
{
    // A "let" changes this copy: it holds for the rest of the entry but does not reach the caller.
    Scope own = scope;
    for (const Command& command : entry.body) {
        try {
            run(command, command.words, own);
        } catch (const TableError&) {
            // Passed on unchanged, so that a mistake inside a used shape is not put down to the
            // command that used it. Other runtime errors get this command's place below.
            throw;
        } catch (const std::runtime_error& error) {
            command.fail(error.what());
        }
    }
}

void Painter::run(const Command& command, std::vector<std::string> words, Scope& scope)
{
    // "for" and "if" come before the choice from a series, since the command inside them runs
    // through this method again. The choice is then made with the innermost n.
    if (words.front() == "for")
        return repeat(command, words, scope, [&](const auto& repeated, Scope& inner) { run(command, repeated, inner); });
    if (words.front() == "if") {
        if (words.size() < 3)
            command.fail("if is: if VALUE COMMAND");
        if (evaluate(words[1], scope) > 0)
            run(command, {words.begin() + 2, words.end()}, scope);
        return;
    }
    // "red|green|blue" is one of them, by the place in the series.
    for (std::string& word : words) {
        // For "tint=red|green|blue" and n = 4 the mark is "tint=", the count 3, and 4 - 3 *
        // floor(4 / 3) = 1 skips one part and leaves "tint=green". Rounding down makes negative
        // numbers wrap too: -1 gives 2, the last part. A word without "=" gets an empty mark,
        // because npos + 1 is 0.
        const auto count = std::count(word.begin(), word.end(), '|') + 1;
        if (count == 1)
            continue;
        const std::string mark = word.starts_with('"') ? "\"" : word.substr(0, word.find('=') + 1);
        const double number = scope.numbers.at("n");
        size_t start = mark.size();
        for (auto skip = static_cast<long>(number - count * std::floor(number / count)); skip > 0; --skip)
            start = word.find('|', start) + 1;
        word = mark + word.substr(start, word.find('|', start) - start);
    }

    Arguments arguments = {*this, command, scope, words, {}};
    // The flags are named here because they stand without a value.
    arguments.options = takeOptions(arguments.words, {"plain", "flip"});
    const std::string name = words.front();
    if (name == "use")
        return use(arguments);
    if (name == "text")
        return text(arguments);
    if (name == "let") {
        if (!arguments.isEmpty())
            command.fail("let takes NAME=VALUE only");
        // The options lie in a map, so several values in one "let" are set in the order of their
        // names, not as written: in "let b=2 a=b" the a is worked out first.
        for (const auto& [key, value] : arguments.options)
            scope.numbers[key] = evaluate(value, scope);
        return;
    }
    // The width holds for later outlines until the next "pen" or the end of a used shape.
    if (name == "pen") {
        pen = arguments.number("the width");
        return arguments.finish();
    }
    if (name == "blur") {
        blur(arguments.number("the distance"));
        return arguments.finish();
    }
    if (name == "clip") {
        const std::string shape = arguments.word("a shape");
        if (!tracePath(shape, arguments))
            command.fail("clip cannot use \"" + shape + "\"");
        arguments.finish();
        // Narrows the clip already in force. It lasts for the commands that follow, and "use"
        // lifts it when the shape is done.
        cairo_clip(cairo);
        return;
    }
    const Paint paint = arguments.paint();
    if (name == "line" || name == "curve" || name == "limb") {
        const double width = arguments.number("the width");
        const auto points = arguments.points(2);
        if (name == "line") {
            // Without a current point the first cairo_line_to only moves there. This relies on
            // earlier commands having used up their paths.
            for (const Point& point : points)
                cairo_line_to(cairo, point.x, point.y);
        } else {
            traceSmooth(cairo, points, false);
        }
        return stroke(paint, width, name == "limb", arguments);
    }
    if (name == "arc") {
        // The values are read in separate declarations because their order matters, and C++ does
        // not fix the order in which a call's arguments are evaluated.
        const double width = arguments.number("the width"), x = arguments.number("x"), y = arguments.number("y");
        const double radius = arguments.number("the radius"), from = arguments.number("the first angle");
        cairo_arc(cairo, x, y, radius, from * radians, arguments.number("the last angle") * radians);
        return stroke(paint, width, false, arguments);
    }
    if (!tracePath(name, arguments))
        command.fail("unknown command \"" + name + "\"");
    fill(paint, arguments);
}

// Adds the shape to the current path without painting it, so that filling and clipping share it.
// An unknown name gives false before any word is taken, and the caller reports it.
bool Painter::tracePath(const std::string& name, Arguments& arguments)
{
    if (name == "ellipse") {
        const double x = arguments.number("x"), y = arguments.number("y"), radius = arguments.number("the radius");
        const double height = arguments.number("the second radius", radius);
        // A scale of 0 would put the cairo context into an error state. The path stays empty, so a
        // shape that shrinks to nothing is simply not drawn.
        if (radius <= 0 || height <= 0)
            return true;
        // The unit circle is stretched into an ellipse. The scale is undone before anything is
        // stroked, which keeps the outline equally wide all round.
        cairo_save(cairo);
        cairo_translate(cairo, x, y);
        cairo_scale(cairo, radius, height);
        cairo_new_sub_path(cairo);
        cairo_arc(cairo, 0, 0, 1, 0, 2 * M_PI);
        cairo_close_path(cairo);
        cairo_restore(cairo);
    } else if (name == "pie") {
        const double x = arguments.number("x"), y = arguments.number("y"), radius = arguments.number("the radius");
        const double from = arguments.number("the first angle"), to = arguments.number("the last angle");
        // Starting at the middle makes cairo_arc draw the first straight side, and closing the
        // path draws the second.
        cairo_move_to(cairo, x, y);
        cairo_arc(cairo, x, y, radius, from * radians, to * radians);
        cairo_close_path(cairo);
    } else if (name == "rect") {
        const double x = arguments.number("x"), y = arguments.number("y");
        const double width = arguments.number("the width"), height = arguments.number("the height");
        traceBox(cairo, x, y, width, height, arguments.number("the corners' radius", 0));
    } else if (name == "poly") {
        for (const Point& point : arguments.points(3))
            cairo_line_to(cairo, point.x, point.y);
        cairo_close_path(cairo);
    } else if (name == "blob") {
        traceSmooth(cairo, arguments.points(3), true);
    } else {
        return false;
    }
    return true;
}

void Painter::fill(const Paint& paint, Arguments& arguments)
{
    const bool isPlain = arguments.takeFlag("plain");
    // A "line" option wins over both the pen and "plain", so "plain line=2" gives an unlit shape
    // with an outline.
    const double width = arguments.takeNumber("line", isPlain ? 0 : pen);
    const auto edge = arguments.options.extract("edge");
    // The outline's colour is read even when no outline is drawn, so the name has to be known in
    // any case.
    const Paint line = arguments.paint(edge ? edge.mapped() : outlineColor);
    arguments.finish();
    paint.apply(cairo, !isPlain);
    if (width <= 0) {
        cairo_fill(cairo);
        return;
    }
    // The outline lies inside the shape, so that a shape is exactly as large as the table says.
    cairo_fill_preserve(cairo);
    // The clip cuts off the outer half of the line, hence the double width: a pen of 3 strokes 6
    // and leaves 3 inside the edge.
    cairo_save(cairo);
    cairo_clip_preserve(cairo);
    line.apply(cairo, false);
    cairo_set_line_width(cairo, 2 * width);
    cairo_stroke(cairo);
    cairo_restore(cairo);
}

void Painter::stroke(const Paint& paint, double width, bool isOutlined, Arguments& arguments)
{
    // The flag is taken first: with the conditions swapped, "plain" would stay among the options
    // of a line that has no outline, and finish would reject it.
    const bool isPlain = arguments.takeFlag("plain") || !isOutlined;
    const double border = arguments.takeNumber("line", isPlain ? 0 : pen), dash = arguments.takeNumber("dash", 0);
    const auto edge = arguments.options.extract("edge");
    const Paint line = arguments.paint(edge ? edge.mapped() : outlineColor);
    arguments.finish();
    // One length serves for dashes and gaps alike. Round caps would reach into the gaps.
    if (dash > 0) {
        cairo_set_dash(cairo, &dash, 1, 0);
        cairo_set_line_cap(cairo, CAIRO_LINE_CAP_BUTT);
    }
    // The outline is a full line beneath a narrower one: width 10 with border 2 puts 6 over 10 and
    // leaves 2 on each side.
    if (border > 0) {
        line.apply(cairo, false);
        cairo_set_line_width(cairo, width);
        cairo_stroke_preserve(cairo);
    }
    paint.apply(cairo, !isPlain, width / 2);
    cairo_set_line_width(cairo, std::max(width - 2 * border, 0.0));
    cairo_stroke(cairo);
    // The context is shared with later commands, so the dash must not stay.
    cairo_set_dash(cairo, nullptr, 0, 0);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
}

void Painter::blur(double distance)
{
    cairo_surface_t* surface = cairo_get_target(cairo);
    const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    // Made small and large again, a picture loses what is finer than the distance.
    const Surface small = newSurface(int(width / distance) + 1, int(height / distance) + 1);
    cairo_t* shrinking = cairo_create(small.get());
    cairo_scale(shrinking, 1 / distance, 1 / distance);
    cairo_set_source_surface(shrinking, surface, 0, 0);
    cairo_pattern_set_filter(cairo_get_source(shrinking), CAIRO_FILTER_GOOD);
    // Filter and extend belong to the current source, so they are set after it. Padding repeats
    // the edge pixels; otherwise the borders would mix with transparency.
    cairo_pattern_set_extend(cairo_get_source(shrinking), CAIRO_EXTEND_PAD);
    cairo_paint(shrinking);
    cairo_destroy(shrinking);
    cairo_save(cairo);
    cairo_scale(cairo, distance, distance);
    // Replaces the pixels instead of painting over them, or the sharp picture would show through
    // wherever the blurred one is transparent.
    cairo_set_operator(cairo, CAIRO_OPERATOR_SOURCE);
    cairo_set_source_surface(cairo, small.get(), 0, 0);
    cairo_pattern_set_extend(cairo_get_source(cairo), CAIRO_EXTEND_PAD);
    cairo_paint(cairo);
    cairo_restore(cairo);
}

void Painter::text(Arguments& arguments)
{
    const Paint paint = arguments.paint();
    const double x = arguments.number("x"), y = arguments.number("y"), size = arguments.number("the size");
    const std::string words = fillIn(unquoted(arguments.word("the text")), arguments.scope);
    const double border = arguments.takeNumber("line", 0);
    arguments.finish();
    cairo_set_font_face(cairo, gameFont());
    cairo_set_font_size(cairo, size);
    cairo_text_extents_t extents, capital;
    cairo_text_extents(cairo, words.c_str(), &extents);
    cairo_text_extents(cairo, "H", &capital);
    // Centres the ink on x: with a bearing of 2 and a width of 40, x = 100 starts at 78 and the
    // ink runs from 80 to 120. The height comes from "H" rather than the words, so letters with
    // descenders do not shift the line.
    cairo_move_to(cairo, x - extents.x_bearing - extents.width / 2, y + capital.height / 2);
    cairo_text_path(cairo, words.c_str());
    // Unlike in fill, the outline lies outside: the letters painted afterwards cover its inner
    // half.
    if (border > 0) {
        arguments.paint(outlineColor).apply(cairo, false);
        cairo_set_line_width(cairo, 2 * border);
        cairo_stroke_preserve(cairo);
    }
    paint.apply(cairo, false);
    cairo_fill(cairo);
}

void Painter::use(Arguments& arguments)
{
    const std::string name = unquoted(arguments.word("the shape's name"));
    const double x = arguments.number("x"), y = arguments.number("y");
    const double scale = arguments.number("the scale", 1), degrees = arguments.number("the angle", 0);
    const bool isFlipped = arguments.takeFlag("flip");
    const double stretch = arguments.takeNumber("stretch", 1), opacity = arguments.takeNumber("opacity", 100);
    const auto tint = arguments.options.extract("tint");

    const Picture* picture = tables.picture(name);
    // A picture wins over a shape of the same name. It brings its own scope, so values named in
    // the command are left over and rejected by finish.
    const Entry* entry = picture ? picture->entry : tables.shape(name, *arguments.command.table);
    if (!entry)
        arguments.command.fail("unknown shape \"" + name + "\"");
    constexpr const char* seriesValues[] = {"i", "n", "t"};
    Scope scope = picture ? picture->scope : Scope();
    if (!picture) {
        for (const char* name : seriesValues) {
            const auto given = arguments.options.extract(name);
            // The place in the series passes from the user to the shape unless the command sets
            // it.
            scope.numbers[name] = given ? evaluate(given.mapped(), arguments.scope) : arguments.scope.numbers.at(name);
        }
        for (size_t at = 2; at < entry->head.words.size(); ++at) {
            const std::string& word = entry->head.words[at];
            const size_t equals = word.find('=');
            if (equals == std::string::npos)
                entry->head.fail("a shape's values are written NAME=VALUE");
            const std::string key = word.substr(0, equals), standard = word.substr(equals + 1);
            const auto given = arguments.options.extract(key);
            // A value is a number if it can be one, otherwise a colour.
            try {
                // A given value is worked out in the user's scope, a standard one in the shape's,
                // where it can use values that stand before it: "r=10 w=r*2" gives w = 20.
                scope.numbers[key] = given ? evaluate(given.mapped(), arguments.scope) : evaluate(standard, scope);
            } catch (const std::runtime_error&) {
                // The colour is stored as text with its names already resolved, as the shape
                // cannot see the user's scope. A mistyped formula also ends up here and is
                // reported as an unknown colour.
                scope.texts[key] = given ? arguments.paint(given.mapped()).text() : readPaint(standard, scope, tables, entry->head).text();
            }
        }
    }
    arguments.finish();
    // Lets 21 levels through, then takes the nesting for endless.
    if (depth > 20)
        arguments.command.fail("\"" + name + "\" uses itself");

    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_rotate(cairo, degrees * radians);
    // Cairo applies the last transformation first: the shape is stretched and mirrored in its own
    // directions, then turned, then moved.
    cairo_scale(cairo, isFlipped ? -scale : scale, scale * stretch);
    if (picture) {
        // "use" places things by their middle, while a picture counts from its top left corner.
        // The clip cuts it where its own surface would end.
        cairo_translate(cairo, -picture->width / 2.0, -picture->height / 2.0);
        cairo_rectangle(cairo, 0, 0, picture->width, picture->height);
        cairo_clip(cairo);
    }
    // Drawn as a group, overlapping parts fade as one instead of showing through each other.
    const bool isGrouped = tint || opacity < 100;
    if (isGrouped)
        cairo_push_group(cairo);
    // Each shape starts with a pen of 3, whatever its user has set.
    const double outerPen = std::exchange(pen, 3);
    ++depth;
    run(*entry, scope);
    --depth;
    pen = outerPen;
    if (isGrouped) {
        if (tint) {
            // Clips left by the shape's commands would keep the tint off other parts. ATOP colours
            // just what the shape has painted. Popping the group brings back the clip and the
            // operator from before it.
            cairo_reset_clip(cairo);
            cairo_set_operator(cairo, CAIRO_OPERATOR_ATOP);
            arguments.paint(tint.mapped()).apply(cairo, false);
            cairo_paint(cairo);
        }
        cairo_pop_group_to_source(cairo);
        cairo_paint_with_alpha(cairo, opacity / 100);
    }
    cairo_restore(cairo);
}

Surface newSurface(int width, int height)
{
    return {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

Surface drawPicture(const Tables& tables, const Picture& picture)
{
    Surface surface = newSurface(picture.width, picture.height);
    Painter(tables, surface.get()).run(*picture.entry, picture.scope);
    // Finishes pending drawing, so that the pixels can be read directly.
    cairo_surface_flush(surface.get());
    return surface;
}

void checkShape(const Tables& tables, const Entry& shape)
{
    // One pixel is enough, as only errors matter. The shape runs with its standard values and i, n
    // and t at 0, so a command behind an "if" that is not above 0 there goes unchecked.
    const Surface surface = newSurface(1, 1);
    const Entry user = {shape.head, {{shape.head.table, shape.head.line, {"use", shape.head.words[1], "0", "0"}}}};
    Painter(tables, surface.get()).run(user, {{{"i", 0}, {"n", 0}, {"t", 0}}, {}});
}
