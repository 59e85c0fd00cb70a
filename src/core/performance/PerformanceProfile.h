#pragma once
#include "core/config/ScriptableObjectWithGuid.h"

namespace Quovell {

// A part of the graphics that has several quality levels, such as the resolution.
class ScalableFeature : public Asset {
public:
    std::string ID;

    DESCRIBE(ScalableFeature, Asset, ID)
};

// Determines the quality level of each graphics feature, such as the resolution.
class PerformanceProfile : public ScriptableObjectWithGuid {
public:
    ENUMERATION(QualityLevel, VeryLow = -200, Low = -100, Medium = 0, High = 100, VeryHigh = 200)

    struct PerformanceAttribute {
        Ref<ScalableFeature> Feature;
        QualityLevel Level = QualityLevel::Medium;

        DESCRIBE(PerformanceAttribute, void, Feature, Level)
    };

    const PerformanceAttribute* GetAttribute(std::string_view featureId) const; // null if there is none
    const PerformanceAttribute* GetAttribute(const ScalableFeature& feature) const { return GetAttribute(feature.ID); }
    QualityLevel LevelOf(Ref<ScalableFeature> feature) const; // Medium if the profile does not list the feature
    // If the profile does not list the feature, it supports exactly the levels above Medium.
    bool IsSupported(const PerformanceAttribute& required) const;
    bool IsExactlySupported(const PerformanceAttribute& required) const {
        return LevelOf(required.Feature) == required.Level;
    }

    Listeners<> OnProfileUpdated; // call this after editing the profile, so that the game applies the change

protected:
    std::vector<PerformanceAttribute> m_attributes;

    DESCRIBE(PerformanceProfile, ScriptableObjectWithGuid, m_attributes)
};

}

using Quovell::PerformanceProfile;
