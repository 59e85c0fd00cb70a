#include "menus/builder/animals/AnimalFriendBuilder.h"
#include "engine/animation/ClipPlayer.h"
#include "menus/builder/BuilderSceneSpawner.h"
#include "progress/animals/AnimalFriend.h"
#include "progress/animals/AnimalFriendManager.h"

REGISTER_TYPE(AnimalFriendBuilder);

using AnimationType = AnimalFriendAnimationType;

void AnimalFriendBuilder::OnCreate() {
    for (AdditionalAnimationClipChance& extra : m_actionAdditionalAnimationClipChances) extra.Initialise();
}

// Starts SpawnWhenReady() again if it was interrupted: loading a save may deactivate this object before its animal
// exists.
void AnimalFriendBuilder::OnEnable() {
    if (m_animalFriend) TryToForceAnimationClip();
    else if (m_animalFriendType != AnimalFriendType::Invalid) StartRoutine(SpawnWhenReady());
}

Routine AnimalFriendBuilder::SpawnWhenReady() {
    co_await Until(&BuilderSceneSpawner::IsReady);
    m_animalFriend = AnimalFriendManager::Instance()->GetAnimalFriendInstance(m_animalFriendType, GetObject());
    if (m_animalFriend && !TryToForceAnimationClip() && m_animalFriendOverriddenAnimation)
        m_animalFriend->OverrideAnimation(m_animalFriendOverriddenAnimation, /*restartAnimationBehaviour=*/true);
}

bool AnimalFriendBuilder::TryToForceAnimationClip() {
    if (!m_animalFriend->ForcePlayAnimationClipBase(m_forceAnimationClip, /*crossFadeFromPreviousAnimation=*/false))
        return false;
    if (m_forceAnimationToPlayInSync && m_forceAnimationToPlayInSync->PlayDefault())
        m_forceAnimationToPlayInSync->State(m_forceAnimationToPlayInSync->DefaultName())->SetWrap(Wrap::Loop);
    return true;
}

float AnimalFriendBuilder::PlaySpawnAnimation() {
    if (!CanPlayAnimation()) return 0;
    m_canTriggerOnlyAdditional = AreThereAnyActionAdditionalAnimationClipChances();
    // Stop all animations, so that the spawn animation doesn't blend in from the idle pose.
    m_animalFriend->StopAnimation(/*stopAdditional=*/true);
    return m_animalFriend->PlayRandomAnimation(AnimationType::Spawn).value_or(0);
}

void AnimalFriendBuilder::PlayBuildCheerAnimation(float delay) {
    if (!CanPlayAnimation()) return;
    StopRoutine(m_cheering);
    m_cheering = StartRoutine(Cheer(delay));
}

Routine AnimalFriendBuilder::Cheer(float delay) {
    if (delay > 0) co_await Seconds(delay);
    const float duration = m_animalFriend->PlayRandomAnimation(AnimationType::BuildCheer).value_or(0);
    if (!std::exchange(m_canTriggerOnlyAdditional, false) || duration <= 0) co_return;
    co_await Seconds(duration);
    m_animalFriend->PlayRandomAnimation(AnimationType::Action, /*onlyAdditional=*/true);
}

void AnimalFriendBuilder::EnableAdditionalAnimations() {
    if (CanUseAdditionalAnimationsOnAnimalFriendInstance() &&
        !m_animalFriend->HasAdditionalAnimationClipChances(AnimationType::Action))
        m_animalFriend->IncreaseAnimationClipChances(AnimationType::Action, m_actionAdditionalAnimationClipChances);
}

void AnimalFriendBuilder::DisableAdditionalAnimations() {
    if (CanUseAdditionalAnimationsOnAnimalFriendInstance())
        m_animalFriend->RemoveAdditionalAnimationClipChances(AnimationType::Action);
}

void AnimalFriendBuilder::Validate(AnimationMistakes& mistakes) const {
    for (const AdditionalAnimationClipChance& extra : m_actionAdditionalAnimationClipChances) extra.Validate(mistakes);
}
