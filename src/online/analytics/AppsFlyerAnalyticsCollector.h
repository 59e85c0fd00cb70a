#pragma once

#include <string_view>

// Builds the events that tell where players came from.
// Stand-in: nothing is sent.
class AppsFlyerAnalyticsCollector {
public:
    static void ZqPveRunEndEvent(std::string_view /*endState*/) {}
};
