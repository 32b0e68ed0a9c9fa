#include "engine/base/Object.h"

#include <cstddef>
#include <vector>

namespace engine {

namespace {

/// Objects that nobody kept when they were last looked at.
std::vector<Object*> looseObjects;
int objectCount = 0;
bool sweeping = false;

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
    looseObjects.push_back(this);
}

void sweepObjects()
{
    if (sweeping)
        return;
    sweeping = true;
    // Deleting an object lets go of others: the list grows while it is walked.
    for (std::size_t i = 0; i < looseObjects.size(); ++i) {
        Object* object = looseObjects[i];
        object->loose = false;
        if (object->keepers == 0)
            delete object;
    }
    looseObjects.clear();
    sweeping = false;
}

int liveObjects()
{
    return objectCount;
}

}
