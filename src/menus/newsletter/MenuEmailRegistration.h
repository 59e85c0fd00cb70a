#pragma once

#include "progress/newsletter/IEmailRegistrationController.h"
#include "shell/stacks/MenuRoot.h"
#include <string>
#include <vector>

namespace engine {
class InputField;
class Text;
}
class ToolTip;

// The form with which the player subscribes to the newsletter. The VriskEmailRegistrationPlugin checks and sends the
// entered values.
class MenuEmailRegistration : public MenuRoot {
public:
    ENUMERATION(DisplayStates, Subscribe, PendingVerification, Verified, Busy)
    static constexpr std::string_view DialogButtonListIdentifier = "Button List",
                                      DialogPreferredPlatformIdentifier = "Preferred Platform",
                                      DialogDetailedErrorIdentifier = "Detailed Error";

    DisplayStates CurrentState() const;
    bool HasAgreed() const { return m_hasAgreed; }

    void Action_OpenLanguagePrompt();
    void Action_OpenCountrySelectionPrompt();
    void Action_OpenPreferredPlatformPrompt();
    void Action_AgreementChanged();
    void Action_OpenPrivacyPolicy();
    void Action_Subscribe();
    void Action_CheckSubscriptionStatus() { CheckStatus(/*showErrors=*/true); }
    void Action_ClearEmail();

protected:
    void OnCreate() override;
    void OnFocus(bool gained) override;
    void AfterShow(const std::any& parameters) override;

private:
    using ValidationResult = IEmailRegistrationController::ValidationResult;
    using SubscribeResult = IEmailRegistrationController::SubscribeResult;

    // A line of the form, for typing a text or opening a dialog with choices. Members that the line doesn't need are
    // null.
    struct RegistrationField {
        void ShowChoice(std::string_view text) const;
        void ShowError(bool invalid, std::string_view text = {}) const;

        Ref<Text> TextField, PlaceholderTextField, ErrorTextField;
        Ref<engine::InputField> InputField;
        Ref<Object> Validation; // shown if the value is wrong

        DESCRIBE(RegistrationField, void, TextField, PlaceholderTextField, ErrorTextField, InputField, Validation)
    };
    struct DisplayState {
        DisplayStates m_displayState = DisplayStates::Subscribe;
        std::vector<Ref<Object>> m_gameObjectsOn;

        DESCRIBE(DisplayState, void, m_displayState, m_gameObjectsOn)
    };

    void Refresh(bool requestActive);
    void FillForm();
    std::string PlatformsText() const;
    void ConfirmLanguageSelection(const std::string& cultureID);
    void ConfirmCountrySelection(const std::string& code);
    void ConfirmPlatformSelection(const std::vector<EmailRegistrationPreferredPlatform>& platforms);

    void CheckStatusIfPending();
    void CheckStatus(bool showErrors);
    void OnSubscribed(const ValidationResult& form, const SubscribeResult& result);
    void OnStatus(const SubscribeResult& result);
    void ShowValidation(const ValidationResult& form);
    void HandleResult(const SubscribeResult& result);
    void OnPrivacyPolicyAddress(bool success, const std::string& address);

    RegistrationField m_emailAddressField, m_dateOfBirthField, m_countryField, m_preferredPlatformField,
        m_languageField;
    int m_maxPlatformFieldTextLength = 24;
    Ref<Object> m_agreementValidation;
    std::vector<DisplayState> m_displayStateObjects;
    // m_fallbackIncentiveContent is shown if the player already owns the default reward.
    Ref<Object> m_defaultIncentiveContent, m_fallbackIncentiveContent;
    Ref<ToolTip> m_noConnectionTooltip;

    bool m_hasAgreed = false, m_defaultRewardOwned = false, m_waitingForPrivacyUrl = false;
    bool m_requestActive = false, m_requestShowsErrors = false;

    DESCRIBE(MenuEmailRegistration, MenuRoot, m_emailAddressField, m_dateOfBirthField, m_countryField,
             m_preferredPlatformField, m_languageField, m_maxPlatformFieldTextLength, m_agreementValidation,
             m_displayStateObjects, m_defaultIncentiveContent, m_fallbackIncentiveContent, m_noConnectionTooltip,
             HasAgreed, Action_OpenLanguagePrompt, Action_OpenCountrySelectionPrompt,
             Action_OpenPreferredPlatformPrompt, Action_AgreementChanged, Action_OpenPrivacyPolicy, Action_Subscribe,
             Action_CheckSubscriptionStatus, Action_ClearEmail)
};
