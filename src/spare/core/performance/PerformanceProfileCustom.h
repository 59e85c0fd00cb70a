#pragma once
#include "core/performance/PerformanceProfile.h"

namespace Quovell {

// A profile that tools edit and keep in a JSON file, which names its features by their ids.
class PerformanceProfileCustom : public PerformanceProfile {
public:
    // A file that is there but damaged is an error, and so is a feature that no loaded asset stands for.
    static PerformanceProfileCustom& LoadOrCreate(std::string_view path, std::string name);
    static void DeleteFrom(std::string_view path);

    std::span<PerformanceAttribute> Attributes() { return m_attributes; }
    void SetAttributes(std::span<const Ref<ScalableFeature>> scalableFeatures);    // adds them, at the middle level
    static std::string GetAttributeSetting(const PerformanceAttribute& attribute); // "Shadows (High)"
    static void UpdateAttribute(PerformanceAttribute& attribute); // one level up; from the highest to the lowest

    void Save(std::string_view path) const;
    void UpdateAndSaveProfile(std::string_view path) const; // first puts the profile of this name in force

    DESCRIBE(PerformanceProfileCustom, PerformanceProfile)
};

}

using Quovell::PerformanceProfileCustom;
