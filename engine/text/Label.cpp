/*
 * Turns a text into letters with fixed pen positions, and draws them as textured quads. Every
 * change of text, size, box or alignment ends in layOut, which decodes the text, loads the font,
 * breaks the lines, sets the node's size and stores a pen for each letter that isn't a blank.
 * Drawing only reads that result. The stored letters point into the font that the label keeps, so
 * both have to be renewed together. A label needs init first, for layOut dereferences the typeface
 * found there.
 */
#include "engine/text/Label.h"

#include "engine/draw/Renderer.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// The characters of a UTF-8 text. A byte that doesn't belong there counts as a character of its own.
std::u32string decode(const std::string& text)
{
    std::u32string characters;
    for (size_t i = 0; i < text.size();) {
        const auto byte = [&](size_t at) { return at < text.size() ? static_cast<uint8_t>(text[at]) : 0u; };
        const uint32_t first = byte(i);
        const size_t more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : first >= 0xc0 ? 1 : 0;
        // The mask keeps the payload of the first byte: for 0xc3 0xa9, 0xc3 & 0x1f is 3, and 3 <<
        // 6 | 0x29 gives U+00E9.
        char32_t character = more ? first & (0x3f >> more) : first;
        size_t read = 1;
        // Past the end, byte() gives 0, which is no continuation byte, so a sequence that is cut
        // off ends the loop too.
        for (; read <= more && (byte(i + read) & 0xc0) == 0x80; ++read)
            character = character << 6 | (byte(i + read) & 0x3f);
        // Of a broken sequence only the first byte is used up, and the next ones are looked at
        // afresh: 0xe2 0x82 "A" becomes three characters.
        const bool whole = read == more + 1;
        characters += whole ? character : first;
        i += whole ? read : 1;
    }
    return characters;
}

}

bool Label::init(const std::string& text, const std::string& fontFile, float fontSize)
{
    setAnchor(0.5f, 0.5f);
    content = text;
    typeface = &Font::find(fontFile);
    setFontSize(fontSize);
    return true;
}

void Label::setText(const std::string& text)
{
    if (content == text)
        return;
    content = text;
    layOut();
}

void Label::setFontSize(float size)
{
    height = size;
    layOut();
}

void Label::setBox(float newWidth, float newHeight)
{
    // 100.7 becomes 100, and 0.7 becomes 0, which leaves that side to the text.
    box = {std::trunc(newWidth), std::trunc(newHeight)};
    layOut();
}

void Label::setShrinks(bool shrink)
{
    shrinks = shrink;
    layOut();
}

void Label::setMaxWidth(float width)
{
    maxWidth = width;
    layOut();
}

void Label::setAlignment(Align newHorizontal, VerticalAlign newVertical)
{
    horizontal = newHorizontal;
    vertical = newVertical;
    layOut();
}

/// Breaks at "\n", and before a word that no longer fits. The blanks before such a word go; all others count.
std::vector<Label::Line> Label::breakLines(const std::u32string& characters)
{
    // The box goes before maxWidth. With neither, only "\n" breaks a line.
    const float limit = box.width > 0 ? box.width : maxWidth;
    std::vector<Line> lines;
    Line line{};
    Line fitting{};                             // the line up to its last word
    size_t word = 0;                            // where the next one begins
    int widthToWord = 0;
    for (size_t i = 0; i < characters.size(); ++i) {
        if (characters[i] == '\n') {
            lines.push_back({line.begin, i, line.width});
            // The word's start and width may be stale from here on. They are read only after a
            // blank has given the new line a fitting part, and that blank sets them as well.
            line = fitting = {i + 1, i + 1, 0};
            continue;
        }
        const int advance = font->letter(characters[i]).advance;
        if (characters[i] == ' ') {
            // Only the first blank after a word ends the fitting part, so a run of blanks before a
            // break goes as a whole.
            if (i > line.begin && characters[i - 1] != ' ')
                fitting = {line.begin, i, line.width};
            word = i + 1;
            widthToWord = line.width + advance;
        } else if (limit > 0 && static_cast<float>(line.width + advance) > limit && fitting.end > line.begin) {
            // With letters and blanks 10 wide and a limit of 50, "ab cde" breaks at "e": "ab" is
            // stored with width 20, and the new line starts at "c" with 50 - 30 = 20. A word
            // without another before it on its line is never split and runs over the limit.
            lines.push_back(fitting);
            line = {word, word, line.width - widthToWord};
            fitting = line;
        }
        line.width += advance;
    }
    // Even an empty text yields one line, which layOut relies on when it looks for the widest.
    lines.push_back({line.begin, characters.size(), line.width});
    return lines;
}

