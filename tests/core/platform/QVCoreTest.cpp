/*
 * Tests the core object that passes errors, breadcrumbs and custom keys on to registered handlers.
 * A small reporter registers for these and notes what it hears as text, so that order and number
 * of reports can be compared. Handlers belong to the current core instance, so a reporter has to
 * be created after the core it listens to. The last test works without a core and covers the
 * static device queries.
 */
#include "core/config/SystemConfiguration.h"
#include "core/logging/QVOutput.h"
#include "core/logging/QVOutputPlugin.h"
#include "core/platform/QVCoreConfigurationAsset.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "support/CoreTest.h"

using testing::Contains, testing::ElementsAre, testing::Not, testing::SizeIs, testing::StartsWith;
using namespace Quovell;

class Faulty : public Component {
    // The thrown error carries a code, so the report can show both the joined text "broken:
    // Input/output error" and the number 5.
    void OnUpdate() override { throw std::system_error(std::make_error_code(std::errc::io_error), "broken"); }
    DESCRIBE(Faulty, Component)
};
REGISTER_TYPE(Faulty);

namespace {

struct Reporter : Tracked {
    Reporter() {
        QVCore& core = *QVCore::Instance();
        core.AddLogExceptionHandler(Bind<&Reporter::OnException>(this));
        core.AddBreadcrumbHandler(Bind<&Reporter::OnBreadcrumb>(this));
        core.AddDevBreadcrumbHandler(Bind<&Reporter::OnBreadcrumb>(this));
        core.AddCustomKeyIntHandler(Bind<&Reporter::OnKey<int>>(this));
        core.AddCustomKeyFloatHandler(Bind<&Reporter::OnKey<float>>(this));
        core.AddCustomKeyBoolHandler(Bind<&Reporter::OnKey<bool>>(this));
        core.AddTrackingAuthorisationHandler(Bind<&Reporter::OnStatus>(this));
    }
    void OnException(QVCore::Text message, QVCore::Text stack, int code) { Note("{} in {}: {}", message, stack, code); }
    void OnBreadcrumb(QVCore::Text message) { Note("{} at {:.0f}", message, Clock::UnscaledTime()); }
    template <class T> void OnKey(QVCore::Text key, T value) { Note("{}={}", key, value); }
    void OnStatus(int status) { Note("status {}", status); }
    void Note(std::string_view format, const auto&... values) {
        // The pattern arrives as a parameter, so fmt::runtime is needed to have it checked when it
        // runs instead of at compile time.
        heard.push_back(fmt::format(fmt::runtime(format), values...));
    }

