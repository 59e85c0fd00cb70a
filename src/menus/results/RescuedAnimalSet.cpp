#include "menus/results/RescuedAnimalSet.h"

REGISTER_TYPE(RescuedAnimalSet);

void RescuedAnimalSet::Initialise(std::span<const AnimalFriendType> types, const RescuedAnimal::Motion& motion,
                                  std::span<const Ref<Material>> notCollectedMaterials) {
    for (std::size_t i = 0; i < m_rescuedAnimals.size(); ++i) {
        RescuedAnimal& animal = *m_rescuedAnimals[i];
        animal.GetObject().SetActive(i < types.size());
        if (i >= types.size()) continue;
        animal.GetObject().SetLocalScale(Vector3(m_animalScale));
        const std::size_t material = std::min(std::size_t(types[i]), notCollectedMaterials.size() - 1);
        animal.Initialise(types[i], motion, notCollectedMaterials.empty() ? nullptr : notCollectedMaterials[material]);
    }
}

int RescuedAnimalSet::CollectedCount() const {
    int count = 0;
    for (const Ref<RescuedAnimal> animal : m_rescuedAnimals)
        if (animal->Active()) count += animal->RunCount();
    return count;
}

void RescuedAnimalSet::SkipAnimation(float bonusDelay) const {
    ForEach(&RescuedAnimal::SkipCountUp);
    AnimateBonusEffects(bonusDelay);
}
