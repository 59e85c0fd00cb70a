#pragma once
#include "common/messages/AnimalFriendType.h"
#include "menus/builder/BuilderStage.h"
#include "progress/zones/BuilderSaveData.h"

class AnimalFriendBuilder;
namespace engine {
class ParticleEffect;
class Sprite;
}

ENUMERATION(BuilderPinType, Build, Clear)

// A variant that the player can choose for a builder pin, with its price.
struct BuildVariant {
    bool AllowVideoAdPurchase() const;

    Ref<Object> object;
    Ref<Sprite> buildPaneSprite; // picture on the variant's button
    int gemCost = 0;
    bool allowVideoPurchase = false;

    DESCRIBE(BuildVariant, void, object, buildPaneSprite, gemCost, allowVideoPurchase)
};

// Something that the player can build at a BuilderLocation, once enough animals of one kind have been freed.
class BuilderPin : public BuilderStage {
public:
    BuilderPinType PinType() const { return m_pinType; }
    ActivePinData Terms() const; // price and required animals

    Vector3 UIPinWorldPos() const { return GetObject().ToWorld(m_uiPinPosition); }
    Vector3 UISelectedPinWorldPos() const { return GetObject().ToWorld(m_uiSelectedPinPosition); }

    PooledList<Ref<AnimalFriendBuilder>> ActiveAnimalFriends() const;

    std::span<const BuildVariant> Variants() const { return m_buildVariants; }
    int VariantCount() const { return int(m_buildVariants.size()); }
    bool HasMultipleVariants() const { return VariantCount() > 1; }
    int CurrentVariant() const { return m_selectedVariantIndex; }
    const BuildVariant& SelectedVariant() const { return m_buildVariants.at(m_selectedVariantIndex); }

    void PreviewVariant(int variantIndex);
    void RemovePreview();
    // Builds the variant. The caller must charge the player.
    void Build(int variantIndex);
    void BuildSelectedVariant() { Build(m_selectedVariantIndex); }
    void Clear() { Build(0); }
    void BuildInstant(int variantIndex); // without animation, for buildings that are in the save

    Routine ActivateWithAnimation() override;

private:
    void SetActiveVariant(int variantIndex);

    AnimalFriendType m_animalType = AnimalFriendType::Tweelo;
    int m_unlockAnimalCount = 1;
    BuilderPinType m_pinType = BuilderPinType::Build;
    std::vector<BuildVariant> m_buildVariants;
    // Positions of the marker above the building, relative to this object.
    Vector3 m_uiPinPosition, m_uiSelectedPinPosition;
    Ref<ParticleEffect> m_onBuildParticles;

    int m_selectedVariantIndex = 0;

    DESCRIBE(BuilderPin, BuilderStage, m_animalType, m_unlockAnimalCount, m_pinType, m_buildVariants, m_uiPinPosition,
             m_uiSelectedPinPosition, m_onBuildParticles)
};
