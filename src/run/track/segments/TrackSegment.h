#pragma once
#include "run/lanes/Spline.h"
#include "run/track/segments/WorldTransformLock.h"
#include "run/track/zones/TrackDatabase.h"

class GameplayTemplate;

// One laid piece of track: three lane splines between an entrance and an exit, and a link in the TrackChain.
// It knows its parts by their names: joins "in_3_1" and "out_3_1" (three lanes, first join), camera hints
// "cam_transform_0" with "cam_zolt_0", and reflections that end in "_ref".
class TrackSegment : public Component, public Pooled {
public:
    struct JoinPoint {
        const std::string& Name() const { return transform->Name(); }
        // Moves the whole piece, so that this join lies exactly on the target.
        void StitchTo(const Object& target) const;

        Ref<Object> transform;
        int firstLane = 0, laneCount = 0;
    };

    // Where the camera of a set piece stands when the runner passes the gate.
    struct CameraKeyframe {
        bool IsValid() const { return bool(camera); }
        const std::string& CameraName() const { return camera->Name(); }
        LightweightTransform CameraTransform() const; // it looks along the hint's back

        Ref<Object> camera, zoltGate;
    };

    // The places of the lanes at all joins of one end.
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

    // What the chain tells it when it is laid.
    struct Placement {
        TrackDatabase::TrackPiece piece;
        float trackPosition = 0, difficultyRelevantTrackPosition = 0;
        bool endSegment = false;
    };
    void Place(Placement placement, Ref<TrackSegment> previous);

    const TrackDatabase::TrackPiece& Template() const { return m_placement.piece; }
    TrackDatabase::PieceType PieceType() const { return Template().pieceType.type; }
    TrackDatabase::ElevationType Elevation() const { return Template().pieceType.elevation; }
    float TrackPosition() const { return m_placement.trackPosition; } // of its start
    float DifficultyRelevantTrackPosition() const { return m_placement.difficultyRelevantTrackPosition; }
    float Length() const { return MiddleSpline()->Length(); }
    bool EndSegment() const { return m_placement.endSegment; } // the air after the last springs of a track
    Ref<TrackSegment> NextSegment() const { return m_nextPiece; }
    Ref<TrackSegment> PreviousSegment() const { return m_previousSegment; }
    PooledList<Ref<TrackSegment>> GetTrackFromHere();

    static Ref<TrackSegment> GetSegmentOfSpline(Ref<Spline> spline) {
        return spline ? spline->GetTrackSegment() : nullptr;
    }
    Ref<Spline> GetSpline(Track::Lane lane) const { return m_splines.at(int(lane)); }
    Ref<Spline> MiddleSpline() const { return GetSpline(Track::Lane::Middle); }
    std::span<const Ref<Spline>> Splines() const { return m_splines; }
    Track::Lane GetLaneOfSpline(Ref<Spline> spline) const; // the middle, for a stranger
    // All splines are measured, on the pieces that start up to that far after this one does.
    bool IsTrackReady(float trackDelta) const;

    bool IsMissingAnyLanes() const { return TrackDatabase::IsLaneGapType(PieceType()); }
    bool IsMissingLane(Track::Lane lane) const { return TrackDatabase::IsGapInLane(PieceType(), lane); }
    // Too little ground between two gaps to be put back on.
    bool IsSmallIsland(Track::Lane lane) const;
    float GetDistanceToNextGap(Track::Lane lane, float currentTrackPosition) const; // a million, if none comes

    void OnStartingTemplate(const GameplayTemplate& started) { m_templatesStartedOnThisSegment.push_back(&started); }
    std::span<const GameplayTemplate* const> TemplatesStartedOnThis() const { return m_templatesStartedOnThisSegment; }
    // For what a template places. It takes the piece's place and rotation, and goes with the piece.
    void AddTemplateContainer(Object& container);
    std::span<const Ref<Object>> TemplateContainers() const { return m_templateContainers; }

    // Whether it and all on it shows. The SegmentEnabler applies that, one part at a time.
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
