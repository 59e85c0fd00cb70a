#include "common/AppModes.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/scene/NamedMember.h"
#include "run/effects/ParticlePlayer.h"
#include "run/environment/BuildScenery.h"
#include "run/environment/DayNightController.h"
#include "run/environment/DayNightSkydomeMaterialSwitch.h"
#include "run/environment/ObjectTriggerRotate.h"
#include "run/environment/PlatformLighting.h"
#include "run/environment/ShoreLine.h"
#include "run/environment/WaterConfiguration.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/sound/GameMusic.h"
#include "run/track/zones/ZoneInfo.h"
#include "services/tuning/FeatureSections.h"
#include "support/BootedGameTest.h"
#include "support/FlightTest.h"
#include "support/TemporaryFolder.h"

namespace {

constexpr int saltmere = 0, temple = 1;
using enum TimeOfDay;

TrackDatabase::ZoneInfo& Zone(int index) { return TrackGenerator::Instance()->Database().Zones()[index]; }
const RenderSettings& Air() { return Shared<RenderSettings>(); }
Material& SkyMaterial() {
    return DayNightSkydomeMaterialSwitch::Instance()->GetObject().Get<MeshRenderer>().OwnMaterial();
}
std::string Sky() { return SkyMaterial().GetTexture(PropertyId("_Texture2"))->Name(); }
bool HasWater() { return bool(Scene::FindByTag("WaterTop")); }

class TimeOfDayTest : public FlightTest {
protected:
    void SetUp() override { StartOver(saltmere); }

    TimeOfDay SpringTo(int zone) {
        EventDispatch::GenerateEvent("OnSpringStart", SpringTV::Type::ZoneChange);
        EventDispatch::GenerateEvent("RequestNewTrackMidGame",
                                     ShownZone::Request{.springType = SpringTV::Type::ZoneChange, .destination = zone});
        return DayNightController::GetCurrent();
    }
    TimeOfDay ArriveIn(int zone) {
        const TimeOfDay time = SpringTo(zone);
        EXPECT_TRUE(FinishBuild());
        RunSeconds(2.1);
        return time;
    }
    void Tune(int springsNeeded, std::string forced = "") {
        auto& cycle = const_cast<GameData_DayNightCycle&>(m_tuning.emplace().DayNightCycle());
        cycle.springHitsNeededToChangeTimeOfDay = springsNeeded;
        cycle.forcedTimeOfDay = std::move(forced);
        EventDispatch::GenerateEvent("GameDataUpdated", *m_tuning, GameData::GameDataTypes::Server);
    }

