#include "devtools/page/MenuDebug.h"
#include "app/modes/GameState.h"
#include "common/AppModes.h"
#include "common/VersionIdentifiers.h"
#include "common/bundles/Hosts.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/files/ResourceUtils.h"
#include "core/platform/PlatformUtils.h"
#include "core/routines/QVCoroutine.h"
#include "core/systems/ProcessManager.h"
#include "devtools/page/PTDebugTouchRender.h"
#include "engine/io/Preferences.h"
#include "engine/text/Numbers.h"
#include "engine/ui/gui/DeveloperPanel.h"
#include "engine/ui/gui/DeveloperRows.h"
#include "menus/account/NukeAllDataFlow.h"
#include "progress/saves/SaveGameTools.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/environment/SceneLoader.h"
#include "run/hud/display/HudDisplay.h"
#include "run/player/Cheats.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/rings/RingPerMinute.h"
#include "run/track/templates/GameplayTemplateGenerator.h"
#include "run/tutorial/TutorialSystem.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/identity/UserIdentification.h"
#include "services/platform/notifications/LocalNotificationManager.h"
#include "services/social/QVSocialPlatform.h"
#include "shell/device/SupportedDevices.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(MenuDebug);

namespace {

using Tier = SupportedDevices::android;

constexpr float refreshInterval = 1.5f;
constexpr std::pair<Tier, const char*> tierNames[] = {
    {Tier::ultraLowEnd, "ULowEnd"}, {Tier::lowEnd, "LowEnd"}, {Tier::midEnd, "MidEnd"}, {Tier::highEnd, "HighEnd"}};

}

void MenuDebug::OnCreate() {
    MenuRoot::OnCreate();
    s_instance = this;
    m_cdnURL = ResourceUtils::CombinePaths(Hosts::contentNetwork(),
                                           fmt::format("releases/releases_{}/", VersionIdentifiers::Version));
}

void MenuDebug::BeforeShow(const std::any&) {
    UpdateOneTimeData();
    UpdateDataRegularly();
    StartWhileShown(
        CallRepeatedly(Seconds(refreshInterval), Seconds(refreshInterval), [this] { UpdateDataRegularly(); }));
    EventDispatch::RegisterInterest("OnDialogShown", this, &MenuDebug::GiveWayToDialogs);
    EventDispatch::RegisterInterest("OnDialogHidden", this, &MenuDebug::GiveWayToDialogs);
    // The page shows the type of water, which changes when the track is reset.
    EventDispatch::RegisterInterest("ResetTrackState", this, &MenuDebug::UpdateOneTimeData);
    GiveWayToDialogs();
    m_trackRows->SetUsable(!AppModes::IsRacing());
}

void MenuDebug::AfterHide() { EventDispatch::UnregisterAllInterest(this); }

// Hides the panel while a dialog is open, because the panel would cover the dialog.
void MenuDebug::GiveWayToDialogs() { m_panel->SetEnabled(DialogStack::QueueSize() == 0); }

// If the page was opened during a run, there is no previous page. The whole menu is then closed.
void MenuDebug::Close() {
    if (MenuStack::GetMenuStackCount() > 1) MenuRoot::Close();
    else MenuStack::Instance().CloseMenuSystem();
}

bool MenuDebug::OnBackButton() {
    Close();
    return BackButtonHandler::BackButtonProcessed;
}

void MenuDebug::UpdateOneTimeData() {
    m_PlayerID = UserIdentification::PlayerID();
    for (const auto& [tier, name] : tierNames)
        if (tier == SupportedDevices::getAndroidDevicePower()) m_DeviceProfile = name;
    m_OrderedGameplayEnabled = GameplayTemplateGenerator::IsOrderedGameplayEnabled();
    m_InvincibilityEnabled = Zolt::Tracker() && Zolt::Tracker()->Invulnerable();
    m_ShowHiddenStoreItems = StoreContent::ShowHiddenStoreItems();
    m_AutofillVriskMeter = VriskMeter::Instance()->AutoFillByTime();
    m_AutoSkipTutorial = TutorialProgress::Autoskip();
    m_TouchRenderingEnabled = PTDebugTouchRender::IsActive();
    m_WaterType = engine::ToText(SceneLoader::GetCurrentWaterType());
}

void MenuDebug::UpdateDataRegularly() { m_RingsPerMinute = ToShownText(RingPerMinute::Current(), 2); }

void MenuDebug::Trigger_ToggleInvincibility() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (!runner) return;
    m_InvincibilityEnabled = !runner->Invulnerable();
    runner->SetInvulnerable(m_InvincibilityEnabled);
}

void MenuDebug::Trigger_ToggleAutofillVriskMeter() {
    m_AutofillVriskMeter = !VriskMeter::Instance()->AutoFillByTime();
    VriskMeter::Instance()->SetAutoFillByTime(m_AutofillVriskMeter);
}

