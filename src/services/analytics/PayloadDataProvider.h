#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Shared.h"

// What the envelope of every analytics event carries, and others must tell:
//   PayloadDataProvider::Get().IsExperimentDataSet = true;
struct PayloadDataProvider {
    static PayloadDataProvider& Get() { return engine::Shared<PayloadDataProvider>(); }

    // From the Account, at every attempt to log in. No event leaves before the first.
    std::string VriskServerAccountId, ExperimentGroupName, ExperimentGroupId;
    bool IsExperimentDataSet = false;

    std::int64_t FirstInstallDate = 0; // Unix milliseconds, from the PlayerStats
    bool IsInstallDateSet = false;

    std::string BoostEventID, BoostEventTitle; // from the CharacterCardSystem
};
