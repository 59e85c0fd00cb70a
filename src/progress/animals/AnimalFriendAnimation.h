#pragma once
#include "core/Engine.h"
#include "engine/animation/Clip.h"

namespace engine {
class ClipPlayer;
class ParticleEffect;
}
class AnimalFriendOverriddenAnimation;

ENUMERATION(AnimalFriendAnimationType, Invalid = -1, Idle, Cheer, Spawn, BuildCheer, Interaction, Action, BoredIdle,
            MenuAnimalCheer, ForcedSpecialAnimationClip, MenuAnimalBonusCheer)
// What happens to an animal when its clip ends. Teleport: the object moves to where the clip has moved the bones. Hide:
// the animal becomes invisible.
ENUMERATION(AnimationResolutionAtEnd, Invalid = -1, Teleport, Hide)

// Error texts that the Validate functions collect. The content builder prints them.
using AnimationMistakes = std::vector<std::string>;

struct AnimationClipBase {
    void Validate(AnimationMistakes& mistakes) const;

    Ref<Clip> animationClip;

    DESCRIBE(AnimationClipBase, void, animationClip)
};

// A clip that can be chosen at random. In the content files, it can be written as just the clip's name.
struct AnimationClipChance : AnimationClipBase {
    void Validate(AnimationMistakes& mistakes) const;

    float chance = 1; // weight in the random choice
    bool canBeInterrupted = true;
    int loopCount = 1;

    DESCRIBE(AnimationClipChance, AnimationClipBase, chance, canBeInterrupted, loopCount)
};
void LoadAuthored(AnimationClipChance& chance, const Authored& data, Loader& loader);

// An extra clip that an animal can play only at one place in a scene. May also animate another object and start a
// particle effect.
class AdditionalAnimationClipChance : public AnimationClipChance {
public:
    // Call this once before the clip is played. Without this call, PlayAnimation and PlayParticleEffect do nothing.
    void Initialise();
    bool IsInitialised() const { return m_isInitialised; }
    void Validate(AnimationMistakes& mistakes) const;

    void PlayAnimation() const;
    void StopAnimation() const;
    void PlayParticleEffect() const;
    void StopParticleEffect() const;

    AnimationResolutionAtEnd ResolutionAtEnd() const { return m_resolutionAtEnd; }
    const AnimationClipBase& ForceAnimationClipAfterwards() const { return m_forceAnimationClipAfterwards; }
    Ref<AnimalFriendOverriddenAnimation> OverrideAnimationAfterwards() const { return m_overrideAnimationAfterwards; }

private:
    Ref<ClipPlayer> m_animationToPlayInSync;
    Ref<ParticleEffect> m_particleEffectToPlayInSync;
    float m_particleEffectStartDelayNormalizedTime = 0; // as a fraction of the clip's length
    AnimationResolutionAtEnd m_resolutionAtEnd = AnimationResolutionAtEnd::Invalid;
    AnimationClipBase m_forceAnimationClipAfterwards;
    Ref<AnimalFriendOverriddenAnimation> m_overrideAnimationAfterwards;

    bool m_isInitialised = false;

    DESCRIBE(AdditionalAnimationClipChance, AnimationClipChance, m_animationToPlayInSync, m_particleEffectToPlayInSync,
             m_particleEffectStartDelayNormalizedTime, m_resolutionAtEnd, m_forceAnimationClipAfterwards,
             m_overrideAnimationAfterwards)
};
// Reads an extra clip from the content files. All its fields must be written there, not just the clip's name.
void LoadAuthored(AdditionalAnimationClipChance& extra, const Authored& data, Loader& loader);

struct AnimalFriendAnimationData {
    // The chosen clip. If it is one of the extra clips, `extra` points to it too. If no clip fits, `clip` and `extra`
    // are null.
    struct Choice {
        const AnimationClipChance* clip = nullptr;
        const AdditionalAnimationClipChance* extra = nullptr;
    };

    // Chooses a clip at random, by weight, from `animationClipChances` and `extras`. `draw` is a random number from 0
    // to 1. `onlyAdditional` limits the choice to `extras`, unless that is empty.
    Choice GetRandomAnimationClipBase(float draw, std::span<const AdditionalAnimationClipChance> extras,
                                      bool onlyAdditional, std::span<const Ref<Clip>> excluded) const;
    void Validate(AnimationMistakes& mistakes) const;

    AnimalFriendAnimationType type = AnimalFriendAnimationType::Invalid;
    std::vector<AnimationClipChance> animationClipChances;

    DESCRIBE(AnimalFriendAnimationData, void, type, animationClipChances)
};

// Clips for one animation type, with a random start offset and delay, so that a crowd of animals doesn't move in step.
struct AnimalFriendAnimationDefaultData : AnimalFriendAnimationData {
    float GetRandomStartOffsetNormalized() const;
    float GetRandomStartDelaySeconds() const;
    void Validate(AnimationMistakes& mistakes) const;

    float minStartOffsetNormalized = 0, maxStartOffsetNormalized = 0;
    float minStartDelaySeconds = 0, maxStartDelaySeconds = 0;

    DESCRIBE(AnimalFriendAnimationDefaultData, AnimalFriendAnimationData, minStartOffsetNormalized,
             maxStartOffsetNormalized, minStartDelaySeconds, maxStartDelaySeconds)
};

// All animations of one kind of animal.
struct AnimalFriendAnimation {
    const AnimalFriendAnimationDefaultData* GetAnimationDefaultData(AnimalFriendAnimationType type) const;
    bool ExistsAnimationDefaultData(AnimalFriendAnimationType type) const { return GetAnimationDefaultData(type); }
    float GetRandomIdleDuration() const;
    void Validate(AnimationMistakes& mistakes) const;

    float idleMinDurationSeconds = 3, idleMaxDurationSeconds = 7;
    std::vector<AnimalFriendAnimationDefaultData> animationData;

    DESCRIBE(AnimalFriendAnimation, void, idleMinDurationSeconds, idleMaxDurationSeconds, animationData)
};

// Replaces the clips of some animation types, for example for an animal that sits.
class AnimalFriendOverriddenAnimation : public Asset {
public:
    // Returns null if the clips of this type aren't replaced.
    const AnimalFriendAnimationData* GetAnimationOverriddenData(AnimalFriendAnimationType type) const;
    void Validate(AnimationMistakes& mistakes) const;

private:
    std::vector<AnimalFriendAnimationData> m_animationOverriddenData;

    DESCRIBE(AnimalFriendOverriddenAnimation, Asset, m_animationOverriddenData)
};
