#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

// A gift that is offered between two dates. Never change the asset's name or start date: every player would get the
// gift again.
class OneOffPromoData : public Asset {
public:
    struct StageData {
        std::string rewardStoreEntryId;
        int rewardAmount = 0;
        std::string fallbackRewardStoreEntryId; // given instead of a character that the player already has
        int fallbackRewardAmount = 0;
        bool triggerAfterBoot = false;
        int triggerAfterRunCount = 0;

        DESCRIBE(StageData, void, rewardStoreEntryId, rewardAmount, fallbackRewardStoreEntryId, fallbackRewardAmount,
                 triggerAfterBoot, triggerAfterRunCount)
    };

    // Returns the date in UTC, or DateTime::Min() if the date in the content files is invalid.
    DateTime StartDate() const;
    DateTime EndDate() const;
    const std::vector<std::string>& CountryCodes() const { return m_countryCodes; } // empty: all countries
    const std::vector<StageData>& Stages() const { return m_stages; }

private:
    std::string m_startDateString, m_endDateString;
    std::vector<std::string> m_countryCodes;
    std::vector<StageData> m_stages;

    DESCRIBE(OneOffPromoData, Asset, m_startDateString, m_endDateString, m_countryCodes, m_stages)
};

class OneOffPromoDataList : public Asset {
public:
    const std::vector<Ref<OneOffPromoData>>& Promotions() const { return m_oneOffPromoData; }

private:
    std::vector<Ref<OneOffPromoData>> m_oneOffPromoData;

    DESCRIBE(OneOffPromoDataList, Asset, m_oneOffPromoData)
};
