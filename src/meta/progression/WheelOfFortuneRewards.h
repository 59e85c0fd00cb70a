#pragma once
#include <string_view>

// The prizes of the wheel of fortune.
// Stand-in: there are none.
class WheelOfFortuneRewards {
public:
    static void ReplaceReward(std::string_view /*oldID*/, std::string_view /*newID*/) {}
};
