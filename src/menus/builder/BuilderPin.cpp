#include "menus/builder/BuilderPin.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/particles/ParticleEffect.h"
#include "menus/builder/BuilderLocation.h"
#include "menus/builder/BuilderPinManager.h"
#include "menus/builder/animals/AnimalFriendBuilder.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/wallets/GemStorage.h"
#include "services/adverts/RewardedVideoStatus.h"

REGISTER_TYPE(BuilderPin);

bool BuildVariant::AllowVideoAdPurchase(bool checkAdSystem) const {
    return allowVideoPurchase &&
           (!checkAdSystem || RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true));
}

int BuilderPin::GetRemainingAnimalCount() const {
    return TruncateToInt(double(m_unlockAnimalCount) -
                         AnimalFriendManager::Instance()->Storage().TotalCount(m_animalType));
}

bool BuilderPin::IsAffordable() const {
    const BuildVariant& first = m_buildVariants.at(0);
    return GemStorage::TotalCount() >= first.gemCost || first.AllowVideoAdPurchase(/*checkAdSystem=*/true);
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
    m_purchasedVariants.push_back(variantIndex);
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
