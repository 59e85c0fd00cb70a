#pragma once
#include "common/messages/AnimalFriendType.h"
#include "common/messages/TrackZone.h"
#include "core/Engine.h"

// A zone, the level that unlocks it and the animal friend that is unlocked with it. Owned by the ProgressionManager.
class ProgressionData {
public:
    TrackZone UnlockedZone() const { return m_unlockedZone; }
    int UnlockingLevel() const { return m_unlockingLevel; }
    AnimalFriendType UnlockedAnimalFriend() const { return m_unlockedAnimalFriend; }
    bool HasAnimalFriend() const;
    bool IsEventZone() const { return m_isEventZone; }

    // True if the menus show the zone, locked or not. The zone of a live event is shown only during the event.
    bool IsAvailable() const { return m_isAvailable; }
    void SetIsAvailable(bool available) { m_isAvailable = available; }

    bool IsUnlocked() const { return m_isUnlocked; }
    void Unlock() { SetUnlocked(true); }
    void Lock() { SetUnlocked(false); }

    void Validate() const;

private:
    void SetUnlocked(bool unlocked);

    TrackZone m_unlockedZone = TrackZone::Saltmere;
    int m_unlockingLevel = 1;
    AnimalFriendType m_unlockedAnimalFriend = AnimalFriendType::Invalid;
    bool m_isEventZone = false;

    bool m_isUnlocked = false, m_isAvailable = false;

    DESCRIBE(ProgressionData, void, m_unlockedZone, m_unlockingLevel, m_unlockedAnimalFriend, m_isEventZone)
};
