#include "menus/mainmenu/MainMenuAlerts.h"
#include "common/Quitting.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/ui/bindings/ExecuteOnBoolValue.h"
#include "common/ui/motion/QVPop.h"
#include "core/logging/QVOutput.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/mainmenu/WaitingTasks.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/missions/MissionSystem.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "progress/zones/SelectedZone.h"

REGISTER_TYPE(MainMenuAlerts);

namespace {

constexpr double timeBasedRefreshSeconds = 60;

void ShowBadge(QVPop& badge, Text& label, int count) {
    badge.GetObject().SetActive(count > 0);
    label.SetText(LanguageUtils::FormatNumber(count));
}

}

void MainMenuAlerts::OnStart() {
    EventDispatch::RegisterInterest("MenuLeavingPage", this, &MainMenuAlerts::Event_MenuLeavingPage);
    m_toastController.emplace();
}

void MainMenuAlerts::ReadPlayer() { m_playerAfterFirstBuild = FTUEManager::AllowNormalGameplay(); }

void MainMenuAlerts::BeginVisit() {
    using Self = MainMenuAlerts;
    EventDispatch::RegisterInterest("ToastsFinished", this, &Self::Event_ToastsFinished);
    EventDispatch::RegisterInterest("ToastParticlesEnd", this, &Self::Event_ToastParticlesEnd);
    EventDispatch::RegisterInterest("CarouselZoneChanged", this, &Self::Event_CarouselZoneChanged);
    EventDispatch::RegisterInterest("TrustedTimeChanged", this, &Self::Event_TrustedTimeChanged);
    EventDispatch::RegisterInterest("OnDialogHidden", this, &Self::Event_OnDialogHidden);
    m_isVisited = true;
    m_toastController->Initialise(m_rewardButtonTransform, m_buildButtonTransform, m_cardButtonTransform);
    StartRoutine(KeepTimeBasedAlerts());
}

void MainMenuAlerts::EndVisit() {
    for (const std::string_view name :
         {"ToastsFinished", "ToastParticlesEnd", "CarouselZoneChanged", "TrustedTimeChanged", "OnDialogHidden"})
        EventDispatch::UnregisterInterest(name, this);
    m_isVisited = false;
    StopRoutines();
    if (Quitting::IsQuitting()) return;
    m_toastController->Shutdown();
    RecordBuilderCallout();
    RecordRewardCallouts(/*increment=*/false);
}

