#pragma once
#include <exception>

#include "engine/base/Log.h"

// Reports are made in the middle of the game's steps. One that fails is logged, and its caller goes on.
template <class Report> void Guarded(const Report& report) {
    try {
        report();
    } catch (const std::exception&) {
        engine::LogCaught("an analytics report");
    }
}
