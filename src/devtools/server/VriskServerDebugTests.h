#pragma once
#include "core/Engine.h"

namespace engine {
class DeveloperRows;
}

// Tests the connection to the game server, and lists the results on the developer panel. Only one test runs at a time.
class VriskServerDebugTests : public Component {
public:
    static constexpr int ConnectionTestCount = 25;

    const std::string& DebugLog() const { return m_debugLog; }
    void Event_OnConnectionTestClicked() { StartTest(ConnectionTest(), "Server connection test"); }

protected:
    void OnCreate() override;
    void OnDisable() override { StopRoutine(m_runningTest); }

private:
    void StartTest(Routine test, std::string description);
    Routine RunTest(Routine test, std::string description);
    Routine ConnectionTest();
    void UpdateDebugLog(std::string_view text);
    void ToggleUnitTestButtonsEnabled(bool enabled);

    Ref<Object> m_debugButtonsRoot;

    std::vector<Ref<DeveloperRows>> m_cachedUnitTestButtons;
    std::string m_debugLog;
    Ref<Running> m_runningTest;

    DESCRIBE(VriskServerDebugTests, Component, m_debugButtonsRoot, DebugLog, Event_OnConnectionTestClicked)
};
