#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/characters/Characters.h"

// Some statistics count for one character only and bear his name, in the save too. This keeps them, and hands those of
// a character who is not in the roster to a hero who is. Lives beside the PlayerStats.
class CharacterCounters : public MonoSingleton<CharacterCounters> {
public:
    enum class Deed { Run, CollectRings, GainPoints, TakeBoosters, EarnStreakBonus, EarnSpringBonus, EarnComboBonus };

    // Adds to the counters that the active character has for it, if any.
    static void Count(Deed deed, double amount = 1);
    // Whose counters the active character feeds: his own, unless he has inherited another's.
    static std::string_view Running();

private:
    struct Heir {
        SerialisedCharacter hero;
        std::string countsAs;

        DESCRIBE(Heir, void, hero, countsAs)
    };

    std::vector<Heir> m_heirs; // authored

    DESCRIBE(CharacterCounters, MonoSingleton<CharacterCounters>, m_heirs)
};
