#include "online/server/Gatekeeper.h"
#include "common/events/EventDispatch.h"

namespace {
constexpr int noResponseStatus = 999;
}

Routine Gatekeeper::Connect() {
    m_connectionResult = Connection{.status = noResponseStatus};
    EventDispatch::GenerateEvent("GatekeeperConnectionAttempt", *m_connectionResult);
    co_return;
}
