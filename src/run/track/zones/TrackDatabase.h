#pragma once
#include "run/lanes/Track.h"
#include "run/track/zones/TrackPieceType.h"

class TrackSegment;
namespace GameServerAPI {
enum class TrackZone : int;
}
namespace engine {
class SpawnPool;
}
using GameServerAPI::TrackZone;

// Lists all zones and their track pieces. Loads the pieces of one zone at a time. Must be on the same object as the
// TrackGenerator.
class TrackDatabase : public Component {
public:
    FLAG_ENUMERATION(ZoneCapability, Elevations = 1, LaneGaps = 2, SBends = 4, SetPieces = 8, TrackGaps = 16,
                     GameStart = 32)
    FLAG_ENUMERATION(ZoneAllowedUsage, NormalRotation = 1, OnlyIfEventActive = 4, OnlyIfEventNOTActive = 8)
    using PieceType = TrackPieceType;
    ENUMERATION(ElevationType, Low, RampUp, High, RampDown)

    struct ZoneInfo; // see ZoneInfo.h

    TrackDatabase();
    ~TrackDatabase() override;

    struct PieceInfo {
        std::string ToString() const;

        std::string name;
        PieceType type = PieceType::Standard;
        ElevationType elevation = ElevationType::Low;
        int variationCount = 1;

        DESCRIBE(PieceInfo, void, name, type, elevation, variationCount)
    };

    // Describes one track piece of a zone. `fullPath` is the path of its template.
    struct TrackPiece {
        std::string AssetName() const; // the file name in `fullPath`, without the extension
        bool IsDifficultyRelevantPiece() const {
            return pieceType.type != PieceType::EmptyAir && !IsSetPiece(pieceType.type);
        }
        std::string ToString() const;

        std::string fullPath;
        int zoneIndex = -1;
        PieceInfo pieceType;
        bool isUseAnywhere = true;

        DESCRIBE(TrackPiece, void, fullPath, zoneIndex, pieceType, isUseAnywhere)
    };

    // A TrackPiece with its loaded template.
    struct TrackPiecePrefab : TrackPiece {
        Ref<Object> object;
    };

    static constexpr bool IsSetPiece(PieceType type) { return type >= PieceType::SetPieceLoop; }
    static constexpr bool IsTurn(PieceType type) { return type == PieceType::Left || type == PieceType::Right; }
    static constexpr bool IsLaneGapType(PieceType type) {
        return type >= PieceType::LaneGapLeft && type <= PieceType::LaneGapRightEnd;
    }
    static constexpr Track::Lane GetLaneGap(PieceType type) {
        return IsLaneGapType(type) && type <= PieceType::LaneGapLeftEnd ? Track::Lane::Left : Track::Lane::Right;
    }
    static constexpr bool IsGapInLane(PieceType type, Track::Lane lane) {
        return type == PieceType::EmptyAir || (IsLaneGapType(type) && GetLaneGap(type) == lane);
    }

    std::span<ZoneInfo> Zones();
    std::span<const ZoneInfo> Zones() const;
    // Returns null and logs an error if there is no zone with this id.
    ZoneInfo* GetZoneInfo(TrackZone id);
    ZoneInfo* GetUnlockableZoneInfo(TrackZone id) { return GetZoneInfo(id); }
    std::span<const TrackPiece> TrackPieces() const { return m_trackPieces; }
    bool HasPiecesOf(int zoneIndex) const {
        return std::ranges::count(m_trackPieces, zoneIndex, &TrackPiece::zoneIndex) > 0;
    }
    const TrackPiece& ZoneTransitionPiece() const { return m_zoneTransitionPiece; }

    // Unloads the track pieces of the previous zone, and loads those of this zone. For the builder menu
    // (`builderOnly`), loads only the piece on which a run starts.
    Routine LoadPrefabs(int zoneIndex, bool builderOnly);
    int ZoneIndex() const { return m_zoneIndex; } // -1 until the pieces of a zone are loaded
    std::span<const TrackPiecePrefab> ZonePrefabs() const { return m_zonePrefabs; }
    // Returns the zone's first piece of this type, whatever its elevation. Returns null if there is none.
    const TrackPiecePrefab* PickFirstPrefabOfType(PieceType type) const;
    // The track piece without ground. Used for gaps across all lanes, and for the space between two tracks.
    const TrackPiecePrefab& ZoneTransitionPrefab() const { return m_zoneTransitionPrefab; }
    void Clear();

    Object& MakeTrackPiece(Object& source);
    void KillTrackPiece(Object& piece);
    void KillAllWorldPieces();
    void ClearPooledTrackPieces(); // destroys the unused pieces in the pool, but not those on the track

protected:
    void OnCreate() override;

private:
    std::vector<ZoneInfo> m_zones;
    std::vector<TrackPiece> m_trackPieces;
    TrackPiece m_zoneTransitionPiece;

    Ref<SpawnPool> m_pool;
    int m_zoneIndex = -1;
    std::vector<TrackPiecePrefab> m_zonePrefabs;
    TrackPiecePrefab m_zoneTransitionPrefab;

    DESCRIBE(TrackDatabase, Component, m_zones, m_trackPieces, m_zoneTransitionPiece)
};
