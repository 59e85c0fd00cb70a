#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

// A dated gift of one or more stages. The asset's name and its start date make the keys under which claims are saved:
// change either, and every player gets the gift again.
class OneOffPromoData : public Asset {
public:
    struct StageData {
        std::string rewardStoreEntryId;
        int rewardAmount = 0;
        std::string fallbackRewardStoreEntryId; // in the place of a character that the player has
        int fallbackRewardAmount = 0;
        bool triggerAfterBoot = false;
        int triggerAfterRunCount = 0;

        DESCRIBE(StageData, void, rewardStoreEntryId, rewardAmount, fallbackRewardStoreEntryId, fallbackRewardAmount,
                 triggerAfterBoot, triggerAfterRunCount)
    };

    // In UTC; the first moment of the calendar if the text is no date.
    DateTime StartDate() const;
    DateTime EndDate() const;
    const std::vector<std::string>& CountryCodes() const { return m_countryCodes; } // none: everywhere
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
