#pragma once
#include "support/EventLog.h"
#include "support/GameTest.h"

// Test fixture that boots the whole game to the main menu and records its events.
class BootedGameTest : public GameTest {
protected:
    // Starts the program without running a frame, so that the test can prepare something before the boot.
    void Launch(std::vector<std::string> arguments = {}) {
        m_events.reset();
        Start(std::move(arguments));
        m_events.emplace();
    }
    [[nodiscard]] bool RunUntilEvent(std::string_view name, double seconds = 10) {
        const int before = m_events->Count(name);
        return RunUntil([&] { return m_events->Count(name) > before; }, seconds);
    }
    [[nodiscard]] bool ReachMenu() { return RunUntilEvent("MainMenuActive", 30); }
    [[nodiscard]] bool Boot(std::vector<std::string> arguments = {}) {
        Launch(std::move(arguments));
        return ReachMenu();
    }

    std::optional<EventLog> m_events;
};
