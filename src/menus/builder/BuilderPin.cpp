#include "menus/builder/BuilderPin.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/particles/ParticleEffect.h"
#include "menus/builder/BuilderLocation.h"
#include "menus/builder/BuilderPinManager.h"
#include "menus/builder/animals/AnimalFriendBuilder.h"
#include "services/adverts/RewardedVideoStatus.h"

REGISTER_TYPE(BuilderPin);

bool BuildVariant::AllowVideoAdPurchase() const {
    return allowVideoPurchase && RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true);
}

ActivePinData BuilderPin::Terms() const {
    return {.AnimalCount = m_unlockAnimalCount,
            .AnimalType = m_animalType,
            .GemCost = m_buildVariants.at(0).gemCost,
            .VideoPurchase = std::ranges::any_of(m_buildVariants, &BuildVariant::allowVideoPurchase)};
}

PooledList<Ref<AnimalFriendBuilder>> BuilderPin::ActiveAnimalFriends() const {
    if (!BuildRootGO().Active()) return {};
    return BuildRootGO().FindAllBelow<AnimalFriendBuilder>();
}

void BuilderPin::SetActiveVariant(int variantIndex) {
    m_selectedVariantIndex = variantIndex;
    for (const BuildVariant& variant : m_buildVariants) variant.object->SetActive(&variant == &SelectedVariant());
}

void BuilderPin::PreviewVariant(int variantIndex) {
    SetActiveVariant(variantIndex);
    GetBuilderLocation()->PreviewItem(this);
}

void BuilderPin::RemovePreview() { GetBuilderLocation()->RemovePreviewItem(); }

void BuilderPin::Build(int variantIndex) {
    SetActiveVariant(variantIndex);
    GetBuilderLocation()->BuildItem(*this);
    BuilderPinManager::Instance()->MarkPinCompleted(*this);
}

void BuilderPin::BuildInstant(int variantIndex) {
    SetActiveVariant(variantIndex);
    GetBuilderLocation()->BuildItemInstantly(*this);
}

Routine BuilderPin::ActivateWithAnimation() {
    SetBuildRootActive(true);
    if (m_onBuildParticles) m_onBuildParticles->Play();
    if (m_pinType == BuilderPinType::Build)
        co_await ScaleTransitionAsync(SelectedVariant().object, /*playForwards=*/true);
}
