#include "SceneTable.h"

#include "GVMainMenu.h"
#include "GVMainMenuMap.h"
#include "levels/Level10/Level10Layer.h"
#include "levels/Level11/Level11.h"
#include "levels/Level12/Level12.h"
#include "levels/Level13/Level13.h"
#include "levels/Level15/Level15.h"
#include "levels/Level17/Level17.h"
#include "levels/Level19/Level19.h"
#include "levels/Level2/Level2.h"
#include "levels/Level20/Level20.h"
#include "levels/Level21/Level21.h"
#include "levels/Level23/Level23.h"
#include "levels/Level24/Level24.h"
#include "levels/Level25/Level25.h"
#include "levels/Level26/Level26.h"
#include "levels/Level27/Level27.h"
#include "levels/Level28/Level28.h"
#include "levels/Level29/Level29.h"
#include "levels/Level3/Level3.h"
#include "levels/Level31/Level31.h"
#include "levels/Level35/Level35.h"
#include "levels/Level36/Level36.h"
#include "levels/Level39/Level39.h"
#include "levels/Level4/Level4.h"
#include "levels/Level41/Level41.h"
#include "levels/Level42/Level42.h"
#include "levels/Level43/Level43.h"
#include "levels/Level5/Level5.h"
#include "levels/Level51/Level51.h"
#include "levels/Level54/Level54.h"
#include "levels/Level55/Level55.h"
#include "levels/Level58/Level58.h"
#include "levels/Level6/Level6.h"
#include "levels/Level65/Level65.h"
#include "levels/Level66/Level66.h"
#include "levels/Level68/Level68.h"
#include "levels/Level7/Level7.h"
#include "levels/Level71/Level71.h"
#include "levels/Level8/Level8.h"
#include "levels/Level80/Level80.h"
#include "levels/Level83/Level83.h"
#include "levels/Level84/Level84.h"
#include "levels/Level85/Level85.h"
#include "levels/Level86/Level86.h"
#include "levels/Level9/Level9.h"
#include "levels/Level99/Level99.h"
#include "levels/LevelBonus1/LevelBonus1.h"

SceneTable& sceneTable()
{
    static SceneTable table = {
        .title = GVMainMenu::create,
        .map = GVMainMenuMap::create,
        .levels = {
            {1, Level2::create},
            {2, Level4::create},
            {3, Level7::create},
            {4, Level8::create},
            {5, Level5::create},
            {6, Level13::create},
            {7, Level41::create},
            {8, Level26::create},
            {9, Level15::create},
            {10, Level10Layer::create},
            {11, Level80::create},
            {12, Level68::create},
            {13, Level20::create},
            {14, Level99::create},
            {15, Level9::create},
            {16, Level11::create},
            {17, Level6::create},
            {18, Level12::create},
            {19, Level17::create},
            {20, Level21::create},
            {21, Level23::create},
            {22, Level31::create},
            {23, Level36::create},
            {24, Level39::create},
            {25, Level66::create},
            {26, Level85::create},
            {27, Level19::create},
            {28, Level3::create},
            {29, Level25::create},
            {30, Level42::create},
            {31, Level51::create},
            {32, Level71::create},
            {33, Level27::create},
            {34, Level54::create},
            {35, Level24::create},
            {36, Level35::create},
            {37, Level55::create},
            {38, Level58::create},
            {39, Level43::create},
            {40, Level28::create},
            {41, Level65::create},
            {42, Level86::create},
            {43, Level29::create},
            {83, Level83::create},
            {84, Level84::create},
            {999, LevelBonus1::create},
        },
    };
    return table;
}
