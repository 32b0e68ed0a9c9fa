#pragma once

#include "engine/node/Node.h"

#include <functional>
#include <string>

namespace engine {

/// Plays a film of n seconds in n × 60 steps. Its events arrive in later steps; a file that cannot be played
/// reports `completed` the same way. Off stage it stops.
class Video : public Node {
public:
    enum class Event { playing, paused, stopped, completed };

    static Video* create() { return make<Video>(); }

    void setFile(const std::string& file) { source = file; }
    void setFullScreen(bool full) { fullScreen = full; }        ///< over the whole window, whatever the node's place
    void setKeepsAspect(bool keeps) { keepsAspect = keeps; }
    void play();                                ///< from the start
    void stop();

    std::function<void(Event)> onEvent;

protected:
    void onExit() override { stop(); }

private:
    class Film;

    void endFilm();
    void tell(Event event);

    std::string source;
    bool fullScreen = false;
    bool keepsAspect = false;
    Kept<Node> film;                            ///< a child while it plays
};

}
