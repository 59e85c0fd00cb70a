#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// Counts the spins of the prize wheel. Lives in the global scene.
// Stand-in: it only takes its place among the roots of the load.
class WheelofFortuneAnalytics : public MonoSingleton<WheelofFortuneAnalytics> {
protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties&) {}

    DESCRIBE(WheelofFortuneAnalytics, MonoSingleton<WheelofFortuneAnalytics>)
};
