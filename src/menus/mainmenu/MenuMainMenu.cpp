#include "menus/mainmenu/MenuMainMenu.h"

#include "common/Quitting.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/bindings/ExecuteOnBoolValue.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/motion/QVPop.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/device/Device.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/builder/BuilderSceneSpawner.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/news/NewsfeedMainMenuButton.h"
#include "menus/news/NewsfeedSystem.h"
#include "menus/triggers/MenuTriggers.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/levels/XpSystem.h"
#include "progress/missions/MissionSystem.h"
#include "progress/newsletter/VriskEmailRegistrationPlugin.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreUtils.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "progress/zones/HappinessSystem.h"
#include "progress/zones/SelectedZone.h"
#include "progress/zones/SiteProgress.h"
#include "run/score/ScoreTracker.h"
#include "run/track/generation/TrackGenerator.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/server/VriskServer.h"
#include "services/tuning/RunTuning.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(MenuMainMenu);

namespace {

constexpr double timeBasedRefreshSeconds = 60, synchronisationTick = 2;
constexpr double builderSettleSeconds = 0.3; // for its camera, behind the curtain

// Steps of the new player's funnel: the returns from his first three runs.
struct FirstReturn {
    std::string_view code, phase, savedAs;
};
constexpr FirstReturn firstReturns[] = {{"220", "First Results", "FirstReturnToMenuDone"},
                                        {"440", "Second Results", "SecondReturnToMenuDone"},
                                        {"630", "Third Results", "ThirdReturnToMenuDone"}};

// In all zones: at home the selected one is always the first, whose site is soon finished.
int BuildablePins() { return SiteProgress::GetBuildablePinCount(/*affordableOnly=*/false); }

// The site that the player saw last, unless what the badge counts waits only at another. From there no arrow leads to
// the zone of a live event.
TrackZone SiteToOpen() {
    const auto hasPins = [](TrackZone zone) {
        return SiteProgress::GetBuildablePinCountForZone(zone, /*affordableOnly=*/false) > 0;
    };
    const TrackZone last = SelectedZone::CurrentBuilderZone();
    for (int place = 0; !hasPins(last) && place < ProgressionManager::GetAvailableZonesCount(); ++place)
        if (const TrackZone zone = ProgressionManager::GetAvailableZoneByIndex(place); hasPins(zone)) return zone;
    return last;
}

bool RewardWaits() {
    return WheelOfFortuneSettings::Instance()->IsSpinAvailable() || MissionSystem::Instance().IsAnyMissionComplete();
}

void ShowBadge(QVPop& badge, Text& label, int count) {
    badge.GetObject().SetActive(count > 0);
    label.SetText(LanguageUtils::FormatNumber(count));
}

}

void MenuMainMenu::OnCreate() {
    MenuRoot::OnCreate();
    ProcessManager::GetSystem<NewsfeedSystem>()->RegisterMainMenuButton(m_newsfeedButton);
}

void MenuMainMenu::OnStart() {
    using Self = MenuMainMenu;
    constexpr auto last = EventDispatch::Priority::Lowest;
    MenuRoot::OnStart();
    LoadEvent::RegisterInterest(this, &Self::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Self::Event_OnGameDataSaveRequest, last);
    EventDispatch::RegisterInterest("OnSocialUserIdChanged", this, &Self::Event_OnSocialUserIdChanged, last);
    EventDispatch::RegisterInterest("MenuLeavingPage", this, &Self::Event_MenuLeavingPage);
    m_toastController.emplace();
}

void MenuMainMenu::OnFocus(bool gained) {
    if (gained) RefreshAllAlerts(/*updateImmediately=*/true);
}

// Arriving and leaving

void MenuMainMenu::ReadPlayer() {
    m_FirstRun = TutorialProgress::IsTutorialEnabled();
    m_highScoreText = LanguageUtils::FormatNumber(ScoreTracker::HighScore());
    m_scoreMultiplier = XpSystem::GetCurrentLevel();
    m_playerAfterFirstBuild = FTUEManager::AllowNormalGameplay();
}

