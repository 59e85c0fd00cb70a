#pragma once
#include "core/Engine.h"

struct VriskServerConnectionInfo;

// Remembers the account of the last login for each of the server's environments, in the preferences. The VriskServer
// owns it.
//
// An account's id signs its player in. So only the save and the server get it, and all else a digest: screens, support
// mails, preferences and analytics.
class ServerIdentifiers : public Tracked {
public:
    ENUMERATION(IdentifierPlatform, iOS, Android, Editor)

    ServerIdentifiers();

    // Whether an id from a server can be kept in the save, which has a largest size: text, and not longer than any id
    // is.
    static bool IsUsable(const std::string& id);

    static std::string DigestOf(std::string_view accountId); // empty for an empty id

    void Initialise() { m_socialTarget = IdentifierPlatform::Editor; }
    IdentifierPlatform SocialTarget() const { return m_socialTarget; }
    // No account of a platform's game services is ever linked.
    std::string GetSocialIdentifier(std::string_view /*environment*/) const { return {}; }

    static std::string GetSaveAccountIdentifier(std::string_view environment); // the preference's key
    static std::string GetLocalAccountId(std::string_view environment);        // its digest; empty without one
    static void OverrideStoredLocalSavedAccountId(std::string_view accountId, std::string_view environment);
    static void ClearAccountId(std::string_view environment);

private:
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);

    IdentifierPlatform m_socialTarget = IdentifierPlatform::iOS;
};
