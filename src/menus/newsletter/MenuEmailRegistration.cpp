#include "menus/newsletter/MenuEmailRegistration.h"
#include "common/localisation/StringTable.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/InputField.h"
#include "menus/newsletter/Dialog_ButtonList.h"
#include "menus/newsletter/Dialog_DetailedError.h"
#include "menus/newsletter/Dialog_PreferredPlatform.h"
#include "progress/newsletter/VriskEmailRegistrationPlugin.h"
#include "services/consent/VriskLegalPlugin.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(MenuEmailRegistration);

namespace {

using ErrorCode = EmailRegistrationErrorCode;
using ErrorTexts = std::initializer_list<std::pair<ErrorCode, Strings>>;

struct ButtonListItem {
    std::string Identifier, DisplayName;
};

VriskEmailRegistrationPlugin& Plugin() { return *ProcessManager::GetSystem<VriskEmailRegistrationPlugin>(); }

// Shows a dialog with two items in each row.
void ShowList(Strings title, std::vector<ButtonListItem> items, Callback<void(const std::string&)> onChoice) {
    DialogButtonListParameters list{StringTable::GetString(title), {}};
    items.resize(items.size() + items.size() % 2);
    for (std::size_t i = 0; i < items.size(); i += 2)
        list.ListParameters.push_back(
            {items[i].Identifier, items[i].DisplayName, items[i + 1].Identifier, items[i + 1].DisplayName, onChoice});
    DialogStack::ShowDialog(MenuEmailRegistration::DialogButtonListIdentifier, std::move(list));
}

std::vector<ButtonListItem> Countries(const std::vector<std::string>& codes) {
    std::vector<ButtonListItem> items;
    for (const std::string& code : codes) items.push_back({code, Plugin().GetCountryStringFromCode(code)});
    return items;
}

Strings TextOf(ErrorCode code, ErrorTexts texts, std::string_view kind) {
    for (const auto& [known, text] : texts)
        if (known == code) return text;
    if (code != ErrorCode::None) QVOutput::LogError("Unknown {} '{}'.", kind, engine::ToText(code));
    return Strings::NONE;
}

void ShowErrorDialog(DialogDetailedErrorParameters error) {
    DialogStack::ShowDialog(MenuEmailRegistration::DialogDetailedErrorIdentifier, error);
}

}

void MenuEmailRegistration::RegistrationField::ShowChoice(std::string_view text) const {
    TextField->SetText(text);
    PlaceholderTextField->GetObject().SetActive(text.empty());
}

void MenuEmailRegistration::RegistrationField::ShowError(bool invalid, std::string_view text) const {
    Validation->SetActive(invalid);
    if (!ErrorTextField) return;
    ErrorTextField->SetText(text);
    ErrorTextField->GetObject().SetActive(!text.empty());
}

void MenuEmailRegistration::OnCreate() {
    MenuRoot::OnCreate();
    for (const RegistrationField* field : {&m_emailAddressField, &m_dateOfBirthField})
        field->InputField->OnChanged().Add(*this, [field](const std::string&) { field->ShowError(false); });
    m_emailAddressField.InputField->OnEditingEnded().Add(*this,
                                                         [](const std::string& text) { Plugin().SetEmail(text); });
    m_dateOfBirthField.InputField->OnEditingEnded().Add(*this,
                                                        [](const std::string& text) { Plugin().DateOfBirth = text; });
}

void MenuEmailRegistration::AfterShow(const std::any&) {
    m_defaultRewardOwned = Plugin().OwnsDefaultReward();
    Refresh(m_requestActive);
    CheckStatusIfPending();
}

// Checks the subscription again when the game regains the focus, because the player may have confirmed it by mail.
void MenuEmailRegistration::OnFocus(bool gained) {
    if (gained && IsShowing()) CheckStatusIfPending();
}

MenuEmailRegistration::DisplayStates MenuEmailRegistration::CurrentState() const {
    if (m_requestActive) return DisplayStates::Busy;
    if (Plugin().IsVerified()) return DisplayStates::Verified;
    return Plugin().IsSubscribed() ? DisplayStates::PendingVerification : DisplayStates::Subscribe;
}

