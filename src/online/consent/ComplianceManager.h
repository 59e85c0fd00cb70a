#pragma once

#include "core/Engine.h"
#include "online/platform/ServiceSettings.h"

// Keeps what the player has consented to, and the addresses of the legal documents. The VriskLegalPlugin owns it.
// Stand-in: there is no consent to withdraw, and the documents are those of the publisher's site.
class ComplianceManager {
public:
    ENUMERATION(LegalDocument, PrivacyPolicy)

    void OptOutAds() {}
    void RetrieveLegalDocumentURL(LegalDocument, Callback<void(bool, const std::string&)> answer) {
        answer(true, ServiceSettings::documentsPage() + "privacy_policy");
    }
};
