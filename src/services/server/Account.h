#pragma once
#include "services/server/cloudsave/CloudSave.h"

// The player's account on the game server: its cloud save and its experiment group. The VriskServer owns it.
class Account : public Tracked {
public:
    static constexpr std::string_view ActiveServerExperimentGroupName = "ActiveServerExperimentGroupName",
                                      ActiveServerExperimentGroupId = "ActiveServerExperimentGroupId";

    Account(VriskServer& server, CloudSave::Compare compareSaves);
    static Account& Current();

    // Digest of the account's id (see ServerIdentifiers). Empty unless the last login has succeeded.
    const std::string& Id() const { return m_id; }
    // True if the server has answered the last login with a ban.
    bool IsBanned() const { return m_isBanned; }
    CloudSave& Save() { return m_save; }
    static std::string GetActiveExperimentGroupId();

    // Asks the server to delete the account, and returns true on success. After the server's reply, raises
    // "VriskServerAccountDeleted", with the DeleteAccountResult on success and without an argument after a failure.
    RoutineOf<bool> DeleteServerAccount();

private:
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);

    VriskServer& m_server;
    std::string m_id;
    bool m_isBanned = false;
    CloudSave m_save;
    bool m_isDeleting = false;
};
