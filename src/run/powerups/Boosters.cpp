#include "run/powerups/Boosters.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"

REGISTER_TYPE(Boosters);

namespace {

bool IsSlot(int slot) { return slot >= 0 && slot < Boosters::BoostersSlots; }

int SlotOf(const Boosters::Slots& slots, PowerUpType booster) {
    const auto found = std::ranges::find(slots, booster);
    return found == slots.end() ? Boosters::NoSlot : int(found - slots.begin());
}

bool IsOwned(PowerUpType booster) {
    return PowerUpsInventory::GetPowerUpCount(booster, Carousel::FrontCharacterID()) > 0;
}

int CountFilled(const Boosters::Slots& slots) {
    return Boosters::BoostersSlots - int(std::ranges::count(slots, PowerUpType::None));
}

}

void Boosters::OnStart() {
    s_instance = this;
    SpreadGoldenEnemies();
    EventDispatch::RegisterInterest("OnNewGameAboutToStart", this, &Boosters::Event_OnNewGameAboutToStart,
                                    EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("ResetGameState", this, &Boosters::Event_ResetGameState);
    EventDispatch::RegisterInterest("DisableGameState", this, &Boosters::Event_DisableGameState);
}

// Marks m_goldenEnemyPercentage of the 100 entries of m_goldenEnemies as golden, spread evenly.
void Boosters::SpreadGoldenEnemies() {
    int entry = 3;
    for (int i = 0; i < std::min(m_goldenEnemyPercentage, GoldenEnemyArraySize); ++i) {
        // Find an entry that isn't golden yet. The loop always ends: steps of 3 reach all 100 entries, and at most 99
        // are golden here.
        while (m_goldenEnemies[entry]) entry = (entry + 3) % GoldenEnemyArraySize;
        m_goldenEnemies[entry] = true;
        entry = (entry + 29) % GoldenEnemyArraySize;
    }
}

int Boosters::SpringBonusScore() {
    return s_instance->m_springBonusScore * GetBoosterMultiplier(PowerUpType::Booster_SpringBonus);
}

float Boosters::EnemyComboScoreMultiplier() {
    return s_instance->m_enemyComboScoreMultiplier * GetBoosterMultiplier(PowerUpType::Booster_EnemyComboBonus);
}

int Boosters::RingStreakBonusScore() {
    return s_instance->m_ringStreakBonusScore * GetBoosterMultiplier(PowerUpType::Booster_RingStreakBonus);
}

float Boosters::ScoreMultiplier() {
    return s_instance->m_scoreMultiplier * GetBoosterMultiplier(PowerUpType::Booster_ScoreMultiplier);
}

float Boosters::GoldenEnemyScoreMultipler() {
    return s_instance->m_goldenEnemyScoreMultiplier * GetBoosterMultiplier(PowerUpType::Booster_GoldenEnemy);
}

bool Boosters::IsNextEnemyGolden() {
    if (!IsBoosterActive(PowerUpType::Booster_GoldenEnemy)) return false;
    return s_instance->m_goldenEnemies[++s_instance->m_goldenEnemyCounter % GoldenEnemyArraySize];
}

int Boosters::GetNumberOfSelectedBoosters() { return CountFilled(GetSelectedBoosters()); }
int Boosters::IsBoosterSelectedSlot(PowerUpType booster) { return SlotOf(GetSelectedBoosters(), booster); }

void Boosters::SetSelectedBoosterSlot(int slot, PowerUpType booster) {
    if (IsSlot(slot)) Shared<Choice>().selected[slot] = booster;
}

void Boosters::RemoveBoosterInSlot(int slot) {
    if (!IsSlot(slot)) return;
    Slots& selected = Shared<Choice>().selected;
    std::shift_left(selected.begin() + slot, selected.end(), 1);
    selected.back() = PowerUpType::None;
}

void Boosters::KeepSelectedForNextRun() {
    for (PowerUpType& booster : Shared<Choice>().selected)
        if (!IsOwned(booster)) booster = PowerUpType::None;
}

bool Boosters::HasEnoughBoosters() { return std::ranges::count_if(All, &IsOwned) >= BoostersSlots; }

void Boosters::Event_OnNewGameAboutToStart() {
    for (const PowerUpType booster : GetSelectedBoosters()) TryActivateBooster(booster);
}

int Boosters::GetNumberOfActiveBoosters() { return CountFilled(GetActiveBoosters()); }
int Boosters::ActiveSlotOf(PowerUpType booster) { return SlotOf(GetActiveBoosters(), booster); }

std::string Boosters::GetActiveBoosterName(int slot) {
    if (!IsSlot(slot)) return {};
    const PowerUpType booster = GetActiveBoosters()[slot];
    return booster == PowerUpType::None ? "None" : std::to_string(int(booster));
}

int Boosters::TryActivateBooster(PowerUpType booster) {
    const int slot = GetEmptySlot();
    if (slot == NoSlot || !IsBooster(booster) || !IsOwned(booster)) return NoSlot;
    PowerUpsInventory::ModifyPowerUpCount(booster, Carousel::FrontCharacterID(), -1, "BoosterUsed", {}, true);
    Shared<Choice>().active[slot] = booster;
    return slot;
}

void Boosters::ClearActiveBooster(int slot) {
    if (IsSlot(slot)) Shared<Choice>().active[slot] = PowerUpType::None;
}
