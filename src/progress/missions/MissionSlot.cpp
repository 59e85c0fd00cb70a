#include "progress/missions/MissionSlot.h"
#include "common/saves/StoreRecord.h"
#include "core/logging/QVOutput.h"
#include "progress/missions/MissionSystemDataSO.h"

namespace {
constexpr std::string_view identifierKey = "MissionIdentifier", amountKey = "MissionAmount", deltaKey = "MissionDelta",
                           targetKey = "MissionTargetAmount", notifiedKey = "MissionNotified",
                           pendingKey = "PendingCollectionIdentifiers";

struct PendingCollectionProgress {
    std::vector<std::string> Identifiers;

    DESCRIBE(PendingCollectionProgress, void, Identifiers)
};
}

void MissionSlot::StartMission(const MissionSpecification& specification, Mission::CompletionCallback onComplete) {
    m_mission = std::make_unique<Mission>(specification, onComplete);
    m_foundNoMission = false;
}

void MissionSlot::FinishMission() {
    if (!m_mission || !m_mission->IsMissionComplete()) return Cleanup();
    m_mission->UnhookListeners();
    m_pendingCollection.push_back(std::move(m_mission));
}

void MissionSlot::Cleanup() {
    if (m_mission) m_mission->UnhookListeners();
    m_mission.reset();
}

Ref<Mission> MissionSlot::GetMissionForCollection() const {
    return m_pendingCollection.empty() ? nullptr : m_pendingCollection.front().get();
}

Ref<Mission> MissionSlot::GetMostRecentlyCompletedMission() const {
    return m_pendingCollection.empty() ? nullptr : m_pendingCollection.back().get();
}

std::unique_ptr<Mission> MissionSlot::TakeFromPendingCollection() {
    if (m_pendingCollection.empty()) return {};
    std::unique_ptr<Mission> oldest = std::move(m_pendingCollection.front());
    m_pendingCollection.erase(m_pendingCollection.begin());
    return oldest;
}

bool MissionSlot::CanUseMissionSpecification(const MissionSpecification& specification) const {
    if (m_mission && m_mission->Specification().IsSameKind(specification)) return false;
    const Ref<Mission> last = GetMostRecentlyCompletedMission();
    return !last || !last->Specification().IsSameKind(specification) ||
           last->TargetAmount() < specification.GetTargetAmount();
}

void MissionSlot::Load(const ActiveProperties& properties, const MissionSystemDataSO& data,
                       Mission::CompletionCallback onComplete) {
    m_progression.LoadProgress(properties);
    LoadMissionData(properties, data, onComplete);
    LoadPendingCollection(properties, data);
    // Older saves store a completed mission as the current one: move it to the missions that wait to be collected.
    if (m_mission && m_mission->IsMissionComplete()) FinishMission();
}

void MissionSlot::LoadMissionData(const ActiveProperties& properties, const MissionSystemDataSO& data,
                                  Mission::CompletionCallback onComplete) {
    Cleanup();
    const MissionSpecification* specification = data.FindSpecification(properties.GetString(Key(identifierKey)));
    if (!specification) return;
    const float delta = properties.GetFloat(Key(deltaKey));
    const Mission::InitialisationData saved{.amount = std::max(properties.GetInt(Key(amountKey)), 0),
                                            .delta = std::isfinite(delta) ? delta : 0,
                                            .targetAmount = properties.GetInt(Key(targetKey)),
                                            .notificationDisplayed = properties.GetBool(Key(notifiedKey))};
    m_mission = std::make_unique<Mission>(*specification, saved, onComplete);
}

void MissionSlot::LoadPendingCollection(const ActiveProperties& properties, const MissionSystemDataSO& data) {
    m_pendingCollection.clear();
    if (!properties.DoesPropertyExist(Key(pendingKey))) return;
    const auto saved = JSONRecord::Read<PendingCollectionProgress>(properties.GetString(Key(pendingKey)));
    if (!saved) return QVOutput::LogError("{} cannot be read: {}", Key(pendingKey), saved.error());

    for (const std::string& identifier : saved->Identifiers) {
        const MissionSpecification* specification = data.FindSpecification(identifier);
        if (!specification) continue;
        const int target = specification->GetTargetAmount();
        const Mission::InitialisationData done{.amount = target, .targetAmount = target, .notificationDisplayed = true};
        m_pendingCollection.push_back(std::make_unique<Mission>(*specification, done, nullptr));
    }
}

void MissionSlot::Save() const {
    m_progression.SaveProgress();
    SaveMissionData();
    SavePendingCollection();
}

void MissionSlot::SaveMissionData() const {
    if (!m_mission) {
        for (const std::string_view name : {identifierKey, amountKey, deltaKey, targetKey, notifiedKey})
            PropertyStore::Remove(Key(name));
        return;
    }
    PropertyStore::Store(Key(identifierKey), m_mission->GetIdentifier());
    PropertyStore::Store(Key(amountKey), m_mission->Amount());
    PropertyStore::Store(Key(deltaKey), m_mission->Delta());
    PropertyStore::Store(Key(targetKey), m_mission->TargetAmount());
    PropertyStore::Store(Key(notifiedKey), m_mission->Notified());
}

void MissionSlot::SavePendingCollection() const {
    PendingCollectionProgress record;
    for (const auto& mission : m_pendingCollection) record.Identifiers.push_back(mission->GetIdentifier());
    StoreRecord(Key(pendingKey), record);
}
