/*
 * Sets up a stage of 60 × 60 points on an offscreen surface of as many pixels, so that a point is
 * a pixel, and turns what is drawn into text. Tests add nodes to the scene, often made by box() or
 * fourFieldsSprite(), and call shown(), which draws and reads one pixel for each field. Files made
 * by write() are found by the engine, as the temporary folder is the only one searched.
 */
#pragma once

#include "StageTest.h"
#include "TemporaryFolder.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Surface.h"

#include <GLES2/gl2.h>
#include <SDL_image.h>

#include <cstdlib>
#include <fstream>

namespace engine {

/// A small stage whose picture reads as text: a letter for each field of 10 × 10 points, the top row first.
class DrawTest : public StageTest {
protected:
    static constexpr int field = 10;
    static constexpr int fields = 6;

    DrawTest()
    {
        stage().setWindowSize({fields * field, fields * field});
        scene = showScene();
        files().setSearchFolders({folder / ""});
    }

    ~DrawTest() override
    {
        // The surface goes before the unused textures are dropped. The rest keeps this test's
        // folder, and names not found in it, from reaching the next test.
        surface.reset();
        Texture::forgetUnused();
        files().setSearchFolders({});
        files().forgetMissing();
    }

    /// The colour's initial, small at half strength; a dot is black.
    static char letter(const uint8_t* pixel)
    {
        std::string strength;
        for (int channel = 0; channel < 3; ++channel) {
            const int value = pixel[channel];
            // Each channel becomes a digit with a small tolerance for rounding: (127, 128, 0)
            // gives 110, a y. Any other value puts a question mark into the name, which then
            // matches no entry. Alpha is not looked at.
            strength += value < 3 ? '0' : std::abs(value - 128) < 3 ? '1' : value > 252 ? '2' : '?';
        }
        constexpr std::pair<const char*, char> letters[] = {
            {"000", '.'}, {"200", 'R'}, {"020", 'G'}, {"002", 'B'}, {"220", 'Y'}, {"202", 'M'}, {"022", 'C'}, {"222", 'W'},
            {"100", 'r'}, {"010", 'g'}, {"001", 'b'}, {"110", 'y'}, {"101", 'm'}, {"011", 'c'}, {"111", 'w'},
        };
        for (const auto& [name, letter] : letters)
            if (strength == name)
                return letter;
        return '?';
    }

    std::string shown()
    {
        stage().draw();
        // The leading line break lets an expected picture start on the line after the opening of a
        // raw string.
        std::string text = "\n";
        for (int row = fields - 1; row >= 0; --row) {
            for (int column = 0; column < fields; ++column) {
                uint8_t pixel[4];
                // Reads the middle of the field, (25, 5) for the third in the lowest row, well
                // away from edges. Row 0 is the lowest in OpenGL, so the rows are counted down.
                glReadPixels(column * field + field / 2, row * field + field / 2, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
                text += letter(pixel);
            }
            text += '\n';
        }
        return text;
    }

    /// Four fields: red and green above blue and white.
    static Texture* fourFields()
    {
        constexpr uint8_t colors[4][4] = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}, {255, 255, 255, 255}};
        std::vector<uint8_t> pixels;
        for (int y = 0; y < 2 * field; ++y)
            for (int x = 0; x < 2 * field; ++x)
                pixels.insert(pixels.end(), colors[y / field * 2 + x / field], colors[y / field * 2 + x / field] + 4);
        return Texture::create(2 * field, 2 * field, pixels.data());
    }

    static Sprite* fourFieldsSprite() { return Sprite::create(SpriteFrame::create(fourFields(), {0, 0, 2 * field, 2 * field})); }

    /// A plain rectangle by its lower-left corner.
    static Sprite* box(Color color, const Rect& place)
    {
        Sprite* sprite = Sprite::create();
        sprite->setAnchor(0, 0);
        sprite->setPosition(place.origin());
        // Without a frame a sprite draws nothing until it has a part; this gives it its size and
        // makes it visible.
        sprite->setPart({{}, place.size()});
        sprite->setColor(color);
        return sprite;
    }

    void write(const std::string& name, const std::string& content) const
    {
        // The stream lives only for this statement, so the file is closed and complete on return.
        std::ofstream(folder / name, std::ios::binary) << content;
    }

    const TemporaryFolder folder;
    std::unique_ptr<Surface> surface = Surface::offscreen(fields * field, fields * field);
    Scene* scene = nullptr;

    static constexpr Color red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255};
};

}
