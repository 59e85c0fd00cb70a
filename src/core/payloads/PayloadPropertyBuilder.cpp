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
    StopRoutine(m_pendingUpdates[family]);
    const Ref<Running> waiting =
        QVCoroutine::Start(ApplyWhenAllowed(m_isAllowedToUpdate, std::move(apply), std::move(completion)));
    // One that has run at once may have handed in the next batch from its completion.
    if (waiting) m_pendingUpdates[family] = waiting;
}

void PayloadPropertyBuilder::CleanupPendingUpdates() {
    for (const auto& [family, waiting] : std::exchange(m_pendingUpdates, {})) StopRoutine(waiting);
}

void PayloadPropertyBuilder::UpdateProperty(std::type_index family, const std::string& identifier, const void* data,
                                            bool clearCollection) {
    // Identifiers come from outside: one may name a payload of another family, which would misread the data.
    const auto found = m_propertyReferences.find(identifier);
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
