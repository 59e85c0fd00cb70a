#include "run/player/TargetMarker.h"
#include "engine/graphics/renderers/LooseDraws.h"

namespace {

constexpr float degreesPerSecond = 360;
// Where the marker is drawn between the camera (0) and the enemy (1). Below 1, so that the ground doesn't hide the
// marker.
constexpr float nearer = 0.6f;

}

float TargetMarker::Appearance(float seconds) const {
    return m_targetsAppearInstantly ? 1 : InverseLerp(0, m_targetAppearDuration, seconds);
}

void TargetMarker::Draw(Vector3 position, Vector3 cameraPosition, bool good, float appearance, float closeness) const {
    if (m_targetsAppearInstantly) closeness = 1;
    Colour colour = good ? m_goodTargetColour : m_badTargetColour;
    colour.a = Lerp(m_initialAlpha, m_finalAlpha, appearance);

    const Quaternion facing = LookRotation(cameraPosition - position);
    const float spin = float(std::fmod(Clock::UnscaledTime() * degreesPerSecond, 360));
    const auto drawRing = [&](Ref<Material> material, float angle, float initialScale) {
        if (!material) return;
        material->SetColour(colour);
        const Vector3 scale(Lerp(initialScale, m_finalTargetScale, closeness) * nearer);
        DrawMesh(m_planeMesh, material,
                 MakeMatrix(Lerp(cameraPosition, position, nearer), facing * FromEuler(0, 0, angle), scale));
    };
    drawRing(m_innerTargetMaterial, spin, m_initialTargetScale);
    drawRing(m_outerTargetMaterial, -spin, m_initialTargetScale * m_outTargetInitialScaling);
}
