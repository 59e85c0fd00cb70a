#include "run/player/looks/VriskModelChanger.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/renderers/SkinnedRenderer.h"
#include "run/powerups/monitors/VriskMeter.h"

REGISTER_TYPE(VriskModelChanger);

namespace {

bool IsBoosting() { return VriskMeter::NotNull() && VriskMeter::Instance()->IsVrisking(); }

}

void VriskModelChanger::OnCreate() {
    if (const auto renderer = m_vriskModel->FindBelow<SkinnedRenderer>())
        m_defaultMaterial = renderer->SharedMaterial();
}

void VriskModelChanger::OnEnable() {
    m_isVisible = true;
    SetVisualState(IsBoosting());
}

void VriskModelChanger::OnStart() {
    EventDispatch::RegisterInterest("OnVriskMeterTriggered", this, &VriskModelChanger::Event_OnVriskMeterTriggered);
    EventDispatch::RegisterInterest("OnVriskFinished", this, &VriskModelChanger::Event_OnVriskFinished);
    // The previous run may have been quit during a boost.
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &VriskModelChanger::Event_OnVriskFinished);
}

void VriskModelChanger::SetIsVisible(bool visible) {
    QVOutput::Log("IsVisible: {}", visible ? "True" : "False");
    m_isVisible = visible;
    SetVisualState(IsBoosting());
}

void VriskModelChanger::SetVisualState(bool isVrisking) {
    m_standardModel->SetActive(m_isVisible && !isVrisking);
    m_vriskModel->SetActive(m_isVisible && isVrisking);
}

void VriskModelChanger::SetGolden(bool isGolden, Ref<Material> golden) {
    for (const Ref<SkinnedRenderer>& renderer : m_vriskModel->FindAllBelow<SkinnedRenderer>(Include::Inactive))
        renderer->SetMaterial(isGolden ? golden : m_defaultMaterial);
}

void VriskModelChanger::Event_OnVriskMeterTriggered(bool enabled) {
    if (enabled) SetVisualState(true);
}
