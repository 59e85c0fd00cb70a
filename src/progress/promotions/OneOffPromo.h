#pragma once
#include "progress/promotions/OneOffPromoStage.h"

class ActiveProperties;

// A gift on the main menu, whose stages are claimed once each and in order. The OneOffPromoHandler owns it.
class OneOffPromo : public Tracked {
public:
    static constexpr int InvalidStageIndex = -1;
    // One stage, for the dialog that hands it over.
    struct Offer {
        std::function<void()> OnClaim;
        int StageIndex = 0, Amount = 0;
        bool IsFallback = false;
    };

    OneOffPromo(std::string name, DateTime startDate, DateTime endDate, std::vector<std::string> countryCodes,
                std::span<const OneOffPromoData::StageData> stages);

    const std::string& Name() const { return m_name; }
    void OverrideDates(DateTime start, DateTime end); // the keys in the save keep the original start

    bool CanShow() const;
    bool IsRequested() const { return !m_request.expired(); } // its dialog waits, or is open
    // The promotion counts as requested for as long as anybody keeps it.
    Offer OfferCurrentStage();
    // Nothing unless that stage is the one on offer.
    void OnClaim(int stageIndex);
    int GetFirstUnclaimedStageIndex() const;

private:
    bool IsCountryValid() const;
    void MoveToFirstUnclaimedStage(bool hasGameBooted);

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest() const;

    std::string m_name;
    DateTime m_startDate, m_endDate;
    std::vector<std::string> m_countryCodes;
    std::vector<OneOffPromoStage> m_stages;

    int m_currentStageIndex = InvalidStageIndex; // also until the save is there
    std::weak_ptr<const void> m_request;
};
