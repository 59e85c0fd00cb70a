#pragma once
#include "common/AppModes.h"
#include "common/messages/PowerUpType.h"
#include "core/systems/HasInstance.h"

// Items that raise the score of one run. The player selects up to three before a run, which uses them up.
class Boosters : public Component, public HasInstance<Boosters> {
public:
    using enum PowerUpType;
    static constexpr std::array All{Booster_SpringBonus, Booster_EnemyComboBonus, Booster_RingStreakBonus,
                                    Booster_ScoreMultiplier, Booster_GoldenEnemy};
    static constexpr int NumberOfBoosters = All.size(), BoostersSlots = 3;
    static constexpr int NoSlot = -1;
    using Slots = std::array<PowerUpType, BoostersSlots>; // empty slots hold None

    static bool IsBooster(PowerUpType type) { return NameOf(type).starts_with("Booster_"); }
    static int BoosterIndex(PowerUpType booster) { return int(booster) - int(PowerUpType::Booster_SpringBonus); }

    static int GetBoosterMultiplier(PowerUpType booster) {
        return s_instance->m_boosterMultiplier.at(BoosterIndex(booster));
    }
    static int SpringBonusScore();
    static float EnemyComboScoreMultiplier();
    static int RingStreakBonusScore();
    static float ScoreMultiplier(); // added to the score at the end of a run: 0.2 means 20%
    // The score bonus in percent, for texts. ScoreMultiplier() returns the same bonus as a fraction.
    static int AddedScorePercent() { return int(std::lround(ScoreMultiplier() * 100)); }
    static float GoldenEnemyScoreMultipler();
    // Returns true if the next enemy must be golden. Counts the enemies, so call this once for each enemy.
    static bool IsNextEnemyGolden();

    // The boosters selected for the next run.
    static const Slots& GetSelectedBoosters() { return Shared<Choice>().selected; }
    static int GetNumberOfSelectedBoosters();
    static bool IsBoosterSelected(PowerUpType booster) { return IsBoosterSelectedSlot(booster) != NoSlot; }
    static int IsBoosterSelectedSlot(PowerUpType booster);
    static void SetSelectedBoosterSlot(int slot, PowerUpType booster);
    static void ClearSelectedBoosterSlot(int slot) { SetSelectedBoosterSlot(slot, PowerUpType::None); }
    static void RemoveBoosterInSlot(int slot); // later boosters move up
    static void KeepSelectedForNextRun();      // except boosters that the player no longer owns
    static bool HasEnoughBoosters();           // true if the player owns enough different boosters to fill all slots

    static const Slots& GetActiveBoosters() { return Shared<Choice>().active; }
    static int GetNumberOfActiveBoosters();
    static bool IsBoosterActive(PowerUpType booster) { return ActiveSlotOf(booster) != NoSlot; }
    static int ActiveSlotOf(PowerUpType booster);
    static int GetEmptySlot() { return ActiveSlotOf(PowerUpType::None); }
    static std::string GetActiveBoosterName(int slot); // for analytics: the number of the PowerUpType, or "None"
    // Uses up one booster and returns its slot. Returns NoSlot if the player has none, or if all slots are taken.
    static int TryActivateBooster(PowerUpType booster);
    static void ClearActiveBooster(int slot);
    static void ClearActiveBoosters() { Shared<Choice>().active = emptySlots; }

protected:
    void OnStart() override;

private:
    static constexpr int GoldenEnemyArraySize = 100;
    static constexpr Slots emptySlots{PowerUpType::None, PowerUpType::None, PowerUpType::None};
    struct Choice {
        Slots selected = emptySlots, active = emptySlots;
    };

    void SpreadGoldenEnemies();
    void Event_OnNewGameAboutToStart();
    void Event_ResetGameState(AppMode) { ClearActiveBoosters(); }
    void Event_DisableGameState() { Shared<Choice>() = {}; }

    int m_springBonusScore = 500, m_ringStreakBonusScore = 500;
    float m_enemyComboScoreMultiplier = 2, m_scoreMultiplier = 2, m_goldenEnemyScoreMultiplier = 2;
    // Multiplies the bonus of each booster; indexed by BoosterIndex().
    std::array<int, NumberOfBoosters> m_boosterMultiplier{1, 1, 1, 1, 1};
    int m_goldenEnemyPercentage = 20;

    std::array<bool, GoldenEnemyArraySize> m_goldenEnemies{};
    int m_goldenEnemyCounter = 0;

    DESCRIBE(Boosters, Component, m_springBonusScore, m_ringStreakBonusScore, m_enemyComboScoreMultiplier,
             m_scoreMultiplier, m_goldenEnemyScoreMultiplier, m_boosterMultiplier, m_goldenEnemyPercentage)
};
