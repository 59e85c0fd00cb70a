#pragma once
#include "common/messages/TrackZone.h"
#include "common/time/TimeOfDay.h"
#include "progress/zones/ZoneState.h"
#include "run/track/zones/TrackDatabase.h"

namespace engine {
class Sprite;
class Texture;
}

// All settings of one zone. The id of a zone is also its index in the list of zones.
struct TrackDatabase::ZoneInfo {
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
