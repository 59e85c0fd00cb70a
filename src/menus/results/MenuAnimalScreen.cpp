#include "menus/results/MenuAnimalScreen.h"
#include "common/audio/Audio.h"
#include "common/audio/Pitches.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "common/ui/motion/QVPop.h"
#include "core/collections/ListExtensions.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "menus/results/RescuedAnimalSet.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/characters/CharacterState.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/zones/SiteProgress.h"
#include "services/adverts/AdvertHarnessOverlay.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(MenuAnimalScreen);

namespace {

const std::string& Runner() { return CharacterState::Instance()->ActiveCharacterID(); }

// Returns the unlocked animal friends of the available zones. An animal friend of several zones is listed once.
std::vector<AnimalFriendType> ShownAnimals() {
    std::vector<AnimalFriendType> types;
    for (int i = 0; i < ProgressionManager::GetAvailableUnlockedAnimalFriendTypesCount(); ++i) {
        const AnimalFriendType type = ProgressionManager::GetAvailableUnlockedAnimalFriendTypeByIndex(i);
        if (AnimalFriendManager::Instance()->IsAnimalFriendUnlocked(type)) ListExtensions::AddUnique(types, type);
    }
    return types;
}

bool WasFreedByItsFavourite(AnimalFriendType type) {
    const auto* counts = AnimalFriendManager::Instance()->Storage().GetAnimalFriendStorageElement(type);
    return counts && counts->HasCharacterBonus();
}

}

void MenuAnimalScreen::OnStart() {
    MenuRoot::OnStart();
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &MenuAnimalScreen::Event_OnNewGameStarted);
}

void MenuAnimalScreen::AfterShow(const std::any&) {
    SetUp();
    m_presentation = StartWhileShown(Present());

    if (CanShowCrossPromotion())
        m_crossPromotionShown = AdvertHarnessOverlay::ActivateInterstitial(InterstitialType::CrossPromotion);
    GameAnalyticsCollector::FtueEvent("Results animals", "205", "First results", 0, /*useRaceID=*/true);
    BannerVisibilityManager& banner = *ProcessManager::GetSystem<BannerVisibilityManager>();
    banner.ApplySkipNextBannerShow();
    if (!banner.TryShowBanner(/*ignoreSkip=*/false)) banner.TryHideBanner();
}

void MenuAnimalScreen::AfterHide() {
    if (m_rescuedAnimals) m_rescuedAnimals->GetObject().SetActive(false);
    m_visualContentLoader.Unload();
}

Ref<RescuedAnimalSet> MenuAnimalScreen::SetFor(int animals) const {
    const int index = animals - 1, sets = int(m_rescuedAnimalSet.size());
    if (index < 0 || index >= sets)
        QVOutput::LogError("Unlocked animal index {} is not in range for rescued animal set length {}.", index, sets);
    return m_rescuedAnimalSet.at(Clamp(index, 0, sets - 1));
}

void MenuAnimalScreen::SetUp() {
    const std::vector<AnimalFriendType> types = ShownAnimals();
    m_rescuedAnimals = SetFor(int(types.size()));
    m_rescuedAnimals->GetObject().SetActive(true);
    m_rescuedAnimals->Initialise(types, m_motion, m_notCollectedMaterials);

    m_animalGained = m_rescuedAnimals->CollectedCount() > 0;
    m_favouriteFound = std::ranges::any_of(types, &WasFreedByItsFavourite);
    m_upgradeAvailable = m_animalGained && SiteProgress::GetBuildablePinCount(/*affordableOnly=*/true) > 0;
    m_startedCharacterBonusParticles = false;
    FillTexts();
    PlaceBanner(0);
    ShowNextButton(false);
}

void MenuAnimalScreen::FillTexts() {
    const Strings praise =
        m_animalRescuedLocalisationID.at(CosmeticChance().Next(int(m_animalRescuedLocalisationID.size())));
    m_title->SetText(StringTable::GetString(m_animalGained ? "ANIMALS_RESCUED"_text : "NO_ANIMALS_RESCUED"_text));
    m_bannerText->SetText(StringTable::GetString(m_animalGained ? praise : "NO_ANIMALS_RESCUED_DESC"_text));
    m_bannerTextBasic->SetText(StringTable::GetString(praise));

    m_bannerTextBonus->SetActive(m_favouriteFound);
    m_bannerTextBasic->GetObject().SetActive(!m_upgradeAvailable);
    m_bannerTextUpgrade->SetActive(m_upgradeAvailable);
    if (m_favouriteFound)
        m_visualContentLoader.PlaceVisual(
            *m_characterIconRoot,
            {.visualType = VisualContentLoader::VisualTypes::FullCharacterImage, .characterID = Runner()},
            /*showQuantity=*/false);
}

