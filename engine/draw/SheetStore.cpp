#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/file/Files.h"
#include "engine/file/Xml.h"

#include <pugixml.hpp>

#include <cstdio>
#include <filesystem>
#include <string_view>

namespace engine {

namespace {

bool isWithin(const Rect& inner, const Rect& outer)
{
    return inner.width >= 0 && inner.height >= 0 && outer.contains(inner.origin()) && outer.contains(Vec2{inner.maxX(), inner.maxY()});
}

/// Null when a number is missing or the frame leaves its picture. Newer packers have other names for the same things.
SpriteFrame* readFrame(pugi::xml_node entry, Texture* texture)
{
    Rect part;
    if (std::sscanf(valueOf(entry, "frame", "textureRect").child_value(), " { { %f , %f } , { %f , %f } }", &part.x, &part.y, &part.width, &part.height) != 4)
        return nullptr;
    const bool turned = valueOf(entry, "rotated", "textureRotated").name() == std::string_view("true");
    const Rect taken(part.origin(), turned ? Size{part.height, part.width} : part.size());
    if (!isWithin(taken, {{}, texture->size()}))
        return nullptr;

    Vec2 offset;
    Size full = part.size();
    std::sscanf(valueOf(entry, "offset", "spriteOffset").child_value(), " { %f , %f }", &offset.x, &offset.y);
    std::sscanf(valueOf(entry, "sourceSize", "spriteSourceSize").child_value(), " { %f , %f }", &full.width, &full.height);
    SpriteFrame* frame = make<SpriteFrame>(texture, part, turned, offset, full);
    const auto isBearable = [](float side) { return side > 0 && side < 1 << 14; };
    // Half pixels are rounded either way.
    const bool keepsItsPlace = isWithin(frame->stored(), {-1, -1, full.width + 2, full.height + 2});
    return isBearable(full.width) && isBearable(full.height) && keepsItsPlace ? frame : nullptr;
}

}

bool SheetStore::add(const std::string& sheetFile)
{
    const std::string path = files().find(sheetFile);
    if (registered.contains(path))
        return true;
    pugi::xml_document document;
    if (!readXml(sheetFile, document))
        return false;

    const pugi::xml_node list = document.child("plist").child("dict");
    const pugi::xml_node metadata = valueOf(list, "metadata");
    const std::string pictureName = valueOf(metadata, "realTextureFileName", "textureFileName").child_value();
    Texture* texture = Texture::load((std::filesystem::path(sheetFile).parent_path() / pictureName).string());

    std::unordered_map<std::string, Entry> read;
    for (pugi::xml_node key = texture ? valueOf(list, "frames").child("key") : pugi::xml_node(); key; key = key.next_sibling("key")) {
        SpriteFrame* frame = readFrame(key.next_sibling(), texture);
        if (!frame) {
            read.clear();
            break;
        }
        frame->setName(key.child_value());
        read[key.child_value()] = {frame, path};
    }
    if (read.empty()) {
        logError("Damaged sheet: %s", path.c_str());
        return false;
    }
    for (auto& [name, entry] : read)
        frames[name] = std::move(entry);
    registered.insert(path);
    return true;
}

void SheetStore::remove(const std::string& sheetFile)
{
    const std::string path = files().find(sheetFile);
    std::erase_if(frames, [&](const auto& entry) { return entry.second.sheet == path; });
    registered.erase(path);
}

void SheetStore::unloadUnused()
{
    std::unordered_map<Texture*, bool> isUsed;
    for (const auto& [name, entry] : frames)
        isUsed[entry.frame->texture()] |= entry.frame->isShared();
    for (const auto& [texture, used] : isUsed)
        if (!used)
            texture->unload();
}

SpriteFrame* SheetStore::frame(const std::string& name) const
{
    const auto found = frames.find(name);
    return found == frames.end() ? nullptr : found->second.frame.get();
}

SheetStore& sheets()
{
    static SheetStore store;
    return store;
}

}
