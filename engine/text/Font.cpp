/*
 * Turns characters into measured letters with FreeType and paints them into sheets that become
 * textures on demand. Font::load shares one font per typeface and size; letter gives the measures,
 * paint renders into a sheet, and sheet makes its texture. Fonts of one typeface share a single
 * FT_Face, so each activates its own FT_Size before loading a glyph. Sizes are in 64ths of a
 * pixel, as in FreeType.
 */
#include "engine/text/Font.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_SIZES_H

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

namespace engine {

namespace fs = std::filesystem;

struct Typeface {
    std::string bytes;                          ///< the face reads from them as long as it lives
    FT_Face face = nullptr;                     ///< null: nothing to draw, but letters have a size all the same
};

namespace {

constexpr float largestSize = 512;
constexpr int sheetHeight = 2048;               ///< at most

/// The typeface in a file, or null. Each file is read once.
Typeface* openTypeface(const std::string& path)
{
    static FT_Library library = nullptr;
    // A map never moves its entries, so the pointers handed out stay valid as more files are
    // opened. A damaged file keeps its entry with a null face and is neither read nor logged
    // twice.
    static std::map<std::string, Typeface> opened;
    if (!library && FT_Init_FreeType(&library) != 0)
        return nullptr;
    const auto [known, isNew] = opened.try_emplace(path);
    Typeface& typeface = known->second;
    if (isNew) {
        typeface.bytes = contentOf(path);
        const auto* bytes = reinterpret_cast<const FT_Byte*>(typeface.bytes.data());
        if (FT_New_Memory_Face(library, bytes, static_cast<FT_Long>(typeface.bytes.size()), 0, &typeface.face) != 0)
            typeface.face = nullptr;
        // A face of fixed bitmaps could not be brought to any size asked for.
        if (typeface.face && !FT_IS_SCALABLE(typeface.face)) {
            FT_Done_Face(typeface.face);
            typeface.face = nullptr;
        }
        if (!typeface.face)
            logError("Damaged font: %s", path.c_str());
    }
    return typeface.face ? &typeface : nullptr;
}

Typeface& firstThatWorks()
{
    for (const std::string& folder : files().searchFolders()) {
        std::vector<std::string> fonts;
        std::error_code error;
        for (const auto& entry : fs::directory_iterator(folder, error))
            if (entry.path().extension() == ".ttf")
                fonts.push_back(entry.path().string());
        // Directories list their files in no fixed order; sorting makes the same font win each
        // time. A folder that can't be read just yields none.
        std::sort(fonts.begin(), fonts.end());
        for (const std::string& font : fonts)
            if (Typeface* typeface = openTypeface(font))
                return *typeface;
    }
    // The last resort has no face: its letters take up room but show nothing.
    static Typeface none;
    return none;
}

/// The fonts in use.
std::map<std::pair<Typeface*, int>, Font*> inUse;

// Rounds 64ths to the nearest pixel: 95 gives 1, 96 gives 2.
int toPixels(FT_Pos length)
{
    return static_cast<int>((length + 32) >> 6);
}

}

Typeface& Font::find(const std::string& file)
{
    const std::string path = files().find(file);
    if (path.empty())
        files().noteMissing(file);
    else if (Typeface* typeface = openTypeface(path))
        return *typeface;
    return firstThatWorks();
}

Font* Font::load(Typeface& typeface, float size)
{
    // Rounding to 64ths gives nearly equal sizes one key: 12.3 becomes 787, and so does 12.301.
    const int exactSize = static_cast<int>(std::lround(std::max(1.0f, std::min(size, largestSize)) * 64));
    const auto known = inUse.find({&typeface, exactSize});
    return known != inUse.end() ? known->second : make<Font>(typeface, exactSize);
}

bool Font::init(Typeface& newTypeface, int newSize)
{
    typeface = &newTypeface;
    size = newSize;
    const int pixels = toPixels(size);
    // Room for about eight letters side by side: 12 pixels give the least width, 128, and 40 give
    // 320.
    sheetWidth = std::clamp(pixels * 8, 128, sheetHeight);
    // These two stand when there is no usable face.
    line = pixels * 6 / 5;
    rise = pixels;
    if (typeface->face && FT_New_Size(typeface->face, &scaled) == 0) {
        FT_Activate_Size(scaled);
        FT_Set_Char_Size(typeface->face, 0, size, 0, 0);
        // A strange font must not give a label without height, or a giant.
        line = std::clamp(toPixels(scaled->metrics.height), std::max(1, pixels / 2), pixels * 4);
        // Needs the final line height, since the baseline must lie within the line.
        rise = std::clamp(toPixels(scaled->metrics.ascender), 0, line);
    }
    inUse[{typeface, size}] = this;
    return true;
}

Font::~Font()
{
    // The map holds plain pointers and owns nothing; a stale entry would make load return a
    // destroyed font.
    inUse.erase({typeface, size});
    if (scaled)
        FT_Done_Size(scaled);
}

Font::Letter& Font::letter(char32_t character)
{
    const auto [known, isNew] = letters.try_emplace(character);
    Letter& letter = known->second;
    if (!isNew)
        return letter;
    const int pixels = toPixels(size);
    letter.character = character;
    // Half the size, rounded up, stays as the advance when the glyph can't be loaded: 15 pixels
    // give 8.
    letter.advance = (pixels + 1) / 2;
    if (loadLetter(character))
        letter.advance = std::clamp(toPixels(typeface->face->glyph->advance.x), 0, pixels * 4);
    return letter;
}

// The glyph lands in the face's only slot, which the next load overwrites, whichever font asks.
// That is why paint loads the letter again instead of relying on letter.
bool Font::loadLetter(char32_t character)
{
    return scaled && FT_Activate_Size(scaled) == 0
        && FT_Load_Char(typeface->face, character, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) == 0;
}

void Font::paint(Letter& letter)
{
    if (letter.painted)
        return;
    // Set before the attempt, so that a letter that fails or is blank is not tried again.
    letter.painted = true;
    if (!loadLetter(letter.character))
        return;
    const FT_GlyphSlot glyph = typeface->face->glyph;
    // Checked before rendering, so a glyph too big for a sheet costs no bitmap. A sheet 128 wide
    // takes up to 124 pixels; the rest leaves space for the rim.
    if (std::max(glyph->metrics.width, glyph->metrics.height) > (sheetWidth - 4) * 64 || FT_Render_Glyph(glyph, FT_RENDER_MODE_NORMAL) != 0)
        return;
    const FT_Bitmap& bitmap = glyph->bitmap;
    if (bitmap.width == 0 || bitmap.rows == 0)
        return;
    // A clear rim keeps the edges soft when the letter is scaled.
    letter.width = static_cast<int>(bitmap.width) + 2;
    letter.height = static_cast<int>(bitmap.rows) + 2;
    // The rim shifts the picture's corner by one pixel, and this keeps the glyph itself in place.
    letter.left = glyph->bitmap_left - 1;
    letter.top = glyph->bitmap_top + 1;
    Sheet& sheet = findRoom(letter);
    for (int row = 0; row < static_cast<int>(bitmap.rows); ++row)
        std::copy_n(bitmap.buffer + row * bitmap.pitch, bitmap.width,
                    sheet.coverage.begin() + (letter.y + 1 + row) * sheetWidth + letter.x + 1);
    // The old texture lacks the new letter; the next call of sheet builds another.
    sheet.texture = nullptr;
}

// Fills rows from left to right, each as high as its highest letter. At width 128 with x at 120, a
// letter 10 wide starts a new row. A letter that would pass the greatest height opens a new sheet,
// and only the last sheet is ever filled.
Font::Sheet& Font::findRoom(Letter& letter)
{
    if (!sheets.empty() && sheets.back().x + letter.width > sheetWidth) {
        Sheet& sheet = sheets.back();
        sheet.x = 0;
        sheet.y += sheet.rowHeight;
        sheet.rowHeight = 0;
    }
    if (sheets.empty() || sheets.back().y + letter.height > sheetHeight)
        sheets.emplace_back();
    Sheet& sheet = sheets.back();
    letter.sheet = static_cast<int>(sheets.size()) - 1;
    letter.x = sheet.x;
    letter.y = sheet.y;
    sheet.x += letter.width;
    sheet.rowHeight = std::max(sheet.rowHeight, letter.height);
    // The width never changes, so growing only appends rows and painted letters keep their places.
    // The added bytes are zero, which gives the clear rim.
    sheet.coverage.resize(static_cast<size_t>(sheet.y + sheet.rowHeight) * sheetWidth);
    return sheet;
}

Texture* Font::sheet(int number)
{
    Sheet& sheet = sheets[number];
    if (!sheet.texture) {
        // White everywhere, with the coverage as alpha. The height follows from the rows in use,
        // so it may differ after more letters are painted.
        std::vector<uint8_t> pixels(sheet.coverage.size() * 4, 255);
        for (size_t i = 0; i < sheet.coverage.size(); ++i)
            pixels[i * 4 + 3] = sheet.coverage[i];
        sheet.texture = Texture::create(sheetWidth, static_cast<int>(sheet.coverage.size()) / sheetWidth, pixels.data());
    }
    return sheet.texture;
}

}
