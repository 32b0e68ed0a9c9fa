#include "SceneTable.h"

SceneTable& sceneTable()
{
    static SceneTable table = {
        .title = {},
        .map = {},
        .levels = {
        },
    };
    return table;
}
