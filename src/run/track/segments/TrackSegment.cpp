#include "run/track/segments/TrackSegment.h"
#include "common/AppModes.h"
#include "common/Quitting.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/renderers/Renderer.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/types/CameraTypeSetPiece.h"
#include "run/environment/SceneIdentifiers.h"
#include "run/track/objects/SpawnableObject.h"
#include "run/track/scenery/ProceduralMesh_Placement.h"
#include "run/track/segments/SegmentEnabler.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(TrackSegment);

namespace {

constexpr float smallIslandLength = 80;
constexpr int piecesToLookBack = 20;
constexpr float noGapAhead = 1000000;

// Splits the object's name at each "_", and returns the part with this index as a number. In "cam_zolt_3", the part
// with index 2 is 3.
std::optional<int> NumberInName(const Object& object, std::size_t place) {
    const auto parts = Split(object.Name(), "_");
    return place < parts.size() ? ParseNumber<int>(parts[place]) : std::nullopt;
}

// The name of an entrance or exit contains its number of lanes: "in_3" has 3 lanes.
void AddJoin(PooledList<TrackSegment::JoinPoint>& joins, Object& object) {
    const int laneCount = NumberInName(object, 1).value_or(0);
    if (laneCount > Track::LaneCount) throw std::runtime_error("can't handle track joins with more than three pieces!");
    joins.push_back({object, joins.empty() ? 0 : joins.back().firstLane + joins.back().laneCount, laneCount});
}

void AddCameraHint(std::map<int, TrackSegment::CameraKeyframe>& keyframes, Object& hint, const TrackSegment& segment) {
    const std::optional<int> key = NumberInName(hint, 2);
    if (key && hint.Name().starts_with("cam_transform")) keyframes[*key].camera = hint;
    else if (key && hint.Name().starts_with("cam_zolt")) keyframes[*key].zoltGate = hint;
    else
        throw std::runtime_error(
            fmt::format("unrecognised camera hint \"{}\" in segment {}", hint.Name(), segment.ToText()));
}

}

void TrackSegment::JoinPoint::StitchTo(const Object& target) const {
    Object& piece = *transform->Parent();
    piece.SetRotation(Normalised(target.Rotation() * Inverse(transform->LocalRotation())));
    piece.SetPosition(piece.Position() + (target.Position() - transform->Position()));
}

LightweightTransform TrackSegment::CameraKeyframe::CameraTransform() const {
    return {camera->Position(), LookRotation(-camera->Forward(), camera->Up())};
}

TrackSegment::LaneCollection::LaneCollection(std::span<const JoinPoint> joins, float laneWidth) {
    for (const JoinPoint& join : joins) {
        Object& object = *join.transform;
        const int onTheJoin = join.laneCount == Track::LaneCount ? 1 : 0;
        for (int i = 0; i < join.laneCount; ++i) {
            const Vector3 position = object.Position() - object.Right() * (float(i - onTheJoin) * laneWidth);
            m_lanes.emplace_back(object, LightweightTransform(position, noRotation));
        }
    }
}

void TrackSegment::OnCreate() {
    RegenerateMetadata();
    for (const Ref<Spline>& spline : m_splines)
        spline->OnTrackStart().Add(Bind<&TrackSegment::OnCharacterEnterSpline>(this));
}

void TrackSegment::RegenerateMetadata() {
    GetObject().FindAllBelow(m_splines);
    std::map<int, CameraKeyframe> keyframes;
    GetObject().Walk(Include::Active, [&](Object& part) {
        if (part.Name().starts_with("in_")) AddJoin(m_entrances, part);
        else if (part.Name().starts_with("out_")) AddJoin(m_exits, part);
        else if (part.Name().starts_with("cam_")) AddCameraHint(keyframes, part, *this);
        return true;
    });
    for (const auto& [key, keyframe] : keyframes) m_setpieceCameraKeyframes.push_back(keyframe);
}

void TrackSegment::OnStart() {
    if (FeatureSupport::IsSupported(SceneIdentifiers::GetFeatureID(SceneIdentifiers::WATER))) return;
    for (const Ref<Object>& child : GetObject().Children())
        if (child->Name().ends_with("_ref")) child->Destroy();
}

void TrackSegment::OnDespawned() {
    for (const Ref<SpawnableObject>& spawned : GetObject().FindAllBelow<SpawnableObject>(Include::Inactive)) {
        // Skip objects that were already removed together with their parent.
        if (!spawned || !spawned->GetObject().IsBelow(GetObject())) continue;
        spawned->GetObject().SetParent(nullptr);
        spawned->RequestDestruction();
    }
    m_nextPiece = nullptr;
}

