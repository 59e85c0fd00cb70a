#pragma once

#include "common/localisation/Languages.h"
#include "services/platform/PublisherSdk.h"
#include "shell/stacks/MenuRoot.h"
#include <string>

class ActiveProperties;
class ToolTip;
struct VriskServerConnectionInfo;

// The options page, with sound, language, help and the publisher's documents. Every change is saved at once.
class MenuOptionsPanel : public MenuRoot {
public:
    bool SpeaksChinese() const;
    bool SpeaksEnglish() const { return !SpeaksChinese(); } // in all other languages, the game shows English texts

    void Trigger_ToggleMusicVolume();
    void Trigger_ToggleSFXVolume();
    void Action_SetLanguage(Languages language);

    void Trigger_DisplayControlsDialog();
    void Trigger_DisplayAccountDialog();
    void Trigger_ResetTutorial();
    void Trigger_DisplayLeaderboards();
    void Trigger_DisplayAchievements();
    void Trigger_LoginLogoutAchievements() { Trigger_DisplayAchievements(); }
    void Trigger_GiftCode();
    void Trigger_DeleteAllData();

    void Trigger_PrivacySelected() { ShowDocument(PublisherSdk::Document::PRIVACY_POLICY); }
    void Trigger_TermsOfServiceSelected() { ShowDocument(PublisherSdk::Document::EULA); }
    void Trigger_AppInformation() { ShowDocument(PublisherSdk::Document::APP_INFORMATION); }
    void Trigger_ThirdInformation() { ShowDocument(PublisherSdk::Document::THIRD_INFORMATION); }
    void Trigger_GameManager();
    void Trigger_SetPlayerAge();
    void Trigger_WithdrawConsent();
    void OpenWebViewCallback(bool success, const std::string& address);

    // Deletes the data folder with everything in it.
    static void ClearAllData();
    Routine ExitApp();

protected:
    void OnStart() override;
    void BeforeShow(const std::any& parameters) override;

private:
    void ShowDocument(PublisherSdk::Document document);
    void AskPublisher(const std::function<void()>& request);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo&) { m_showDeleteAllDataButton = false; }

    Ref<ToolTip> m_noConnectionTooltip;

    // Bindings in the content files can read these.
    bool m_musicToggleActive = true, m_sfxToggleActive = true;
    bool m_ftueFinished = false;
    // These three stay false: this edition has no buttons to choose the controls, to set the age or to withdraw
    // consent.
    bool m_controlsEnabled = false, m_showSetAgeButton = false, m_showWithdrawConsentButton = false;
    bool m_showDeleteAllDataButton = false;

    bool m_waitingForUrls = false;

    DESCRIBE(MenuOptionsPanel, MenuRoot, m_noConnectionTooltip, m_musicToggleActive, m_sfxToggleActive, m_ftueFinished,
             m_controlsEnabled, m_showSetAgeButton, m_showWithdrawConsentButton, m_showDeleteAllDataButton,
             SpeaksChinese, SpeaksEnglish, Trigger_ToggleMusicVolume, Trigger_ToggleSFXVolume, Action_SetLanguage,
             Trigger_DisplayControlsDialog, Trigger_DisplayAccountDialog, Trigger_ResetTutorial,
             Trigger_DisplayLeaderboards, Trigger_DisplayAchievements, Trigger_LoginLogoutAchievements,
             Trigger_GiftCode, Trigger_DeleteAllData, Trigger_PrivacySelected, Trigger_TermsOfServiceSelected,
             Trigger_AppInformation, Trigger_ThirdInformation, Trigger_GameManager, Trigger_SetPlayerAge,
             Trigger_WithdrawConsent)
};
