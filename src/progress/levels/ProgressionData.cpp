#include "progress/levels/ProgressionData.h"
#include "core/logging/QVOutput.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/zones/ZoneState.h"

namespace {
void SetLock(auto item, bool unlocked) {
    if (!item || item->IsUnlocked() == unlocked) return;
    if (unlocked) item->Unlock();
    else item->Lock();
}
}

bool ProgressionData::HasAnimalFriend() const {
    return m_unlockedAnimalFriend != AnimalFriendType::Invalid && m_unlockedAnimalFriend != AnimalFriendType::None;
}

void ProgressionData::SetUnlocked(bool unlocked) {
    m_isUnlocked = unlocked;
    if (AnimalFriendManager::NotNull() && HasAnimalFriend())
        SetLock(AnimalFriendManager::Instance()->GetUnlockableAnimalFriend(m_unlockedAnimalFriend), unlocked);
    ZoneState::Of(m_unlockedZone).isUnlocked = unlocked;
}

void ProgressionData::Validate() const {
    if (m_unlockedAnimalFriend == AnimalFriendType::Invalid)
        QVOutput::LogError("ProgressionData - {0} m_unlockedAnimalFriend set is invalid!", NameOf(m_unlockedZone));
    if (m_unlockingLevel < 1)
        QVOutput::LogError("ProgressionData - {0} m_unlockingLevel set is negative!", NameOf(m_unlockedZone));
}
