#include "menus/results/RescuedAnimal.h"
#include "engine/graphics/renderers/SkinnedRenderer.h"
#include "menus/results/Digits3D.h"
#include "progress/animals/AnimalFriend.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "run/effects/ParticlePlayer.h"

REGISTER_TYPE(RescuedAnimal);

using AnimationType = AnimalFriend::AnimationType;

void RescuedAnimal::Initialise(AnimalFriendType type, const Motion& motion, Ref<Material> notCollectedMaterial) {
    m_motion = motion;
    const auto* counts = AnimalFriendManager::Instance()->Storage().GetAnimalFriendStorageElement(type);
    m_runCount = counts ? counts->RunCount() : 0;
    m_bonusCount =
        counts && counts->HasCharacterBonus() ? std::optional(counts->RunCountWithCharacterBonus()) : std::nullopt;
    m_animalsCollectedText->Disable();

    if (type != m_type) MakeModel(type);
    if (!m_animalFriend) return;
    m_animalFriend->SkinnedMeshRenderer()->SetMaterial(IsCollected() ? m_material : notCollectedMaterial);
    if (!IsCollected())
        m_animalFriend->ForcePlayRandomAnimation(AnimationType::BoredIdle, /*crossFadeFromPreviousAnimation=*/true);
}

void RescuedAnimal::MakeModel(AnimalFriendType type) {
    if (m_animalFriend) m_animalFriend->GetObject().Destroy();
    m_type = type;
    m_animalFriend = AnimalFriendManager::Instance()->GetAnimalFriendInstance(type, m_modelRoot);
    if (!m_animalFriend) return;
    m_animalFriend->SkinnedMeshRenderer()->GetObject().SetLayer(GetObject().Layer());
    m_material = m_animalFriend->SkinnedMeshRenderer()->SharedMaterial();
}

void RescuedAnimal::OnDisable() {
    if (m_animalsCollectedText) m_animalsCollectedText->UpdateColour(Colours::white);
}

void RescuedAnimal::Cheer() const {
    if (IsCollected() && m_animalFriend) m_animalFriend->PlayRandomAnimation(AnimationType::MenuAnimalCheer);
}

void RescuedAnimal::BonusCheer() const {
    if (m_bonusCount && m_animalFriend) m_animalFriend->PlayRandomAnimation(AnimationType::MenuAnimalBonusCheer);
}

void RescuedAnimal::CountUp() {
    if (!IsCollected()) return;
    StartRoutine(Count());
    StartRoutine(ScaleCounter(m_motion.m_countIntroCurve, m_motion.m_countIntroDuration));
}

Routine RescuedAnimal::Count() {
    m_animalsCollectedText->UpdateDigits(0);
    co_await Seconds(m_motion.m_initialCountUpDelay);
    const float length =
        std::min(m_motion.m_animalMaxCountUpDuration, m_motion.m_animalCountUpTick * float(m_runCount));
    for (float time = 0; time < length; time += Clock::FrameTime()) {
        m_animalsCollectedText->UpdateDigits(FloorToInt(float(m_runCount) * time / length + 0.5f));
        co_await NextFrame();
    }
    m_animalsCollectedText->UpdateDigits(m_runCount);
}

void RescuedAnimal::SkipCountUp() {
    if (!IsCollected()) return;
    StopRoutines();
    m_animalsCollectedText->ResetScale();
    m_animalsCollectedText->UpdateDigits(m_runCount);
}

void RescuedAnimal::AnimateBonus(float delay) {
    if (!m_bonusCount) return;
    SkipCountUp();
    StartRoutine(Stamp(delay));
}

Routine RescuedAnimal::Stamp(float delay) {
    ParticlePlayer::Play(m_stampParticleSystem, ParticlePlayer::Important::Yes);
    ParticlePlayer::Play(m_animalParticleSystem);
    co_await Seconds(delay);
    m_animalsCollectedText->UpdateDigits(*m_bonusCount);
    m_animalsCollectedText->UpdateColour(m_motion.m_bonusTextColor);
    co_await ScaleCounter(m_motion.m_bounceCurve, m_motion.m_textBounceDuration);
}

Routine RescuedAnimal::ScaleCounter(Curve curve, float duration) {
    for (float time = 0; time < duration; time += Clock::FrameTime()) {
        m_animalsCollectedText->SetScale(curve.Evaluate(time / duration));
        co_await NextFrame();
    }
    m_animalsCollectedText->SetScale(curve.Evaluate(1));
}
