// The game with bare levels and an empty map: for the play scripts of what all levels share.

#include "BareLevel.h"
#include "SceneTable.h"

namespace {

class Map : public Scene {
public:
    static Map* create() { return make<Map>(); }
};

const bool isReady = [] {
    sceneTable().map = Map::create;
    for (const int type : {1, 2, 42, 43, 82, 999})
        sceneTable().levels[type] = BareLevel::create;
    return true;
}();

}
