#pragma once
#include "services/server/cloudsave/CloudSave.h"

// The player's account on the game server: its cloud save and its experiment group. The VriskServer owns it.
class Account : public Tracked {
public:
    static constexpr std::string_view ActiveServerExperimentGroupName = "ActiveServerExperimentGroupName",
                                      ActiveServerExperimentGroupId = "ActiveServerExperimentGroupId";

    Account(VriskServer& server, CloudSave::Compare compareSaves);
    static Account& Current(); // that of the registered VriskServer

    // A digest (see ServerIdentifiers). Empty unless the last login has succeeded.
    const std::string& Id() const { return m_id; }
    CloudSave& Save() { return m_save; }
    static std::string GetActiveExperimentGroupId();

    // True once the server has deleted it. Raises "VriskServerAccountDeleted", with the result only in that case.
    RoutineOf<bool> DeleteServerAccount();

private:
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);

    VriskServer& m_server;
    std::string m_id;
    CloudSave m_save;
    bool m_isDeleting = false;
};
