/*
 * Delivers named messages to nodes. Observing adds a registration and raises the node's own count
 * `observed_`; forgetting lowers the count, empties the registration's observer, and then erases
 * the entry. A post walks a copy of the list, so handlers may observe or forget meanwhile.
 */
#include "engine/event/Notifications.h"

#include "engine/node/Node.h"

#include <cstdlib>

namespace engine {

int number(const Details& details, const std::string& key)
{
    const auto entry = details.find(key);
    return entry == details.end() ? 0 : std::atoi(entry->second.c_str());
}

void Notifications::observe(Node* observer, const std::string& name, std::function<void(const Details&)> handler)
{
    for (const auto& registration : registrations)
        if (registration->observer == observer && registration->name == name)
            return;
    registrations.push_back(std::make_shared<Registration>(Registration{observer, name, std::move(handler)}));
    ++observer->observed_;
}

void Notifications::forget(Node* observer, const std::string& name)
{
    for (const auto& registration : registrations)
        if (registration->observer == observer && registration->name == name)
            drop(*registration);
    tidy();
}

void Notifications::forget(Node* observer)
{
    for (const auto& registration : registrations)
        if (registration->observer == observer)
            drop(*registration);
    tidy();
}

void Notifications::post(const std::string& name, const Details& details)
{
    // Copies the pointers, not the registrations: one that a handler drops meanwhile shows a null
    // observer here and is skipped. One added meanwhile is heard from the next post on.
    const auto heard = registrations;
    for (const auto& registration : heard)
        if (registration->observer && registration->name == name)
            registration->handler(details);
}

void Notifications::clear()
{
    for (const auto& registration : registrations)
        drop(*registration);
    tidy();
}

int Notifications::observerCount() const
{
    return static_cast<int>(registrations.size());
}

void Notifications::drop(Registration& registration)
{
    // The count falls first, while the pointer still leads to the node. The observer must not be
    // null here, which holds because each loop of drops ends in `tidy`.
    --registration.observer->observed_;
    registration.observer = nullptr;
}

void Notifications::tidy()
{
    std::erase_if(registrations, [](const auto& registration) { return !registration->observer; });
}

Notifications& notifications()
{
    static Notifications instance;
    return instance;
}

}
