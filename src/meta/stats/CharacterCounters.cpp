#include "meta/stats/CharacterCounters.h"

#include "meta/characters/CharacterState.h"

REGISTER_TYPE(CharacterCounters);

std::string_view CharacterCounters::Running() {
    if (CharacterState::IsNull()) return {};
    const std::string& active = CharacterState::Instance()->ActiveCharacterID();
    if (NotNull())
        for (const Heir& heir : Instance()->m_heirs)
            if (heir.hero.ID() == active) return heir.countsAs;
    return active;
}
