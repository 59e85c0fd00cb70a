/*
 * Follows log lines from the logger into the handler's list, on to exported files, and into the
 * console window. The base fixture sets up a handler with chosen settings; the window fixture adds
 * a console to the same object and works it by tapping visible texts. In both cases the object is
 * inactive while its component gets its settings, and wakes afterwards. Tests let a frame pass
 * between writing lines and checking what arrived.
 */
#include "core/logging/console/QVLogConsole.h"
#include "core/logging/console/QVLogConsoleScriptableObject.h"
#include "core/logging/console/QVLogHandler.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/GuiTest.h"
#include "support/TestSurfaces.h"
#include <thread>

using namespace Quovell;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs, testing::UnorderedElementsAre;

namespace {

class LogCapture : public GuiTest {
protected:
    QVLogHandler& Capture(QVLogHandlerSetting setting, std::vector<ExclusionList> exclusions = {}) {
        auto& asset = Asset::Make<QVLogHandlerSettingScriptableObject>();
        setting.m_platform = "ANDROID";
        // The wanted setting stands second, behind one for another platform, so a handler that
        // simply took the first entry would fail the tests.
        FieldOf<std::vector<QVLogHandlerSetting>>(asset, "platformSettings") = {{.m_platform = "ios"}, setting};
        FieldOf<std::vector<ExclusionList>>(asset, "logExclusionList") = std::move(exclusions);
        // Adding the handler to an inactive object keeps it from waking before settingsAsset is
        // filled in.
        m_object.SetActive(false);
        auto& handler = m_object.Add<QVLogHandler>();
        FieldOf<Ref<QVLogHandlerSettingScriptableObject>>(handler, "settingsAsset") = asset;
        m_object.SetActive(true);
        RunFrames(1);
        return handler;
    }
    static std::vector<std::string> Exported(std::string_view pattern) {
        std::vector<std::string> texts;
        // If the folder cannot be listed, the still empty texts serves as the list of paths, so
        // the result is empty rather than an error.
        for (const std::string& path : Files::List(Folders::Data() + "/Logs", pattern).value_or(texts))
            texts.push_back(Files::Read(path).value());
        return texts;
    }

