#include "engine/base/Object.h"

#include <cstddef>
#include <vector>

namespace engine {

namespace {

int objectCount = 0;
bool sweeping = false;

/// Objects that nobody kept when they were last looked at. The list is never destroyed: when the program
/// ends, the last holders still let go of theirs.
std::vector<Object*>& looseObjects()
{
    static auto& objects = *new std::vector<Object*>;
    return objects;
}

}

Object::Object()
{
    ++objectCount;
}

Object::~Object()
{
    --objectCount;
}

void Object::release()
{
    if (--keepers == 0)
        letGo();
}

void Object::letGo()
{
    if (loose)
        return;
    loose = true;
    looseObjects().push_back(this);
}

void sweepObjects()
{
    if (sweeping)
        return;
    sweeping = true;
    std::vector<Object*>& objects = looseObjects();
    // Deleting an object lets go of others: the list grows while it is walked.
    for (std::size_t i = 0; i < objects.size(); ++i) {
        Object* object = objects[i];
        object->loose = false;
        if (object->keepers == 0)
            delete object;
    }
    objects.clear();
    sweeping = false;
}

int liveObjects()
{
    return objectCount;
}

}
