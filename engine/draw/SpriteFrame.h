#pragma once

#include "engine/draw/Texture.h"

namespace engine {

/// A part of a texture that a sprite can show.
class SpriteFrame : public Object {
public:
    /// `part` in pixels from the picture's upper-left corner.
    static SpriteFrame* create(Texture* texture, const Rect& part);
    /// A whole picture file, or null.
    static SpriteFrame* load(const std::string& file);
    /// The registered frame of that name, else the picture file, else null.
    static SpriteFrame* find(const std::string& name);

    bool init(Texture* texture, const Rect& part, bool turned = false, Vec2 offset = {}, Size fullSize = {});

    Texture* texture() const { return source; }
    const Rect& part() const { return area; }
    bool isTurned() const { return turned; }    ///< stored a quarter turn clockwise
    Vec2 offset() const { return shift; }       ///< of a trimmed frame's middle from the middle of the full one
    Size size() const { return full; }          ///< before trimming

private:
    Kept<Texture> source;
    Rect area;
    bool turned = false;
    Vec2 shift;
    Size full;
};

/// The frames of all loaded sheets, by name.
class SheetStore {
public:
    /// Registers a sheet's frames; false when the sheet is missing or damaged. A second time costs a look-up.
    bool add(const std::string& sheetFile);
    void remove(const std::string& sheetFile);  ///< sprites that show its frames keep them
    SpriteFrame* frame(const std::string& name) const;
};

SheetStore& sheets();

}
