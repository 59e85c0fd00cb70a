#pragma once
#include "core/config/ScriptableObjectWithGuid.h"

namespace Quovell {

// Something that can be had in several qualities.
class ScalableFeature : public Asset {
public:
    std::string ID;

    DESCRIBE(ScalableFeature, Asset, ID)
};

// Gives features their levels of quality.
class PerformanceProfile : public ScriptableObjectWithGuid {
public:
    ENUMERATION(QualityLevel, VeryLow = -200, Low = -100, Medium = 0, High = 100, VeryHigh = 200)

    struct PerformanceAttribute {
        Ref<ScalableFeature> Feature;
        QualityLevel Level = QualityLevel::Medium;

        DESCRIBE(PerformanceAttribute, void, Feature, Level)
    };

    const PerformanceAttribute* GetAttribute(std::string_view featureId) const; // the first; none without one
    const PerformanceAttribute* GetAttribute(const ScalableFeature& feature) const { return GetAttribute(feature.ID); }
    QualityLevel LevelOf(Ref<ScalableFeature> feature) const; // medium for one that it says nothing about
    bool IsSupported(const PerformanceAttribute& required) const { return LevelOf(required.Feature) >= required.Level; }
    bool IsExactlySupported(const PerformanceAttribute& required) const {
        return LevelOf(required.Feature) == required.Level;
    }

    Listeners<> OnProfileUpdated; // for a tool to raise when it has edited the profile

protected:
    std::vector<PerformanceAttribute> m_attributes;

    DESCRIBE(PerformanceProfile, ScriptableObjectWithGuid, m_attributes)
};

}

using Quovell::PerformanceProfile;
