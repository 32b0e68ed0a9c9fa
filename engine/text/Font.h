#pragma once

#include "engine/base/Object.h"
#include "engine/draw/Texture.h"

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

struct FT_SizeRec_;

namespace engine {

struct Typeface;

/// A typeface in one size, shared by the labels that use it. It measures without a drawing surface, and paints
/// a letter once, when it is first drawn, onto a sheet that holds many.
class Font : public Object {
public:
    struct Letter {
        char32_t character = 0;
        int advance = 0;                        ///< from this letter's pen position to the next one's
        // The picture, once painted; without width for a blank.
        bool painted = false;
        int sheet = 0;
        int x = 0, y = 0;                       ///< upper-left corner on the sheet
        int width = 0, height = 0;
        int left = 0, top = 0;                  ///< from the pen on the baseline to that corner, y up
    };

    /// Searches the folders. A font that is missing or damaged is logged, and the first one that works stands in.
    static Typeface& find(const std::string& file);
    static Font* load(Typeface& typeface, float size);
    bool init(Typeface& typeface, int size);

    int lineHeight() const { return line; }
    int ascent() const { return rise; }         ///< from a line's top down to its baseline
    Letter& letter(char32_t character);         ///< measured; it stays where it is as long as the font
    void paint(Letter& letter);                 ///< costs nothing the next time
    Texture* sheet(int number);                 ///< with all that was painted so far

protected:
    ~Font() override;

private:
    /// Grows downwards with each row of letters.
    struct Sheet {
        std::vector<uint8_t> coverage;
        int x = 0, y = 0, rowHeight = 0;        ///< where the next picture goes
        Kept<Texture> texture;                  ///< null while it lacks a letter
    };
    bool loadLetter(char32_t character);
    Sheet& findRoom(Letter& letter);

    Typeface* typeface = nullptr;
    FT_SizeRec_* scaled = nullptr;
    int size = 0;                               ///< in 64ths of a point
    int line = 0;
    int rise = 0;
    int sheetWidth = 0;
    std::unordered_map<char32_t, Letter> letters;
    std::vector<Sheet> sheets;
};

}
