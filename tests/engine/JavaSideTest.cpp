/*
 * Checks that calls through javaSide() fail until setJavaSide() installs an implementation, and
 * fail again once it is taken out.
 */
#include "engine/host/JavaSide.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(JavaSide, WithoutOneNoClassIsFound)
{
    struct Recorder : JavaSide {
        bool call(const JavaCall& call, std::string* result) override
        {
            *result = call.method;
            return true;
        }
        void log(const char*, const std::string&) override {}
    } recorder;
    const JavaCall call{"some/package/Shop", "checkLocalizedPrice", "(I)Ljava/lang/String;", {3}};
    std::string answer;

    EXPECT_FALSE(javaSide().call(call, &answer));
    setJavaSide(&recorder);
    EXPECT_TRUE(javaSide().call(call, &answer));
    EXPECT_EQ(answer, "checkLocalizedPrice");
    // Has to come before recorder goes out of scope, or the pointer would dangle.
    setJavaSide(nullptr);
    EXPECT_FALSE(javaSide().call(call, nullptr));
}
