#pragma once

#include "engine/draw/Texture.h"

#include <set>
#include <unordered_map>

namespace engine {

/// A part of a texture that a sprite can show.
class SpriteFrame : public Object {
public:
    /// `part` in pixels from the picture's upper-left corner.
    static SpriteFrame* create(Texture* texture, const Rect& part) { return make<SpriteFrame>(texture, part); }
    /// A whole picture file, or null.
    static SpriteFrame* load(const std::string& file);
    /// The registered frame of that name, else the picture file, else null.
    static SpriteFrame* find(const std::string& name);

    /// A turned frame lies in the texture a quarter turn clockwise; `part` has its upright size all the same.
    bool init(Texture* texture, const Rect& part, bool turned = false, Vec2 offset = {}, Size fullSize = {});

    /// Its own in a sheet, else the picture file's full path; empty for a picture without file.
    const std::string& name() const { return ownName.empty() ? source->file() : ownName; }
    void setName(const std::string& name) { ownName = name; }
    Texture* texture() const { return source; }
    const Rect& part() const { return area; }
    bool isTurned() const { return turned; }
    Vec2 offset() const { return shift; }       ///< of a trimmed frame's middle from the middle of the full one
    Size size() const { return full; }          ///< before trimming

    // In the frame's own points: the full size, y up from its lower-left corner.
    Rect stored() const;                        ///< what trimming has left
    const Transform& toTexture() const { return map; }  ///< to shares of the texture, y down

private:
    Kept<Texture> source;
    Rect area;
    bool turned = false;
    Vec2 shift;
    Size full;
    Transform map;
    std::string ownName;
};

/// The frames of all loaded sheets, by name.
class SheetStore {
public:
    /// Registers a sheet's frames; false when the sheet is missing or damaged. A second time costs a look-up.
    /// Of two frames with one name the later one counts.
    bool add(const std::string& sheetFile);
    void remove(const std::string& sheetFile);  ///< sprites that show its frames keep them
    void unloadUnused();                        ///< frees the pixels of sheets of which nobody has a frame; their names stay
    SpriteFrame* frame(const std::string& name) const;

private:
    struct Entry {
        Kept<SpriteFrame> frame;
        std::string sheet;
    };
    std::unordered_map<std::string, Entry> frames;
    std::set<std::string> registered;           ///< the sheets' full paths
};

SheetStore& sheets();

}
