#include "play/PlayedGameTest.h"

namespace {

using SmokeTest = PlayedGameTest;

// The quickest check that the game still works after a change. Run it with ./test smoke.
TEST_F(SmokeTest, BootsRunsToASpringAndComesBack) {
    ASSERT_TRUE(Install(1));
    ASSERT_TRUE(PressPlay());
    ASSERT_TRUE(FlyUntil([this] { return m_events->Count("OnSpringStart") > 0; }, 60));
    ASSERT_TRUE(ComeBack());
}

}