/// A single line may be higher than its box: most letters are lower than a line.
bool Label::fits(const std::vector<Line>& lines) const
{
    const auto isTooWide = [this](const Line& line) { return static_cast<float>(line.width) > box.width; };
    const bool tooHigh = lines.size() > 1 && static_cast<float>(font->lineHeight() * static_cast<int>(lines.size())) > box.height;
    return !(box.width > 0 && std::any_of(lines.begin(), lines.end(), isTooWide)) && !(box.height > 0 && tooHigh);
}

void Label::layOut()
{
    const std::u32string characters = decode(content);
    font = Font::load(*typeface, height);
    std::vector<Line> lines = breakLines(characters);
    // Each try is 5% smaller, 20, 19, 18.05, and breaks the lines anew, as narrower letters wrap
    // elsewhere. It gives up at size 1 or just below. The wanted height stays untouched, so a
    // shorter text grows again.
    for (float size = height; shrinks && size > 1 && !fits(lines); lines = breakLines(characters))
        font = Font::load(*typeface, size *= 0.95f);
    const auto widest = std::max_element(lines.begin(), lines.end(), [](auto& one, auto& other) { return one.width < other.width; });
    const Size text{static_cast<float>(widest->width), static_cast<float>(font->lineHeight() * static_cast<int>(lines.size()))};
    const Size whole{box.width > 0 ? box.width : text.width, box.height > 0 ? box.height : text.height};
    setSize(whole);

    // Rests on the order of the enumerators: 0, 1, 2 become 0, 0.5 and 1 of the free room.
    const auto share = [](auto alignment) { return static_cast<float>(alignment) / 2; };
    // y points up, so the first baseline is reckoned from the top: height 100, text 40, centred,
    // ascent 15 gives 100 - 30 - 15 = 55. Rounding down keeps the pens on whole points.
    float y = whole.height - std::floor((whole.height - text.height) * share(vertical)) - static_cast<float>(font->ascent());
    letters.clear();
    for (const Line& line : lines) {
        float x = std::floor((whole.width - static_cast<float>(line.width)) * share(horizontal));
        for (size_t i = line.begin; i < line.end; ++i) {
            Font::Letter& letter = font->letter(characters[i]);
            if (characters[i] != ' ')
                letters.push_back({&letter, {x, y}});
            x += static_cast<float>(letter.advance);
        }
        y -= static_cast<float>(font->lineHeight());
    }
}

void Label::draw(Renderer& renderer, const Transform& world)
{
    const Color color = renderer.shownColor(*this);
    const uint8_t opacity = renderer.shownOpacity(*this);
    if (opacity == 0)
        return;
    // All first: a new letter changes the sheet it shares with others.
    for (const Letter& letter : letters)
        font->paint(*letter.picture);
    for (const Letter& letter : letters) {
        const Font::Letter& picture = *letter.picture;
        if (picture.width == 0)
            continue;
        Texture* sheet = font->sheet(picture.sheet);
        // The node's y goes up and the sheet's down, hence the opposite signs of `down`. Dividing
        // by the sheet's size gives texture coordinates from 0 to 1.
        const auto corner = [&](int right, int down) {
            const Vec2 place{static_cast<float>(picture.left + right), static_cast<float>(picture.top - down)};
            return Vertex{world.apply(letter.pen + place),
                          static_cast<float>(picture.x + right) / sheet->size().width, static_cast<float>(picture.y + down) / sheet->size().height,
                          color.red, color.green, color.blue, opacity};
        };
        const int right = picture.width;
        const int down = picture.height;
        const Vertex corners[4] = {corner(0, down), corner(right, down), corner(0, 0), corner(right, 0)};
        renderer.quad({sheet}, corners);
    }
}

}
