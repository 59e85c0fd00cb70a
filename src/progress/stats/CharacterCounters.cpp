#include "progress/stats/CharacterCounters.h"
#include "progress/characters/CharacterState.h"
#include "progress/stats/PlayerStats.h"

REGISTER_TYPE(CharacterCounters);

namespace {

using enum PlayerStats::StatNames;
using enum PlayerStats::LongStatNames;
using enum PlayerStats::DistanceNames;
using enum CharacterCounters::Deed;

constexpr struct {
    std::string_view character;
    CharacterCounters::Deed deed;
    std::variant<PlayerStats::StatNames, PlayerStats::LongStatNames, PlayerStats::DistanceNames> counter;
} counters[] = {
    {"Zolt", Run, DistanceAsZolt_Total},
    {"Grombo", Run, DistanceAsGrombo_Total},
    {"Pomell", Run, DistanceAsPomell_Total},
    {"Pomell", CollectRings, RingsAsPomell_Total},
    {"Nocten", Run, DistanceAsNocten_Total},
    {"Nocten", GainPoints, ScoreAsNocten_Total},
    {"Pyrra", Run, DistanceAsPyrra_Total},
    {"Pyrra", CollectRings, RingsAsPyrra_Total},
    {"Pyrra", GainPoints, ScoreAsPyrra_Run},
    {"Frell", Run, DistanceAsFrell_Total},
    {"Frell", Run, DistanceAsFrell_Run},
    {"Tallix", Run, DistanceAsTallix_Total},
    {"Tallix", Run, DistanceAsTallix_Run},
    {"Rusalt", Run, DistanceAsRusalt_Total},
    {"Rusalt", EarnStreakBonus, RingStreaksBoosterBonusesAsRusalt_Total},
    {"Rusalt", EarnSpringBonus, SpringsBoosterBonusesAsRusalt_Total},
    {"Lumsy", Run, DistanceAsLumsy_Total},
    {"Lumsy", TakeBoosters, BoostersUsedAsLumsy_Total},
    {"Skivo", Run, DistanceAsSkivo_Total},
    {"Skivo", EarnComboBonus, Score_BoosterEnemyCombosAsSkivo_Total},
    {"Grubb", Run, DistanceAsGrubb_Total},
    {"Grubb", Run, DistanceAsGrubb_Run},
};

void Increase(PlayerStats::StatNames stat, double amount) { PlayerStats::IncreaseStat(stat, int(amount)); }
void Increase(PlayerStats::LongStatNames stat, double amount) {
    PlayerStats::IncreaseLongStat(stat, std::int64_t(amount));
}
void Increase(PlayerStats::DistanceNames stat, double amount) { PlayerStats::IncreaseDistance(stat, float(amount)); }

}

void CharacterCounters::Count(Deed deed, double amount) {
    const std::string_view running = Running();
    for (const auto& row : counters)
        if (row.deed == deed && row.character == running)
            std::visit([amount](auto counter) { Increase(counter, amount); }, row.counter);
}

std::string_view CharacterCounters::Running() {
    if (CharacterState::IsNull()) return {};
    const std::string& active = CharacterState::Instance()->ActiveCharacterID();
    if (NotNull())
        for (const Heir& heir : Instance()->m_heirs)
            if (heir.hero.ID() == active) return heir.countsAs;
    return active;
}
