#include "run/cameras/types/CameraTypeSetPiece.h"
#include "common/events/EventDispatch.h"
#include "core/maths/Utils.h"
#include "core/scene/DebugArrow.h"
#include "engine/graphics/Camera.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(CameraTypeSetPiece);

namespace {

constexpr float handBackTime = 0.5f;
constexpr int mostGates = 50; // enough for the longest loop, corkscrew or bend
constexpr float firstLookAtDistance = 5, lookAtDistance = 10;
// Debug arrows closer to the camera aren't drawn, because they would fill the picture.
constexpr float undrawnRadius = 6;
Setting<bool> drawPath("draw-camera-path", false,
                       "draws the path of the camera through a set piece, in development builds");

}

CameraTypeSetPiece::SubSpline::SubSpline(const Controls& controls, float stepping, float resolution) {
    Spline::ControlList positions, forwards, ups;
    for (std::size_t i = 0; i < controls.size(); ++i) {
        positions[i] = controls[i].Location();
        forwards[i] = controls[i].Forwards();
        ups[i] = controls[i].Up();
    }

    Vector3 previous = positions[1];
    float length = 0, sinceSample = resolution;
    for (float parameter = 0;; parameter += stepping) {
        const float t = std::min(parameter, 1.0f);
        const Vector3 point = Spline::CalculatePoint(positions, t);
        const float step = Distance(point, previous);
        length += step;
        if (t == 1 || sinceSample >= resolution) {
            m_cachedTransforms.emplace_back(
                point, LookRotation(Spline::CalculatePoint(forwards, t), Spline::CalculatePoint(ups, t)));
            m_cachedDistances.push_back(length);
            sinceSample = 0;
        }
        if (t == 1) return;
        sinceSample += step;
        previous = point;
    }
}

LightweightTransform CameraTypeSetPiece::SubSpline::operator[](float share) const {
    const float length = m_cachedDistances.back(), target = length * share;
    if (share >= 0.99999f) return m_cachedTransforms.back();
    // A path of length 0 has all its points at the same position. Only turn the camera, from the first direction to the
    // final one.
    if (length == 0) return LightweightTransform::Lerp(m_cachedTransforms.front(), m_cachedTransforms.back(), share);

    const std::size_t next = std::ranges::upper_bound(m_cachedDistances, target) - m_cachedDistances.begin();
    return LightweightTransform::Lerp(m_cachedTransforms[next - 1], m_cachedTransforms[next],
                                      InverseLerp(m_cachedDistances[next - 1], m_cachedDistances[next], target));
}

void CameraTypeSetPiece::SubSpline::DrawDebug(const Object& entry) const {
    const Ref<Camera> camera = Camera::Main();
    Vector3 previous = entry.ToWorld(m_cachedTransforms.front().Location());
    for (const LightweightTransform& sample : m_cachedTransforms) {
        const Vector3 point = entry.ToWorld(sample.Location());
        const Vector3 from = std::exchange(previous, point);
        if (camera && Distance(point, camera->GetObject().Position()) < undrawnRadius) continue;
        if (point != from) Quovell::DebugArrow::DrawDebugRay(from, point - from, Colours::white);
        Quovell::DebugArrow::DrawDebugRay(point, sample.Forwards(), Colours::yellow);
    }
}

void CameraTypeSetPiece::OnStart() {
    m_zoltGates.reserve(mostGates);
    m_cameraSpline.reserve(mostGates);
    EventDispatch::RegisterInterest("ResetGameState", this, &CameraTypeSetPiece::Event_ResetGameState);
}

void CameraTypeSetPiece::ActivateSetPiece(Object& entry, std::span<const TrackSegment::CameraKeyframe> keyframes,
                                          int startTransitionFrame) {
    Cleanup();
    m_entryTransform = entry;
    m_startTransitionFrame = startTransitionFrame;

    BehindCamera& behind = *BehindCamera::Instance();
    const LightweightTransform view(behind.GetCamera()->GetObject());
    PooledList<LightweightTransform> knots{{entry.ToLocal(view.Location()), view.Orientation()}};
    for (const TrackSegment::CameraKeyframe& keyframe : keyframes) {
        const LightweightTransform pose = keyframe.CameraTransform();
        knots.emplace_back(entry.ToLocal(pose.Location()), pose.Orientation());
        m_zoltGates.push_back(keyframe.zoltGate);
    }
    const int last = int(knots.size()) - 1;
    for (int i = 0; i < last; ++i)
        m_cameraSpline.emplace_back(
            SubSpline::Controls{knots[std::max(i - 1, 0)], knots[i], knots[i + 1], knots[std::min(i + 2, last)]},
            m_splineStepping, m_splineResolution);

    SetPose(view.Location(), view.Orientation(), firstLookAtDistance);
    m_finished = false;
    m_isFirstUpdate = true;
    m_previousBestKeyframe = -1;
    behind.SetActiveCamera(this, m_introSmoothing);
}

void CameraTypeSetPiece::Cleanup() {
    m_entryTransform = nullptr;
    m_zoltGates.clear();
    m_cameraSpline.clear();
}

float CameraTypeSetPiece::FindTargetSpeed() { return Zolt::Tracker() ? Zolt::Tracker()->Speed() : 0; }

// Moves this camera along its path. This camera keeps moving after HandBack(), while the main camera blends to the next
// view.
void CameraTypeSetPiece::OnLateUpdate() {
    if (m_cameraSpline.empty()) return;
    if (!m_entryTransform || !Zolt::MeshTransform()) {
        HandBack();
        return Cleanup();
    }

    if (drawPath())
        for (const SubSpline& part : m_cameraSpline) part.DrawDebug(*m_entryTransform);

    const Progress nearest = NearestProgress();
    m_previousBestKeyframe = std::max(nearest.gate, m_previousBestKeyframe);
    const LightweightTransform sample = m_cameraSpline[m_previousBestKeyframe + 1][nearest.share];
    SetPose(m_entryTransform->ToWorld(sample.Location()), sample.Orientation(),
            m_isFirstUpdate ? firstLookAtDistance : lookAtDistance);
    m_isFirstUpdate = false;
    // Compare with >=, because the index can skip a keyframe, for example in a vertical loop.
    if (m_previousBestKeyframe >= m_startTransitionFrame) HandBack();
}

CameraTypeSetPiece::Progress CameraTypeSetPiece::ProgressAfter(int gate, Vector3 runner) const {
    const Vector3 from = (gate < 0 ? m_entryTransform : m_zoltGates[gate])->Position();
    const Vector3 way = m_zoltGates[gate + 1]->Position() - from;
    const auto [along, squaredDistance] = Utils::CalculateClosestPoint(from, Normalised(way), Length(way), runner);
    return {gate, InverseLerp(0, Length(way), along), squaredDistance};
}

CameraTypeSetPiece::Progress CameraTypeSetPiece::NearestProgress() const {
    const Vector3 runner = Zolt::MeshTransform()->Position();
    Progress nearest = ProgressAfter(-1, runner);
    for (int gate = 0; gate + 1 < std::ssize(m_zoltGates); ++gate)
        if (const Progress other = ProgressAfter(gate, runner); other.squaredDistance < nearest.squaredDistance)
            nearest = other;
    return nearest;
}

// Returns to the run's camera, unless the camera of a death or spring has taken over.
void CameraTypeSetPiece::HandBack() {
    if (std::exchange(m_finished, true)) return;
    BehindCamera& behind = *BehindCamera::Instance();
    if (behind.CurrentCameraType().Get() == this) behind.ResetToGameCamera(handBackTime);
}
