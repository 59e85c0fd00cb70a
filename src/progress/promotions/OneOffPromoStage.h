#pragma once
#include "progress/promotions/OneOffPromoData.h"

// One claim of a OneOffPromo, which owns it.
class OneOffPromoStage {
public:
    OneOffPromoStage(std::string propertyName, OneOffPromoData::StageData data)
        : m_propertyName(std::move(propertyName)), m_stageData(std::move(data)) {}

    const std::string& PropertyName() const { return m_propertyName; }
    bool IsClaimed() const { return m_isClaimed; }
    void Restore(bool claimed) { m_isClaimed = claimed; }

    // Its turn has come, and runs count from now. One that waits for a start of the game has had it if `hasGameBooted`.
    void Activate(bool hasGameBooted);
    bool CanClaim() const;
    void SetClaimed(); // pays

    bool IsFallbackReward() const;
    int GetRewardAmount() const;

private:
    std::string m_propertyName;
    OneOffPromoData::StageData m_stageData;

    bool m_isClaimed = false, m_hasGameBooted = false;
    int m_activateRunCount = 0;
};