    std::vector<std::string> heard;
};

using QVCoreTest = CoreTest;

TEST_F(QVCoreTest, ADuplicateDoublesNoReportAndALaterCoreHearsAll) {
    const ExpectedErrors errors;
    Make<QVCore>("Second");
    const Ref<Faulty> faulty = Make<Faulty>("Lamp");
    RunFrames(1);
    EXPECT_THAT(errors.Texts(), Contains(testing::HasSubstr("broken")).Times(1));
    EXPECT_THAT(Scene::FindAll<QVCore>(), SizeIs(1));

    // With its instance gone, the core no longer reports errors, so the next line must leave no
    // trace in errors.
    QVCore::Instance()->DestroyInstance();
    QVOutput::LogError("without a core");
    EXPECT_THAT(errors.Texts(), Not(Contains("without a core")));

    Make<QVCore>();
    // Created after the new core, because its constructor dereferences QVCore::Instance().
    const Reporter reporter;
    RunFrames(1);
    EXPECT_THAT(reporter.heard, ElementsAre("broken: Input/output error in Lamp (Faulty): 5"));
    EXPECT_THAT(errors.Texts(), Contains(testing::HasSubstr("broken")).Times(2));
}

TEST_F(QVCoreTest, AHandlerThatFailsOrReportsDoesNotFeedItself) {
    QVCore::Instance()->AddLogErrorHandler([](QVCore::Text, int) {
        // An error logged inside an error handler is not recorded and does not call the handler
        // again. The exception is logged once as "handler", and the handler stays registered, so
        // the second error gives the same pair.
        QVOutput::LogError("echo");
        throw std::runtime_error("handler");
    });
    const ExpectedErrors errors;
    QVOutput::LogError("first");
    QVOutput::LogError("second");
    EXPECT_THAT(errors.Texts(), ElementsAre("first", "handler", "second", "handler"));
}

TEST_F(QVCoreTest, ReportsAnExceptionThatEndsTheProgram) {
    const auto crash = [] {
        QVCore::Instance()->AddLogErrorHandler([](QVCore::Text message, int) { fmt::print(stderr, "{}\n", message); });
        try {
            throw std::runtime_error("last words");
        } catch (...) {
            // Ending the program inside the catch block keeps the exception current, so its text
            // can still be reported. EXPECT_DEATH runs this in a child process and matches what it
            // prints to stderr.
            std::terminate();
        }
    };
    EXPECT_DEATH(crash(), "Unhandled Exception last words");
}

TEST_F(QVCoreTest, GatesHoldBackBreadcrumbsAndKeysAlone) {
    const Reporter reporter;
    QVCore& core = *QVCore::Instance();
    for (int round = 0; round < 3; ++round) {
        core.Breadcrumb("crumb");
        core.DevBreadcrumb("note");
        core.CustomKeyInt("round", round);
        core.CustomKeyFloat("share", 0.5f);
        core.CustomKeyBool("fair", true);
        core.GetObject().Send("Native_TrackingAuthorisationStatus", round == 0 ? "3" : "x");
        // Breadcrumbs are shut off for good after the first round, while the key gate flips each
        // time: open in round 0, closed in round 1, open again in round 2. The status passes in
        // each round, and "x", being no number, arrives as 0.
        core.ToggleBreadcrumbHandlers(false);
        core.ToggleCustomKeyHandler();
    }
    EXPECT_THAT(reporter.heard, ElementsAre("crumb at 0", "note at 0", "round=0", "share=0.5", "fair=true", "status 3",
                                            "status 0", "round=2", "share=0.5", "fair=true", "status 0"));
}

TEST_F(QVCoreTest, SaysWhatThePlatformLacks) {
    Device::developmentBuild.Set(true);
    const ExpectedErrors log;
    QVCore::RequestTrackingAuthorisation();
    QVOutputPluginUnsupported().InternalTestNativeLogError();
    EXPECT_THAT(log.Texts(), ElementsAre("This device does not support tracking authorisation requests",
                                         StartsWith("Native logging is not supported in platform ")));
    EXPECT_FALSE(QVCore::CanDeviceRequestTrackingAuthorisation());
}

TEST_F(QVCoreTest, LeavesALowMemoryBreadcrumbAtMostEveryFiveSeconds) {
    const Reporter reporter;
    // Taken before the warnings and checked after them: low memory must not take the configuration
    // away.
    const auto settings = SystemConfiguration::GetConfig<QVCoreConfigurationAsset>();
    // With frames of one second the warnings come at 0, 3 and 5. The one at 3 is too early and
    // leaves nothing; the one at 5 is exactly five seconds after the first and counts.
    for (const int seconds : {3, 2, 1}) {
        Device::OnLowMemory()();
        RunFrames(seconds, 1);
    }
    EXPECT_THAT(reporter.heard, ElementsAre("Low Memory Warning at 0", "Low Memory Warning at 5"));
    EXPECT_TRUE(settings);
}

using DeviceQueriesTest = WorldTest;

TEST_F(DeviceQueriesTest, AnswerWithoutACoreAndCountTheSafeAreaFromTheBottom) {
    EXPECT_EQ(QVCore::GetDeviceLocale(), "en_gb");
    EXPECT_EQ(QVCore::GetPixelsFromNativeUnitDistance(50), Screen::Height() / 20);
    EXPECT_FALSE(QVCore::DoesThisDeviceHaveASafeArea());

    // Only the last of the four numbers is set, and it counts as a notch at the top, not at the
    // bottom.
    SettingBase::SetByName("notch", "0,0,0,100").value();
    EXPECT_TRUE(QVCore::DoesThisDeviceHaveATopNotch());
    EXPECT_FALSE(QVCore::DoesThisDeviceHaveABottomNotch());
    EXPECT_TRUE(QVCore::DoesThisDeviceHaveASafeArea());
}

}
