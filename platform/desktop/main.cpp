/*
 * Picks from the words of the command line how the game is played: in a window, or from a script;
 * anything else prints the usage and gives 1.
 */
#include "platform/desktop/PlayScript.h"
#include "platform/desktop/Window.h"

#include <cstdio>
#include <string_view>

int main(int count, char** words)
{
    if (count == 1)
        return desktop::playInWindow(desktop::theGame());
    if (count == 3 && std::string_view(words[1]) == "--script")
        return desktop::playScript(desktop::theGame(), words[2]);
    std::fprintf(stderr, "Usage: play                 opens the game in a window\n"
                         "       play --script FILE   plays a script without a display\n");
    return 1;
}
