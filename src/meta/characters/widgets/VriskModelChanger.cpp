#include "meta/characters/widgets/VriskModelChanger.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SkinnedRenderer.h"
#include "run/powerups/monitors/VriskMeter.h"

REGISTER_TYPE(VriskModelChanger);

namespace {

bool IsBoosting() { return VriskMeter::NotNull() && VriskMeter::Instance()->IsVrisking(); }

void Show(Object& model, std::span<const Ref<SkinnedRenderer>> renderers, bool shown) {
    model.SetActive(shown);
    for (const Ref<SkinnedRenderer>& renderer : renderers) renderer->SetEnabled(shown);
}

}

void VriskModelChanger::OnCreate() {
    m_standardModel->FindAllBelow(m_standardSkinnedMeshes);
    m_vriskModel->FindAllBelow(m_vriskSkinnedMeshes);
    if (!m_vriskSkinnedMeshes.empty()) m_defaultMaterial = m_vriskSkinnedMeshes.front()->SharedMaterial();
}

void VriskModelChanger::OnEnable() {
    m_isVisible = true;
    SetVisualState(IsBoosting());
}

void VriskModelChanger::OnStart() {
    EventDispatch::RegisterInterest("OnVriskMeterTriggered", this, &VriskModelChanger::Event_OnVriskMeterTriggered);
    EventDispatch::RegisterInterest("OnVriskFinished", this, &VriskModelChanger::Event_OnVriskFinished);
}

void VriskModelChanger::SetIsVisible(bool visible) {
    QVOutput::Log("IsVisible: {}", visible ? "True" : "False");
    m_isVisible = visible;
    SetVisualState(IsBoosting());
}

void VriskModelChanger::SetVisualState(bool isVrisking) {
    Show(*m_standardModel, m_standardSkinnedMeshes, m_isVisible && !isVrisking);
    Show(*m_vriskModel, m_vriskSkinnedMeshes, m_isVisible && isVrisking);
}

void VriskModelChanger::SetGolden(bool isGolden, Ref<Material> golden) {
    for (const Ref<SkinnedRenderer>& renderer : m_vriskModel->FindAllBelow<SkinnedRenderer>(Include::Inactive))
        renderer->SetMaterial(isGolden ? golden : m_defaultMaterial);
}

void VriskModelChanger::Event_OnVriskMeterTriggered(bool enabled) {
    if (enabled) SetVisualState(true);
}
