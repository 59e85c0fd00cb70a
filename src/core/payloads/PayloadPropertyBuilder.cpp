#include "core/payloads/PayloadPropertyBuilder.h"
#include "core/routines/QVCoroutine.h"

namespace Quovell {
namespace {

Routine ApplyWhenAllowed(std::function<bool()> isAllowed, std::move_only_function<void()> apply,
                         std::function<void()> completion) {
    while (!isAllowed()) co_await NextFrame();
    apply();
    if (completion) completion();
}

}

void PayloadPropertyBuilder::Schedule(std::type_index family, Work apply, Completion completion) {
    // Cancel the earlier update. Its completion callback is never called.
    StopRoutine(m_pendingUpdates[family]);
    const Ref<Running> waiting =
        QVCoroutine::Start(ApplyWhenAllowed(m_isAllowedToUpdate, std::move(apply), std::move(completion)));
    // `waiting` is null if the update has already been applied. Don't store null, because it could overwrite a newer
    // update that `completion` has scheduled.
    if (waiting) m_pendingUpdates[family] = waiting;
}

void PayloadPropertyBuilder::CleanupPendingUpdates() {
    for (const auto& [family, waiting] : std::exchange(m_pendingUpdates, {})) StopRoutine(waiting);
}

void PayloadPropertyBuilder::UpdateProperty(std::type_index family, const std::string& identifier, const void* data,
                                            bool clearCollection) {
    const auto found = m_propertyReferences.find(identifier);
    // Ignore the data if no payload has this identifier, or if the payload expects data of another C++ type (`family`).
    if (found == m_propertyReferences.end() || found->second.family != family) return;
    const PropertyData& property = found->second;
    if (clearCollection && property.clear) property.clear();
    property.update(data);
}

void PayloadPropertyBuilder::ClearCollectionsOfType(std::type_index family) {
    for (const auto& [identifier, property] : m_propertyReferences)
        if (property.family == family && property.clear) property.clear();
}

}
