#pragma once
#include "common/AppModes.h"
#include "run/cameras/CameraType.h"
#include "run/track/segments/TrackSegment.h"

// Films a loop, corkscrew or bend. The camera moves from keyframe to keyframe while the runner moves from gate to gate
// on the track.
class CameraTypeSetPiece : public CameraType {
public:
    // The camera's path between two keyframes, as a Catmull-Rom curve.
    class SubSpline {
    public:
        using Controls = std::array<LightweightTransform, 4>;

        SubSpline(const Controls& controls, float stepping, float resolution);
        LightweightTransform operator[](float share) const; // pose at this fraction of the path's length
        void DrawDebug(const Object& entry) const; // draws the path white and the view directions yellow, for one frame

    private:
        PooledList<LightweightTransform> m_cachedTransforms;
        PooledList<float> m_cachedDistances; // distance along the path for each of the m_cachedTransforms
    };

    // Films a loop, corkscrew or bend with this camera, until the runner passes the gate of
    // keyframes[startTransitionFrame].
    void ActivateSetPiece(Object& entry, std::span<const TrackSegment::CameraKeyframe> keyframes,
                          int startTransitionFrame);
    void Cleanup();
    static float FindTargetSpeed(); // the runner's speed, or 0 if there is no runner

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct Progress {
        int gate; // index of the gate that the runner passed most recently, or -1 before the first gate
        float share, squaredDistance;
    };

    void Event_ResetGameState(AppMode) { Cleanup(); }
    Progress ProgressAfter(int gate, Vector3 runner) const;
    Progress NearestProgress() const;
    void HandBack();

    float m_splineStepping = 0.05f, m_splineResolution = 0.2f;
    float m_introSmoothing = 0.2f; // seconds

    Ref<Object> m_entryTransform; // start of the set piece; the camera's path is relative to this object
    PooledList<Ref<Object>> m_zoltGates;
    PooledList<SubSpline> m_cameraSpline; // the camera's path: part number i leads to keyframe number i
    int m_previousBestKeyframe = -1, m_startTransitionFrame = -1;
    bool m_finished = false, m_isFirstUpdate = false;

    DESCRIBE(CameraTypeSetPiece, CameraType, m_splineStepping, m_splineResolution, m_introSmoothing)
};
