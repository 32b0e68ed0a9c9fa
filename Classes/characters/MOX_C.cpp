/*
 * Loads the hero's sheet, adds him as one child sprite and plays frame sequences on it. Idling
 * starts last in init because play needs `character`, which createBatchNodes makes.
 */
#include "characters/MOX_C.h"

#include "actors/Loops.h"

bool MOX_C::init(const Rect& rect)
{
    if (!Sprite::init())
        return false;
    setAnchor(0.5f, 0.5f);
    setSize(rect.size());
    setPosition(rect.origin());
    if (!createBatchNodes())
        return false;
    ACTION_IDLE_SetDelay(0.1f, true);
    return true;
}

bool MOX_C::createBatchNodes()
{
    // Only exactly 768 by 1024 counts as a tablet; the same screen turned to 1024 by 768 does not.
    const bool isTablet = stage().windowSize() == Size{768, 1024};
    const std::string sheet = isTablet ? "MoxCharacter" : "MoxCharacter_iPhone";
    SpriteBatch* batch = SpriteBatch::create(sheet + ".pvr.ccz");
    character = Sprite::create(isTablet ? "quorvel_iPhone.png" : "quorvel.png");
    if (!batch || !character || !sheets().add(sheet + ".plist"))
        return false;
    add(batch);
    const Size size = character->size();
    // Replaces the size that init took from the rectangle.
    setSize(size);
    character->setAnchor(0.5f, 0);
    character->setPosition(size.width / 2, -size.height / 2);
    add(character);
    return true;
}

void MOX_C::ACTION_IDLE_SetDelay(float seconds, bool loops)
{
    play({"idle1.png", "default.png", "idle2.png", "default.png"}, seconds, loops);
}

void MOX_C::Action_WALK_SetDelay(float seconds, bool loops)
{
    play(pictures("walk%d.png", 1, 2), seconds, loops);
}

void MOX_C::ACTION_JUMP_SetDelay(float seconds, bool loops)
{
    play(pictures("jump%d.png", 1, 3), seconds, loops);
}

void MOX_C::play(const std::vector<std::string>& frames, float seconds, bool loops)
{
    // Otherwise the old loop and the new one would both keep changing the picture.
    reset();
    Action* once = act::frames(frames, seconds == -1 ? 0.2f : seconds);
    character->run(loops ? act::forever(once) : once);
}
