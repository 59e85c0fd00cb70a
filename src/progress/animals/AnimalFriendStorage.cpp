#include "progress/animals/AnimalFriendStorage.h"
#include "common/events/LoadEvent.h"
#include "common/messages/EnumExtentions.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/stats/PlayerStats.h"
#include "progress/stats/StatListener.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/zones/PresentZone.h"
#include "services/tuning/ZoneSections.h"

REGISTER_TYPE(AnimalFriendStorage);

using GameServerAPI::EnumExtentions::GetString;

void AnimalFriendStorageElement::ResetRunCount() {
    m_previousTotalCount = m_totalCount;
    m_runCount = m_bonus = 0;
    m_isCharacterBonus = false;
}

void AnimalFriendStorageElement::Increase() {
    ++m_runCount;
    AlterAmount(1);
}

void AnimalFriendStorageElement::CharacterBonus() {
    const int earned = m_runCount * (m_multiplier - 1);
    AlterAmount(earned - m_bonus);
    m_bonus = earned;
    m_isCharacterBonus = true;
}

void AnimalFriendStorage::Initialise(std::span<const Ref<AnimalFriendData>> roster) {
    if (!m_animalFriendsStored.empty()) return;
    for (const Ref<AnimalFriendData>& data : roster)
        m_animalFriendsStored.push_back(
            {data, fmt::format("{0}StorageProperty", data->TypeName()), AnimalFriendStorageElement(m_multiplier)});

    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnNewGameStarted", &AnimalFriendStorage::Event_OnNewGameStarted);
    listen("GameDataUpdated", &AnimalFriendStorage::Event_GameDataUpdated);
    listen("OnGameDataSaveRequest", &AnimalFriendStorage::Event_OnGameDataSaveRequest);
    listen("RunCancelled", &AnimalFriendStorage::Event_OnGameDataSaveRequest);
    // CheckCharacterBonus must run first: it increases the number of freed animals, which the other listeners read.
    EventDispatch::RegisterInterest("OnGameFinished", this, &AnimalFriendStorage::CheckCharacterBonus,
                                    EventDispatch::Priority::Highest);
    LoadEvent::RegisterInterest(this, &AnimalFriendStorage::Event_OnGameDataLoaded);
}

int AnimalFriendStorage::IndexOf(AnimalFriendType type) const {
    for (int index = 0; index < std::ssize(m_animalFriendsStored); ++index)
        if (m_animalFriendsStored[index].data->Type() == type) return index;
    QVOutput::LogError(
        "AnimalFriendStorage - There's no animal friend storage element of type {0} into the storage data!",
        GetString(type));
    return -1;
}

IAnimalFriendStorageElement* AnimalFriendStorage::GetAnimalFriendStorageElement(AnimalFriendType type) const {
    const int index = IndexOf(type);
    return index < 0 ? nullptr : &m_animalFriendsStored[index].element;
}

int AnimalFriendStorage::TotalCount(AnimalFriendType type) const {
    IAnimalFriendStorageElement* element = GetAnimalFriendStorageElement(type);
    return element ? element->TotalCount() : 0;
}

void AnimalFriendStorage::AlterAnimalCount(AnimalFriendType type, int delta) {
    if (const int index = IndexOf(type); index >= 0) m_animalFriendsStored[index].element.AlterAmount(delta);
}

void AnimalFriendStorage::Event_OnNewGameStarted() {
    for (Kind& kind : m_animalFriendsStored) kind.element.ResetRunCount();
}

void AnimalFriendStorage::CheckCharacterBonus() {
    const std::string& runner = CharacterState::Instance()->ActiveCharacterID();
    for (Kind& kind : m_animalFriendsStored)
        if (kind.data->HasFavouriteCharacter(runner)) kind.element.CharacterBonus();
}

AnimalFriendType AnimalFriendStorage::FreeAnimalFriend() {
    const GameData_Zone* zone = GetZoneAnimalFriendFreeingChance(PresentZone::ID());
    if (!zone) return AnimalFriendType::Invalid;
    const AnimalFriendType type = GetAnimalFriendFreed(*zone);
    const int index = IndexOf(type);
    if (index < 0) return AnimalFriendType::Invalid;

    m_animalFriendsStored[index].element.Increase();
    StatListener::InvokeStat(StatListener::StatType::RescueAnimals, type);
    return type;
}

bool AnimalFriendStorage::CanAnimalFriendBeFreed(EnemyKill kill) const {
    return kill != EnemyKill::Other && Random::Value() <= GetGlobalAnimalFriendFreeingChance();
}

float AnimalFriendStorage::GetGlobalAnimalFriendFreeingChance() const {
    const float distance = PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Run);
    return m_globalAnimalFriendFreeingChanceCurve.Evaluate(
        InverseLerp(0, m_maxDistanceAfterWhichGlobalAnimalFriendFreeingChanceFlatten, distance));
}

const GameData_Zone* AnimalFriendStorage::GetZoneAnimalFriendFreeingChance(TrackZone zone) const {
    if (!m_gameData) return nullptr;
    const auto found = std::ranges::find(m_gameData->Zones(), zone, &GameData_Zone::uniqueId);
    if (found != m_gameData->Zones().end()) return &*found;
    QVOutput::LogError("AnimalFriendManager - Can't find animal friend freeing chance of zone {}.", GetString(zone));
    return nullptr;
}

static float ChanceOf(const AnimalFriendData& data, const GameData_Zone& zone) {
    return data.IsUnlocked() ? zone.GetAwardChanceAnimalFriend(data.Type()) : 0;
}

float AnimalFriendStorage::GetTotalChance(const GameData_Zone& zone) const {
    float total = 0;
    for (const Kind& kind : m_animalFriendsStored) total += ChanceOf(*kind.data, zone);
    return total;
}

AnimalFriendType AnimalFriendStorage::GetAnimalFriendFreed(const GameData_Zone& zone) const {
    if (TutorialProgress::IsTrackTutorialEnabled()) return fallbackType;
    const float drawn = Random::Range(0.0f, GetTotalChance(zone));
    float sum = 0;
    for (const Kind& kind : m_animalFriendsStored) {
        const float chance = ChanceOf(*kind.data, zone);
        sum += chance;
        if (chance != 0 && drawn <= sum) return kind.data->Type();
    }
    QVOutput::LogError(
        "AnimalFriendStorage - No valid animal friend selected. Check if all animal friends are locked.");
    return fallbackType;
}

void AnimalFriendStorage::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    for (Kind& kind : m_animalFriendsStored) kind.element.SetTotal(properties.GetInt(kind.property));
}

// Saves how many animals of each kind the player has freed. Kinds with a count of 0 are removed from the save.
void AnimalFriendStorage::Event_OnGameDataSaveRequest() {
    for (const Kind& kind : m_animalFriendsStored) {
        if (kind.element.TotalCount() != 0) PropertyStore::Store(kind.property, kind.element.TotalCount());
        else PropertyStore::Remove(kind.property);
    }
}
