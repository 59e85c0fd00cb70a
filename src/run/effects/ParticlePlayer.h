#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"
#include "engine/particles/ParticleEffect.h"

// Plays the game's particle effects, and drops those that would be too many at once. The effects that are active below
// it when it is created can be asked for by the names of their objects. One for the whole game; lives in the game
// scene.
class ParticlePlayer : public MonoSingleton<ParticlePlayer> {
public:
    enum class Important { Yes, No };
    static constexpr std::size_t ImportantConcurrentEffects = 20, NonEssentialConcurrentEffects = 15;

    static Ref<ParticleEffect> GetParticleSystem(std::string_view name); // none for an unknown name

    // From its beginning. Its object is switched on, and off again when the effect has ended.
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

    std::vector<Ref<Object>> m_particleGroups; // authored: restarted when the menu is first reached

    std::map<std::string, Ref<ParticleEffect>, std::less<>> m_particleSystems;
    bool m_groupsRestarted = false;

    DESCRIBE(ParticlePlayer, MonoSingleton<ParticlePlayer>, m_particleGroups)
};
