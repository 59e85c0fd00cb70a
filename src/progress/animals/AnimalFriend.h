#pragma once
#include "progress/animals/AnimalFriendAnimation.h"

class AnimalFriendData;
namespace engine {
class ClipState;
class SkinnedRenderer;
}

// An animal friend in a scene. Alternates between idling and random actions until other code requests an animation.
// Created by AnimalFriendData.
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

    // Plays a random clip of this type. Returns the seconds until the clip has played once, or nullopt if the animal
    // can't play one now.
    std::optional<float> PlayRandomAnimation(AnimationType type, bool onlyAdditional = false);
    void PlayRandomIdleAnimation() { PlayOwn(AnimationType::Idle); }
    // Plays a random clip of this type, which loops until the animal is disabled.
    bool ForcePlayRandomAnimation(AnimationType type, bool crossFadeFromPreviousAnimation);
    bool ForcePlayAnimationClipBase(AnimationClipBase clip, bool crossFadeFromPreviousAnimation);
    void StopAnimation(bool stopAdditional);

    // Adds extra clips to the random choice for this type. Does nothing while the animal is forced to play a clip.
    void IncreaseAnimationClipChances(AnimationType type, std::span<const AdditionalAnimationClipChance> extras);
    // Undoes IncreaseAnimationClipChances() for this type. Does nothing while the animal is forced to play a clip.
    void RemoveAdditionalAnimationClipChances(AnimationType type);
    bool HasAdditionalAnimationClipChances(AnimationType type) const { return m_extras.contains(type); }
    // Makes the animal play the clips of `overridden` in place of its own clips. Null brings its own clips back.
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
        // The AdditionalAnimationClipChance to which `clip` belongs, if any.
        std::optional<AdditionalAnimationClipChance> extra;
        float normalizedTime = 0, delaySeconds = 0;
    };
    // What the animal is forced to play: a random clip of some type, or one given clip.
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

    Ref<ClipPlayer> m_animation;
    Ref<SkinnedRenderer> m_skinnedMeshRenderer;
    Ref<Object> m_rootBone;

    Ref<const AnimalFriendData> m_animalFriendData;
    // Initial local positions of the animal's object (m_initLocalPosition) and of its root bone (m_offsetFromRootBone).
    Vector3 m_initLocalPosition, m_offsetFromRootBone;
    Quaternion m_initRootBoneRotation = noRotation;

    // Extra clips that the animal can play only at its present place in the scene
    std::map<AnimationType, std::vector<AdditionalAnimationClipChance>> m_extras;
    PooledList<Ref<Clip>> m_excludeAnimationClips;
    Ref<AnimalFriendOverriddenAnimation> m_overriddenAnimation, m_lastOverriddenAnimationAfterwards;
    std::optional<Forced> m_forced;

    // The clip that is playing, and how it was chosen
    PlayData m_current;
    std::optional<PlayData> m_delayedPlayData;
    // States of the current clip, and of an uninterruptible clip that is still fading out
    Ref<ClipState> m_state, m_uninterruptibleState;
    float m_idleDurationSeconds = 0;
    bool m_canCurrentAnimationClipBeInterrupted = true;

    DESCRIBE(AnimalFriend, Component, m_animation, m_skinnedMeshRenderer, m_rootBone)
};

// A ray cast that hits an animal's collider finds the animal through this component.
class AnimalFriendProxy : public Component {
public:
    Ref<AnimalFriend> GetAnimalFriend() const { return m_animalFriend; }

private:
    Ref<AnimalFriend> m_animalFriend;

    DESCRIBE(AnimalFriendProxy, Component, m_animalFriend)
};
