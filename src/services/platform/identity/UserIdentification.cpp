#include "services/platform/identity/UserIdentification.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "engine/text/Strings.h"

UserIdentification::UserIdentification() {
    if (!m_player.Take(CurrentDeviceIdentifier())) QVCoroutine::Start(RetryUntilReady(&RetrievePlayerID));
    if (!m_advertising.Take(CurrentAdvertisingIdentifier()))
        QVCoroutine::Start(RetryUntilReady(&RetrieveAdvertisingID));
}

Routine UserIdentification::RetryUntilReady(std::function<bool()> retrieve) {
    do co_await Seconds(1);
    while (!retrieve());
}

std::string UserIdentification::CurrentDeviceIdentifier() { return NewGuid(); }

std::string UserIdentification::CurrentAdvertisingIdentifier() { return NewGuid(); }

bool UserIdentification::Identifier::Take(std::string newText) {
    text = std::move(newText);
    return isReady = !text.empty();
}

const std::string& UserIdentification::Identifier::Read(std::string_view kind) const {
    if (!isReady) QVOutput::LogError("{} ID is still null or empty.", kind);
    return text;
}
