#pragma once
#include "core/Engine.h"

#include <array>

class ActiveProperties;

// Tells the analytics of a new player's returns from the first three runs, each once. Stands on the main menu's root.
class FirstReturnReports : public Component {
public:
    void Report(); // at a return

protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    std::array<bool, 3> m_done{}; // by run

    DESCRIBE(FirstReturnReports, Component)
};