void MenuMainMenu::BeforeShow(const std::any&) {
    ReadPlayer();
    m_lastSyncTime = MinSyncDelay;
    m_tumblinkEnabled = RunTuning().Tumblink().IsEnabled();
    EventDispatch::GenerateEvent("RefreshCarousel");
}

void MenuMainMenu::AfterShow(const std::any&) {
    using Self = MenuMainMenu;
    EventDispatch::RegisterInterest("ToastsFinished", this, &Self::Event_ToastsFinished);
    EventDispatch::RegisterInterest("ToastParticlesEnd", this, &Self::Event_ToastParticlesEnd);
    EventDispatch::RegisterInterest("CarouselZoneChanged", this, &Self::Event_CarouselZoneChanged);
    EventDispatch::RegisterInterest("ZoneChangeCompleted", this, &Self::Event_CarouselZoneChanged);
    m_toastController->Initialise(m_rewardButtonTransform, m_buildButtonTransform, m_cardButtonTransform);
    AppsFlyerAnalyticsCollector::SetAdPosition(AppsFlyerAnalyticsCollector::AdPosition::MainMenu);
    EventDispatch::GenerateEvent("MainMenuActive");
    if (!IsShowing()) return; // a listener has led on

    TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(m_playerAfterFirstBuild);
    constexpr FTUEPhase nextRun = FTUEPhase::FirstPostTutorialRun;
    if (!m_FirstRun && !FTUEManager::IsPhaseComplete(nextRun) && !FTUEManager::IsPhaseActive(nextRun))
        FTUEManager::ActivatePhase(nextRun);

    UpdateFirstTimeUser();
    RefreshAllAlerts(/*updateImmediately=*/true);
    ReportReturnToMenu();
    UpdateNewsletter();
    StartWhileShown(KeepTimeBasedAlerts());
    if (m_crossPromoButton) StartWhileShown(OpenCrossPromotion());
}

void MenuMainMenu::BeforeHide() { m_callToActionController->StopAnimsCoroutine(); }

void MenuMainMenu::AfterHide() {
    for (const std::string_view name :
         {"ToastsFinished", "ToastParticlesEnd", "CarouselZoneChanged", "ZoneChangeCompleted"})
        EventDispatch::UnregisterInterest(name, this);
    if (Quitting::IsQuitting()) return;
    m_toastController->Shutdown();
    RecordBuilderCallout();
    RecordRewardCallouts(/*increment=*/false);
}

bool MenuMainMenu::IsBackButtonAllowed() { return !ZoneTransitionOverlay::IsActive(); }

void MenuMainMenu::UpdateFirstTimeUser() {
    const bool knowsTheGame = FTUEManager::IsTrackTutorialComplete() && FTUEManager::AllowNormalGameplay();
    for (const Ref<Object> object : m_disableDuringTutorial) object->SetActive(knowsTheGame);
    if (knowsTheGame) GameAnalyticsCollector::AdOpportunityEvent(AdFormatType::Interstitial, "", "");
    else GameAnalyticsCollector::FtueEvent("PLAY", "050", "First interactions", 0, /*useRaceID=*/true);
}

void MenuMainMenu::ReportReturnToMenu() {
    const int runs = PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total);
    if (runs < 1 || runs > std::ssize(firstReturns) || std::exchange(m_firstReturnsReported[runs - 1], true)) return;
    const FirstReturn& step = firstReturns[runs - 1];
    GameAnalyticsCollector::FtueEvent("Return to Menu", step.code, step.phase, 0, /*useRaceID=*/true);
    PropertyStore::SaveDelayed();
}

void MenuMainMenu::UpdateNewsletter() {
    if (!FTUEManager::AllowNormalGameplay()) return;
    m_emailRegistrationButton->SetActive(IsEmailRegistrationAccessible());
    if (IsShowing() && !DialogStack::CurrentDialog() &&
        ProcessManager::GetSystem<VriskEmailRegistrationPlugin>()->RewardPending())
        DialogStack::ShowDialog(VriskEmailRegistrationPlugin::EmailRewardDialog);
}

