#pragma once
#include "core/Engine.h"

namespace engine {
class DeveloperRows;
}

// Tests of the game server for the developers' panel. One runs at a time, until it ends or its tab is left; meanwhile
// the buttons are off.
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

    Ref<Object> m_debugButtonsRoot; // authored

    std::vector<Ref<DeveloperRows>> m_cachedUnitTestButtons;
    std::string m_debugLog;
    Ref<Running> m_runningTest;

    DESCRIBE(VriskServerDebugTests, Component, m_debugButtonsRoot, DebugLog, Event_OnConnectionTestClicked)
};
