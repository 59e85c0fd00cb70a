#include "progress/stats/StatListener.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"

void StatListener::RegisterForStat(StatType type, StatCallback callback) {
    auto& callbacks = m_statCallbacks.at(int(type));
    if (!callbacks) callbacks.emplace();
    if (m_deliveries == 0) std::erase_if(*callbacks, [](StatCallback old) { return !old; });
    callbacks->push_back(callback);
}

void StatListener::UnregisterForStat(StatType type, StatCallback callback) {
    auto& callbacks = m_statCallbacks.at(int(type));
    if (!callbacks)
        return QVOutput::LogError("Attempting to unregister for: {} when nothing has been registered.", NameOf(type));
    if (const auto found = std::ranges::find(*callbacks, callback); found != callbacks->end()) *found = {};
}

void StatListener::CommonInvokeStatCallback(StatType type, Payload payload) {
    const Ref<StatListener> self = Shared<SystemRef<StatListener>>().GetSafe();
    if (!self) return;
    const auto& callbacks = self->m_statCallbacks.at(int(type));
    if (!callbacks) return;

    ++self->m_deliveries;
    const Finally delivered([self] { --self->m_deliveries; });
    for (std::size_t i = callbacks->size(); i-- > 0;) {
        const StatCallback callback = (*callbacks)[i]; // a copy, because the call may make the list grow
        callback(payload);
    }
}

bool StatListener::ValidateStatType(StatType type, std::span<const StatType> supported) {
    if (std::ranges::count(supported, type) > 0) return true;
    QVOutput::LogError(
        "StatListener::ValidateStatTypes() Attempting to invoke using StatType {} which is not supported for the "
        "requested InvokeStat() method. Please follow the call stack for further information.",
        NameOf(type));
    return false;
}

bool StatListener::ValidateData(StatType type, Payload payload) {
    const auto isAmount = [](const StatData& data) {
        return std::holds_alternative<int>(data) || std::holds_alternative<float>(data);
    };
    if (std::ranges::any_of(payload, isAmount)) return true;
    if (payload.empty())
        QVOutput::LogError("StatListener::CommonInvokeStatCallback() Provided data is null or size 0 for StatType: {}",
                           NameOf(type));
    else
        QVOutput::LogError("StatListener::ValidateData() Data is invalid for StatType: {}. There should be one int or "
                           "float data present.",
                           NameOf(type));
    return false;
}
