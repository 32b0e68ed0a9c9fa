#include "SceneTable.h"

#include "GVMainMenu.h"
#include "GVMainMenuMap.h"

SceneTable& sceneTable()
{
    static SceneTable table = {
        .title = GVMainMenu::create,
        .map = GVMainMenuMap::create,
        .levels = {
        },
    };
    return table;
}
