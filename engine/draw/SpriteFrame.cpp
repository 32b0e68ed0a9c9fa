#include "engine/draw/SpriteFrame.h"

namespace engine {

SpriteFrame* SpriteFrame::load(const std::string& file)
{
    Texture* texture = Texture::load(file);
    return texture ? create(texture, {{}, texture->size()}) : nullptr;
}

SpriteFrame* SpriteFrame::find(const std::string& name)
{
    SpriteFrame* frame = sheets().frame(name);
    return frame ? frame : load(name);
}

bool SpriteFrame::init(Texture* texture, const Rect& part, bool isTurned, Vec2 offset, Size fullSize)
{
    if (!texture)
        return false;
    source = texture;
    area = part;
    turned = isTurned;
    shift = offset;
    full = fullSize == Size{} ? part.size() : fullSize;

    const Rect left = stored();
    // From the frame's points to the texture's pixels; a turned frame's top is on the right there.
    map = turned ? Transform{0, 1, 1, 0, area.x - left.y, area.y - left.x}
                 : Transform{1, 0, 0, -1, area.x - left.x, area.y + left.maxY()};
    const Size picture = texture->size();
    map = map.then({1 / picture.width, 0, 0, 1 / picture.height, 0, 0});
    return true;
}

Rect SpriteFrame::stored() const
{
    return {(full.width - area.width) / 2 + shift.x, (full.height - area.height) / 2 + shift.y, area.width, area.height};
}

}
