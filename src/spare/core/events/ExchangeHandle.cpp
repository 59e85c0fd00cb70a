/*
 * Logs which callback, by type, method and target, tried to subscribe through an invalid handle.
 */
#include "spare/core/events/ExchangeHandle.h"
#include "core/logging/QVOutput.h"

void Quovell::IExchangeHandle::Refuse(std::string_view subscriber, const void* method, const void* target) {
    QVOutput::LogError("Subscribing from an invalid exchange handle: {} Method: {} Target: {}", subscriber, method,
                       target);
}
