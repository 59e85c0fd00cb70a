/*
 * Runs tests of the game server login as routines and collects their output in a text log.
 * StartTest() replaces the running routine with RunTest(), which clears the log, locks the test
 * buttons and then awaits the test it was given. The test adds its lines through UpdateDebugLog(),
 * which also scrolls the enclosing panel to the end.
 */
#include "devtools/server/VriskServerDebugTests.h"
#include "common/messages/schema/AccountMessages.h"
#include "core/routines/QVCoroutine.h"
#include "engine/text/Numbers.h"
#include "engine/ui/gui/DeveloperPanel.h"
#include "engine/ui/gui/DeveloperRows.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(VriskServerDebugTests);

namespace {

// Converts seconds to milliseconds. For example, 0.0125 becomes "12.500", and 0.00025 becomes ".250".
std::string InMilliseconds(double seconds) {
    const std::string text = ToFixedText(seconds * 1000, 3);
    return text.starts_with('0') ? text.substr(1) : text;
}

std::string OutcomeOfLogin(const VriskServer& server) {
    if (server.ConnectionStatus() == VriskServer::ConnectStatus::Connected) return "Success!";
    // The error can be null or have no message. The text after "Server error:" is then empty, and
    // the status is the only clue.
    const GameServerAPI::ServerError* error = server.LastServerError();
    return fmt::format("Failure. [status: {}. Server error: {}].", ToText(server.LastStatus()),
                       error ? error->msg.value_or("") : "");
}

}

void VriskServerDebugTests::OnCreate() { m_debugButtonsRoot->FindAllBelow(m_cachedUnitTestButtons); }

void VriskServerDebugTests::StartTest(Routine test, std::string description) {
    // Stop the old test first: two routines would otherwise write into the same log.
    StopRoutine(m_runningTest);
    m_runningTest = StartRoutine(RunTest(std::move(test), std::move(description)));
}

Routine VriskServerDebugTests::RunTest(Routine test, std::string description) {
    m_debugLog.clear();
    UpdateDebugLog(fmt::format("Starting: '{}'.", description));
    ToggleUnitTestButtonsEnabled(false);
    // Unlocks the buttons when this scope ends, so also when the test throws.
    const Finally enableButtons([this] { ToggleUnitTestButtonsEnabled(true); });
    co_await std::move(test);
    UpdateDebugLog(fmt::format("Stopping: '{}'.", description));
}

Routine VriskServerDebugTests::ConnectionTest() {
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    if (!server) co_return UpdateDebugLog("No valid vrisk server manager found.");

    UpdateDebugLog(fmt::format("Running connection test {} times.", ConnectionTestCount));
    for (int attempt = 1; attempt <= ConnectionTestCount; ++attempt) {
        // Disconnect first, so that no attempt starts on the connection of the one before. The
        // clock starts after this call, so the time covers only the login. After the last attempt,
        // the connection stays as that login left it.
        server->Disconnect();
        const double start = Clock::RealTime();
        co_await QVCoroutine::Start(server->Login());
        UpdateDebugLog(fmt::format("[{}ms] Attempt {}: {}", InMilliseconds(Clock::RealTime() - start), attempt,
                                   OutcomeOfLogin(*server)));
    }
}

void VriskServerDebugTests::UpdateDebugLog(std::string_view text) {
    if (!m_debugLog.empty()) m_debugLog += '\n';
    m_debugLog += text;
    if (const Ref<DeveloperPanel> panel = GetObject().FindAbove<DeveloperPanel>()) panel->ScrollToEnd();
}

void VriskServerDebugTests::ToggleUnitTestButtonsEnabled(bool enabled) {
    for (const Ref<DeveloperRows>& buttons : m_cachedUnitTestButtons)
        if (buttons) buttons->SetUsable(enabled);
}
