#pragma once
#include "core/Engine.h"
#include <array>

class ActiveProperties;

// Reports to the analytics when a new player returns to the main menu from each of the first three runs. Lives on the
// main menu's root object.
class FirstReturnReports : public Component {
public:
    void Report();

protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    std::array<bool, 3> m_done{}; // for each of these runs, true once the return was reported

    DESCRIBE(FirstReturnReports, Component)
};
