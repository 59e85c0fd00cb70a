#include "run/player/HeightToggles.h"
#include "engine/graphics/Camera.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackGenerator.h"

namespace {

const TrackGenerationParameters& Parameters() { return TrackGenerator::Instance()->GenerationParams(); }

bool IsBelow(const Camera& camera) {
    return camera.GetObject().Position().y <= Parameters().SetPieceHeightToggleTrigger();
}

void FindByName(Ref<Object>& object, const std::string& name) {
    if (!object && !name.empty()) object = Scene::FindByName(name);
}

}

void HeightToggles::FindObjects() {
    FindByName(m_toggleOnAboveObject, Parameters().SetPieceHeightToggleOnAbove());
    FindByName(m_toggleOnBelowObject, Parameters().SetPieceHeightToggleOnBelow());
    if (!m_toggleOnAboveWater) m_toggleOnAboveWater = Scene::FindByTag("WaterTopMap");
    m_camera = Camera::Main();
}

void HeightToggles::SetToggleObjectsActive() {
    if (!m_camera) return;
    m_cameraWasBelow = IsBelow(*m_camera);
    for (const Ref<Object>& object : {m_toggleOnAboveObject, m_toggleOnAboveWater})
        if (object) object->SetActive(!m_cameraWasBelow);
    if (m_toggleOnBelowObject) m_toggleOnBelowObject->SetActive(m_cameraWasBelow);

    LayerMask layers = m_camera->CullingMask();
    layers.Set(LayerNamed("Underwater"), m_cameraWasBelow);
    m_camera->SetCullingMask(layers);
}

void HeightToggles::Update() {
    if (m_camera && IsBelow(*m_camera) != m_cameraWasBelow) SetToggleObjectsActive();
}
