#pragma once
#include "core/Engine.h"

struct VriskServerConnectionInfo;

// Remembers in the preferences which account logged in last. Each server environment, such as "DEV", has its own entry.
//
// An account's id works like a password. So only the save and the server get the id, and everything else gets a digest.
class ServerIdentifiers : public Tracked {
public:
    ENUMERATION(IdentifierPlatform, iOS, Android, Editor)

    ServerIdentifiers();

    // Returns true if an id from a server is valid UTF-8 text of at most 256 bytes. Only such an id may be stored in
    // the save.
    static bool IsUsable(const std::string& id);

    static std::string DigestOf(std::string_view accountId); // empty for an empty id

    void Initialise() { m_socialTarget = IdentifierPlatform::Editor; }
    IdentifierPlatform SocialTarget() const { return m_socialTarget; }
    // Always empty: accounts on the game server are not linked to accounts of the device's game services.
    std::string GetSocialIdentifier(std::string_view /*environment*/) const { return {}; }

    // Returns the name of the preference that remembers the last account in the given server environment.
    static std::string GetSaveAccountIdentifier(std::string_view environment);
    // Digest of the last account's id; empty if no account is stored.
    static std::string GetLocalAccountId(std::string_view environment);
    static void OverrideStoredLocalSavedAccountId(std::string_view accountId, std::string_view environment);
    static void ClearAccountId(std::string_view environment);

private:
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);

    IdentifierPlatform m_socialTarget = IdentifierPlatform::iOS;
};
