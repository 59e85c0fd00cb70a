#include "menus/options/MenuOptionsPanel.h"
#include "common/AppModes.h"
#include "common/Quitting.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/Language.h"
#include "common/localisation/QVLanguageState.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "core/properties/QVPropertyStore.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/characters/Carousel.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/powerups/Boosters.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/tutorial/TutorialSystem.h"
#include "services/consent/AgeGateController.h"
#include "services/consent/VriskLegalPlugin.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(MenuOptionsPanel);

void MenuOptionsPanel::OnStart() {
    MenuRoot::OnStart();
    LoadEvent::RegisterInterest(this, &MenuOptionsPanel::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &MenuOptionsPanel::Event_VriskServerConnectionAttempt);
}

void MenuOptionsPanel::BeforeShow(const std::any&) {
    m_ftueFinished = !TutorialProgress::IsTrackTutorialEnabled();
    m_noConnectionTooltip->Deactivate();
}

void MenuOptionsPanel::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_musicToggleActive = properties.GetFloatWithDefault("MusicVolume", 1) != 0;
    m_sfxToggleActive = properties.GetFloatWithDefault("SfxVolume", 1) != 0;
}

bool MenuOptionsPanel::SpeaksChinese() const {
    return QVLanguageState::GetExtension() == QVLanguageState::GetExtension(Languages::ChineseSimplified);
}

void MenuOptionsPanel::Trigger_ToggleMusicVolume() {
    m_musicToggleActive = !m_musicToggleActive;
    Audio::SetMusicEnabled(m_musicToggleActive);
    PropertyStore::SaveDelayed();
}

void MenuOptionsPanel::Trigger_ToggleSFXVolume() {
    m_sfxToggleActive = !m_sfxToggleActive;
    Audio::SetSFXEnabled(m_sfxToggleActive);
    PropertyStore::SaveDelayed();
}

void MenuOptionsPanel::Action_SetLanguage(Languages language) {
    if (Language::OverrideLanguage(language)) QVPropertyStore::Save();
}

void MenuOptionsPanel::Trigger_DisplayControlsDialog() { DialogStack::ShowDialog("Controls Review Dialog"); }

void MenuOptionsPanel::Trigger_DisplayAccountDialog() { DialogStack::ShowDialog("Account Dialog"); }

void MenuOptionsPanel::Trigger_ResetTutorial() {
    ZoneCarouselOverlay::SetSelectedZone(TrackZone(0));
    TrackDatabaseAccessor::Instance()->SetStartZone(0);
    Boosters::ClearActiveBoosters();
    TutorialSystem::SetAutoskip(false);
    TutorialSystem::Enable();
    AppModes::RequestReset(AppMode::Menu);
    Carousel::SetFrontCharacterID(std::string(Carousel::DefaultCharacterID));
}

void MenuOptionsPanel::Trigger_DisplayLeaderboards() { EventDispatch::GenerateEvent("RequestLeaderboardDisplay"); }

void MenuOptionsPanel::Trigger_DisplayAchievements() { EventDispatch::GenerateEvent("RequestAchievementDisplay"); }

void MenuOptionsPanel::Trigger_GiftCode() { DialogStack::ShowDialog("s_qz_dialog_gift_code"); }

void MenuOptionsPanel::Trigger_DeleteAllData() { DialogStack::ShowDialog("s_qz_dialog_delete_data_confirmation"); }

void MenuOptionsPanel::ClearAllData() {
    if (const Result<> deleted = Files::DeleteFolder(Folders::Data()); !deleted) QVOutput::LogError(deleted.error());
}

Routine MenuOptionsPanel::ExitApp() {
    co_await NextFrame();
    Quitting::QuitApplication();
}

void MenuOptionsPanel::AskPublisher(const std::function<void()>& request) {
    if (std::exchange(m_waitingForUrls, true)) return;
    const Finally answered([this] { m_waitingForUrls = false; });
    request();
}

void MenuOptionsPanel::ShowDocument(PublisherSdk::Document document) {
    AskPublisher([document] { PublisherSdk::ShowDocument(document); });
}

void MenuOptionsPanel::Trigger_GameManager() { AskPublisher(&PublisherSdk::ShowPermissions); }

void MenuOptionsPanel::OpenWebViewCallback(bool success, const std::string& address) {
    m_waitingForUrls = false;
    if (!success || !Device::OpenAddress(address)) m_noConnectionTooltip->Activate();
}

void MenuOptionsPanel::Trigger_SetPlayerAge() { AgeGateController::ShowAgeGateDialogNow(); }

void MenuOptionsPanel::Trigger_WithdrawConsent() { VriskLegalPlugin::ComplianceManagerInstance().OptOutAds(); }
