#pragma once
#include "progress/promotions/OneOffPromoData.h"

// One of the gifts of a OneOffPromo, which the player claims in order. Some gifts first need a restart of the game, or
// some runs.
class OneOffPromoStage {
public:
    OneOffPromoStage(std::string propertyName, OneOffPromoData::StageData data)
        : m_propertyName(std::move(propertyName)), m_stageData(std::move(data)) {}

    const std::string& PropertyName() const { return m_propertyName; }
    bool IsClaimed() const { return m_isClaimed; }
    void Restore(bool claimed) { m_isClaimed = claimed; }

    // Makes this the current stage. `hasGameBooted` is true if the game was restarted after the previous stage was
    // claimed. Some stages can only be claimed after a restart.
    void Activate(bool hasGameBooted);
    bool CanClaim() const;
    void SetClaimed(); // marks the stage as claimed and gives its reward

    bool IsFallbackReward() const;
    int GetRewardAmount() const;

private:
    std::string m_propertyName;
    OneOffPromoData::StageData m_stageData;

    bool m_isClaimed = false, m_hasGameBooted = false;
    int m_activateRunCount = 0;
};
