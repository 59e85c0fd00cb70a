/*
 * Tests the profiler from single values up to the whole window. The plain tests compare formatted
 * texts and marker names. The others share a fixture that puts a data manager and a console into a
 * test world, opens the window and lets one second pass, so the statistics are filled before a
 * test begins. Tests then tap labels or run frames of a chosen length and compare the texts that
 * the console and the data manager return.
 */
#include "core/systems/ProcessManager.h"
#include "devtools/profiler/QVProfilerConsole.h"
#include "engine/device/Device.h"
#include "support/GuiTest.h"
#include "support/TestSurfaces.h"

using namespace Quovell;
using testing::HasSubstr, testing::Not;

namespace {

class Profiler : public GuiTest {
protected:
    Profiler() {
        using enum QVProfilerMarker;
        using enum QVProfilerLayoutDefinition::LayoutFormat;
        // The last argument marks an entry as displayed from the start. Entries made without this
        // helper stay hidden until they are switched on in the window.
        const auto shown = [](QVProfilerMarker marker) { return QVProfilerDataDefinition{marker, "", 1, true}; };
        auto& memory = Asset::Make<QVProfilerGroupDefinition>();
        memory.m_groupName = "Memory";
        // One entry for each of three layouts: a lone value, values joined by a slash, and a list
        // below a heading. Absent is expected to read "NA / NA". Meshes doesn't use the helper
        // above, so it first appears after Display All.
        memory.m_dataDefinition = {{"Objects", SingleValue, {shown(SceneObjectCount)}},
                                   {"Absent", RelatedValues, {shown(GCUsedMemory), shown(None)}},
                                   {"Some", ValueGroup, {shown(AnimClipCount), {MeshCount, "Meshes"}}}};
        Object& object = Object::Make("Profiler");
        // The object stays inactive until the groups and the handler are in place, so the
        // components meet their complete setup when they are activated.
        object.SetActive(false);
        m_data = object.Add<QVProfilerDataManager>();
        // The null entry stands for a group slot left unset: the manager has to pass over it and
        // still show Memory.
        FieldOf<std::vector<Ref<QVProfilerGroupDefinition>>>(*m_data, "groupDefinitionArray") = {nullptr, memory};
        m_console = object.Add<QVProfilerConsole>();
        m_console->OnProfilerBlockInputRequestEvent.Add(*m_console, [this](bool block) { m_blocks = block; });
        object.SetActive(true);
        m_console->Action_ProfilerShow();
        RunSeconds(1);
    }
    ~Profiler() override { m_world.reset(); } // the console still calls this fixture while the world is destroyed

