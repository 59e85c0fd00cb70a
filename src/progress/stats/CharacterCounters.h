#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/characters/Characters.h"

// Increases the statistics that belong to one character, such as DistanceAsZolt_Total. Lives on the same object as
// PlayerStats.
class CharacterCounters : public MonoSingleton<CharacterCounters> {
public:
    enum class Deed { Run, CollectRings, GainPoints, TakeBoosters, EarnStreakBonus, EarnSpringBonus, EarnComboBonus };

    // Increases the running character's own statistics for this deed. For example, the deed Run increases
    // DistanceAsFrell_Total if the character is Frell. Some characters have no such statistics.
    static void Count(Deed deed, double amount = 1);
    // Returns the character whose statistics the current run increases. Usually this is the active character, but a run
    // with Truffa, for example, counts as a run with Grombo.
    static std::string_view Running();

private:
    // A hero whose runs count for another character.
    struct Heir {
        SerialisedCharacter hero;
        std::string countsAs;

        DESCRIBE(Heir, void, hero, countsAs)
    };

    std::vector<Heir> m_heirs;

    DESCRIBE(CharacterCounters, MonoSingleton<CharacterCounters>, m_heirs)
};
