/*
 * Takes a small zone without mistakes, spoils one detail at a time and expects MistakesIn to
 * report it. The content is a map from file path to text; a case names a piece of that text, what
 * to put in its place and words from the mistake that must follow. Each case works on a fresh copy
 * of the sound content, so cases can't influence each other and may stand in any order. The
 * unchanged content is tested first, because a case proves something only if its mistake comes
 * from the replaced text.
 */
#include "tools/content/MistakesIn.h"
#include <gmock/gmock.h>

namespace {

// Content with one small zone, without any mistake.
const std::map<std::string, std::string> soundContent{
    {"bundles.yaml", "{ bundles: [{ name: common, group: appload, holds: [.] }] }"},
    {"settings.yaml", "{ layers: [{ number: 0, name: Default }, { number: 18, name: Trackpieces }, { number: 19, name: "
                      "Track Collision }] }"},
    {"zones/zones.yaml", "zones: [salt]"},
    {"zones/_record.yaml", "{ isUnlocked: true, isBundle: true, hasScenery: false }"},
    {"zones/salt/_sky.svg",
     R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><include file="_air.svg"/></svg>)"},
    {"_air.svg", R"(<rect width="4" height="4" fill="{top}"/>)"},
    {"zones/salt/zone.yaml", R"(zone:
  record: { id: Saltmere, musicTrack: 0, skyDomeType: 0, waterType: 0 }
  night: { colours: ["#111111", "#222222", "#333333"], intensities: [1, 1, 1], haze: "#444444", sky: { top: "#555555" } })"},
    {"zones/salt/track/pieces.yaml", R"(assets:
  plain:
    segment:
      course: [{ length: 32 }]
      dressing: [{ along: [[4, 0], [5, 0]], scatter: { setup: ~, numMeshes: 1, meshTypes: [{ meshPoolType: weed }] } }]
      serves: [GameStart, Standard, SBend, Left, Right, TrackStart, TrackEnd, LaneGapLeftStart, LaneGapLeft, LaneGapLeftEnd,
               LaneGapRightStart, LaneGapRight, LaneGapRightEnd]
  weed_mesh: { mesh: { cone: [1, 1] } }
  weeds: { props: { weed: { mesh: weed_mesh, count: 3 } } }
  loop: { segment: { serves: [SetPieceLoop], course: [{ length: 80, loop: 360 }], camera: [{ at: 30, from: [9, 9, 9] }] } })"},
    {"game.yaml", R"(assets:
  track:
    like: zone_catalogue
    change: { ./: { TrackDatabase: { zoneTransitionPiece: { fullPath: plain } } } }
    components: [TrackGenerationParameters, TrackGenerator]
  obstacles: { like: zone_obstacles, components: [ObstacleGenerator] }
  line:
    components: [InertSpline: { knots: [{ length: 1 }, { transform: { location: [0, 0, 1] } }] }]
  springs: { components: [GameplayTemplateParameters] }
  tune: { sound: { voices: [{ decay: 0.05 }] } }
  themes: { components: [GameMusic: { gameAudioClips: [tune] }] }
  dome: { components: [DayNightSkydomeMaterialSwitch: { texNight: [sky_salt_night] }] }
  water: { components: [WaterConfiguration], children: [{ name: Top, children: [{ name: Water Lagoon }] }] })"},
    {"resources/GameData/BundledServerData.yaml",
     R"(configuration:
  payloadIdentifier: test
  entries: [GameDataZone: { uniqueId: Saltmere, animalFriendsFromGrizmeks: [] }])"},
    {"levels.yaml", "components: [ProgressionManager: { progressionData: [{ unlockedZone: Saltmere }] }]"},
    {"obstacles.yaml", R"(assets: { short_wall: {}, short_wall_wide: {}, med_wall: {}, med_wall_wide: {}, tall_wall: {},
  tall_wall_wide: {}, solid_wall: {}, solid_wall_wide: {}, track_mine: {}, spike_pit: {} })"},
};

// `sound` is replaced at its first place in every file that has it, so it must be long enough to
// hit just the intended line. For example, "<rect " stands only in _air.svg, and putting an
// include of _air.svg before it makes that file include itself. If `sound` stands nowhere, the
// content stays sound and the case fails for lack of a mistake, so an outdated case can't pass
// unnoticed.
std::vector<std::string> MistakesWith(std::string_view sound, std::string_view faulty) {
    std::map<std::string, std::string> content = soundContent;
    for (auto& [path, text] : content)
        if (const std::size_t place = text.find(sound); place != text.npos) text.replace(place, sound.size(), faulty);
    return MistakesIn(content);
}

TEST(Zones, ThatCannotWorkAreRefused) {
    // The search for an empty text succeeds at position 0 and replaces nothing, so this checks the
    // content as written. ASSERT ends the test here if there is a mistake.
    ASSERT_THAT(MistakesWith("", ""), testing::IsEmpty());
    const struct {
        const char *sound, *faulty, *mistake;
    } cases[] = {
        {"TrackEnd, ", "", "no piece of the type TrackEnd"},
        {"hasScenery: false", "hasScenery: false, capabilities: Elevations", "Standard at the elevation RampUp"},
        {"serves: [SetPieceLoop], ", "", "has no set piece"},
        {"like: zone_obstacles, ", "", "has no pool of obstacles"},
        {"musicTrack: 0", "musicTrack: 1", "no theme"},
        {"skyDomeType: 0", "skyDomeType: 1", "no sky for night"},
        {"waterType: 0", "waterType: 3", "no surface"},
        {"sky: { top", "sky: { tip", "needs the paint \"top\""},
        {"at: 30", "at: 78", "the last shot"},
        {"[4, 0], [5, 0]", "[2.5, 0], [5, 0]", "keeps off the lanes"},
        {"isBundle: true", "isBundle: false", "no bundle with such props"},
        {"numMeshes: 1", "numMeshes: 1, startKnot: 4", "before the end knot"},
        {"meshPoolType: weed", "ratio: 1", "No mesh pool type assigned"},
        {"{ length: 1 }, ", "", "two knots or more"},
        {"location: [0, 0, 1]", "location: [0, 0, 0]", "stand at one place"},
        {"id: Saltmere, music", "id: Saltmere, name: Temple, music",
         "zone.yaml:2: name: a zone is named like its folder"},
        {"uniqueId: Saltmere", "uniqueId: Temple", "BundledServerData.yaml:1: Saltmere"},
        {"unlockedZone: Saltmere", "unlockedZone: Temple", "levels.yaml:1: progressionData: Saltmere"},
        {"<rect ", "<include file=\"_air.svg\"/><rect ", "in a circle"},
    };
    // One mistake with the expected words is enough, because a single fault may break several
    // rules. EXPECT lets the later cases run after a failure.
    for (const auto& [sound, faulty, mistake] : cases)
        EXPECT_THAT(MistakesWith(sound, faulty), testing::Contains(testing::HasSubstr(mistake))) << faulty;
}

}
