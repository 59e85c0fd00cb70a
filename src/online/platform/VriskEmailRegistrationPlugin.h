#pragma once

#include <string>
#include <vector>

#include "core/systems/ISystem.h"
#include "online/platform/newsletter/IEmailRegistrationController.h"
#include "online/tuning/FeatureSections.h"
#include "online/tuning/GameData.h"

class ActiveProperties;

// Holds what the player has entered for the newsletter, and how far his sign-up has come. The AppFlow owns it.
// Stand-in: it is its own controller, checks the form only roughly and reaches no service, so no address is ever
// verified. Nothing of it is saved, and nothing pays the reward.
class VriskEmailRegistrationPlugin : public PlainSystem, private IEmailRegistrationController {
public:
    static constexpr std::string_view EmailRewardDialog = "Email Registration Reward";

    struct SubscriptionReward {
        bool IsCharacterCardReward = false;
        std::string CardCharacterID, RewardStoreID;
    };

    VriskEmailRegistrationPlugin();

    IEmailRegistrationController& Controller() { return *m_controller; }
    void SetController(IEmailRegistrationController& controller) { m_controller = &controller; } // it must last

    bool IsSubscribed() const { return m_isSubscribed && !Email.empty(); }
    bool IsVerified() const { return m_isVerified; }
    bool RewardPending() const { return m_isVerified; }
    void MarkSubscribed() { m_isSubscribed = true; }
    void MarkVerified() { m_isVerified = true; }

    // What the tuning offers.
    SubscriptionReward DefaultReward() const;
    const std::vector<std::string>& LanguageCultureIDs() const { return m_tuning.languageCultureIDs; }
    std::vector<std::string> GetPriorityCountryCodes() const;
    std::vector<std::string> GetNonPriorityCountryCodes() const;
    // In the player's language if there is such a text, else in English.
    std::string GetCountryStringFromCode(const std::string& code) const;
    std::string GetLanguageStringFromCultureID(std::string cultureID) const;

    // The form
    std::string Email, DateOfBirth, CountryCode, Language;
    std::vector<EmailRegistrationPreferredPlatform> PreferredPlatforms;

private:
    std::string DatePattern() const override;
    void Subscribe(bool onlyValidate, Callback<void(const ValidationResult&, const SubscribeResult&)> answer) override;
    void CheckSubscriptionStatus(Callback<void(const SubscribeResult&)> answer) override;

    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_OnGameDataLoaded(const ActiveProperties&) {}

    IEmailRegistrationController* m_controller = this;
    GameData_EmailRegistration m_tuning;
    bool m_isSubscribed = false, m_isVerified = false;
};