void MenuEmailRegistration::Refresh(bool requestActive) {
    m_requestActive = requestActive;
    m_defaultIncentiveContent->SetActive(!m_defaultRewardOwned);
    m_fallbackIncentiveContent->SetActive(m_defaultRewardOwned);
    if (CurrentState() == DisplayStates::Subscribe) FillForm();
    for (const DisplayState& state : m_displayStateObjects)
        for (const Ref<Object> object : state.m_gameObjectsOn)
            if (object) object->SetActive(state.m_displayState == CurrentState());
}

void MenuEmailRegistration::FillForm() {
    m_languageField.ShowChoice(Plugin().GetLanguageStringFromCultureID(Plugin().Language));
    m_countryField.ShowChoice(Plugin().GetCountryStringFromCode(Plugin().CountryCode));
    m_preferredPlatformField.ShowChoice(PlatformsText());
    m_emailAddressField.InputField->SetText(Plugin().Email());
    m_dateOfBirthField.InputField->SetText(Plugin().DateOfBirth);
    m_dateOfBirthField.PlaceholderTextField->SetText(Plugin().Controller().DatePattern());
}

std::string MenuEmailRegistration::PlatformsText() const {
    std::u32string text;
    for (const EmailRegistrationPreferredPlatform platform : Plugin().PreferredPlatforms)
        text += (text.empty() ? U"" : U", ") +
                ToUtf32(StringTable::GetString("PREFERRED_PLATFORM_" + ToUpper(NameOf(platform))));
    if (std::ssize(text) < m_maxPlatformFieldTextLength) return ToUtf8(text);

    const std::u32string ellipsis = ToUtf32(StringTable::GetString("ELLIPSIS"_text));
    text.resize(std::max(m_maxPlatformFieldTextLength - int(ellipsis.size()), 0));
    return ToUtf8(text + ellipsis);
}

void MenuEmailRegistration::Action_OpenLanguagePrompt() {
    std::vector<ButtonListItem> items;
    for (const std::string& id : Plugin().LanguageCultureIDs())
        items.push_back({id, Plugin().GetLanguageStringFromCultureID(id)});
    ShowList("NEWSLETTER_SELECT_LANGUAGE"_text, std::move(items),
             Bind<&MenuEmailRegistration::ConfirmLanguageSelection>(this));
}

// Lists the most likely countries first, then a gap, then all others by name.
void MenuEmailRegistration::Action_OpenCountrySelectionPrompt() {
    std::vector<ButtonListItem> items = Countries(Plugin().GetPriorityCountryCodes());
    std::vector<ButtonListItem> others = Countries(Plugin().GetNonPriorityCountryCodes());
    std::erase_if(others, [](const ButtonListItem& country) { return country.DisplayName.empty(); });
    std::ranges::sort(others, LessIgnoringCase(), &ButtonListItem::DisplayName);
    if (!items.empty()) items.resize(items.size() + 4 - items.size() % 2);
    items.insert(items.end(), others.begin(), others.end());
    ShowList("NEWSLETTER_SELECT_COUNTRY"_text, std::move(items),
             Bind<&MenuEmailRegistration::ConfirmCountrySelection>(this));
}

void MenuEmailRegistration::Action_OpenPreferredPlatformPrompt() {
    DialogStack::ShowDialog(
        DialogPreferredPlatformIdentifier,
        PreferredPlatformDialogParameters{Plugin().PreferredPlatforms,
                                          Bind<&MenuEmailRegistration::ConfirmPlatformSelection>(this)});
}

void MenuEmailRegistration::ConfirmLanguageSelection(const std::string& cultureID) {
    Plugin().Language = cultureID;
    m_languageField.ShowError(false);
    FillForm();
}

void MenuEmailRegistration::ConfirmCountrySelection(const std::string& code) {
    Plugin().CountryCode = code;
    m_countryField.ShowError(false);
    FillForm();
}

void MenuEmailRegistration::ConfirmPlatformSelection(const std::vector<EmailRegistrationPreferredPlatform>& platforms) {
    Plugin().PreferredPlatforms = platforms;
    if (!platforms.empty()) m_preferredPlatformField.ShowError(false);
    FillForm();
}

void MenuEmailRegistration::Action_AgreementChanged() {
    m_hasAgreed = !m_hasAgreed;
    m_agreementValidation->SetActive(false);
}

