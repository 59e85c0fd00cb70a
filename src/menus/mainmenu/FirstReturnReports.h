#pragma once
#include "core/Engine.h"

#include <array>

class ActiveProperties;

// Reports to the analytics when a new player returns to the main menu from each of the first three runs. Lives on the
// main menu's root object.
class FirstReturnReports : public Component {
public:
    void Report(); // reports to the analytics that the player is back from one of the first three runs

protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    // For each of the first three runs, true once the player's return to the menu was reported to the analytics.
    std::array<bool, 3> m_done{};

    DESCRIBE(FirstReturnReports, Component)
};