void TrackSegment::OnCharacterEnterSpline(Spline&) {
    if (!IsSetpieceCameraAvailable() || !BehindCamera::Instance()) return;
    if (const Ref<CameraTypeSetPiece> camera = BehindCamera::Instance()->SetPieceCamera())
        camera->ActivateSetPiece((*MiddleSpline())[0].GetObject(), m_setpieceCameraKeyframes,
                                 m_setPieceStartCameraTransitionKeyFrame);
}

void TrackSegment::Place(Placement placement, Ref<TrackSegment> previous) {
    m_placement = std::move(placement);
    m_previousSegment = previous;
    if (previous) previous->m_nextPiece = this;
}

PooledList<Ref<TrackSegment>> TrackSegment::GetTrackFromHere() {
    PooledList<Ref<TrackSegment>> track;
    for (Ref<TrackSegment> piece = this; piece; piece = piece->m_nextPiece) track.push_back(piece);
    return track;
}

Track::Lane TrackSegment::GetLaneOfSpline(Ref<Spline> spline) const {
    if (!spline)
        QVOutput::LogError(
            "TrackSegment - spline is null in segment {0}. Game quitting: {1}. Game state: {2}. In game: {3}. "
            "In menu: {4}.",
            Name(), Quitting::IsQuitting(), NameOf(AppModes::GetMode()), AppModes::InGame(), AppModes::InMenu());
    const auto found = std::ranges::find(m_splines, spline);
    return found == m_splines.end() ? Track::Lane::Middle : Track::Lane(found - m_splines.begin());
}

bool TrackSegment::IsTrackReady(float trackDelta) const {
    const float limit = TrackPosition() + trackDelta;
    for (const TrackSegment* piece = this; piece && piece->TrackPosition() <= limit; piece = piece->m_nextPiece.Get())
        if (std::ranges::any_of(piece->m_splines, [](auto spline) { return spline->CalculateIsDirty(); })) return false;
    return true;
}

bool TrackSegment::IsSmallIsland(Track::Lane lane) const {
    if (IsMissingLane(lane)) return false;
    // This segment is counted three times: here and in the two loops below. So smallIslandLength is larger than the
    // real length of a small island.
    float length = Length();
    for (const TrackSegment* piece = this; piece; piece = piece->m_nextPiece.Get()) {
        if (piece->EndSegment()) return false;
        if (piece->IsMissingLane(lane)) break;
        length += piece->Length();
    }
    const TrackSegment* piece = this;
    for (int i = 0; i < piecesToLookBack && piece && !piece->IsMissingLane(lane); ++i) {
        length += piece->Length();
        piece = piece->m_previousSegment.Get();
    }
    return length < smallIslandLength;
}

float TrackSegment::GetDistanceToNextGap(Track::Lane lane, float currentTrackPosition) const {
    if (IsMissingLane(lane)) return 0;
    for (Ref<TrackSegment> piece = m_nextPiece; piece; piece = piece->m_nextPiece)
        if (piece->IsMissingLane(lane)) return piece->TrackPosition() - currentTrackPosition;
    return noGapAhead;
}

void TrackSegment::AddTemplateContainer(Object& container) {
    // Rotate the container like this segment. Otherwise, a stretched segment would skew the container.
    container.SetRotation(GetObject().Rotation());
    container.SetParent(GetObject());
    container.SetLocalPosition(Vector3(0));
    m_templateContainers.push_back(container);
}

void TrackSegment::SetGameplayEnabled(bool enabled) {
    m_isGameplayEnabled = enabled;
    SegmentEnabler::RequestUpdate(*this);
}

void TrackSegment::PushTransformsToEnable(PooledList<Ref<Object>>& queue) const {
    queue.push_back(GetObject());
    for (Ref<Object> child = GetObject().FirstChild(); child; child = child->NextSibling()) queue.push_back(child);
}

void TrackSegment::SetGameplayEnabledOn(Object& part) const {
    if (std::ranges::count(m_templateContainers, Ref(part))) return part.SetActive(m_isGameplayEnabled);
    for (const Ref<Renderer>& renderer :
         &part == &GetObject() ? part.FindAll<Renderer>() : part.FindAllBelow<Renderer>())
        renderer->SetEnabled(m_isGameplayEnabled);
    for (const Ref<ProceduralMesh_Placement>& placement : part.FindAllBelow<ProceduralMesh_Placement>())
        placement->SetEnabled(m_isGameplayEnabled);
}
