#pragma once
#include "common/AppModes.h"
#include "run/cameras/CameraType.h"
#include "run/track/segments/TrackSegment.h"

// Films a loop, corkscrew or bend from the places that its segment names. While the runner goes from one gate to the
// next, the camera goes the same share of the way from one keyframe to the next. Lives below the scheduler.
class CameraTypeSetPiece : public CameraType {
public:
    // The part of the path between two keyframes: a Catmull-Rom curve of poses, sampled by its length.
    class SubSpline {
    public:
        using Controls = std::array<LightweightTransform, 4>;

        SubSpline(const Controls& controls, float stepping, float resolution);
        LightweightTransform operator[](float share) const; // of its length
        void DrawDebug(const Object& entry) const;          // its way in white, its views in yellow, for this frame

    private:
        PooledList<LightweightTransform> m_cachedTransforms;
        PooledList<float> m_cachedDistances; // from 0 to its length
    };

    // Takes the view, and hands it back once the runner has passed the gate of the keyframe `startTransitionFrame`.
    void ActivateSetPiece(Object& entry, std::span<const TrackSegment::CameraKeyframe> keyframes,
                          int startTransitionFrame);
    void Cleanup();
    static float FindTargetSpeed(); // the runner's; 0 without one

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct Progress {
        int gate; // the last one passed; -1 before the first
        float share, squaredDistance;
    };

    void Event_ResetGameState(AppMode) { Cleanup(); }
    Progress ProgressAfter(int gate, Vector3 runner) const;
    Progress NearestProgress() const;
    void HandBack();

    float m_splineStepping = 0.05f, m_splineResolution = 0.2f;
    float m_introSmoothing = 0.2f; // seconds

    Ref<Object> m_entryTransform; // the path's positions are seen from it, so they go along when the world is moved
    PooledList<Ref<Object>> m_zoltGates;
    PooledList<SubSpline> m_cameraSpline; // up to each gate
    int m_previousBestKeyframe = -1, m_startTransitionFrame = -1;
    bool m_finished = false, m_isFirstUpdate = false;

    DESCRIBE(CameraTypeSetPiece, CameraType, m_splineStepping, m_splineResolution, m_introSmoothing)
};
