#pragma once
#include "core/performance/PerformanceProfile.h"

namespace Quovell {

// A performance profile that tools can edit and save as a JSON file.
class PerformanceProfileCustom : public PerformanceProfile {
public:
    // Returns an empty profile if there is no file. Logs an error if the file is damaged or names an unknown feature.
    static PerformanceProfileCustom& LoadOrCreate(std::string_view path, std::string name);
    static void DeleteFrom(std::string_view path);

    std::span<PerformanceAttribute> Attributes() { return m_attributes; }
    // Adds the features to the profile, with the quality level Medium. Existing features stay.
    void SetAttributes(std::span<const Ref<ScalableFeature>> scalableFeatures);
    static std::string GetAttributeSetting(const PerformanceAttribute& attribute); // such as "Shadows (High)"
    // raises the level by one; after the highest comes the lowest
    static void UpdateAttribute(PerformanceAttribute& attribute);

    void Save(std::string_view path) const;
    void UpdateAndSaveProfile(std::string_view path) const; // activates this profile, then saves it

    DESCRIBE(PerformanceProfileCustom, PerformanceProfile)
};

}

using Quovell::PerformanceProfileCustom;
