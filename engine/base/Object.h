#pragma once

#include <type_traits>
#include <utility>

namespace engine {

/// The base of everything that several owners may share. A new object lives to the end of the step;
/// whoever wants it longer keeps it. Nothing dies in the middle of a step, so a callback may remove,
/// replace or let go whatever it likes, itself included.
class Object {
public:
    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    void keep() { ++keepers; }
    void release();
    bool isShared() const { return keepers > 1; }

protected:
    virtual ~Object();

private:
    template <class T, class... Args> friend T* make(Args&&...);
    friend void sweepObjects();
    void letGo();

    int keepers = 0;
    bool loose = false;
};

/// Makes an object and runs its `init`; null when that answers false.
template <class T, class... Args>
T* make(Args&&... args)
{
    T* object = new T;
    static_cast<Object*>(object)->letGo();
    return object->init(std::forward<Args>(args)...) ? object : nullptr;
}

/// Deletes what nobody keeps. The stage does it at the end of each step.
void sweepObjects();
/// How many objects are alive; for leak tests.
int liveObjects();

/// A member that keeps what it points to.
template <class T>
class Kept {
public:
    Kept() = default;
    Kept(T* object) : object(object) { if (object) object->keep(); }
    Kept(const Kept& other) : Kept(other.object) {}
    Kept(Kept&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
    ~Kept() { if (object) object->release(); }
    Kept& operator=(Kept other) noexcept { std::swap(object, other.object); return *this; }

    T* get() const { return object; }
    T* operator->() const { return object; }
    T& operator*() const { return *object; }
    operator T*() const { return object; }

private:
    T* object = nullptr;
};

}
