#pragma once
#include "core/Engine.h"
#include "engine/animation/Clip.h"

// What an animal friend can play, as its data asset and its placements author it.
namespace engine {
class ClipPlayer;
class ParticleEffect;
}
class AnimalFriendOverriddenAnimation;

ENUMERATION(AnimalFriendAnimationType, Invalid = -1, Idle, Cheer, Spawn, BuildCheer, Interaction, Action, BoredIdle,
            MenuAnimalCheer, ForcedSpecialAnimationClip, MenuAnimalBonusCheer)
// After an extra clip the animal stays where the clip has carried it, or is seen no more.
ENUMERATION(AnimationResolutionAtEnd, Invalid = -1, Teleport, Hide)

// Each Validate adds a line for what is wrong; the content builder tells them.
using AnimationMistakes = std::vector<std::string>;

struct AnimationClipBase {
    void Validate(AnimationMistakes& mistakes) const;

    Ref<Clip> animationClip;

    DESCRIBE(AnimationClipBase, void, animationClip)
};

// Authored in full, or as the name of its clip.
struct AnimationClipChance : AnimationClipBase {
    void Validate(AnimationMistakes& mistakes) const;

    float chance = 1; // a weight
    bool canBeInterrupted = true;
    int loopCount = 1;

    DESCRIBE(AnimationClipChance, AnimationClipBase, chance, canBeInterrupted, loopCount)
};
void LoadAuthored(AnimationClipChance& chance, const Authored& data, Loader& loader);

// An extra clip, which a placement teaches its animal: something in the scene may move with it, and it may change what
// the animal does afterwards.
class AdditionalAnimationClipChance : public AnimationClipChance {
public:
    // Until then only the clip itself plays.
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
    float m_particleEffectStartDelayNormalizedTime = 0; // a share of the clip's length
    AnimationResolutionAtEnd m_resolutionAtEnd = AnimationResolutionAtEnd::Invalid;
    AnimationClipBase m_forceAnimationClipAfterwards;
    Ref<AnimalFriendOverriddenAnimation> m_overrideAnimationAfterwards;

    bool m_isInitialised = false;

    DESCRIBE(AdditionalAnimationClipChance, AnimationClipChance, m_animationToPlayInSync, m_particleEffectToPlayInSync,
             m_particleEffectStartDelayNormalizedTime, m_resolutionAtEnd, m_forceAnimationClipAfterwards,
             m_overrideAnimationAfterwards)
};
void LoadAuthored(AdditionalAnimationClipChance& extra, const Authored& data, Loader& loader); // always in full

// The clips of one type.
struct AnimalFriendAnimationData {
    // Both may be none; `extra` is the same record, if it is one of the extras.
    struct Choice {
        const AnimationClipChance* clip = nullptr;
        const AdditionalAnimationClipChance* extra = nullptr;
    };

    // By weight, among its own clips and the extras; `draw` is from 0 to 1. Without extras `onlyAdditional` is idle.
    Choice GetRandomAnimationClipBase(float draw, std::span<const AdditionalAnimationClipChance> extras,
                                      bool onlyAdditional, std::span<const Ref<Clip>> excluded) const;
    void Validate(AnimationMistakes& mistakes) const;

    AnimalFriendAnimationType type = AnimalFriendAnimationType::Invalid;
    std::vector<AnimationClipChance> animationClipChances;

    DESCRIBE(AnimalFriendAnimationData, void, type, animationClipChances)
};

// The same with the leeway that keeps a crowd from moving as one.
struct AnimalFriendAnimationDefaultData : AnimalFriendAnimationData {
    float GetRandomStartOffsetNormalized() const;
    float GetRandomStartDelaySeconds() const;
    void Validate(AnimationMistakes& mistakes) const;

    float minStartOffsetNormalized = 0, maxStartOffsetNormalized = 0;
    float minStartDelaySeconds = 0, maxStartDelaySeconds = 0;

    DESCRIBE(AnimalFriendAnimationDefaultData, AnimalFriendAnimationData, minStartOffsetNormalized,
             maxStartOffsetNormalized, minStartDelaySeconds, maxStartDelaySeconds)
};

// The animation set of one kind of animal.
struct AnimalFriendAnimation {
    const AnimalFriendAnimationDefaultData* GetAnimationDefaultData(AnimalFriendAnimationType type) const; // or none
    bool ExistsAnimationDefaultData(AnimalFriendAnimationType type) const { return GetAnimationDefaultData(type); }
    float GetRandomIdleDuration() const;
    void Validate(AnimationMistakes& mistakes) const;

    float idleMinDurationSeconds = 3, idleMaxDurationSeconds = 7;
    std::vector<AnimalFriendAnimationDefaultData> animationData;

    DESCRIBE(AnimalFriendAnimation, void, idleMinDurationSeconds, idleMaxDurationSeconds, animationData)
};

// Other clips for some types: those of an animal that sits, say.
class AnimalFriendOverriddenAnimation : public Asset {
public:
    const AnimalFriendAnimationData* GetAnimationOverriddenData(AnimalFriendAnimationType type) const; // or none
    void Validate(AnimationMistakes& mistakes) const;

private:
    std::vector<AnimalFriendAnimationData> m_animationOverriddenData;

    DESCRIBE(AnimalFriendOverriddenAnimation, Asset, m_animationOverriddenData)
};
