/*
 * Moves an object along z, checks the colours of the lines it leaves behind, and waits until they
 * are gone.
 */
#include "spare/devtools/displays/DebugLine.h"
#include "engine/device/Screen.h"
#include "support/CoreTest.h"

using testing::ElementsAre, testing::IsEmpty;
using DebugLineTest = CoreTest;

TEST_F(DebugLineTest, ALineShowsAStepBackInRed) {
    auto& line = Make<DebugLine>();
    // The last move, from 2 back to 1.5, gives the red line.
    for (const float z : {0.0f, 1.0f, 1.005f, 2.0f, 1.5f}) {
        line.GetObject().SetPosition({0, 0, z});
        RunFrames(2);
    }
    std::vector<Colour> colours;
    for (const DebugLine::Line& drawn : line.Lines()) colours.push_back(drawn.colour);
    EXPECT_THAT(colours, ElementsAre(Colours::green, Colours::green, Colours::blue, Colours::blue, Colours::red));
    EXPECT_EQ(Screen::TargetFrameRate(), 30);
    RunSeconds(21);
    EXPECT_THAT(line.Lines(), IsEmpty());
}
