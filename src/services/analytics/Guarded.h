#pragma once
#include "engine/base/Log.h"
#include <exception>

// Runs `report` and logs an exception. Analytics are reported in the middle of game logic, which must go on after an
// error.
template <class Report> void Guarded(const Report& report) {
    try {
        report();
    } catch (const std::exception&) {
        engine::LogCaught("an analytics report");
    }
}