void MainMenuAlerts::RefreshAllAlerts(bool updateImmediately) {
    if (!m_isVisited || Quitting::IsQuitting()) return;

    int rewardCount = MissionSystem::Instance().GetCompletedMissionCount();
    int buildCount = 0;
    if (m_playerAfterFirstBuild) {
        const int upgrades = WaitingTasks::CharacterUpgrades();
        m_characterUpgradesAvailable = upgrades > 0;
        m_availableCharacterUpgrades = std::to_string(upgrades);
        m_charactersPendingUnlock = WaitingTasks::CanUnlockCharacter();
        buildCount = WaitingTasks::BuildablePins();
        m_showFTUEMissionCallout = MissionSystem::Instance().IsAnyMissionComplete();
        RefreshTimeBasedAlerts();
        m_rewardAvailable = WaitingTasks::HasReward();
    } else {
        // Announces the first building, which the player can always afford. The next one needs a run.
        const bool hasBuilt = FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild);
        buildCount = hasBuilt || FTUEManager::AllowNormalGameplay() ? 0 : 1;
        m_rewardAvailable = m_characterUpgradesAvailable = m_charactersPendingUnlock = false;
    }
    m_highlightBuildButton = buildCount > 0 || WaitingTasks::HasHappinessReward();

    if (ToastController::ToastActive()) {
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

void MainMenuAlerts::RefreshTimeBasedAlerts() {
    WheelOfFortuneSettings::Instance()->RefreshAndGetSecondsUntilFreeSpin();
    m_nextTimeBasedRefresh = Clock::Time() + timeBasedRefreshSeconds;
}

// Updates the alerts every minute, because a free spin may become available while the menu is open.
Routine MainMenuAlerts::KeepTimeBasedAlerts() {
    for (;;) {
        co_await Until([this] { return Clock::Time() > m_nextTimeBasedRefresh; });
        RefreshTimeBasedAlerts();
        if (m_playerAfterFirstBuild && !ToastController::ToastActive()) m_rewardAvailable = WaitingTasks::HasReward();
    }
}

void MainMenuAlerts::RequestCallToActions() {
    m_activeCallToActions.clear();
    if (m_showFTUEMissionCallout) m_activeCallToActions.push_back(CallToActionType::MissionsButton);
    if (m_highlightBuildButton && FTUEManager::AllowNormalGameplay())
        m_activeCallToActions.push_back(CallToActionType::BuildButton);
    if (m_charactersPendingUnlock) m_activeCallToActions.push_back(CallToActionType::CardUnlocked);
    m_callToActionController->RequestCallToActions(m_activeCallToActions);
}

void MainMenuAlerts::Action_SetAnimalSprite() {
    const ProgressionData* zone = ProgressionManager::GetAvailableProgressionDataByZone(SelectedZone::ID());
    ShowAnimalOnBuildCall(zone ? zone->UnlockedAnimalFriend() : AnimalFriendType::None);
}

void MainMenuAlerts::ShowAnimalOnBuildCall(AnimalFriendType type) {
    if (type == AnimalFriendType::None || type == AnimalFriendType::Invalid) type = AnimalFriendType::Tweelo;
    const Ref<Sprite> icon = AnimalFriendManager::Instance()->GetAnimalFriendData(type)->Icon();
    for (const Ref<Image> image : m_buildCallToActionImage) image->SetSprite(icon);
}

// Called when the icons that fly from a notification (toast) to a menu button have arrived. Animates that button and
// updates the badges.
void MainMenuAlerts::Event_ToastParticlesEnd(ToastType type) {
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
        StartRoutine(CelebrateCards());
    } else {
        QVOutput::LogError("MenuMainMenu::Event_ToastParticlesEnd() Unhandled ToastType {0}", int(type));
    }
    RefreshAllAlerts(/*updateImmediately=*/false);
}

Routine MainMenuAlerts::CelebrateCards() {
    co_await Seconds(CardsToastPreAnimationWaitSeconds);
    m_characterScreenButtonAnimation->Play(CardsToastAnimationName);
    if (!m_charactersPendingUnlock) co_return;
    co_await Until([this] { return !m_characterScreenButtonAnimation->IsPlaying(CardsToastAnimationName); });
    co_await Seconds(CardsToastPostAnimationWaitSeconds);
    m_characterScreenButtonAnimation->Play(CardsPendingUnlockAnimationName);
}

void MainMenuAlerts::RecordBuilderCallout() {
    m_previousBuildNotificationCount = WaitingTasks::BuildablePins();
    m_builderButtonPreviouslyHighlighted = m_previousBuildNotificationCount > 0;
    if (m_isVisited && m_builderButtonPreviouslyHighlighted) m_builderNotification->Pop();
}

void MainMenuAlerts::RecordRewardCallouts(bool increment) {
    const int before = m_previousRewardNotificationCount;
    m_rewardButtonPreviouslyHighlighted = WaitingTasks::HasReward();
    m_previousRewardNotificationCount = increment ? before + 1 : MissionSystem::Instance().GetCompletedMissionCount();
    if (m_isVisited && m_previousRewardNotificationCount != before) m_rewardNotification->Pop();
}

void MainMenuAlerts::Event_CarouselZoneChanged() {
    RecordRewardCallouts(/*increment=*/false);
    RecordBuilderCallout();
    RefreshAllAlerts(/*updateImmediately=*/false);
}

void MainMenuAlerts::Event_MenuLeavingPage(MenuEnums page) {
    using enum RewardParticleType;
    constexpr RewardParticleType cards[] = {CardCommon, CardRare, CardEpic, CardLegendary};
    if (page == MenuEnums::menu_main && std::ranges::any_of(cards, &RewardParticleSystem::AnimatingParticle))
        RewardParticleSystem::Instance()->DespawnAllParticles();
}
