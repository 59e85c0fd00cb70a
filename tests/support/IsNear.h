/*
 * Compares points by their distance, so the tolerance is the radius of a sphere around the
 * expected point and not a limit for each coordinate.
 */
#pragma once
#include "engine/Engine.h"
#include <gmock/gmock.h>

MATCHER_P2(IsNear, point, tolerance, "") {
    *result_listener << fmt::format("({}, {}, {})", arg.x, arg.y, arg.z);
    return engine::Distance(arg, point) <= tolerance;
}

// Compares pairs of a result and its expected value.
inline void ExpectNear(std::initializer_list<std::pair<engine::Vector3, engine::Vector3>> cases) {
    for (int row = 0; const auto& [result, expected] : cases) {
        EXPECT_THAT(result, IsNear(expected, 1e-4f)) << "row " << row;
        ++row;
    }
}
