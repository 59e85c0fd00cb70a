#pragma once
#include "core/performance/PerformanceFollower.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// Base class of the graphics settings for one quality level.
struct VisualQualityConfiguration {
    PerformanceProfile::QualityLevel m_qualityLevel = PerformanceProfile::QualityLevel::Medium;

    DESCRIBE(VisualQualityConfiguration, void, m_qualityLevel)
};

struct VessaQualityConfiguration : VisualQualityConfiguration {
    void Apply() const;

    std::string m_vessaQualitySetting = "Medium"; // one of Screen::QualityLevels()

    DESCRIBE(VessaQualityConfiguration, VisualQualityConfiguration, m_vessaQualitySetting)
};

struct FramerateConfiguration : VisualQualityConfiguration {
    void Apply() const;

    int m_targetFramerate = 60;

    DESCRIBE(FramerateConfiguration, VisualQualityConfiguration, m_targetFramerate)
};

struct ResolutionScaleConfiguration : VisualQualityConfiguration {
    void Apply() const;

    float m_resolutionScale = 1; // scales the resolution of the 3D scene

    DESCRIBE(ResolutionScaleConfiguration, VisualQualityConfiguration, m_resolutionScale)
};

// Sets the engine's quality level, frame rate and resolution by the active PerformanceProfile. Must be in the boot
// scene: SystemAction::Initialise, which starts this system, is sent only once, during start-up.
class VisualQualityManager : public PerformanceFollower, public ISystem {
public:
    // Returns the first configuration for the given quality level. If there is none, returns the first configuration in
    // the list.
    template <class T>
    static const T& GetConfiguration(const std::vector<T>& configurations, PerformanceProfile::QualityLevel quality) {
        const auto found = std::ranges::find(configurations, quality, &T::m_qualityLevel);
        return found == configurations.end() ? configurations.at(0) : *found;
    }

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnPerformanceProfileUpdated(PerformanceProfile& profile) override;

private:
    template <class T>
    static void UpdateVisualFeature(const PerformanceProfile& profile, Ref<ScalableFeature> feature,
                                    const std::vector<T>& configurations) {
        GetConfiguration(configurations, profile.LevelOf(feature)).Apply();
    }

    Ref<ScalableFeature> m_vessaQualityConfig, m_framerateConfig, m_resolutionScaleConfig;
    std::vector<VessaQualityConfiguration> m_vessaQualityConfigurations;
    std::vector<FramerateConfiguration> m_framerateConfigurations;
    std::vector<ResolutionScaleConfiguration> m_resolutionScaleConfigurations;

    DESCRIBE(VisualQualityManager, PerformanceFollower, m_vessaQualityConfig, m_vessaQualityConfigurations,
             m_framerateConfig, m_framerateConfigurations, m_resolutionScaleConfig, m_resolutionScaleConfigurations)
};

}

using Quovell::VisualQualityManager;
