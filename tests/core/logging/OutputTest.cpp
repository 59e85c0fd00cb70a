/*
 * Checks which log calls produce output, depending on the kind of build, on a leading condition
 * and on a switch for each logging class. Tests change the build flag and then start the logging
 * anew, by OnRuntimeMethodLoad or by Restart and Initialise. Switches outlast a restart, whereas
 * lines written before Initialise wait in a queue. Scoped builders are covered too: each gathers
 * text and reports it as one error when it ends.
 */
#include "core/logging/ConditionalOutput.h"
#include "core/logging/ConditionalOutputSettings.h"
#include "engine/device/Device.h"
#include "support/CoreTest.h"

using testing::Contains, testing::ElementsAre, testing::IsEmpty, testing::Pair;

// Rules for the conditional logs in these tests: a class is off unless overridden, Town.Crier is
// on, and lines written before Initialise are queued.
class QuietSettings : public ConditionalOutputSettings {
    bool DefaultLogState() const override { return false; }
    UnhandledLogBehaviour PreInitialiseLogBehaviour() const override { return UnhandledLogBehaviour::Queue; }
    LogStates DefaultLogStateOverrides() const override { return {{"Town.Crier", true}}; }

    DESCRIBE(QuietSettings, ConditionalOutputSettings)
};
REGISTER_TYPE(QuietSettings);

namespace Town {
struct Bakery {
    class Baker : public IConditionalLogger {};
};
using Baker = Bakery::Baker;
class Crier : public IConditionalLogger {};
// The name must match the type's full name, with a dot after the namespace and a plus before a
// nested class.
const LogCategory<Baker> bakers("Town.Bakery+Baker");
}

using OutputTest = CoreTest;

TEST_F(OutputTest, OnlyErrorsLeaveAShippedBuild) {
    const auto report = [] {
        QVOutput::OnRuntimeMethodLoad();
        // Without values the text is not treated as a format, so the braces are printed as they
        // stand.
        QVOutput::Log("plain {}");
        QVOutput::Log("{} rings", 3);
        QVOutput::Log(true, "red", {.colour = "red"});
        QVOutput::LogFormat(false, "{}", "never");
        QVOutput::LogWarning("{} and {}", "this", std::string("that"));
        QVOutput::Breadcrumb("crumb {}", 1);
        QVOutput::DevBreadcrumb("for {}", "us");
        QVOutput::LogError(false, "never");
        QVOutput::LogError("error {}", true);
    };
    const ExpectedErrors log;
    Device::developmentBuild.Set(true);
    report();
    Device::developmentBuild.Set(false);
    report();
    // The report ran twice, yet these lines appear once, from the development round; only the
    // errors come from both rounds.
    EXPECT_THAT(log.OtherLines(), ElementsAre("plain {}", "3 rings", "<color=red>red</color>", "this and that",
                                              "Breadcrumb: crumb 1", "Breadcrumb: for us"));
    EXPECT_THAT(log.Texts(), ElementsAre("error true", "error true"));
}

TEST_F(OutputTest, EachErrorScopeIsOneErrorOfItsOwn) {
    const ExpectedErrors errors;
    {
        ScopedStringBuilder outer = QVOutput::GetErrorScopedStringBuilder();
        outer.AppendLine("outer");
        // This temporary ends with its statement, so "inner" is reported before "outer". The next
        // builder is disposed of empty and reports nothing.
        QVOutput::GetErrorScopedStringBuilder().Append("inner");
        QVOutput::GetErrorScopedStringBuilder().Dispose();
        QVOutput::GetWarningScopedStringBuilder().Append("nobody reads this");
        // The text moves along with the duty to report it: the emptied outer adds no second error
        // when the block ends.
        ScopedStringBuilder moved = std::move(outer);
        moved.Append("end");
    }
    EXPECT_THAT(errors.Texts(), ElementsAre("inner", "outer\nend"));
}

TEST_F(OutputTest, ACategoryKeepsItsSwitchOverARestartAndGetsItsEarlyLines) {
    const ExpectedErrors log;
    ConditionalOutput::Initialise();
    EXPECT_THAT(ConditionalOutput::ConditionalLoggerLookup(), IsEmpty());

    Device::developmentBuild.Set(true);
    Restart();
    ConditionalOutput::Initialise();
    EXPECT_THAT(ConditionalOutput::ConditionalLoggerLookup(), Contains(Pair("Town.Bakery+Baker", false)));
    Town::Baker().ConditionalLog("unheard");
    Town::Crier().ConditionalLog("{} o'clock", 9);

    int toggles = 0;
    ConditionalOutput::OnConditionalLoggerToggled().Add(*QVCore::Instance(), [&] { ++toggles; });
    ConditionalOutput::ToggleLog<Town::Baker>();
    EXPECT_TRUE(ConditionalOutput::ConditionalLoggerLookup().at("Town.Bakery+Baker"));
    ConditionalOutput::ToggleLog<Town::Crier>(false);
    EXPECT_EQ(toggles, 2);

    // Both switches were changed before the restart. The queued Baker line is therefore delivered
    // by Initialise, marked as delayed, while the Crier line is dropped although the settings
    // would turn that class on.
    Restart();
    Town::Baker().ConditionalLog("early");
    Town::Baker().ConditionalLog(false, "never");
    Town::Crier().ConditionalLog("unheard");
    ConditionalOutput::Initialise();
    EXPECT_THAT(log.OtherLines(), ElementsAre("Crier - 9 o'clock", "Baker - (Delayed log) early"));
}

TEST(QVDebug, NamesMemorySizes) {
    // A unit is left only when its limit of 1024 is exceeded: 1024 stays in bytes and 1025 becomes
    // 1.00KB. 1,572,864 / 1,048,576 gives 1.50MB.
    const std::pair<std::int64_t, const char*> cases[] = {
        {-5, "-5B"},           {1024, "1024B"},        {1025, "1.00KB"},          {1 << 20, "1024.00KB"},
        {1'572'864, "1.50MB"}, {1 << 30, "1024.00MB"}, {(1 << 30) + 1, "1.00GB"},
    };
    for (const auto& [bytes, text] : cases) EXPECT_EQ(QVDebug::FormatMemorySize(bytes), text);
}
