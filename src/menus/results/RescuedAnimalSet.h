#pragma once
#include "menus/results/RescuedAnimal.h"

// Where so many animals stand on the page after a run. The page has a set for each number of unlocked kinds.
class RescuedAnimalSet : public Component {
public:
    // Places for which there is no kind stay empty. The materials are by kind; the last serves all further ones.
    void Initialise(std::span<const AnimalFriendType> types, const RescuedAnimal::Motion& motion,
                    std::span<const Ref<Material>> notCollectedMaterials);
    int CollectedCount() const;
    float AnimationDuration() const { return m_animationDuration; } // of each step

    void Cheer() const { ForEach(&RescuedAnimal::Cheer); }
    void Animate() const { ForEach(&RescuedAnimal::CountUp); }
    void AnimateBonusEffects(float delay) const { ForEach(&RescuedAnimal::AnimateBonus, delay); }
    void AnimateBonusAnimals() const { ForEach(&RescuedAnimal::BonusCheer); }
    void SkipAnimation(float bonusDelay) const;

private:
    void ForEach(auto operation, auto... arguments) const {
        for (const Ref<RescuedAnimal> animal : m_rescuedAnimals)
            if (animal->Active()) (*animal.*operation)(arguments...);
    }

    // Authored
    std::vector<Ref<RescuedAnimal>> m_rescuedAnimals;
    float m_animationDuration = 1, m_animalScale = 1;

    DESCRIBE(RescuedAnimalSet, Component, m_rescuedAnimals, m_animationDuration, m_animalScale)
};
