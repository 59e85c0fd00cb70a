/*
 * Provides the session's player and advertising ids, and retries in the background for one that is
 * not ready at construction.
 */
#include "online/platform/identity/UserIdentification.h"

#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "engine/text/Strings.h"

UserIdentification::UserIdentification() {
    if (!m_player.isReady) QVCoroutine::Start(RetryUntilReady(&RetrievePlayerID));
    if (!m_advertising.isReady) QVCoroutine::Start(RetryUntilReady(&RetrieveAdvertisingID));
}

Routine UserIdentification::RetryUntilReady(std::function<bool()> retrieve) {
    // The wait comes first, so retrieve, which goes through the shared object, does not run while
    // that object's constructor is still starting the routine.
    do co_await Seconds(1);
    while (!retrieve());
}

std::string UserIdentification::CurrentDeviceIdentifier() { return NewGuid(); }

const std::string& UserIdentification::Identifier::Read(std::string_view kind) const {
    // Only logs: the text is returned even when it is not ready, and may then be empty.
    if (!isReady) QVOutput::LogError("{} ID is still null or empty.", kind);
    return text;
}
