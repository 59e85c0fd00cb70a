#include "services/server/Gatekeeper.h"
#include "common/events/EventDispatch.h"

Routine Gatekeeper::Connect() {
    m_connectionResult = Connection{Status::ConnectionFailure, ServerErrorTypes::GATEKEEPER_NO_RESPONSE_DATA};
    EventDispatch::GenerateEvent("GatekeeperConnectionAttempt", *m_connectionResult);
    co_return;
}
