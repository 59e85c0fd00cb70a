/*
 * Applies the engine's quality level, frame rate and scene resolution scale when the performance
 * profile changes. For each feature, the profile gives a level, the level picks a configuration
 * from that feature's list, and the configuration applies itself.
 */
#include "core/performance/VisualQualityManager.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Screen.h"
#include "engine/graphics/RenderSettings.h"

namespace Quovell {

REGISTER_TYPE(VisualQualityManager);

void VessaQualityConfiguration::Apply() const {
    const std::span names = Screen::QualityLevels();
    // The engine takes an index, so the position of the name is the result: in Low, Medium, High,
    // the name Medium gives 1. An unknown name leaves the current level as it is.
    const auto found = std::ranges::find(names, m_vessaQualitySetting);
    if (found != names.end()) return Screen::SetQualityLevel(int(found - names.begin()));
    QVOutput::LogError("Quality setting \"{}\" was not found. Check the names that there are: {}.",
                       m_vessaQualitySetting, fmt::format("{}", fmt::join(names, ", ")));
}

void FramerateConfiguration::Apply() const { Screen::SetTargetFrameRate(m_targetFramerate); }

void ResolutionScaleConfiguration::Apply() const { SetSceneResolutionScale(m_resolutionScale); }

void VisualQualityManager::OnCreate() {
    ProcessManager::RegisterSystem(this);
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise,
                                      Bind<&VisualQualityManager::StartFollowing>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&VisualQualityManager::StopFollowing>(this));
}

void VisualQualityManager::OnDestroy() { ProcessManager::UnregisterSystem(this); }

void VisualQualityManager::OnPerformanceProfileUpdated(PerformanceProfile& profile) {
    // Each list needs at least one entry, because the fallback in GetConfiguration reads the first
    // one and throws if the list is empty.
    UpdateVisualFeature(profile, m_vessaQualityConfig, m_vessaQualityConfigurations);
    UpdateVisualFeature(profile, m_framerateConfig, m_framerateConfigurations);
    UpdateVisualFeature(profile, m_resolutionScaleConfig, m_resolutionScaleConfigurations);
}

}
