#include "progress/missions/Mission.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "core/systems/ProcessManager.h"

Mission::Mission(const MissionSpecification& specification, CompletionCallback onComplete)
    : Mission(specification, {.targetAmount = specification.GetTargetAmount()}, onComplete) {}

Mission::Mission(const MissionSpecification& specification, const InitialisationData& data,
                 CompletionCallback onComplete)
    : m_missionSpecification(specification), m_amount(data.amount), m_targetAmount(data.targetAmount),
      m_delta(data.delta), m_notified(data.notificationDisplayed) {
    RegisterOnComplete(onComplete);
    if (IsMissionComplete()) return;
    ProcessManager::GetSystem<StatListener>()->RegisterForStat(specification.Common().statType,
                                                               Bind<&Mission::OnMissionProgress>(this));
}

std::string Mission::GetProgressDisplay() const {
    return StringTable::Format("CURRENT_VS_TARGET"_text, LanguageUtils::FormatNumber(m_amount),
                               LanguageUtils::FormatNumber(m_targetAmount));
}

std::string Mission::GetTitle(bool localised) const {
    const Strings title = m_missionSpecification.Common().titleIdentifier;
    return localised ? StringTable::GetString(title) : EnumExtentions::GetString(title);
}

void Mission::OnMissionProgress(StatListener::Payload report) {
    if (!m_missionSpecification.CanProgress(report)) return;
    double amount = m_amount;
    for (const StatListener::StatData& datum : report) {
        if (const int* units = std::get_if<int>(&datum)) amount += *units;
        if (const float* part = std::get_if<float>(&datum)) m_delta += *part;
    }
    const float whole = std::trunc(m_delta);
    m_delta -= whole;
    m_amount = int(std::clamp<double>(amount + whole, 0, m_targetAmount));

    if (IsMissionComplete()) CompleteMission();
    else m_onProgressCallback();
}

void Mission::CompleteMission() {
    m_delta = 0;
    StopCounting();
    m_onCompleteCallback.Invoke(*this);
}

void Mission::UnhookListeners() {
    if (!IsMissionComplete()) StopCounting();
    m_onProgressCallback.RemoveAll();
    m_onCompleteCallback.Clear();
}

void Mission::StopCounting() {
    if (const Ref<StatListener> stats = ProcessManager::GetSystemSafe<StatListener>())
        stats->UnregisterForStat(m_missionSpecification.Common().statType, Bind<&Mission::OnMissionProgress>(this));
}