void MenuEmailRegistration::Action_ClearEmail() {
    Plugin().SetEmail({});
    Refresh(m_requestActive);
}

void MenuEmailRegistration::Action_OpenPrivacyPolicy() {
    if (m_requestActive || std::exchange(m_waitingForPrivacyUrl, true)) return;
    VriskLegalPlugin::ComplianceManagerInstance().RetrieveLegalDocumentURL(
        ComplianceManager::LegalDocumentType::PrivacyPolicy,
        Bind<&MenuEmailRegistration::OnPrivacyPolicyAddress>(this));
}

void MenuEmailRegistration::OnPrivacyPolicyAddress(bool success, const std::string& address) {
    m_waitingForPrivacyUrl = false;
    if (success) VriskLegalPlugin::OpenWebView(address);
    else m_noConnectionTooltip->Activate();
}

void MenuEmailRegistration::Action_Subscribe() {
    if (m_requestActive) return;
    m_requestShowsErrors = true;
    Refresh(/*requestActive=*/true);
    Plugin().Controller().Subscribe(/*onlyValidate=*/!m_hasAgreed, Bind<&MenuEmailRegistration::OnSubscribed>(this));
}

void MenuEmailRegistration::CheckStatusIfPending() {
    if (Plugin().IsSubscribed() && !Plugin().IsVerified()) CheckStatus(/*showErrors=*/false);
}

void MenuEmailRegistration::CheckStatus(bool showErrors) {
    if (m_requestActive) return;
    m_requestShowsErrors = showErrors;
    Refresh(/*requestActive=*/true);
    Plugin().Controller().CheckSubscriptionStatus(Bind<&MenuEmailRegistration::OnStatus>(this));
}

void MenuEmailRegistration::OnSubscribed(const ValidationResult& form, const SubscribeResult& result) {
    if (m_hasAgreed && form.Success()) HandleResult(result);
    Refresh(/*requestActive=*/false);
    // Call this last, because Refresh() clears the error marks.
    ShowValidation(form);
}

void MenuEmailRegistration::OnStatus(const SubscribeResult& result) {
    HandleResult(result);
    Refresh(/*requestActive=*/false);
}

void MenuEmailRegistration::ShowValidation(const ValidationResult& form) {
    m_agreementValidation->SetActive(!m_hasAgreed);
    m_countryField.ShowError(form.IsCountryCodeInvalid);
    m_languageField.ShowError(form.IsLanguageInvalid);
    m_preferredPlatformField.ShowError(form.ArePreferredPlatformsInvalid);

    const Strings email = TextOf(
        form.EmailErrorCode, {{ErrorCode::InvalidEmailErrorCode, "NEWSLETTER_INVALID_EMAIL"_text}}, "emailErrorCode");
    m_emailAddressField.ShowError(form.IsEmailInvalid, StringTable::GetString(email));
    const Strings date = TextOf(form.DateOfBirthErrorCode,
                                {{ErrorCode::UnderageDatOfBirthErrorCode, "NEWSLETTER_DATE_YOUNG"_text},
                                 {ErrorCode::InvalidDateOfBirthErrorCode, "NEWSLETTER_INVALID_DATE_FORMAT"_text}},
                                "dateOfBirthErrorCode");
    m_dateOfBirthField.ShowError(form.IsDateOfBirthInvalid, StringTable::GetString(date));
}

void MenuEmailRegistration::HandleResult(const SubscribeResult& result) {
    if (const ErrorCode code = result.SubscribeErrorCode; code != ErrorCode::None && m_requestShowsErrors) {
        const Strings text = TextOf(code,
                                    {{ErrorCode::UserNotKnown, "NEWSLETTER_NOT_SUBSCRIBED"_text},
                                     {ErrorCode::InternetNotReachableErrorCode, "NEWSLETTER_ERROR_NETWORK"_text}},
                                    "subscription error");
        return ShowErrorDialog({text == Strings::NONE ? "NEWSLETTER_ERROR_DEFAULT"_text : text, true, int(code)});
    }
    if (result.Success && !result.IsVerified && m_requestShowsErrors && Plugin().IsSubscribed())
        ShowErrorDialog({"NEWSLETTER_VERIFY_EMAIL"_text});
    if (result.Success) Plugin().MarkSubscribed();
    if (result.IsVerified) Plugin().MarkVerified();
}
