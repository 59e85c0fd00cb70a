/*
 * Places the shadow under the character's mesh in each frame and hides it when there is no ground
 * below. Nothing changes while the runner or the main camera is missing.
 */
#include "run/player/looks/Zolt_Shadow.h"
#include "engine/graphics/renderers/Renderer.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltMenuAnimationsControl.h"

REGISTER_TYPE(Zolt_Shadow);

void Zolt_Shadow::OnCreate() { GetObject().FindAllBelow(m_renderers); }

void Zolt_Shadow::OnUpdate() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    const Ref<CameraTypeMain> camera = BehindCamera::GetMainCamera();
    if (!runner || !camera) return;
    const bool hasGround = !runner->TrackerOverGap() && !runner->IsFalling();
    // This comes before the return below, so visibility stays current even while the position
    // can't be updated.
    for (const Ref<Renderer>& renderer : m_renderers) renderer->SetEnabled(hasGround);

    const bool inMenu = Zolt::MenuAnimationControl()->Enabled();
    if (!inMenu && !runner->InternalTracker()) return; // between two tracks

    const Object& body = *Zolt::MeshTransform();
    Vector3 place = body.Position();
    // Keeps the mesh's x and z but takes the ground's height, so the shadow stays down during a
    // jump.
    place.y = inMenu ? runner->GetObject().Position().y : runner->IdealPosition().Location().y;
    GetObject().SetPose(place + Normalised(camera->GetObject().Position() - place) * m_shadowBias, body.Rotation());
}
