/*
 * Tests three small logging helpers: the short log shown on the device, messages attached to an
 * object, and the trace that writes events to a file. Each is fed through its static functions and
 * then read back as text. The order of calls matters in each test, because messages depend on what
 * was logged, attached or started before.
 */
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "devtools/log/DebugLogOnDevice.h"
#include "devtools/log/DebugLogOnDeviceUI.h"
#include "devtools/log/EventTrace.h"
#include "devtools/log/ObjectLogger.h"
#include "engine/device/Device.h"
#include "engine/device/Options.h"
#include "engine/io/Files.h"
#include "engine/text/Strings.h"
#include "support/CoreTest.h"

using testing::ElementsAre, testing::EndsWith, testing::IsEmpty, testing::MatchesRegex, testing::StartsWith;

namespace {

using SmallAids = CoreTest;

TEST_F(SmallAids, TheShortLogKeepsAHundredLinesAndFadesThem) {
    auto& window = Make<DebugLogOnDeviceUI>();
    EXPECT_EQ(window.TaggedText(), "");
    // Nothing is shown before the first update. With an empty log the update shows a tip, which is
    // not a log line and therefore isn't copied to the clipboard.
    window.UpdateLogUI();
    EXPECT_THAT(window.TaggedText(),
                StartsWith("<color=#BFBFF2>Tip:</color> <color=#FFFFFF><color=#7777CC>Log messages"));
    window.CopyLogToClipboard();
    EXPECT_EQ(Device::Clipboard(), "");

    DebugLogOnDevice::LogMessage(7);
    DebugLogOnDevice::LogWarning("eight");
    // An empty value still makes a line with its kind and time. The newest line comes first in
    // full white, and the older ones get darker: FFFFFF, D8D8F2, B2B2E5.
    DebugLogOnDevice::LogError(Value());
    EXPECT_THAT(SplitLines(window.GenerateFormattedLog()),
                ElementsAre(MatchesRegex(R"(\[BFBFF2\]\(!\)_ERROR_: ..:..:..\....:\[-\] \[FFFFFF\]\[-\])"),
                            EndsWith("[D8D8F2]eight[-]"), EndsWith("[B2B2E5]7[-]")));
    // Together with the three lines above this makes 101, one more than the log keeps. The 7 was
    // the oldest and drops out, so "eight" is now last.
    for (int i = 0; i < 98; ++i) DebugLogOnDevice::LogMessage("more");
    EXPECT_EQ(DebugLogOnDevice::GetLogList().back().second, "eight");
    window.ClearLog();
    EXPECT_THAT(window.GenerateFormattedLog(), StartsWith("[BFBFF2]Tip:"));

    // Thirty steps are enough to reach either limit, so the size must stop at 40 and at 1.6.
    for (int i = 0; i < 30; ++i) window.IncreaseFont();
    EXPECT_FLOAT_EQ(window.PanelFontSize(), 40);
    for (int i = 0; i < 30; ++i) window.DecreaseFont();
    EXPECT_FLOAT_EQ(window.PanelFontSize(), 1.6f);
}

TEST_F(SmallAids, MessagesAboutAnObjectLastOneFrame) {
    Object& gate = Object::Make("Gate");
    // The object has no logger yet, so this message is lost and not kept for later.
    ObjectLogger::Log(gate, "too early");
    auto& logger = gate.Add<ObjectLogger>();
    ObjectLogger::Log(gate, "object");
    // A component's message counts for its object, while one for null must not turn up there.
    ObjectLogger::Log(logger, "component");
    ObjectLogger::Log(nullptr, "none");
    EXPECT_THAT(logger.MessagesOf(gate), ElementsAre("object", "component"));
    RunFrames(1);
    EXPECT_THAT(logger.MessagesOf(gate), IsEmpty());
}

TEST_F(SmallAids, TheOptionWritesALineForEachEvent) {
    const TemporaryFolder folder;
    ASSERT_TRUE(Options::Parse(std::vector<std::string>{"--events", folder / "events.txt"}));
    // Parsing comes first, because the trace takes its path from the options.
    EventTrace::Start();

    EventDispatch::GenerateEvent("Start");
    RunFrames(1, 0.025f);
    // The line break in the text becomes a space, so that each event stays on one line. The time
    // is the 0.025 seconds of the frame that has just run.
    EventDispatch::GenerateEvent("Hit", AppMode::Game, Object::Make("Crab"), 1.5f, true, "two\nlines");
    EXPECT_EQ(Files::Read(folder / "events.txt").value(), "0.000 Start\n0.025 Hit Game Crab 1.5 true two lines\n");
}

}
