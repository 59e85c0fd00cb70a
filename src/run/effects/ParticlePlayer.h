#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"
#include "engine/particles/ParticleEffect.h"

// Plays the game's particle effects. Doesn't start new effects while too many are playing. Effects on child objects can
// be played by their names. Lives in the game scene.
class ParticlePlayer : public MonoSingleton<ParticlePlayer> {
public:
    enum class Important { Yes, No };
    static constexpr std::size_t ImportantConcurrentEffects = 20, NonEssentialConcurrentEffects = 15;

    static Ref<ParticleEffect> GetParticleSystem(std::string_view name); // null if the name is unknown

    // Plays an effect from its beginning. Activates its object, and deactivates it again when the effect has ended.
    static void Play(Ref<ParticleEffect> effect, Important important = Important::No);
    static void Play(std::string_view name, Important important = Important::No) {
        Play(GetParticleSystem(name), important);
    }
    static void Stop(Ref<ParticleEffect> effect);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void Event_ResetGameState(AppMode mode);
    void Event_CharacterUnloadStart();

    // Parent objects of particle effects.
    std::vector<Ref<Object>> m_particleGroups;

    std::map<std::string, Ref<ParticleEffect>, std::less<>> m_particleSystems;
    bool m_groupsRestarted = false;

    DESCRIBE(ParticlePlayer, MonoSingleton<ParticlePlayer>, m_particleGroups)
};