    std::optional<GameData> m_tuning;
};

TEST_F(TimeOfDayTest, SpringsTurnTheDayAndANewRunBeginsByDay) {
    Tune(1);
    for (const TimeOfDay expected : {sunset, night, sunrise, day, sunset}) EXPECT_EQ(ArriveIn(temple), expected);
    EventDispatch::GenerateEvent("ResetTrackState");
    EXPECT_EQ(Sky(), "sky_saltmere_day");
    EXPECT_EQ(SkyMaterial().GetFloat(PropertyId("_Blend")), 1);
    EXPECT_EQ(Air().fogColour, Zone(saltmere).HazeAt(day));
    EXPECT_EQ(BuildScenery::Instance()->ShownScenery(), &BuildScenery::Instance()->GetScenery(0));
}

TEST_F(TimeOfDayTest, EachNewZoneHasItsOwnSurroundingsAlsoWhenTheTimeStays) {
    Tune(3);
    EXPECT_EQ(ArriveIn(temple), day);
    EXPECT_EQ(Sky(), "sky_temple_day");
    EXPECT_EQ(Air().fogColour, Zone(temple).HazeAt(day));
    EXPECT_FALSE(HasWater());

    EXPECT_EQ(ArriveIn(saltmere), day);
    EXPECT_TRUE(HasWater());
    EXPECT_EQ(ArriveIn(temple), sunset);
}

TEST_F(TimeOfDayTest, AZoneHasOnlyTheTimesThatItAllows) {
    const struct {
        int allowed;
        const char* forced;
        TimeOfDay expected;
    } cases[] = {{0b0100, "", night}, {0, "", day}, {0b1111, "sunset", sunset}, {0b1001, "sunset", sunrise}};
    for (const auto& [allowed, forced, expected] : cases) {
        Zone(saltmere).allowedTimesOfDay = allowed;
        Tune(1, forced);
        EXPECT_EQ(ArriveIn(saltmere), expected) << allowed;
    }
}

TEST_F(TimeOfDayTest, NightFallsInTwoSecondsWithoutAJump) {
    Tune(1);
    ArriveIn(saltmere);
    float red = Air().fogColour.r;
    SpringTo(saltmere);
    int frames = 0;
    for (; PlatformLighting::Instance()->BlendingLighting(); ++frames) {
        ASSERT_NEAR(Air().fogColour.r, red, 0.03f);
        red = Air().fogColour.r;
        RunFrames(1);
    }
    EXPECT_NEAR(frames, 120, 2);
    EXPECT_EQ(Air().fogColour, Zone(saltmere).HazeAt(night));
}

TEST_F(TimeOfDayTest, WhatAZoneLacksIsSkipped) {
    TrackDatabase::ZoneInfo& zone = Zone(temple);
    zone.hasWater = true;
    zone.skyDomeType = zone.effectType = zone.musicTrack = zone.waterType = 40;
    ArriveIn(temple);
    EventDispatch::GenerateEvent("OnSpringDescent", 1.0f);
    TakePicture();
    EXPECT_EQ(Sky(), "sky_saltmere_day");
    EXPECT_FALSE(HasWater());
}

using SurroundingsTest = BootedGameTest;

TEST_F(SurroundingsTest, ARunIsTheSameWithoutThem) {
    const auto playRun = [this](bool bare) {
        const TemporaryFolder data;
        std::vector<std::pair<double, std::string>> events;
        if (!Boot({"--data", data.Path()})) return events;
        if (bare) {
            DayNightSkydomeMaterialSwitch::Instance()->GetObject().DestroyNow();
            BuildScenery::Instance()->GetObject().DestroyNow();
            Scene::FindFirst<WaterConfiguration>()->GetObject().DestroyNow();
            GameMusic::Singleton()->GetObject().DestroyNow();
            Scene::FindFirst<Audio>()->RemoveNow();
            for (const auto& effect :
                 ParticlePlayer::Instance()->GetObject().FindAllBelow<ParticleEffect>(Include::Inactive))
                NamedMember(*effect, "m_limit").Write(0);
        }
        Play("tap PlayButton \n 8 swipe left \n 10 swipe up \n 14 swipe right");
        for (const EventLog::Entry& entry : m_events->Entries()) events.emplace_back(entry.time, entry.name);
        events.emplace_back(Random::Value(), "the next draw");
        m_events.reset();
        Quit();
        return events;
    };
    const auto dressed = playRun(false);
    ASSERT_EQ(std::ranges::count(dressed, "OnNewGameStarted", &std::pair<double, std::string>::second), 1);
    EXPECT_EQ(dressed, playRun(true));
}

TEST_F(SurroundingsTest, ARunHasItsFogWhenTheCurtainOpensAndTheMenuGetsItsOwnBack) {
    ASSERT_TRUE(Boot());
    EXPECT_EQ(Air().fogEnd, Zone(saltmere).builderFogEnd);
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted", 20));
    RunFrames(1);
    EXPECT_EQ(Air().fogEnd, Zone(saltmere).fogEnd);

    AppModes::GameOverScreenToHome();
    RunSeconds(2.1);
    EXPECT_EQ(Air().fogEnd, Zone(saltmere).builderFogEnd);
}

TEST_F(SurroundingsTest, SceneryTurnsNearTheRunnerAndShoreLinesGoOnAMiddlingDevice) {
    // The runner stands at the start.
    ASSERT_TRUE(Boot() && RunUntil([] { return Zolt::Tracker()->InternalTracker() != nullptr; }));
    const auto turningAt = [](float distance) -> Object& {
        Object& object = Object::Make("Mill");
        object.SetPosition(Zolt::Transform()->Position() + Direction::right * distance);
        return object.Add<ObjectTriggerRotate>().GetObject();
    };
    const Object &near = turningAt(40), &far = turningAt(60);
    const Ref<ShoreLine> foam = Object::Make("Foam").Add<ShoreLine>();
    RunSeconds(0.5);
    EXPECT_NEAR(near.Forward().z, -1, 0.02f);
    EXPECT_EQ(far.Forward(), Direction::forward);
    EXPECT_FALSE(foam);
}

TEST(SceneryTest, CloudsKeepPlaceAndShapeAndEnterFaintly) {
    const Scenery clouds;
    std::map<std::pair<int, int>, Scenery::Placement> seen;
    for (float z = -200; z < 200; z += 0.5f) {
        for (int index = 0; index < clouds.ObjectCount(); ++index) {
            const Scenery::Placement cloud = clouds.Place(index, {3, 0, z});
            const auto [known, isNew] =
                seen.try_emplace({RoundToInt(cloud.position.x / 60), RoundToInt(cloud.position.z / 60)}, cloud);
            if (isNew && z > -200) ASSERT_LT(cloud.opacity, 0.2f);
            ASSERT_LT(Distance(known->second.position, cloud.position), 0.001f);
            ASSERT_EQ(known->second.meshIndex, cloud.meshIndex);
        }
    }
    EXPECT_EQ(seen.size(), 7 * 13);
}

}
