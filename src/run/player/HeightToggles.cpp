#include "run/player/HeightToggles.h"
#include "engine/graphics/Camera.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackGenerator.h"

namespace {

const TrackGenerationParameters& Parameters() { return TrackGenerator::Instance()->GenerationParams(); }

// Negative below the water line.
float HeightOf(const Camera& camera) {
    return camera.GetObject().Position().y - Parameters().SetPieceHeightToggleTrigger();
}

void FindByName(Ref<Object>& object, const std::string& name) {
    if (!object && !name.empty()) object = Scene::FindByName(name);
}

}

void HeightToggles::FindObjects() {
    FindByName(m_toggleOnAboveObject, Parameters().SetPieceHeightToggleOnAbove());
    FindByName(m_toggleOnBelowObject, Parameters().SetPieceHeightToggleOnBelow());
    if (!m_toggleOnAboveWater) m_toggleOnAboveWater = Scene::FindByTag("WaterTopMap");
    if (!m_toggleOnBelowWater) m_toggleOnBelowWater = Scene::FindByTag("WaterBottom");
    m_camera = Camera::Main();
}

void HeightToggles::SetToggleObjectsActive() {
    if (!m_camera) return;
    m_cameraWasBelow = HeightOf(*m_camera) <= 0;
    for (const Ref<Object>& object : {m_toggleOnAboveObject, m_toggleOnAboveWater})
        if (object) object->SetActive(!m_cameraWasBelow);
    for (const Ref<Object>& object : {m_toggleOnBelowObject, m_toggleOnBelowWater})
        if (object) object->SetActive(m_cameraWasBelow);

    LayerMask layers = m_camera->CullingMask();
    layers.Set(LayerNamed("Underwater"), m_cameraWasBelow);
    m_camera->SetCullingMask(layers);
}

void HeightToggles::Update() {
    if (!m_camera) return;
    const float height = HeightOf(*m_camera);
    if (m_cameraWasBelow ? height > 0 : height < 0) SetToggleObjectsActive();
}

void HeightToggles::ReactivateWater() {
    if (m_toggleOnBelowWater) m_toggleOnBelowWater->SetActive(true);
}
