#include "progress/promotions/OneOffPromo.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/platform/QVCore.h"
#include "engine/text/Unicode.h"
#include "progress/store/StoreReason.h"

OneOffPromo::OneOffPromo(std::string name, DateTime startDate, DateTime endDate, std::vector<std::string> countryCodes,
                         std::span<const OneOffPromoData::StageData> stages)
    : m_name(std::move(name)), m_startDate(startDate), m_endDate(endDate), m_countryCodes(std::move(countryCodes)) {
    for (const OneOffPromoData::StageData& stage : stages)
        m_stages.emplace_back(fmt::format("{}_{}_{}_{}_{}_Stage{}", StoreReason::OneOffPromoClaimed, m_name,
                                          startDate.Day(), startDate.Month(), startDate.Year(), m_stages.size() + 1),
                              stage);

    LoadEvent::RegisterInterest(this, &OneOffPromo::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &OneOffPromo::Event_OnGameDataSaveRequest);
    if (PropertyStore::IsSaveGameLoaded()) Event_OnGameDataLoaded(PropertyStore::GetActiveProperties());
}

void OneOffPromo::OverrideDates(DateTime start, DateTime end) {
    m_startDate = start;
    m_endDate = end;
}

bool OneOffPromo::CanShow() const {
    if (m_currentStageIndex == InvalidStageIndex || !m_stages[m_currentStageIndex].CanClaim()) return false;
    const DateTime now = TimeValidation::GetCurrentTimeUtc();
    return IsCountryValid() && TimeValidation::TrustedTime() && m_startDate <= now && now <= m_endDate;
}

bool OneOffPromo::IsCountryValid() const {
    if (m_countryCodes.empty()) return true;
    const std::string here = QVCore::GetDeviceISO2CountryCode();
    return !here.empty() &&
           std::ranges::any_of(m_countryCodes, [&](const std::string& code) { return EqualIgnoringCase(code, here); });
}

OneOffPromo::Offer OneOffPromo::OfferCurrentStage() {
    const OneOffPromoStage& stage = m_stages.at(m_currentStageIndex);
    const auto request = std::make_shared<const int>(m_currentStageIndex);
    m_request = request;
    const auto claim = [promotion = Ref<OneOffPromo>(this), request] {
        if (promotion) promotion->OnClaim(*request);
    };
    return {claim, m_currentStageIndex, stage.GetRewardAmount(), stage.IsFallbackReward()};
}

void OneOffPromo::OnClaim(int stageIndex) {
    if (stageIndex == InvalidStageIndex || stageIndex != m_currentStageIndex) return;
    m_stages[stageIndex].SetClaimed();
    PropertyStore::SaveDelayed();
    MoveToFirstUnclaimedStage(/*hasGameBooted=*/false);
}

int OneOffPromo::GetFirstUnclaimedStageIndex() const {
    const auto found = std::ranges::find(m_stages, false, &OneOffPromoStage::IsClaimed);
    return found == m_stages.end() ? InvalidStageIndex : int(found - m_stages.begin());
}

void OneOffPromo::MoveToFirstUnclaimedStage(bool hasGameBooted) {
    const int first = GetFirstUnclaimedStageIndex();
    if (first == m_currentStageIndex) return;
    m_currentStageIndex = first;
    if (first != InvalidStageIndex) m_stages[first].Activate(hasGameBooted);
}

// Reads from the save which stages the player has claimed.
void OneOffPromo::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    for (OneOffPromoStage& stage : m_stages) stage.Restore(properties.GetBool(stage.PropertyName()));
    MoveToFirstUnclaimedStage(/*hasGameBooted=*/true);
}

void OneOffPromo::Event_OnGameDataSaveRequest() const {
    for (const OneOffPromoStage& stage : m_stages) PropertyStore::Store(stage.PropertyName(), stage.IsClaimed());
}
