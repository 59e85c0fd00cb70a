#include "shell/device/FeatureSupport.h"
#include "core/QVCRC32.h"

REGISTER_TYPE(FeatureSupport);

void FeatureSupport::OnCreate() {
    s_instance = this;
    for (const SupportedDevices::Support& feature : m_supportedFeatureList)
        m_cachedResponses.emplace(QVCRC32::Generate(feature.m_supportID, QVCRC32::Case::Lower),
                                  feature.CoversThisDevice());
}

bool FeatureSupport::IsSupported(std::string_view id) {
    if (!s_instance) return false;
    const auto& responses = s_instance->m_cachedResponses;
    const auto found = responses.find(QVCRC32::Generate(id, QVCRC32::Case::Lower));
    return found != responses.end() && found->second;
}
