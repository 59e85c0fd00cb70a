#pragma once
#include "common/Edition.h"
#include "core/Engine.h"

// What the player has told and agreed to. The plug-in owns and saves it; the access flow edits it in place.
// Ages and versions of 0 mean that there is no consent.
struct RequestAccessData {
    ENUMERATION(AdType, None, Generic, Behavioural)

    int m_playerAge = Edition::assumedAge;

    // At the last consent to the privacy terms. The target is the age that the country asked for.
    int m_lastConsentedAge = 18, m_lastConsentedTargetAge = 18;
    int m_lastConsentedLegalVersion = 18, m_lastConsentedAgeGateVersion = 18, m_lastConsentedCountryVersion = 18;
    std::string m_lastConsentedCountryCode, m_lastConsentedAppVersion;

    // At the last choice of adverts.
    int m_lastConsentedAdAge = 18, m_lastConsentedTargetAdAge = 18;
    AdType m_adType = AdType::Behavioural;

    bool m_initialBoot = false; // the flow runs as part of the game's start
    std::int64_t m_lastAgeSetTimestampSeconds = 0;

    DESCRIBE(RequestAccessData, void, m_playerAge, m_lastConsentedAge, m_lastConsentedTargetAge,
             m_lastConsentedLegalVersion, m_lastConsentedAgeGateVersion, m_lastConsentedCountryVersion,
             m_lastConsentedAdAge, m_lastConsentedTargetAdAge, m_lastConsentedCountryCode, m_lastConsentedAppVersion,
             m_adType, m_initialBoot, m_lastAgeSetTimestampSeconds)
};
