#pragma once
#include "progress/animals/AnimalFriendAnimation.h"
#include "progress/animals/AnimalFriendGizmo.h"

class AnimalFriend;

// The place of an animal on a building. When the player has built the building, the animal appears and cheers with the
// other animals.
class AnimalFriendBuilder : public AnimalFriendGizmo {
public:
    AnimalFriendType GizmoDrawMeshAnimalFriendType() const override { return m_animalFriendType; }
    Ref<AnimalFriend> GetAnimalFriend() const { return m_animalFriend; }
    void Validate(AnimationMistakes& mistakes) const;

    bool IsAnimalFriendInstanceCreated() const { return bool(m_animalFriend); }
    bool HasForceAnimationClip() const { return bool(m_forceAnimationClip.animationClip); }
    bool AreThereAnyActionAdditionalAnimationClipChances() const {
        return !m_actionAdditionalAnimationClipChances.empty();
    }
    bool CanPlayAnimation() const { return IsAnimalFriendInstanceCreated() && !HasForceAnimationClip(); }
    bool CanUseAdditionalAnimationsOnAnimalFriendInstance() const {
        return CanPlayAnimation() && AreThereAnyActionAdditionalAnimationClipChances();
    }

    float PlaySpawnAnimation(); // returns the length of the animation in seconds, or 0 if there is none
    void PlayBuildCheerAnimation(float delay);
    void EnableAdditionalAnimations();
    void DisableAdditionalAnimations();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { m_canTriggerOnlyAdditional = false; }

private:
    Routine SpawnWhenReady();
    bool TryToForceAnimationClip();
    Routine Cheer(float delay);

    // m_animalFriendType is required; the fields below it are optional.
    AnimalFriendType m_animalFriendType = AnimalFriendType::Invalid;
    AnimationClipBase m_forceAnimationClip; // if set, loops instead of all other animations
    Ref<ClipPlayer> m_forceAnimationToPlayInSync;
    Ref<AnimalFriendOverriddenAnimation> m_animalFriendOverriddenAnimation;
    std::vector<AdditionalAnimationClipChance> m_actionAdditionalAnimationClipChances;

    Ref<AnimalFriend> m_animalFriend;
    Ref<Running> m_cheering;
    // If true, the animal's next cheer is followed by one of m_actionAdditionalAnimationClipChances.
    bool m_canTriggerOnlyAdditional = false;

    DESCRIBE(AnimalFriendBuilder, AnimalFriendGizmo, m_animalFriendType, m_forceAnimationClip,
             m_forceAnimationToPlayInSync, m_animalFriendOverriddenAnimation, m_actionAdditionalAnimationClipChances)
};
