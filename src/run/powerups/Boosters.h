#pragma once
#include "common/AppModes.h"
#include "common/messages/Enumerations.h"
#include "core/systems/HasInstance.h"

// Items that raise the score of one run. The player selects up to three before it; at its start each is used up and
// becomes active until the next reset. What he still owns stays selected from run to run, until he goes home. One for
// the whole game; lives in the game scene. The slots work without it.
class Boosters : public Component, public HasInstance<Boosters> {
public:
    using enum PowerUpType;
    static constexpr std::array All{Booster_SpringBonus, Booster_EnemyComboBonus, Booster_RingStreakBonus,
                                    Booster_ScoreMultiplier, Booster_GoldenEnemy};
    static constexpr int NumberOfBoosters = All.size(), BoostersSlots = 3;
    static constexpr int NoSlot = -1;
    using Slots = std::array<PowerUpType, BoostersSlots>; // an empty one holds None

    static bool IsBooster(PowerUpType type) { return NameOf(type).starts_with("Booster_"); }
    static int BoosterIndex(PowerUpType booster) { return int(booster) - int(PowerUpType::Booster_SpringBonus); }

    static int GetBoosterMultiplier(PowerUpType booster) {
        return s_instance->m_boosterMultiplier.at(BoosterIndex(booster));
    }
    static int SpringBonusScore();
    static float EnemyComboScoreMultiplier();
    static int RingStreakBonusScore();
    static float ScoreMultiplier(); // its product with the final score is added to that
    static int AddedScorePercent() { return int(std::lround(ScoreMultiplier() * 100)); } // as texts say it
    static float GoldenEnemyScoreMultipler();
    // Each question moves on by one enemy.
    static bool IsNextEnemyGolden();

    // Slots that do not exist are ignored.
    static const Slots& GetSelectedBoosters() { return Shared<Choice>().selected; }
    static int GetNumberOfSelectedBoosters();
    static bool IsBoosterSelected(PowerUpType booster) { return IsBoosterSelectedSlot(booster) != NoSlot; }
    static int IsBoosterSelectedSlot(PowerUpType booster);
    static void SetSelectedBoosterSlot(int slot, PowerUpType booster);
    static void ClearSelectedBoosterSlot(int slot) { SetSelectedBoosterSlot(slot, PowerUpType::None); }
    static void RemoveBoosterInSlot(int slot); // those behind it move up
    static void KeepSelectedForNextRun();      // where the player owns another
    static bool HasEnoughBoosters();           // of different kinds, to fill all slots

    static const Slots& GetActiveBoosters() { return Shared<Choice>().active; }
    static int GetNumberOfActiveBoosters();
    static bool IsBoosterActive(PowerUpType booster) { return ActiveSlotOf(booster) != NoSlot; }
    static int ActiveSlotOf(PowerUpType booster);
    static int GetEmptySlot() { return ActiveSlotOf(PowerUpType::None); }
    static std::string GetActiveBoosterName(int slot); // for analytics: its number, or "None"
    // Uses one up and answers with its slot; NoSlot if the player has none or all slots are taken.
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
    std::array<int, NumberOfBoosters> m_boosterMultiplier{1, 1, 1, 1, 1}; // of the five values above, by index
    int m_goldenEnemyPercentage = 20;

    std::array<bool, GoldenEnemyArraySize> m_goldenEnemies{};
    int m_goldenEnemyCounter = 0;

    DESCRIBE(Boosters, Component, m_springBonusScore, m_ringStreakBonusScore, m_enemyComboScoreMultiplier,
             m_scoreMultiplier, m_goldenEnemyScoreMultiplier, m_boosterMultiplier, m_goldenEnemyPercentage)
};