    Ref<QVProfilerDataManager> m_data;
    Ref<QVProfilerConsole> m_console;
    bool m_blocks = false;
};

TEST(ProfilerTexts, FollowTheUnit) {
    using enum CounterUnit;
    // Nanoseconds are shown as milliseconds, and bytes go up in steps of 1024, so 1536 gives 1.5
    // KiB. Counts are written out up to 9,999; from 10,000 on they are shortened to about four
    // digits, so 12,345 gives 12.35k and 123,456 gives 123.5k. Percent takes a share, where 1 is
    // 100 %. Zero bytes and zero hertz print the unit without a number.
    const struct {
        std::int64_t value;
        CounterUnit unit;
        const char* text;
    } cases[] = {{16'660'000, Nanoseconds, "16.7 ms"},
                 {0, Bytes, " B"},
                 {1023, Bytes, "1023 B"},
                 {1536, Bytes, "1.5 KiB"},
                 {1 << 30, Bytes, "1.0 GiB"},
                 {9999, Count, "9,999"},
                 {10'000, Count, "10k"},
                 {12'345, Count, "12.35k"},
                 {123'456, Count, "123.5k"},
                 {1'234'567, Count, "1.23M"},
                 {100'000'000, Count, "100M"},
                 {1, Percent, " 100 %"},
                 {0, Hertz, "  Hz"}};
    for (const auto& [value, unit, text] : cases) EXPECT_EQ(QVProfilerUtils::Format(value, unit), text);
    EXPECT_EQ(QVProfilerMarkerConverter::GetName(QVProfilerMarker::GCAllocatedInFrame), "GC Allocated In Frame");
    EXPECT_EQ(QVProfilerMarkerConverter::GetName(QVProfilerMarker::GfxWaitForPresentOnGfxThread),
              "Gfx.WaitForPresentOnGfxThread");
}

TEST_F(Profiler, ACounterKeepsItsLatestFramesWhileAnyViewWantsThem) {
    PerformanceCounter counter(CounterCategory::Scripts, "Gates", CounterUnit::Count);
    // The data holds three frames. Both references share it, and it records as long as one of them
    // is started, which is why stopping the first changes nothing yet.
    auto data = std::make_unique<QVProfilerData>(counter, "Gates", 3, QVProfilerSampleType::Max, true);
    const auto first = data->GetReference(), second = data->GetReference();
    EXPECT_EQ(first->ToFormattedString(), "NA");
    first->Start();
    second->Start();
    first->Stop();
    // Four frames go into room for three, so the 9 drops out and 2, 2, 1 remain. Their average is
    // 5 / 3, which whole numbers cut down to 1.
    for (const int amount : {9, 2, 2, 1}) {
        for (int i = 0; i < amount; ++i) counter.Add(1);
        RunFrames(1);
    }
    EXPECT_THAT((std::array{first->LastValue(), first->AverageValue(), first->MinValue(), first->MaxValue()}),
                testing::ElementsAre(1, 1, 1, 2));
    second->Stop();
    EXPECT_FALSE(counter.IsRecorded());
    EXPECT_EQ(first->ToFormattedString(), "NA");
    second->Start();
    // The reference outlives its data while still started. It must notice this and go on answering
    // instead of reaching for what has gone.
    data.reset();
    RunFrames(1);
    EXPECT_EQ(second->DisplayName(), "Disposed");
}

TEST_F(Profiler, ShowsRealTimeAlsoWhileAndAfterTheGameIsPaused) {
    const char* sixty =
        "FPS:<b><color=Orange>60</color></b> CPU:<b><color=Orange>16.7</color></b>ms GPU:<b><color=red>NA</color></b>";
    EXPECT_EQ(m_console->GeneralStats(), sixty);
    // With the scale at 0 the game's time stands still, but the frame rate is measured in real
    // time and has to stay at 60.
    Clock::SetScale(0);
    RunSeconds(5);
    World::SetPaused(true);
    World::SetPaused(false);
    // One frame of five seconds follows the pause. If it were counted, the average would fall far
    // below 60.
    RunFrames(1, 5);
    RunFrames(2);
    EXPECT_EQ(m_console->GeneralStats(), sixty);
    RunFrames(60, 1 / 30.0f);
    EXPECT_THAT(m_console->GeneralStats(), HasSubstr(">30<"));
}

TEST_F(Profiler, GroupsAndCountersAreSwitchedByTouch) {
    EXPECT_THAT(m_console->StatsText()[0],
                HasSubstr("Memory</b></color>\nObjects: 3\nAbsent: NA / NA\nSome:\n   Anim Clip Count 0\n---\n\n"));
    Play("tap Window \n tap Mode:");
    EXPECT_THAT(m_console->StatsText()[1], testing::ContainsRegex("UI time: [0-9.]+ ms"));
    {
        // The flag isn't part of the test world, so it is set back at the end of this block;
        // otherwise later tests would run with it.
        Device::developmentBuild.Set(true);
        const ExpectedErrors log;
        Tap("Log Snapshot");
        m_data->Action_ProfilerLogDataSnapshot();
        // Two entries are expected, in this order: the button logs the window's text with its
        // colour marks, then the data manager logs its plain one.
        EXPECT_THAT(log.OtherLines(), testing::ElementsAre(HasSubstr("</color>\nObjects: 3"), HasSubstr("\nMemory\n")));
        Device::developmentBuild.Set(false);
    }
    // Switching off FPS, CPU and GPU empties the general line. The tap on Scene Object Count
    // switches off Objects, which from then on is missing from the active snapshot and marked as
    // not active, without a value, in the full one.
    Play("tap Groups \n tap FPS \n tap CPU \n tap GPU \n tap More... \n tap Scene Object Count");
    EXPECT_EQ(m_console->GeneralStats(), "");
    EXPECT_THAT(m_data->GetProfilerSnapshot(/*activeOnly=*/true), Not(HasSubstr("Objects")));
    EXPECT_THAT(m_data->GetProfilerSnapshot(/*activeOnly=*/false), HasSubstr("(Not active) - Objects: NA\n"));
    Tap("Display All");
    EXPECT_THAT(m_console->StatsText()[0], HasSubstr("   Meshes "));
    Tap("Memory");
    EXPECT_THAT(m_console->StatsText()[0], Not(HasSubstr("Memory")));
}

TEST_F(Profiler, TheWindowStaysOnTheScreenAndTheHeaderCanAlwaysComeBack) {
    EXPECT_LT(glm::distance(m_console->Window().Min(), Vector2(240, 560)), 1);
    Play("drag 0.75 0.29 0.02 0.6 0.3");
    // The drag pulls the window to the left until the edge holds it at 0, while its height still
    // follows the finger.
    EXPECT_EQ(m_console->Window().x, 0);
    EXPECT_NEAR(m_console->Window().y, 312, 2);
    Play("tap Window \n tap Window size \n tap Window size \n tap - \n tap Add preset");
    EXPECT_TRUE(Shows("Window size: [3]:(0.9, 0.3, 0, 0.7)"));

    // Blocking is forced on before the header is hidden, so the test also shows that the header
    // can be brought back in that state and that closing releases the block.
    Play("tap Remove preset \n tap Hide \n tap Groups \n tap More... \n tap Settings \n tap Force block \n tap Hide "
         "Header");
    EXPECT_TRUE(m_blocks);
    Play("tap Show header \n tap Close");
    EXPECT_FALSE(m_blocks);
    EXPECT_FALSE(m_data->Enabled());
    m_console->OpenProfiler();
    RunFrames(2);
    // The window is open again here, so the shutdown has to clear its text by itself, without a
    // tap on Close.
    ProcessManager::ProcessSystemAction(SystemAction::Shutdown);
    RunFrames(2);
    EXPECT_EQ(m_console->StatsText()[0], "");
    m_console->SetEnabled(false);
    EXPECT_FALSE(m_blocks);
}

}
