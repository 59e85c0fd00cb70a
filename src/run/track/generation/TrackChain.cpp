#include "run/track/generation/TrackChain.h"
#include "engine/physics/MeshCollider.h"
#include "engine/scene/WorldSettings.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/segments/TrackSegment.h"

void TrackChain::ResetDistances() {
    m_pieceSuffix = 0;
    m_totalTrackLength = m_difficultyRelevantTrackLength = 0;
}

int TrackChain::GetSegmentIndex(const TrackSegment& piece) const {
    const auto found = std::ranges::find(m_pieces, &piece, &Ref<TrackSegment>::Get);
    return found == m_pieces.end() ? -1 : int(found - m_pieces.begin());
}

void TrackChain::Begin(TrackDatabase& database) {
    m_database = database;
    database.KillAllWorldPieces();
    m_pieces.clear();
    m_straightStartPieces.clear();
    m_runnersPiece = nullptr;
    m_generatedLength = 0;
    m_isStraightOpen = false;
    if (!m_piecesParent) m_piecesParent = Object::Make("Pieces", database.GetObject());
}

TrackSegment& TrackChain::CreateNextSegment(const TrackDatabase::TrackPiecePrefab& prefab, float stretchMultiplier,
                                            bool endSection) {
    Object& object = m_database->MakeTrackPiece(*prefab.object);
    SetPieceLayerRecursive(object);
    object.SetName(fmt::format("{}: {}", m_pieceSuffix++, prefab.object->Name()));
    object.SetParent(m_piecesParent);
    // Stretch the piece along its y axis, which points ahead.
    if (stretchMultiplier != 1) object.SetLocalScale({1, stretchMultiplier, 1});

    TrackSegment& piece = object.Get<TrackSegment>();
    const Ref<TrackSegment> previous = LastCreatedPiece();
    if (previous) piece.EntrancePoints().front().StitchTo(*previous->ExitPoints().front().transform);
    else object.SetPose(m_piecesParent->Position(), m_piecesParent->Rotation());
    for (const Ref<Spline>& spline : piece.Splines()) spline->Finalise();

    piece.Place({prefab, m_totalTrackLength, m_difficultyRelevantTrackLength, endSection}, previous);
    SetTrackSegmentCollision(piece, m_pieces.size() < 2);
    m_pieces.push_back(piece);
    PostProcessNewTrackPiece(piece);
    return piece;
}

void TrackChain::PostProcessNewTrackPiece(TrackSegment& piece) {
    m_generatedLength += piece.Length();
    m_totalTrackLength += piece.Length();
    if (piece.Template().IsDifficultyRelevantPiece() && !TutorialProgress::IsTrackTutorialEnabled())
        m_difficultyRelevantTrackLength += piece.Length();

    piece.SetGameplayEnabled(!m_isTrackStraightLoddingEnabled);
    if (!std::exchange(m_isStraightOpen, true)) m_straightStartPieces.push_back(piece);
}

void TrackChain::SetPieceLayerRecursive(Object& root) {
    const int defaultLayer = LayerNamed("Default"), trackLayer = LayerNamed("Trackpieces");
    root.Walk(Include::Inactive, [&](Object& part) {
        if (part.Layer() == defaultLayer) part.SetLayer(trackLayer);
        return true;
    });
}

void TrackChain::EnableNextGameplayStraight() {
    if (!m_isTrackStraightLoddingEnabled || m_straightStartPieces.empty()) return;
    Ref<TrackSegment> piece = m_straightStartPieces.front();
    m_straightStartPieces.erase(m_straightStartPieces.begin());
    const Ref<TrackSegment> stop = m_straightStartPieces.empty() ? nullptr : m_straightStartPieces.front();
    for (; piece && piece != stop; piece = piece->NextSegment()) piece->SetGameplayEnabled(true);
}

void TrackChain::FollowRunner(Ref<TrackSegment> piece, TrackInfo* dropFrom) {
    if (!piece) return;
    const Ref<TrackSegment> before = std::exchange(m_runnersPiece, piece);
    if (!before || before == piece) return;

    // Use `while`, not `if`: after a revive, the runner may have passed several straights in one frame.
    while (IsNextStraightDue()) EnableNextGameplayStraight();
    if (dropFrom && IsOldestLeftBehind()) DestroyOldestTrackSegment(*dropFrom);
    EnableCollisionOnSegmentSequence(*piece);
}

bool TrackChain::IsNextStraightDue() const {
    if (!m_isTrackStraightLoddingEnabled || m_straightStartPieces.empty()) return false;
    return m_straightStartPieces.front()->PreviousSegment()->TrackPosition() <= m_runnersPiece->TrackPosition();
}

bool TrackChain::IsOldestLeftBehind() const {
    return m_pieces.size() > 1 && m_pieces[1]->TrackPosition() < m_runnersPiece->TrackPosition();
}

void TrackChain::DestroyOldestTrackSegment(TrackInfo& info) {
    const Ref<TrackSegment> oldest = m_pieces.front();
    m_pieces.erase(m_pieces.begin());
    // Remove only entities far behind the runner. Nearer entities are still needed, for example by MotionRollState.
    info.RemoveAllEntitiesBeforeTrackDistance(oldest->TrackPosition() - oldest->Length());
    m_generatedLength -= oldest->Length();
    m_database->KillTrackPiece(oldest->GetObject());
}

void TrackChain::EnableCollisionOnSegmentSequence(TrackSegment& piece) const {
    for (const Ref<TrackSegment>& laid : m_pieces)
        SetTrackSegmentCollision(laid, laid == piece || laid == piece.NextSegment());
}

void TrackChain::SetTrackSegmentCollision(Ref<TrackSegment> piece, bool collides) const {
    if (!piece) return;
    if (const Ref<MeshCollider> floor = piece->GetObject().Find<MeshCollider>())
        floor->SetEnabled(collides && m_useTrackCollision);
}
