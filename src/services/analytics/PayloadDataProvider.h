#pragma once
#include "engine/base/Shared.h"
#include <cstdint>
#include <string>

// Data that every analytics event contains. Other classes set these data. Events wait until IsExperimentDataSet and
// IsInstallDateSet are true.
struct PayloadDataProvider {
    static PayloadDataProvider& Get() { return engine::Shared<PayloadDataProvider>(); }

    // Every analytics event contains these values. The Account sets them at each login attempt. Before the first
    // attempt, no analytics event is sent.
    std::string VriskServerAccountId, ExperimentGroupName, ExperimentGroupId;
    bool IsExperimentDataSet = false;

    std::int64_t FirstInstallDate = 0; // Unix milliseconds, from the PlayerStats
    bool IsInstallDateSet = false;

    std::string BoostEventID, BoostEventTitle; // from the CharacterCardSystem
};
