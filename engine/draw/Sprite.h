#pragma once

#include "engine/draw/Shader.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/node/Node.h"

namespace engine {

enum class Blend {
    normal,     ///< by opacity
    add,        ///< source colour × opacity + what is there
    addFull,    ///< source colour + what is there
};

/// Shows a picture. Its anchor is its middle. Without a picture it draws nothing until it has a plain
/// rectangle; then it is that rectangle in its colour.
class Sprite : public Node {
public:
    static Sprite* create() { return make<Sprite>(); }
    static Sprite* create(const std::string& file);         ///< null when there is no such picture file
    static Sprite* create(const std::string& file, const Rect& part);
    static Sprite* create(SpriteFrame* frame);              ///< null for null
    static Sprite* createWithFrame(const std::string& name);///< from a registered sheet; null when unknown

    bool init() override;

    /// Shows another picture and takes on its size; the anchor point stays in place. Null changes nothing.
    void setFrame(SpriteFrame* frame);
    void setPicture(const std::string& file);
    SpriteFrame* frame() const { return shownFrame; }
    /// The part of the picture that shows, in pixels from its upper-left corner, and the new size. Beyond
    /// a picture file its edge goes on, beyond a sheet's frame there is nothing. On a sprite without picture:
    /// the plain rectangle.
    void setPart(const Rect& part);
    Rect part() const { return shownPart; }

    // Flags that mirror the picture; scale and box stay as they are.
    bool isFlippedX() const { return mirroredX; }
    bool isFlippedY() const { return mirroredY; }
    void setFlippedX(bool flipped) { mirroredX = flipped; }
    void setFlippedY(bool flipped) { mirroredY = flipped; }

    void setBlend(Blend blend) { blending = blend; }
    Blend blend() const { return blending; }
    void setShader(Shader* shader);             ///< null for the standard one
    Shader* shader() const { return program; }

protected:
    void draw(Renderer& renderer, const Transform& world) override;

private:
    friend class ProgressMeter;

    /// Where the picture has pixels, in the sprite's points, and the way from these to shares of the texture.
    struct Patch {
        Texture* texture;                       ///< null for a plain rectangle
        Rect area;
        Transform toTexture;
    };
    Patch patch() const;

    Kept<SpriteFrame> shownFrame;
    Rect shownPart;
    bool mirroredX = false;
    bool mirroredY = false;
    Blend blending = Blend::normal;
    Kept<Shader> program;
};

/// A holder for sprites of one picture, which draw at its place in the tree.
class SpriteBatch : public Node {
public:
    static SpriteBatch* create(const std::string& file) { return make<SpriteBatch>(file); } ///< null when there is no such picture
    bool init(const std::string& file);
    Texture* texture() const { return source; }

private:
    Kept<Texture> source;
};

}