Routine MenuMainMenu::OpenCrossPromotion() {
    co_await Until([this] { return m_crossPromoButton->Active(); });
    co_await Until([this] { return !DialogStack::IsDialogShown() && !m_toastController->ToastActive(); });
    if (RunTuning().CrossPromotionDialog().EvaluateDisplayConditions()) m_crossPromoButton->SimulateClick();
}

Routine MenuMainMenu::ResyncCloud(SynchroniseCloud style) {
    if (!VriskServer::HasVriskServerInitialised() || m_resyncCloudActive) co_return;
    const bool isInstant = style == SynchroniseCloud::InstantSynchronise;
    if (!isInstant && Clock::UnscaledTime() - m_lastSyncTime <= MinSyncDelay) co_return;

    m_resyncCloudActive = true;
    const Finally end([this] { m_resyncCloudActive = false; });
    while (isInstant && IsHidden()) co_await Seconds(synchronisationTick);

    m_lastSyncTime = Clock::UnscaledTime();
    const ScreenBlockController::Block block;
    const Ref<VriskServer> server = ProcessManager::GetSystem<VriskServer>();
    co_await server->Login();
    co_await server->SyncCloudSave();
}

// Buttons

void MenuMainMenu::Action_CharacterMenu() {
    m_seenCharacterMenu = true;
    m_callToActionController->ResetRunAmount(CallToActionType::Character);
    MenuStack::MoveToPage(MenuEnums::menu_character_screen);
}

void MenuMainMenu::Action_OpenTumblink() {
    if (const Result<> opened = Device::OpenAddress(RunTuning().Tumblink().url); !opened)
        QVOutput::LogWarning(opened.error());
}

void MenuMainMenu::Action_OpenEmailRegistration() {
    if (IsEmailRegistrationAccessible()) MenuStack::MoveToPage(MenuEnums::menu_email_registration);
}

void MenuMainMenu::ShowBuilder() {
    if (ZoneTransitionOverlay::IsActive()) return;
    EventDispatch::GenerateEvent("BuilderMenuOpened");
    StartRoutine(OpenBuilder()); // it outlasts the page
}

Routine MenuMainMenu::OpenBuilder() {
    const ScreenBlockController::Block block;
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();

    // Also if it is the selected one, so that every site is seen without the track.
    if (TrackGenerator::GenerationState() != TrackGenerator::TrackGenerationState::None)
        TrackGenerator::Instance()->AbortGeneration();
    ZoneCarouselOverlay::SetSelectedZone(SiteToOpen());
    co_await Until(&BuilderSceneSpawner::IsReady);
    // A level-up may have led to the reveal of a zone meanwhile, and the curtain is then that page's.
    const auto revealHasCome = [] { return MenuStack::GetCurrentPageEnum() == MenuEnums::menu_reveal_zone; };
    co_await Until([] { return !MenuStack::IsTransitioning(); });
    if (revealHasCome()) co_return;
    MenuStack::MoveToPage(MenuEnums::menu_builder, /*replaceCurrent=*/true);
    co_await Seconds(builderSettleSeconds);
    if (revealHasCome()) co_return;

    ZoneTransitionOverlay::TransitionOut();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
}

// Alerts

