#include "menus/builder/BuilderPinManager.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "menus/builder/BuilderCommonData.h"
#include "menus/builder/BuilderLocation.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/animals/AnimalFriendBuilder.h"
#include "progress/zones/HappinessSystem.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(BuilderPinManager);

namespace {

constexpr Vector3 heartsAboveAnimal{0, 0.6f, 0};

}

void BuilderPinManager::OnStart() {
    std::vector<SiteProgress::Pin> pins;
    for (const Ref<BuilderPin>& pin : m_builderPins)
        pins.push_back({AddLocation(pin->GetBuilderLocation()), pin->VariantCount(), pin->Terms()});
    m_progress = SiteProgress(m_zone, std::move(pins));
    ShowWhatIsBuilt();

    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnGameDataSaveRequest", &BuilderPinManager::Event_OnGameDataSaveRequest);
    listen("OnBuilderPreviewStarted", &BuilderPinManager::Event_OnBuilderPreviewStarted);
    listen("OnBuilderPreviewEnded", &BuilderPinManager::Event_OnBuilderPreviewEnded);
    LoadEvent::RegisterInterest(this, &BuilderPinManager::Event_OnGameDataLoaded);
}

int BuilderPinManager::AddLocation(Ref<BuilderLocation> location) {
    const auto known = std::ranges::find(m_builderLocations, location);
    const int index = int(known - m_builderLocations.begin());
    if (known == m_builderLocations.end()) m_builderLocations.push_back(location);
    return index;
}

void BuilderPinManager::Event_OnGameDataLoaded(const ActiveProperties&) {
    m_progress.Load();
    ShowWhatIsBuilt();
}

void BuilderPinManager::ShowWhatIsBuilt() {
    for (int index = 0; index < std::ssize(m_builderLocations); ++index) {
        const LocationBuilderStageSaveData& built = m_progress.Record().m_builderLocations[index];
        m_builderLocations[index]->Reset();
        if (built.m_pinIndex < 0) m_builderLocations[index]->ShowInitialObject();
        else m_builderPins[built.m_pinIndex]->BuildInstant(built.m_chosenVariantIndex);
    }
    OfferPins();
}

void BuilderPinManager::OfferPins() {
    while (const std::optional<int> pin = m_progress.OfferNext())
        EventDispatch::GenerateEvent("BuilderPinActivated", m_builderPins[*pin]);
}

PooledList<Ref<BuilderPin>> BuilderPinManager::ActivePins() const {
    PooledList<Ref<BuilderPin>> pins;
    for (const ActivePinData& pin : m_progress.Record().m_activePinData) pins.push_back(m_builderPins[pin.m_pinIndex]);
    return pins;
}

void BuilderPinManager::MarkPinCompleted(BuilderPin& pin) {
    const int index = int(std::ranges::find(m_builderPins, Ref(pin)) - m_builderPins.begin());
    m_progress.Build(index, pin.CurrentVariant());
    EventDispatch::GenerateEvent("BuilderPinCompleted", Ref(pin));
    OfferPins();

    const float buildCheerDelay = AwardHappiness(pin);
    for (const Ref<AnimalFriendBuilder>& animal : Residents()) animal->PlayBuildCheerAnimation(buildCheerDelay);
    PropertyStore::SaveDelayed();

    GameAnalyticsCollector::BuilderPinCompletedEvent(
        fmt::format("{0}_{1}_{2}", SiteProgress::GeneratePropertyStoreID(m_zone), index, pin.Name()), m_zone);
    GameAnalyticsCollector::FtueEvent("Build", "260", "First build");
}

// Divides the happiness for a new building between the building's animals, and awards each part when its animal has
// appeared. Returns the seconds until the last animal has appeared.
float BuilderPinManager::AwardHappiness(const BuilderPin& pin) const {
    HappinessSystem& happiness = *HappinessSystem::Instance();
    const PooledList<Ref<AnimalFriendBuilder>> animals = pin.ActiveAnimalFriends();
    const int share = happiness.GetMaxHappiness() / int(m_builderPins.size());

    float longestDelay = 0;
    int awarded = 0;
    for (int seen = 0; const Ref<AnimalFriendBuilder>& animal : animals) {
        const float delay = animal->PlaySpawnAnimation();
        animal->EnableAdditionalAnimations();
        longestDelay = std::max(longestDelay, delay);

        const int award = share * ++seen / int(animals.size()) - awarded;
        happiness.AwardHappiness(award, animal->GetObject().Position() + heartsAboveAnimal, delay);
        awarded += award;
    }
    return longestDelay;
}

PooledList<Ref<AnimalFriendBuilder>> BuilderPinManager::Residents() const {
    PooledList<Ref<AnimalFriendBuilder>> residents;
    for (const Ref<BuilderLocation>& location : m_builderLocations)
        if (const Ref<BuilderPin> pin = location->CurrentBuildStage().As<BuilderPin>())
            std::ranges::copy(pin->ActiveAnimalFriends(), std::back_inserter(residents));
    return residents;
}

void BuilderPinManager::EnableAdditionalAnimationsForActiveAnimalFriends() {
    for (const Ref<AnimalFriendBuilder>& animal : Residents()) animal->EnableAdditionalAnimations();
}

void BuilderPinManager::DisableAdditionalAnimationsForActiveAnimalFriends() {
    for (const Ref<AnimalFriendBuilder>& animal : Residents()) animal->DisableAdditionalAnimations();
}

void BuilderPinManager::Event_OnBuilderPreviewStarted() {
    if (!m_previewing) m_previewing = StartRoutine(PulsePreview());
}

Routine BuilderPinManager::PulsePreview() {
    const PropertyId alpha("_Alpha");
    for (;;) {
        const float pulse = float(std::sin(Clock::UnscaledTime() * BuilderCommonData::PreviewPulseSpeed()) + 1) / 2;
        m_previewMaterial->SetFloat(
            alpha, Lerp(BuilderCommonData::PreviewAlphaMin(), BuilderCommonData::PreviewAlphaMax(), pulse));
        co_await NextFrame();
    }
}
