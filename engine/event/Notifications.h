#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Node;

/// The payload of a notification; empty for most.
using Details = std::map<std::string, std::string>;
/// An entry as a whole number; 0 when it is missing or no number.
int number(const Details& details, const std::string& key);

/// Named messages, heard at once by every node that observes the name, on stage or not.
/// Observers may come and go while one is posted; one that has gone hears nothing more.
class Notifications {
public:
    /// One registration for each observer and name; a second one is ignored.
    void observe(Node* observer, const std::string& name, std::function<void(const Details&)> handler);
    void forget(Node* observer, const std::string& name);
    void forget(Node* observer);
    void post(const std::string& name, const Details& details = {});

    void clear();
    int observerCount() const;                  ///< for leak tests

private:
    struct Registration {
        Node* observer;                         ///< null once it has gone
        std::string name;
        std::function<void(const Details&)> handler;
    };
    void drop(Registration& registration);
    void tidy();

    std::vector<std::shared_ptr<Registration>> registrations;
};

Notifications& notifications();

}