void MenuMainMenu::RefreshAllAlerts(bool updateImmediately) {
    if (IsHidden() || Quitting::IsQuitting()) return;

    int rewardCount = MissionSystem::Instance().GetCompletedMissionCount();
    int buildCount = 0;
    if (m_playerAfterFirstBuild) {
        buildCount = BuildablePins();
        CountCharacterUpgrades();
        LookForPendingUnlock();
        m_showFTUEMissionCallout = MissionSystem::Instance().IsAnyMissionComplete();
        RefreshTimeBasedAlerts();
        m_rewardAvailable = RewardWaits();
    } else {
        buildCount = FTUEManager::AllowNormalGameplay() || FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild) ? 0 : 1;
        m_rewardAvailable = m_characterUpgradesAvailable = m_charactersPendingUnlock = false;
    }
    m_highlightBuildButton = buildCount > 0 || HappinessSystem::Instance()->RewardAvailableInZones(
                                                   0, ProgressionManager::GetAvailableZonesCount());

    if (m_toastController->ToastActive()) {
        rewardCount = m_previousRewardNotificationCount;
        buildCount = m_previousBuildNotificationCount;
        m_highlightBuildButton = m_builderButtonPreviouslyHighlighted;
        m_rewardAvailable = m_rewardButtonPreviouslyHighlighted;
    } else {
        RequestCallToActions();
    }
    m_unHighlightBuildButton = !m_highlightBuildButton;
    ShowBadge(*m_builderNotification, *m_builderNotificationText, buildCount);
    ShowBadge(*m_rewardNotification, *m_rewardNotificationText, rewardCount);

    if (!updateImmediately) return;
    for (const Ref<ExecuteOnBoolValue> widget : m_executeOnBoolValues) {
        if (widget) widget->UpdateTarget();
        else QVOutput::LogError("MenuMainMenu::Show() Attempting to update ExecuteOnBoolValue which is null");
    }
}

void MenuMainMenu::CountCharacterUpgrades() {
    int count = 0;
    for (const std::string& id : RunTuning().Characters().CharacterIDs())
        if (CharacterState::CharacterUnlocked(id)) count += StoreUtils::AvailableUpgradesCountForCharacter(id);
    m_characterUpgradesAvailable = count > 0;
    m_availableCharacterUpgrades = std::to_string(count);
}

void MenuMainMenu::LookForPendingUnlock() {
    const auto canBeUnlocked = [](const std::string& id) {
        return CharacterCardSystem::Instance().CanUnlockWithCards(id);
    };
    m_charactersPendingUnlock = std::ranges::any_of(RunTuning().Characters().CharacterIDs(), canBeUnlocked);
}

void MenuMainMenu::RefreshTimeBasedAlerts() {
    WheelOfFortuneSettings::Instance()->RefreshAndGetSecondsUntilFreeSpin();
    m_nextTimeBasedRefresh = Clock::Time() + timeBasedRefreshSeconds;
}

// A free spin may come while the player looks at the menu.
Routine MenuMainMenu::KeepTimeBasedAlerts() {
    for (;;) {
        co_await Until([this] { return Clock::Time() > m_nextTimeBasedRefresh; });
        RefreshTimeBasedAlerts();
        if (m_playerAfterFirstBuild && !m_toastController->ToastActive()) m_rewardAvailable = RewardWaits();
    }
}

void MenuMainMenu::RequestCallToActions() {
    m_activeCallToActions.clear();
    if (m_showFTUEMissionCallout) m_activeCallToActions.push_back(CallToActionType::MissionsButton);
    if (m_highlightBuildButton && FTUEManager::AllowNormalGameplay())
        m_activeCallToActions.push_back(CallToActionType::BuildButton);
    if (m_charactersPendingUnlock) m_activeCallToActions.push_back(CallToActionType::CardUnlocked);
    m_callToActionController->RequestCallToActions(m_activeCallToActions);
}

void MenuMainMenu::RecordBuilderCallout() {
    m_previousBuildNotificationCount = BuildablePins();
    m_builderButtonPreviouslyHighlighted = m_previousBuildNotificationCount > 0;
    if (IsShowing() && m_builderButtonPreviouslyHighlighted) m_builderNotification->Pop();
}

void MenuMainMenu::RecordRewardCallouts(bool increment) {
    const int before = m_previousRewardNotificationCount;
    m_rewardButtonPreviouslyHighlighted = RewardWaits();
    m_previousRewardNotificationCount = increment ? before + 1 : MissionSystem::Instance().GetCompletedMissionCount();
    if (IsShowing() && m_previousRewardNotificationCount != before) m_rewardNotification->Pop();
}

