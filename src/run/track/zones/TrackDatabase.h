#pragma once
#include "common/messages/Enumerations.h"
#include "common/time/TimeOfDay.h"
#include "progress/zones/ZoneState.h"
#include "run/lanes/Track.h"
#include "run/track/zones/TrackPieceType.h"

class TrackSegment;
namespace engine {
class SpawnPool;
class Sprite;
class Texture;
}

// Lists all zones and their track pieces. Loads the pieces of one zone at a time. Must be on the same object as the
// TrackGenerator.
class TrackDatabase : public Component {
public:
    FLAG_ENUMERATION(ZoneCapability, Elevations = 1, LaneGaps = 2, SBends = 4, SetPieces = 8, TrackGaps = 16,
                     GameStart = 32)
    FLAG_ENUMERATION(ZoneAllowedUsage, NormalRotation = 1, OnlyIfEventActive = 4, OnlyIfEventNOTActive = 8)
    using PieceType = TrackPieceType;
    ENUMERATION(ElevationType, Low, RampUp, High, RampDown)

    // All settings of one zone. The id of a zone is also its index in the list of zones.
    struct ZoneInfo {
        std::string BundleName() const; // for example "track_saltmere"
        std::string_view IDName() const { return NameOf(id); }
        bool Supports(ZoneCapability capability) const { return HasFlag(capabilities, capability); }
        bool Supports(PieceType type, ElevationType elevation) const;
        bool IsUnlocked() const { return ZoneState::Of(id).isUnlocked.value_or(isUnlocked); }
        void Unlock() { ZoneState::Of(id).isUnlocked = true; }
        void Lock() { ZoneState::Of(id).isUnlocked = false; }
        bool Allows(TimeOfDay time) const { return allowedTimesOfDay & (1 << int(time)); }
        std::optional<Colour> HazeAt(TimeOfDay time) const {
            return std::size_t(time) < hazeColours.size() ? std::optional(hazeColours[int(time)]) : std::nullopt;
        }

        TrackZone id = TrackZone::Saltmere;
        std::string name, localisedNameID, builderSceneName;
        Ref<Sprite> backgroundIcon;
        bool isBundle = false; // the zone's assets have their own bundle
        bool isUnlocked = false;
        ZoneAllowedUsage allowedUsages{};

        // The features that the zone's track can have, such as set pieces.
        ZoneCapability capabilities{};
        float heightOffset = 0;
        bool hasSnapfins = true;
        bool hasProceduralMeshPlacements = false;
        std::string proceduralMeshPoolsPath;
        // The TV above a spring shows a picture of the zone to which the spring leads. These are the picture's column
        // and row in the texture with all pictures.
        int tvOffsetU = 0, tvOffsetV = 0;
        int musicTrack = 0, footstepType = -1;

        // Bit mask with the bit 1 << time for each allowed TimeOfDay.
        int allowedTimesOfDay = 0;
        // Three light colours for each time of day, in the order day, sunset, night, sunrise. `intensities` has the
        // same order.
        std::vector<Colour> colours = DefaultColours();
        std::vector<float> intensities{0.68f, 0.3f, 0.45f, 0.68f, 0.3f, 0.45f, 0.45f, 0.05f, 0.4f, 0.68f, 0.3f, 0.45f};
        Colour lowSpecAmbient{0.353f, 0.392f, 0.4f}, highSpecAmbient{0.204f, 0.247f, 0.235f};

        bool hasFog = true, builderHasFog = true;
        Colour fogColour{0.533f, 0.694f, 0.855f}, builderFogColour = fogColour;
        float fogDensity = 0.002f, fogStart = 0, fogEnd = 300;
        float builderFogDensity = 0.002f, builderFogStart = 0, builderFogEnd = 300;

        bool hasWater = true, hasScenery = true;
        int skyDomeType = 0, scenicsType = 0, waterType = 0, effectType = 0;
        Colour simpleHorizonColour{1, 1, 1};
        // The colour of the fog and of the water's horizon, for each time of day. If empty, the fog has the colour
        // `fogColour`, and the horizon has the colour `simpleHorizonColour`.
        std::vector<Colour> hazeColours;
        // Textures with the colours of the water, for each time of day. If empty, the water scene uses its default
        // textures.
        std::vector<Ref<Texture>> waterColours;

        static std::vector<Colour> DefaultColours();

        DESCRIBE(ZoneInfo, void, id, name, localisedNameID, builderSceneName, backgroundIcon, isBundle, isUnlocked,
                 allowedUsages, capabilities, heightOffset, hasSnapfins, hasProceduralMeshPlacements,
                 proceduralMeshPoolsPath, tvOffsetU, tvOffsetV, musicTrack, footstepType, allowedTimesOfDay, colours,
                 intensities, lowSpecAmbient, highSpecAmbient, hasFog, builderHasFog, fogColour, builderFogColour,
                 fogDensity, fogStart, fogEnd, builderFogDensity, builderFogStart, builderFogEnd, hasWater, hasScenery,
                 skyDomeType, scenicsType, waterType, effectType, simpleHorizonColour, hazeColours, waterColours)
    };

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

    std::span<ZoneInfo> Zones() { return m_zones; }
    std::span<const ZoneInfo> Zones() const { return m_zones; }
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
