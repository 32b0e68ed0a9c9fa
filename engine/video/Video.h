#pragma once

#include "engine/node/Node.h"

#include <functional>
#include <string>

namespace engine {

/// Plays a film. Its events arrive in later steps; a file that cannot be played reports `completed` the same way.
class Video : public Node {
public:
    enum class Event { playing, paused, stopped, completed };

    static Video* create() { return make<Video>(); }

    void setFile(const std::string& file);
    void setFullScreen(bool fullScreen);        ///< over the whole window, whatever the node's place
    void setKeepsAspect(bool keeps);
    void play();
    void stop();

    std::function<void(Event)> onEvent;
};

}
