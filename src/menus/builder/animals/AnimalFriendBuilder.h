#pragma once
#include "progress/animals/AnimalFriendAnimation.h"
#include "progress/animals/AnimalFriendGizmo.h"

class AnimalFriend;

// The place of an animal that lives on a builder pin. Just after the build its animal appears, cheers with all the
// others, and then shows one of the extra clips that this place has taught it.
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

    float PlaySpawnAnimation(); // the seconds that it takes; 0 without one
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

    // Authored; all but the first are optional
    AnimalFriendType m_animalFriendType = AnimalFriendType::Invalid;
    AnimationClipBase m_forceAnimationClip; // loops in place of all behaviour
    Ref<ClipPlayer> m_forceAnimationToPlayInSync;
    Ref<AnimalFriendOverriddenAnimation> m_animalFriendOverriddenAnimation;
    std::vector<AdditionalAnimationClipChance> m_actionAdditionalAnimationClipChances;

    Ref<AnimalFriend> m_animalFriend;
    Ref<Running> m_cheering;
    bool m_canTriggerOnlyAdditional = false; // an extra clip follows the next cheer

    DESCRIBE(AnimalFriendBuilder, AnimalFriendGizmo, m_animalFriendType, m_forceAnimationClip,
             m_forceAnimationToPlayInSync, m_animalFriendOverriddenAnimation, m_actionAdditionalAnimationClipChances)
};
