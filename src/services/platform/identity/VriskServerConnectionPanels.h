#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}
struct VriskServerConnectionInfo;

// Shows the state of the server connection, for players who contact support.
class VriskServerConnectionStatusData : public Component {
public:
    void Action_CopyDataToClipboard() const;

protected:
    void OnStart() override;
    void OnEnable() override { Refresh(/*loginHeld=*/true); }

private:
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);
    void Refresh(bool loginHeld) const;

    Ref<Text> m_accountId, m_serverURL, m_lastServerError, m_lastStatusError;

    DESCRIBE(VriskServerConnectionStatusData, Component, m_accountId, m_serverURL, m_lastServerError, m_lastStatusError,
             Action_CopyDataToClipboard)
};
