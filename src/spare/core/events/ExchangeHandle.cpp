#include "spare/core/events/ExchangeHandle.h"
#include "core/logging/QVOutput.h"

bool Quovell::IExchangeHandle::AcceptsSubscribers() const {
    if (!m_valid) QVOutput::LogError("Subscribing from an invalid exchange handle: {}", FullNameOf(typeid(*this)));
    return m_valid;
}