    ExpectedErrors m_logged;
    Object& m_object = Object::Make("Log");
};

TEST_F(LogCapture, TakesTheWantedLinesOfAllThreadsInTheirOrder) {
    QVLogHandler& handler = Capture({.m_logTypeSupported = SupportedLogTypes::Error | SupportedLogTypes::Warning,
                                     .m_stackTraceExtractionPerLogType = SupportedLogTypes::Error},
                                    {{"noise", {"tick"}}});
    Logger::Write(Severity::Log, "plain");
    Logger::Write(Severity::Error, "a tick");
    // Exclusion is decided when a line is written: the first "a tick" stays out although the list
    // is off by the time the frame runs.
    handler.EnableExclusionList("noise", false);
    Logger::Write(Severity::Error, "a tick", "here");
    // Joining at once makes sure the other thread's line is written before the frame below and
    // after the error. Its trace "there" is dropped because traces are kept for errors only.
    std::jthread([] { Logger::Write(Severity::Warning, "from afar", "there"); }).join();
    RunFrames(1);
    EXPECT_THAT(handler.LogMessages(), ElementsAre(testing::FieldsAre(Severity::Error, "a tick", "here"),
                                                   testing::FieldsAre(Severity::Warning, "from afar", "")));
}

TEST_F(LogCapture, EachLineIsInOneFileWhenQuitFollowsPauseWithinASecond) {
    QVLogHandler& handler =
        Capture({.m_logTypeSupported = AllLogTypes,
                 .m_logExportStage = ExportStages::OnApplicationPause | ExportStages::OnApplicationQuit});
    // The receiver logs while a line is being delivered, so the logger is re-entered and the
    // echoes are captured as lines themselves.
    handler.OnLogMessageReceived().Add(handler, [](const QVLogMessage&) { LogWarning("echo"); });
    LogInfo("before the pause");
    // The request takes effect in the frame below, so the quit listener added after it still gets
    // its line into the second file. Pause and quit both export in that frame, and neither file
    // may replace the other or repeat its lines.
    World::RequestQuit();
    World::OnQuitting().Add([] { LogInfo("last"); });
    RunFrames(1);
    EXPECT_THAT(Exported("*.txt"),
                UnorderedElementsAre("Log: before the pause\n", "Warning: echo\nWarning: echo\nLog: last\n"));
}

TEST_F(LogCapture, AFullLogIsExportedInAllFormatsAndEmptied) {
    QVLogHandler& handler = Capture({.m_logExportFormat = ExportFormats::All,
                                     .m_logTypeSupported = AllLogTypes,
                                     .m_stackTraceExtractionPerLogType = AllLogTypes,
                                     .m_maxLogSizeInMB = 1});
    Logger::Write(Severity::Error, "one", "a\nb\n");
    Logger::Write(Severity::Warning, "two", "c");
    RunFrames(1);
    EXPECT_THAT(Exported("*"), IsEmpty());
    // The earlier messages and traces hold 3 + 4 + 3 + 1 = 11 characters, so these 999,989 bring
    // the total to 1,000,000 and fill the log of 1 MB. Before this line nothing was exported.
    LogInfo("{}", std::string(999'989, '.'));
    RunFrames(1);

    EXPECT_THAT(handler.LogMessages(), IsEmpty());
    EXPECT_TRUE(Exported("*.txt").at(0).starts_with(
        "Error: one\nStack trace:\na\nb\n\nWarning: two\nStack trace:\nc\nLog: .."));
    EXPECT_TRUE(Exported("*.json").at(0).contains("\"Type\": 2,"));
    // Cutting the text to 300 characters keeps a failure message short, as the rest is dots. The
    // line break that ends the first trace shows up as the space after "+ b".
    EXPECT_THAT(
        Exported("*.md").at(0).substr(0, 300),
        testing::StartsWith(
            "**<span style=\"color:red; font-weight:bold\">Error</span>**: one\n\n**Stack trace**:\n+ a\n+ b \n*****\n"
            "**<span style=\"color:orange; font-weight:bold\">Warning</span>**: two\n\n**Stack trace**:\n+ "
            "c\n*****\n**Log**: .."));
}

TEST_F(LogCapture, AFailedExportIsAnError) {
    // A plain file under the folder's name keeps the export from creating its folder.
    Files::Write(Folders::Data() + "/Logs", "a file in the folder's place").value();
    Capture({}).LogExport();
    EXPECT_THAT(m_logged.Texts(), ElementsAre(HasSubstr("could not be exported")));
}

class LogWindow : public LogCapture {
protected:
    LogWindow() {
        Capture({.m_logTypeSupported = AllLogTypes, .m_stackTraceExtractionPerLogType = AllLogTypes});
        m_settings.m_consoleSkin = Asset::Make<GuiSkin>();
        // Only rightbutton gets a fixed width, 30. Its name is compared as a std::string because
        // two char pointers would compare addresses, not texts.
        for (const char* name :
             {"headerlabel", "logmessage", "logmessagedarker", "logmessageselected", "leftbutton", "rightbutton",
              "stacktracetextarea", "importantmessagewindow", "sliderlabel", "excludedloglabel"})
            m_settings.m_consoleSkin->customStyles.push_back(
                {{.size = {name == std::string("rightbutton") ? 30 : 0, 0}}, name});
        m_settings.m_defaultLogTypesToDisplay = AllLogTypes;
    }
    QVLogConsole& AddConsole() {
        m_object.SetActive(false);
        m_console = m_object.Add<QVLogConsole>();
        FieldOf<Ref<QVLogConsoleScriptableObject>>(*m_console, "settings") = m_settings;
        m_object.SetActive(true);
        return *m_console;
    }
    // Gives each displayed row as its message and its counter, such as "once 0"; the counter is 0
    // while repeated lines are listed separately. AddConsole must have run, since m_console is
    // empty before.
    std::vector<std::string> Listed() const {
        std::vector<std::string> rows;
        for (const auto& line : m_console->Lines().Displayed())
            rows.push_back(fmt::format("{} {}", line->LogMessage.Message, line->NumberOfTimesLogged));
        return rows;
    }

    QVLogConsoleScriptableObject& m_settings = Asset::Make<QVLogConsoleScriptableObject>();
    Ref<QVLogConsole> m_console;
};

TEST_F(LogWindow, WithoutASkinItStaysOff) {
    m_settings.m_consoleSkin = nullptr;
    AddConsole().ConsoleShow();
    RunFrames(3);
    EXPECT_FALSE(m_console->Enabled());
    EXPECT_FALSE(Shows("Hide"));
}

TEST_F(LogWindow, OpensOnTheNewestLineAndTurnsPages) {
    m_settings.m_alwaysOpenOnMostRecentPage = true;
    m_settings.m_maxPageToDisplay = 2;
    AddConsole();
    for (int i = 0; i < 450; ++i) LogInfo("line {}.", i);
    RunFrames(1);
    m_console->Action_ConsoleToggle();
    RunFrames(4);
    EXPECT_EQ(m_console->PageCount(), 5);
    EXPECT_TRUE(Shows("line 449."));
    // The 450 lines fill five pages of 100, numbered 0 to 4, and the console opens on page 4. With
    // two page numbers shown at a time the pages form the groups 0-1, 2-3 and 4: "<" goes to the
    // end of the group before, ">" to the start of the next, so it leads from 0 to 2. Labels count
    // from 1, so "3" is page 2.
    for (const auto& [button, page] : {std::pair("<", 3), {"3", 2}, {"|<", 0}, {">", 2}, {">|", 4}}) {
        Tap(button);
        EXPECT_EQ(m_console->CurrentPage(), page) << button;
        EXPECT_TRUE(Shows(fmt::format("line {}.", page * 100)));
    }
    Play("drag 0.5 0.2 0.5 0.7 0.3");
    EXPECT_FALSE(Shows("line 400."));
    EXPECT_FALSE(m_console->Details()) << "a drag is no tap";
    Tap("Clear");
    EXPECT_THAT(Listed(), IsEmpty());
}

TEST_F(LogWindow, FiltersCopiesAndIgnores) {
    AddConsole().ConsoleShow();
    LogWarning("again");
    Logger::Write(Severity::Error, "once", "stack");
    LogWarning("again");
    LogWarning("again");
    // The button is labelled with the number of warnings, here three; the first tap hides them and
    // the second brings them back.
    Tap("3");
    EXPECT_THAT(Listed(), ElementsAre("once 0"));
    Tap("3");
    EXPECT_THAT(Listed(), ElementsAre("again 0", "once 0", "again 0", "again 0"));

    Play("tap once \n tap Copy to clipboard \n tap Export log \n tap Back");
    EXPECT_EQ(Device::Clipboard(), "once\nstack");
    EXPECT_THAT(Exported("*.txt"), SizeIs(1));
    EXPECT_TRUE(m_console->Lines().Selected());
    Play("tap again \n tap Ignore All");
    EXPECT_FALSE(m_console->Lines().Selected());
    // Ignore All has merged the three earlier warnings into one row, so this one raises its
    // counter to 4 instead of adding a row.
    LogWarning("again");
    RunFrames(1);
    EXPECT_THAT(Listed(), ElementsAre("again 4", "once 0"));

    Play("tap Settings \n tap Error \n tap Apply filter");
    LogError("no more");
    RunFrames(1);
    EXPECT_THAT(Listed(), ElementsAre("again 4"));
}

TEST_F(LogWindow, ImportantLinesShowThemselvesOneAfterTheOther) {
    m_settings.m_importantLogTypesToDisplay = SupportedLogTypes::Error;
    m_settings.m_showDetailedViewOnImportantLogType = true;
    AddConsole();
    for (const char* text : {"first", "first", "second"}) LogError("{}", text);
    RunFrames(4);
    EXPECT_TRUE(Shows("Next (2 important log remaining)"));
    // Ignoring the first error also skips its duplicate, so the next one shown is "second"
    // although two were remaining.
    Play("tap Ignore All \n tap Hide");
    EXPECT_EQ(m_console->Details()->LogMessage.Message, "second");
    EXPECT_TRUE(Shows("Open in console"));
    Tap("Exit");
    EXPECT_FALSE(Gui::Covers({240, 400}));
}

}
