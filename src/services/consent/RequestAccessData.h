#pragma once
#include "core/Engine.h"

// The player's age and consent. Saved by the VriskLegalPlugin, and changed by the LegalModule.
struct RequestAccessData {
    ENUMERATION(AdType, None, Generic, Behavioural)

    int m_playerAge = 18;

    // About the last consent to the privacy terms: the player's age at that time, and the age that the country required
    // (the target age). If both are 0, there is no valid consent.
    int m_lastConsentedAge = 18, m_lastConsentedTargetAge = 18;
    int m_lastConsentedLegalVersion = 18, m_lastConsentedAgeGateVersion = 18, m_lastConsentedCountryVersion = 18;
    std::string m_lastConsentedCountryCode, m_lastConsentedAppVersion;

    // About the last consent to adverts: the player's age at that time, and the age that the country required. If both
    // are 0, there is no valid consent.
    int m_lastConsentedAdAge = 18, m_lastConsentedTargetAdAge = 18;
    AdType m_adType = AdType::Behavioural;

    // False after the player has withdrawn the consent. The next consent dialog then lets the player change earlier
    // answers.
    bool m_initialBoot = false;
    std::int64_t m_lastAgeSetTimestampSeconds = 0;

    DESCRIBE(RequestAccessData, void, m_playerAge, m_lastConsentedAge, m_lastConsentedTargetAge,
             m_lastConsentedLegalVersion, m_lastConsentedAgeGateVersion, m_lastConsentedCountryVersion,
             m_lastConsentedAdAge, m_lastConsentedTargetAdAge, m_lastConsentedCountryCode, m_lastConsentedAppVersion,
             m_adType, m_initialBoot, m_lastAgeSetTimestampSeconds)
};
