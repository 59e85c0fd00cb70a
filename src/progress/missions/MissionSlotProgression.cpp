#include "progress/missions/MissionSlotProgression.h"
#include "common/saves/PropertyStore.h"
#include "engine/text/PooledText.h"
#include "progress/missions/MissionSystemDataSO.h"

namespace {
constexpr std::pair<std::string_view, DateTime MissionSlotProgression::*> cooldowns[] = {
    {"MissionCooldown", &MissionSlotProgression::missionCooldownEndUTC},
    {"ReplaceCooldown", &MissionSlotProgression::replaceCooldownEndUTC},
    {"SkipCooldown", &MissionSlotProgression::skipCooldownEndUTC},
};

PooledText Key(std::string_view value, int slotIndex) {
    return FormatPooled("MissionSlotProgression{}_{}", value, slotIndex);
}
}

DateTime LoadUtcTicks(const ActiveProperties& properties, std::string_view name) {
    return DateTime::FromTicks(properties.GetLong(name), DateKind::Utc).value_or(DateTime());
}

void MissionSlotProgression::AdvanceProgress(const MissionSystemDataSO& data) {
    if (missionIndex < data.GetSet(missionSetType).GetNumberOfMissionsInList() - 1) {
        ++missionIndex;
        return;
    }
    missionIndex = 0;
    if (missionSetType != MissionSet::Type::Infinite) missionSetType = MissionSet::Type(int(missionSetType) + 1);
}

void MissionSlotProgression::LoadProgress(const ActiveProperties& properties) {
    missionSetType = ParseEnumeration<MissionSet::Type>(properties.GetString(Key("Type", slotIndex)))
                         .value_or(MissionSet::Type::Beginner);
    missionIndex = std::clamp(properties.GetInt(Key("Index", slotIndex)), 0, INT32_MAX - 1);
    for (const auto& [name, end] : cooldowns) this->*end = LoadUtcTicks(properties, Key(name, slotIndex));
}

void MissionSlotProgression::SaveProgress() const {
    PropertyStore::Store(Key("Type", slotIndex), NameOf(missionSetType));
    PropertyStore::Store(Key("Index", slotIndex), missionIndex);
    for (const auto& [name, end] : cooldowns) PropertyStore::Store(Key(name, slotIndex), (this->*end).Ticks());
}
