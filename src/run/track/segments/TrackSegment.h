#pragma once
#include "run/lanes/Spline.h"
#include "run/track/segments/WorldTransformLock.h"
#include "run/track/zones/TrackDatabase.h"

class GameplayTemplate;

// A piece of the track, with three lanes. Finds some child objects by their names: entrances ("in_..."), exits
// ("out_..."), camera positions ("cam_...") and reflections ("..._ref").
class TrackSegment : public Component, public Pooled {
public:
    struct JoinPoint {
        const std::string& Name() const { return transform->Name(); }
        // Moves the whole segment, so that this entrance or exit lies exactly on `target`.
        void StitchTo(const Object& target) const;

        Ref<Object> transform;
        int firstLane = 0, laneCount = 0;
    };

    // A camera position in a set piece. The camera goes there when the runner passes `zoltGate`.
    struct CameraKeyframe {
        bool IsValid() const { return bool(camera); }
        const std::string& CameraName() const { return camera->Name(); }
        // The `camera` object points backwards. The returned rotation is corrected and points forwards.
        LightweightTransform CameraTransform() const;

        Ref<Object> camera, zoltGate;
    };

    // The positions of all lanes at the entrance or at the exit of a segment.
    class LaneCollection {
    public:
        LaneCollection() = default;
        LaneCollection(std::span<const JoinPoint> joins, float laneWidth);

        int Count() const { return int(m_lanes.size()); }
        bool HasLane(int lane) const { return lane < Count(); }
        Vector3 GetLanePosition(int lane) const { return m_lanes.at(lane).CurrentTransform().Location(); }

    private:
        PooledList<WorldTransformLock> m_lanes;
    };

    // Values that the TrackChain sets when it places the segment on the track.
    struct Placement {
        TrackDatabase::TrackPiece piece;
        float trackPosition = 0, difficultyRelevantTrackPosition = 0;
        bool endSegment = false;
    };
    void Place(Placement placement, Ref<TrackSegment> previous);

    const TrackDatabase::TrackPiece& Template() const { return m_placement.piece; }
    TrackDatabase::PieceType PieceType() const { return Template().pieceType.type; }
    TrackDatabase::ElevationType Elevation() const { return Template().pieceType.elevation; }
    float TrackPosition() const { return m_placement.trackPosition; } // distance from the start of the run
    float DifficultyRelevantTrackPosition() const { return m_placement.difficultyRelevantTrackPosition; }
    float Length() const { return MiddleSpline()->Length(); }
    // True if this segment is the last of the track: a stretch without ground after the springs.
    bool EndSegment() const { return m_placement.endSegment; }
    Ref<TrackSegment> NextSegment() const { return m_nextPiece; }
    Ref<TrackSegment> PreviousSegment() const { return m_previousSegment; }
    PooledList<Ref<TrackSegment>> GetTrackFromHere();

    static Ref<TrackSegment> GetSegmentOfSpline(Ref<Spline> spline) {
        return spline ? spline->GetTrackSegment() : nullptr;
    }
    Ref<Spline> GetSpline(Track::Lane lane) const { return m_splines.at(int(lane)); }
    Ref<Spline> MiddleSpline() const { return GetSpline(Track::Lane::Middle); }
    std::span<const Ref<Spline>> Splines() const { return m_splines; }
    Track::Lane GetLaneOfSpline(Ref<Spline> spline) const; // the middle lane if the spline isn't in this segment
    // True if the lengths of all lanes have been measured, from this segment up to the distance `trackDelta` ahead.
    bool IsTrackReady(float trackDelta) const;

    bool IsMissingAnyLanes() const { return TrackDatabase::IsLaneGapType(PieceType()); }
    bool IsMissingLane(Track::Lane lane) const { return TrackDatabase::IsGapInLane(PieceType(), lane); }
    // True if the ground in this lane is a short island between two gaps. During a boost, a jump doesn't end on such an
    // island.
    bool IsSmallIsland(Track::Lane lane) const;
    // Returns a very large number if there is no gap.
    float GetDistanceToNextGap(Track::Lane lane, float currentTrackPosition) const;

    void OnStartingTemplate(const GameplayTemplate& started) { m_templatesStartedOnThisSegment.push_back(&started); }
    std::span<const GameplayTemplate* const> TemplatesStartedOnThis() const { return m_templatesStartedOnThisSegment; }
    // Makes `container`, which holds all objects of one template, a child of this segment with the same position and
    // rotation.
    void AddTemplateContainer(Object& container);
    std::span<const Ref<Object>> TemplateContainers() const { return m_templateContainers; }

    // If false, the segment and everything on it is hidden. After a change, the SegmentEnabler hides or shows the
    // objects one by one.
    bool IsGameplayEnabled() const { return m_isGameplayEnabled; }
    void SetGameplayEnabled(bool enabled);
    void PushTransformsToEnable(PooledList<Ref<Object>>& queue) const;
    void SetGameplayEnabledOn(Object& part) const;

    std::span<const JoinPoint> EntrancePoints() const { return m_entrances; }
    std::span<const JoinPoint> ExitPoints() const { return m_exits; }
    LaneCollection EntranceLanes() const { return {m_entrances, m_laneWidth}; }
    LaneCollection ExitLanes() const { return {m_exits, m_laneWidth}; }

    std::span<const CameraKeyframe> SetpieceCameraKeyframes() const { return m_setpieceCameraKeyframes; }
    bool IsSetpieceCameraAvailable() const { return !m_setpieceCameraKeyframes.empty(); }
    int SetPieceStartCameraTransitionKeyFrame() const { return m_setPieceStartCameraTransitionKeyFrame; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDespawned() override;

private:
    void RegenerateMetadata();
    void OnCharacterEnterSpline(Spline& spline);

    float m_laneWidth = 2;
    int m_setPieceStartCameraTransitionKeyFrame = 10;

    PooledList<Ref<Spline>> m_splines; // left, middle, right
    PooledList<JoinPoint> m_entrances, m_exits;
    PooledList<CameraKeyframe> m_setpieceCameraKeyframes;

    Placement m_placement;
    Ref<TrackSegment> m_nextPiece, m_previousSegment;
    bool m_isGameplayEnabled = true;
    PooledList<const GameplayTemplate*> m_templatesStartedOnThisSegment;
    PooledList<Ref<Object>> m_templateContainers;

    DESCRIBE(TrackSegment, Component, m_laneWidth, m_setPieceStartCameraTransitionKeyFrame)
};
