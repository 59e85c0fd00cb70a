/*
 * Sends the toggle event once to a new toggler and checks that its display field still reads
 * false.
 */
#include "spare/devtools/displays/DebugPanelToggler.h"
#include "common/events/EventDispatch.h"
#include "engine/scene/NamedMember.h"
#include "support/CoreTest.h"

using DebugPanelTogglerTest = CoreTest;

TEST_F(DebugPanelTogglerTest, NoToggleBringsTheReadOutsBack) {
    auto& toggler = Make<DebugPanelToggler>();
    EventDispatch::GenerateEvent("OnDebugPanelToggle");
    EXPECT_EQ(NamedMember(toggler, "display").Read().ToText(), "False");
}
