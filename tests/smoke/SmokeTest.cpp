#include "play/PlayedGameTest.h"

namespace {

using SmokeTest = PlayedGameTest;

// The quickest sign that a change has left a game: ./test smoke
TEST_F(SmokeTest, BootsRunsToASpringAndComesBack) {
    ASSERT_TRUE(Install(1));
    ASSERT_TRUE(PressPlay());
    ASSERT_TRUE(FlyUntil([this] { return m_events->Count("OnSpringStart") > 0; }, 60));
    ASSERT_TRUE(ComeBack());
}

}
