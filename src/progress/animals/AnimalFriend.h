#pragma once
#include "progress/animals/AnimalFriendAnimation.h"

class AnimalFriendData;
namespace engine {
class ClipState;
class SkinnedRenderer;
}

// An animal friend in a scene. Left alone it idles for a while, does something, and idles again. Others may ask for a
// clip of a type, or force one, which then loops until the animal is disabled. Its data asset makes and initialises it.
class AnimalFriend : public Component {
public:
    using AnimationType = AnimalFriendAnimationType;
    static constexpr float CrossFadeLength = 0.3f;

    void Initialise(const AnimalFriendData& data);
    bool IsInitialised() const { return bool(m_animalFriendData); }
    Ref<SkinnedRenderer> SkinnedMeshRenderer() const { return m_skinnedMeshRenderer; }
    void ParentTransformUnderRoot(Object& object) const;

    bool CanPlayAnimation(AnimationType type) const { return IsInitialised() && type != AnimationType::Invalid; }
    bool CanPlayAnimationIfNotForced(AnimationType type) const { return CanPlayAnimation(type) && !m_forced; }
    bool CanCurrentAnimationBeInterrupted(bool ignoreInterruptionCheck) const {
        return ignoreInterruptionCheck || m_canCurrentAnimationClipBeInterrupted;
    }
    AnimationType CurrentAnimationType() const { return m_current.type; }
    Ref<Clip> CurrentClip() const { return m_current.clip.animationClip; }

    // The seconds until the clip has played once; none if it is refused.
    std::optional<float> PlayRandomAnimation(AnimationType type, bool onlyAdditional = false);
    void PlayRandomIdleAnimation() { PlayOwn(AnimationType::Idle); }
    bool ForcePlayRandomAnimation(AnimationType type, bool crossFadeFromPreviousAnimation);
    bool ForcePlayAnimationClipBase(AnimationClipBase clip, bool crossFadeFromPreviousAnimation);
    void StopAnimation(bool stopAdditional);

    // Both do nothing to a forced animal.
    void IncreaseAnimationClipChances(AnimationType type, std::span<const AdditionalAnimationClipChance> extras);
    void RemoveAdditionalAnimationClipChances(AnimationType type);
    bool HasAdditionalAnimationClipChances(AnimationType type) const { return m_extras.contains(type); }
    // None removes the override.
    void OverrideAnimation(Ref<AnimalFriendOverriddenAnimation> overridden, bool restartAnimationBehaviour);

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    struct PlayData {
        AnimationResolutionAtEnd ResolutionAtEnd() const {
            return extra ? extra->ResolutionAtEnd() : AnimationResolutionAtEnd::Invalid;
        }

        AnimationType type = AnimationType::Invalid;
        AnimationClipChance clip;
        std::optional<AdditionalAnimationClipChance> extra; // the same clip, if it is one
        float normalizedTime = 0, delaySeconds = 0;
    };
    // A random clip of a type, or this very clip.
    using Forced = std::variant<AnimationType, AnimationClipBase>;

    void Learn(const AnimationClipBase& clip);
    void PlayOwn(AnimationType type);
    std::optional<float> Play(AnimationType type, bool onlyAdditional);
    std::optional<PlayData> SetupPlayData(AnimationType type, bool onlyAdditional) const;
    void Force(Forced forced, bool crossFade);
    void Apply(PlayData play);
    void ResolveEndOfClip();

    void UpdateInterruption();
    void UpdateBehaviour();
    void UpdateDelay();
    bool MayStartNextClip() const;

    // Authored
    Ref<ClipPlayer> m_animation;
    Ref<SkinnedRenderer> m_skinnedMeshRenderer;
    Ref<Object> m_rootBone;

    Ref<const AnimalFriendData> m_animalFriendData;
    Vector3 m_initLocalPosition, m_offsetFromRootBone; // the root bone is its child
    Quaternion m_initRootBoneRotation = noRotation;

    // What it may play
    std::map<AnimationType, std::vector<AdditionalAnimationClipChance>> m_extras;
    PooledList<Ref<Clip>> m_excludeAnimationClips;
    Ref<AnimalFriendOverriddenAnimation> m_overriddenAnimation, m_lastOverriddenAnimationAfterwards;
    std::optional<Forced> m_forced;

    // What it plays
    PlayData m_current;
    std::optional<PlayData> m_delayedPlayData;
    Ref<ClipState> m_state, m_uninterruptibleState; // the second is still fading out
    float m_idleDurationSeconds = 0;
    bool m_canCurrentAnimationClipBeInterrupted = true;

    DESCRIBE(AnimalFriend, Component, m_animation, m_skinnedMeshRenderer, m_rootBone)
};

// Stands beside a collider of an animal, so that a ray finds the animal.
class AnimalFriendProxy : public Component {
public:
    Ref<AnimalFriend> GetAnimalFriend() const { return m_animalFriend; }

private:
    Ref<AnimalFriend> m_animalFriend;

    DESCRIBE(AnimalFriendProxy, Component, m_animalFriend)
};