Routine MenuAnimalScreen::Present() {
    const Ref<RescuedAnimalSet> animals = m_rescuedAnimals;
    animals->Cheer();
    co_await Seconds(m_animationStartDelay);
    if (m_animalGained) {
        animals->Animate();
        StartWhileShown(Chirp(animals->CollectedCount()));
        co_await Seconds(animals->AnimationDuration());
    }

    if (m_favouriteFound) co_await SlideBanner(0, 0);
    m_startedCharacterBonusParticles = true;
    animals->AnimateBonusEffects(m_textBonusCountDelay);
    co_await Seconds(animals->AnimationDuration());
    if (!IsNextButtonShown()) ShowNextButton(true);
    animals->AnimateBonusAnimals();
    co_await Seconds(animals->AnimationDuration());

    if (m_upgradeAvailable) co_await SlideBanner(m_favouriteFound, m_bannerTextSlideDelay);
}

// Plays the sound of the animals one after the other, at different pitches. Stops after twelve sounds.
Routine MenuAnimalScreen::Chirp(int animals) {
    constexpr int mostChirps = 12, voices = 5;
    constexpr float pause = 0.22f;
    for (int i = 0; i < std::min(animals, mostChirps); ++i) {
        Audio::PlayClip(m_audioAnimal, /*loop=*/false, PitchOfStep(CosmeticChance().Next(voices)) / 2, 1);
        co_await Seconds(pause);
    }
}

Routine MenuAnimalScreen::SlideBanner(int fromPanel, float delay) {
    PlaceBanner(float(fromPanel));
    if (delay > 0) co_await Seconds(delay);
    for (float time = 0; time < m_bannerSlideDuration; time += Clock::FrameTime()) {
        PlaceBanner(float(fromPanel) + m_bannerAnimation.Evaluate(time / m_bannerSlideDuration));
        co_await NextFrame();
    }
    PlaceBanner(float(fromPanel + 1));
}

void MenuAnimalScreen::PlaceBanner(float panel) const {
    m_bannerSlide->SetAnchoredPosition({-m_bannerSlide->Width() * panel, 0});
}

bool MenuAnimalScreen::IsNextButtonShown() const { return m_nextButton->Active(); }

void MenuAnimalScreen::ShowNextButton(bool show) {
    m_skipButton->SetActive(!show);
    if (show) m_nextButton->Pop();
    else m_nextButton->GetObject().SetActive(false);
}

void MenuAnimalScreen::Action_SkipAnimation() {
    if (!IsShowing() || IsNextButtonShown()) return;
    ShowNextButton(true);
    if (m_startedCharacterBonusParticles) return;
    StopRoutine(m_presentation);
    m_rescuedAnimals->SkipAnimation(m_textBonusCountDelay);
    if (m_animalGained) StartWhileShown(SlideBanner(m_favouriteFound, m_bannerTextSlideDelay));
}

void MenuAnimalScreen::Action_GoHome() {
    MenuStack::MoveToPage(TutorialProgress::WasLastRunTrackTutorial() ? MenuEnums::menu_main_menu_interstitial
                                                                      : MenuEnums::menu_game_over,
                          /*replaceCurrent=*/true);
}

bool MenuAnimalScreen::OnBackButton() {
    if (IsNextButtonShown()) Action_GoHome();
    else Action_SkipAnimation();
    return BackButtonHandler::BackButtonProcessed;
}

// True if the player has made several runs in this session, and has not seen the advert for another game yet.
bool MenuAnimalScreen::CanShowCrossPromotion() const {
    return !m_crossPromotionShown && TutorialProgress::IsTutorialFinished() &&
           PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Session) >= CrossPromotionRunCount;
}

void MenuAnimalScreen::Event_OnNewGameStarted() {
    constexpr auto type = InterstitialType::CrossPromotion;
    if (!CanShowCrossPromotion()) return;
    const auto provider = QVAdvertisement::Instance().GetEnabledInterstitialProvider(type);
    if (provider && !provider->IsLoaded(type)) provider->Load(type);
}
