#pragma once

#include "Game.h"
#include "platform/desktop/Driver.h"

#include <gtest/gtest.h>

/// The game without a display, on empty stored settings. Nothing runs before `driver.launch()`.
class GameTest : public testing::Test {
protected:
    /// From here on `heard` takes the named entry of every such notification.
    void listen(const std::string& notification, const std::string& entry)
    {
        notifications().observe(observer, notification, [=, this](const Details& details) {
            heard.push_back(notification + ' ' + details.at(entry));
        });
    }

    desktop::Driver driver{desktop::theGame()};
    Kept<Node> observer = Node::create();
    std::vector<std::string> heard;
};
