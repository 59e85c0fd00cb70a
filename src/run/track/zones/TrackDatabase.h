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

// The catalogue of zones and of the pieces that their tracks are laid from. It has one zone's pieces loaded at a time,
// and makes and destroys the laid ones. On the object of the TrackGenerator.
class TrackDatabase : public Component {
public:
    FLAG_ENUMERATION(ZoneCapability, Elevations = 1, LaneGaps = 2, SBends = 4, SetPieces = 8, TrackGaps = 16,
                     GameStart = 32)
    FLAG_ENUMERATION(ZoneAllowedUsage, NormalRotation = 1, OnlyIfEventActive = 4, OnlyIfEventNOTActive = 8)
    using PieceType = TrackPieceType;
    ENUMERATION(ElevationType, Low, RampUp, High, RampDown)

    // A zone's id is also its place in the list.
    struct ZoneInfo {
        std::string BundleName() const; // "track_saltmere"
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
        bool isBundle = false; // its assets come in a bundle of its own
        bool isUnlocked = false;
        ZoneAllowedUsage allowedUsages{};

        // Its track
        ZoneCapability capabilities{};
        float heightOffset = 0;
        float cloudDepth = 0; // the clouds below a gap, measured from the track; 0 where a fall ends in water
        bool hasSnapfins = true;
        bool hasProceduralMeshPlacements = false;
        std::string proceduralMeshPoolsPath;
        int tvOffsetU = 0, tvOffsetV = 0; // of its picture on the screens of springs
        int musicTrack = 0, footstepType = -1;

        // Its light: three sources for each of day, sunset, night and sunrise
        int allowedTimesOfDay = 0;
        std::vector<Colour> colours = DefaultColours();
        std::vector<float> intensities{0.68f, 0.3f, 0.45f, 0.68f, 0.3f, 0.45f, 0.45f, 0.05f, 0.4f, 0.68f, 0.3f, 0.45f};
        Colour lowSpecAmbient{0.353f, 0.392f, 0.4f}, highSpecAmbient{0.204f, 0.247f, 0.235f};

        // Its fog, in a run and in the builder
        bool hasFog = true, builderHasFog = true;
        Colour fogColour{0.533f, 0.694f, 0.855f}, builderFogColour = fogColour;
        float fogDensity = 0.002f, fogStart = 0, fogEnd = 300;
        float builderFogDensity = 0.002f, builderFogStart = 0, builderFogEnd = 300;

        // Its surroundings
        bool hasWater = true, hasScenery = true;
        int skyDomeType = 0, scenicsType = 0, waterType = 0, effectType = 0;
        Colour simpleHorizonColour{1, 1, 1};
        // By time of day. Where there is one, both fogs and the water's horizon take it, to meet the sky without a
        // seam.
        std::vector<Colour> hazeColours;
        // By time of day too, in place of the colours that the water scene has for all zones.
        std::vector<Ref<Texture>> waterColours;

        static std::vector<Colour> DefaultColours();

        DESCRIBE(ZoneInfo, void, id, name, localisedNameID, builderSceneName, backgroundIcon, isBundle, isUnlocked,
                 allowedUsages, capabilities, heightOffset, cloudDepth, hasSnapfins, hasProceduralMeshPlacements,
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

    // One use of a segment template in a zone.
    struct TrackPiece {
        std::string AssetName() const; // the file name of its path, without the extension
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

    // The same with its template loaded.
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
    // None, with an error, for an id without a record.
    ZoneInfo* GetZoneInfo(TrackZone id);
    ZoneInfo* GetUnlockableZoneInfo(TrackZone id) { return GetZoneInfo(id); }
    std::span<const TrackPiece> TrackPieces() const { return m_trackPieces; }
    bool HasPiecesOf(int zoneIndex) const {
        return std::ranges::count(m_trackPieces, zoneIndex, &TrackPiece::zoneIndex) > 0;
    }
    const TrackPiece& ZoneTransitionPiece() const { return m_zoneTransitionPiece; }

    // In place of the zone that was loaded. The builder needs only the piece on which a run starts.
    Routine LoadPrefabs(int zoneIndex, bool builderOnly);
    int ZoneIndex() const { return m_zoneIndex; } // -1 until a load has finished
    std::span<const TrackPiecePrefab> ZonePrefabs() const { return m_zonePrefabs; }
    const TrackPiecePrefab* PickFirstPrefabOfType(PieceType type) const; // at any elevation; may be none
    const TrackPiecePrefab& ZoneTransitionPrefab() const { return m_zoneTransitionPrefab; } // the empty air
    void Clear();

    Object& MakeTrackPiece(Object& source);
    void KillTrackPiece(Object& piece);
    void KillAllWorldPieces();
    void ClearPooledTrackPieces(); // the idle ones; those in the world stay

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
