#pragma once
#include "common/messages/AnimalFriendType.h"
#include "core/Engine.h"

namespace engine {
class Material;
class ParticleEffect;
}
class AnimalFriend;
class Digits3D;

// One animal friend on the page after a run, with the number of animals of this type that were freed.
class RescuedAnimal : public Component {
public:
    // Settings for the animation that counts up the number of freed animals.
    struct Motion {
        Curve m_countIntroCurve = Curve::Ease(0, 0, 1, 1), m_bounceCurve = Curve::Ease(0, 1, 1, 1);
        float m_countIntroDuration = 0.2f, m_textBounceDuration = 0.25f;
        float m_initialCountUpDelay = 0.5f, m_animalCountUpTick = 0.1f, m_animalMaxCountUpDuration = 0.5f;
        Colour m_bonusTextColor{1, 178 / 255.0f, 0, 1};

        DESCRIBE(Motion, void, m_countIntroCurve, m_bounceCurve, m_countIntroDuration, m_textBounceDuration,
                 m_initialCountUpDelay, m_animalCountUpTick, m_animalMaxCountUpDuration, m_bonusTextColor)
    };

    // Shows an animal of this type. If none was freed in the run, the animal looks bored. Call this function only while
    // the component is active.
    void Initialise(AnimalFriendType type, const Motion& motion, Ref<Material> notCollectedMaterial);
    AnimalFriendType Type() const { return m_type; }
    int RunCount() const { return m_runCount; }
    bool IsCollected() const { return m_runCount > 0; }

    // Makes the animal cheer, but only if the player has freed such an animal in this run.
    void Cheer() const;
    void CountUp();
    void AnimateBonus(float delay);
    void BonusCheer() const;
    void SkipCountUp();

protected:
    void OnDisable() override;

private:
    void MakeModel(AnimalFriendType type);
    Routine Count();
    Routine Stamp(float delay);
    Routine ScaleCounter(Curve curve, float duration);

    Ref<Object> m_modelRoot;
    Ref<Digits3D> m_animalsCollectedText;
    Ref<ParticleEffect> m_stampParticleSystem, m_animalParticleSystem;

    AnimalFriendType m_type = AnimalFriendType::Invalid;
    Ref<AnimalFriend> m_animalFriend;
    Ref<Material> m_material; // the model's original material
    Motion m_motion;
    int m_runCount = 0;
    std::optional<int> m_bonusCount; // number of freed animals including the runner's bonus; empty if there is no bonus

    DESCRIBE(RescuedAnimal, Component, m_modelRoot, m_animalsCollectedText, m_stampParticleSystem,
             m_animalParticleSystem)
};
