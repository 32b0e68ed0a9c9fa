#pragma once

#include "engine/draw/Sprite.h"

#include <string>

namespace engine {

enum class Align { left, center, right };
enum class VerticalAlign { top, center, bottom };

/// A text in a TrueType font. Its size is right at once. Blanks stay; lines break at "\n" and at a given width.
class Label : public Node {
public:
    /// A font that is missing or damaged is replaced by the game's own.
    static Label* create(const std::string& text, const std::string& fontFile, float fontSize);
    bool init(const std::string& text, const std::string& fontFile, float fontSize);

    const std::string& text() const { return content; }
    void setText(const std::string& text);
    float fontSize() const { return height; }
    void setFontSize(float size);
    /// The label's own box, in whole points; 0 leaves a side to the text.
    void setBox(float width, float height);
    /// Wraps at this width; the box stays that of the text.
    void setMaxWidth(float width);
    void setAlignment(Align horizontal, VerticalAlign vertical = VerticalAlign::top);

protected:
    void draw(Renderer& renderer, const Transform& world) override;

private:
    void layOut();

    std::string content;
    std::string font;
    float height = 0;
    Size box;
    float maxWidth = 0;
    Align horizontal = Align::left;
    VerticalAlign vertical = VerticalAlign::top;
    Kept<Texture> picture;
};

}
