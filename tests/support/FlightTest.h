#pragma once
#include "run/lanes/SplineTracker.h"
#include "run/track/flight/TrackFlight.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/segments/TrackSegment.h"
#include "support/GameTest.h"

// Test fixture for the real track without a runner or menus. It loads the scene "track".
class FlightTest : public GameTest {
protected:
    // Starts the game and returns once the first track is generated. The camera stays at the start of the track until
    // the test calls Flight().SetSpeed().
    void StartOver(int zone, int seed = 1, std::vector<std::string> arguments = {}) {
        arguments.insert(arguments.end(),
                         {"--scene", "track", "--seed", std::to_string(seed), "--set", fmt::format("zone={}", zone)});
        Start(std::move(arguments));
        ASSERT_TRUE(RunUntil([] { return bool(Scene::FindFirst<TrackFlight>()); }));
        Flight().SetSpeed(0);
        ASSERT_TRUE(RunUntil([] { return TrackGenerator::Instance() && Generator().IsTrackGenerated(); }));
    }
    [[nodiscard]] bool FinishBuild() {
        return RunUntil([] { return TrackGenerator::GenerationState() == TrackGenerator::TrackGenerationState::None; });
    }

    static TrackGenerator& Generator() { return *TrackGenerator::Instance(); }
    static TrackFlight& Flight() { return *Scene::FindFirst<TrackFlight>(); }
    static std::span<const Ref<TrackSegment>> Pieces() { return Generator().Chain().Pieces(); }
    static SplineTracker TrackerIn(Track::Lane lane) {
        SplineTracker tracker(Pieces().front()->GetSpline(lane), 0, 0);
        tracker.OnStop().Add(Bind<&Track::OnSplineStop>(&Generator()));
        return tracker;
    }
};