void MenuMainMenu::Action_SetAnimalSprite() {
    const ProgressionData* zone = ProgressionManager::GetAvailableProgressionDataByZone(SelectedZone::ID());
    ShowAnimalOnBuildCall(zone ? zone->UnlockedAnimalFriend() : AnimalFriendType::None);
}

void MenuMainMenu::ShowAnimalOnBuildCall(AnimalFriendType type) {
    if (type == AnimalFriendType::None || type == AnimalFriendType::Invalid) type = AnimalFriendType::Tweelo;
    const Ref<Sprite> icon = AnimalFriendManager::Instance()->GetAnimalFriendData(type)->Icon();
    for (const Ref<Image> image : m_buildCallToActionImage) image->SetSprite(icon);
}

Routine MenuMainMenu::CelebrateCards() {
    co_await Seconds(CardsToastPreAnimationWaitSeconds);
    m_characterScreenButtonAnimation->Play(CardsToastAnimationName);
    if (!m_charactersPendingUnlock) co_return;
    co_await Until([this] { return !m_characterScreenButtonAnimation->IsPlaying(CardsToastAnimationName); });
    co_await Seconds(CardsToastPostAnimationWaitSeconds);
    m_characterScreenButtonAnimation->Play(CardsPendingUnlockAnimationName);
}

// Events

void MenuMainMenu::Event_ToastParticlesEnd(ToastType type) {
    if (type == ToastType::Mission) {
        RecordRewardCallouts(/*increment=*/true);
        m_rewardButtonAnimation->PlayDefault();
    } else if (type == ToastType::Animal) {
        RecordBuilderCallout();
        const auto& animals = m_toastController->GetAnimalsRequiringToast();
        ShowAnimalOnBuildCall(animals.empty() ? AnimalFriendType::None
                                              : animals[CosmeticChance().Next(int(animals.size()))]);
        m_buildButtonAnimation->PlayDefault();
    } else if (type == ToastType::Card) {
        StartWhileShown(CelebrateCards());
    } else {
        QVOutput::LogError("MenuMainMenu::Event_ToastParticlesEnd() Unhandled ToastType {0}", int(type));
    }
    RefreshAllAlerts(/*updateImmediately=*/false);
}

void MenuMainMenu::Event_CarouselZoneChanged() {
    RecordRewardCallouts(/*increment=*/false);
    RecordBuilderCallout();
    RefreshAllAlerts(/*updateImmediately=*/false);
}

void MenuMainMenu::Event_MenuLeavingPage(MenuEnums page) {
    using enum RewardParticleType;
    constexpr RewardParticleType cards[] = {CardCommon, CardRare, CardEpic, CardLegendary};
    if (page == MenuEnums::menu_main && std::ranges::any_of(cards, &RewardParticleSystem::AnimatingParticle))
        RewardParticleSystem::Instance()->DespawnAllParticles();
}

void MenuMainMenu::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_seenCharacterMenu = properties.GetInt(SeenCharacterProperty) == 1;
    for (std::size_t i = 0; i < std::size(firstReturns); ++i)
        m_firstReturnsReported[i] = properties.GetBool(firstReturns[i].savedAs);
    if (std::exchange(m_gameDataLoaded, true) && IsShowing()) StartWhileShown(FollowReplacedSave());
}

// Others hear of the new save after this page.
Routine MenuMainMenu::FollowReplacedSave() {
    co_await EndOfFrame();
    ReadPlayer();
    UpdateFirstTimeUser();
    RefreshAllAlerts(/*updateImmediately=*/false);
    UpdateNewsletter();
}

void MenuMainMenu::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(SeenCharacterProperty, m_seenCharacterMenu ? 1 : 0);
    for (std::size_t i = 0; i < std::size(firstReturns); ++i)
        PropertyStore::Store(firstReturns[i].savedAs, m_firstReturnsReported[i]);
}
