#pragma once
#include "progress/promotions/OneOffPromoStage.h"

class ActiveProperties;

// A gift on the main menu, with one or more stages. The player claims each stage once, in order. Owned by the
// OneOffPromoHandler.
class OneOffPromo : public Tracked {
public:
    static constexpr int InvalidStageIndex = -1;
    // The data for the dialog that offers the promotion's current gift to the player.
    struct Offer {
        std::function<void()> OnClaim;
        int StageIndex = 0, Amount = 0;
        bool IsFallback = false;
    };

    OneOffPromo(std::string name, DateTime startDate, DateTime endDate, std::vector<std::string> countryCodes,
                std::span<const OneOffPromoData::StageData> stages);

    const std::string& Name() const { return m_name; }
    // Sets new dates for the promotion. Stages that the player has claimed stay claimed.
    void OverrideDates(DateTime start, DateTime end);

    bool CanShow() const;
    bool IsRequested() const { return !m_request.expired(); } // true while the promotion's dialog is queued or open
    // Returns the data for a dialog that offers the promotion's current gift. The dialog must keep the data until it
    // closes: while the data exists, the promotion isn't offered again.
    Offer OfferCurrentStage();
    // Gives the player the gift of this stage. Does nothing if `stageIndex` isn't the current stage.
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

    int m_currentStageIndex = InvalidStageIndex; // invalid before the save is loaded, and after all stages are claimed
    std::weak_ptr<const void> m_request;
};
