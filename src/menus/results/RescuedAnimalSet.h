#pragma once
#include "menus/results/RescuedAnimal.h"

// A group of animals on the page after a run. The page has one group for each possible number of animals, and shows
// only the group with the right number.
class RescuedAnimalSet : public Component {
public:
    // Shows one animal for each of the given types, and hides the other animals of this set. notCollectedMaterials is
    // indexed by type; types beyond its end use the last material.
    void Initialise(std::span<const AnimalFriendType> types, const RescuedAnimal::Motion& motion,
                    std::span<const Ref<Material>> notCollectedMaterials);
    int CollectedCount() const;
    // Seconds for each part of the page's animation, such as counting up the freed animals.
    float AnimationDuration() const { return m_animationDuration; }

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

    std::vector<Ref<RescuedAnimal>> m_rescuedAnimals;
    float m_animationDuration = 1, m_animalScale = 1;

    DESCRIBE(RescuedAnimalSet, Component, m_rescuedAnimals, m_animationDuration, m_animalScale)
};
