#pragma once

#include "engine/node/Node.h"
#include "engine/text/Font.h"

#include <string>
#include <vector>

namespace engine {

enum class Align { left, center, right };
enum class VerticalAlign { top, center, bottom };

/// A text in a TrueType font. Its size is right at once. Blanks stay; lines break at "\n" and at a given width.
/// What doesn't fit its box shows all the same, unless the text shrinks.
class Label : public Node {
public:
    /// A font that is missing or damaged is replaced by the game's own.
    static Label* create(const std::string& text, const std::string& fontFile, float fontSize)
    {
        return make<Label>(text, fontFile, fontSize);
    }
    bool init(const std::string& text, const std::string& fontFile, float fontSize);

    const std::string& text() const { return content; }
    void setText(const std::string& text);
    float fontSize() const { return height; }
    void setFontSize(float size);
    /// The label's own box, in whole points; 0 leaves a side to the text. The text wraps at the box's width.
    void setBox(float width, float height);
    /// A text that is too long for its box is written smaller.
    void setShrinks(bool shrinks);
    /// Wraps at this width; the box stays that of the text.
    void setMaxWidth(float width);
    void setAlignment(Align horizontal, VerticalAlign vertical = VerticalAlign::top);

protected:
    void draw(Renderer& renderer, const Transform& world) override;

private:
    struct Letter { Font::Letter* picture; Vec2 pen; };
    struct Line { size_t begin, end; int width; };

    void layOut();
    std::vector<Line> breakLines(const std::u32string& characters);
    bool fits(const std::vector<Line>& lines) const;

    std::string content;
    Typeface* typeface = nullptr;
    float height = 0;
    Size box;
    bool shrinks = false;
    float maxWidth = 0;
    Align horizontal = Align::left;
    VerticalAlign vertical = VerticalAlign::top;
    Kept<Font> font;
    std::vector<Letter> letters;                ///< all that show, on their baselines
};

}
