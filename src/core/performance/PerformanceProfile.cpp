#include "core/performance/PerformanceProfile.h"

namespace Quovell {

REGISTER_TYPE(ScalableFeature);
REGISTER_TYPE(PerformanceProfile);

const PerformanceProfile::PerformanceAttribute* PerformanceProfile::GetAttribute(std::string_view featureId) const {
    for (const PerformanceAttribute& attribute : m_attributes)
        if (attribute.Feature && attribute.Feature->ID == featureId) return &attribute;
    return nullptr;
}

bool PerformanceProfile::IsSupported(const PerformanceAttribute& required) const {
    const PerformanceAttribute* attribute = required.Feature ? GetAttribute(*required.Feature) : nullptr;
    return attribute ? attribute->Level >= required.Level : required.Level > QualityLevel::Medium;
}

PerformanceProfile::QualityLevel PerformanceProfile::LevelOf(Ref<ScalableFeature> feature) const {
    const PerformanceAttribute* attribute = feature ? GetAttribute(*feature) : nullptr;
    return attribute ? attribute->Level : QualityLevel::Medium;
}

}