// Has no effect on the game, because GameplayTemplateGenerator::IsOrderedGameplayEnabled always returns false.
void MenuDebug::Trigger_ToggleOrderedGameplay() {
    m_OrderedGameplayEnabled = GameplayTemplateGenerator::IsOrderedGameplayEnabled();
}

void MenuDebug::Trigger_ToggleHUD() {
    HudDisplay::SetDisplayHud(!HudDisplay::DisplayHud());
    m_HudEnabled = !HudDisplay::DisplayHud();
    Cheats::SetAutoWinDanceGames(m_HudEnabled);
    EventDispatch::GenerateEvent("OnHUDToggle");
}

void MenuDebug::Action_ToggleDebugInfo() {
    m_debugInfoOff = !m_debugInfoOff;
    EventDispatch::GenerateEvent("OnDebugPanelToggle");
}

void MenuDebug::Action_ToggleDebugHUD() {
    HudDisplay::SetDisplayDebugHud(m_debugHUDOff);
    m_debugHUDOff = !m_debugHUDOff;
}

void MenuDebug::Trigger_ScreenshotEnabled() {
    GameState::SwapScreenshotEnabled();
    m_screenshotEnabledDebug = GameState::GetScreenshotEnabled();
}

void MenuDebug::Trigger_DEV_ToggleTouchRendering() {
    PTDebugTouchRender::SetActive(!PTDebugTouchRender::IsActive());
    m_TouchRenderingEnabled = PTDebugTouchRender::IsActive();
}

void MenuDebug::Trigger_DEV_ChangeWaterType() {
    using WaterType = SceneLoader::WaterType;
    const int types = int(EnumerationOf<WaterType>().Members().size());
    EventDispatch::GenerateEvent("OnWaterTypeChanged",
                                 WaterType((int(SceneLoader::GetCurrentWaterType()) + 1) % types));
    m_WaterType = engine::ToText(SceneLoader::GetCurrentWaterType());
}

void MenuDebug::Trigger_AwardPlayerRings() {
    for (const auto& [entry, amount] : {std::pair("Single Ring Reward", 10'000), {"Single Star Reward", 100}})
        StorePurchases::RequestReward(entry, amount, RewardReason::None, StorePurchases::ShowDialog::No, "Debug");
}

void MenuDebug::Trigger_ToggleHiddenStoreItems() {
    m_ShowHiddenStoreItems = !StoreContent::ShowHiddenStoreItems();
    StoreContent::SetShowHiddenStoreItems(m_ShowHiddenStoreItems);
    for (StoreEntry* entry : StoreContent::StockList()) StoreContent::ValidateEntry(*entry);
}

void MenuDebug::Trigger_ToggleAutoskipTutorial() {
    m_AutoSkipTutorial = !TutorialProgress::Autoskip();
    TutorialSystem::SetAutoskip(m_AutoSkipTutorial);
    PropertyStore::Store("BoostersHandHoldingDone", true);
}

void MenuDebug::Trigger_DEV_CopySaveGameToClip() { SaveGameTools::CopySaveGameToClipboard(); }

void MenuDebug::Trigger_DEV_ListPropertiesInDebugConsole() { SaveGameTools::PrintPropertiesToDevice(); }

void MenuDebug::Trigger_DeleteSaveData() {
    Close();
    QVCoroutine::Start(NukeAllDataFlow::NukeAllData());
}

void MenuDebug::RequestNotification(int seconds) {
    using Manager = LocalNotificationManager;
    ProcessManager::GetSystem<Manager>()->RequestClientDataNotification(
        Manager::LocalNotificationType::WheelOfFortuneFreeSpinAvailable, DateTime::UtcNow().AddSeconds(seconds),
        DateTime::Min(), Manager::ExistingNotificationReplacement::Always);
}

void MenuDebug::Trigger_DeleteBundleCache() {
    if (!PlatformUtils::ClearCache()) QVOutput::LogWarning("The downloaded bundles could not all be deleted.");
}

void MenuDebug::Trigger_DEV_ResetGCAchievements() { Shared<QVSocialPlatform>().ResetGameCenterAchievements(); }

void MenuDebug::SetCMPDebugLocation(int location) {
    Preferences::SetInt(VriskLegalPlugin::CMPDebugLocationKey, location);
    VriskLegalPlugin::DeleteSaveData();
}

void MenuDebug::UpdateCMPDebugText() {
    using Location = ComplianceManager::DebugCMPLocation;
    const std::string_view name = NameOf(Location(Preferences::GetInt(VriskLegalPlugin::CMPDebugLocationKey)));
    m_cmpDebugLocation = fmt::format("CMP Debug Location: {}", name.empty() ? NameOf(Location::Disabled) : name);
}
