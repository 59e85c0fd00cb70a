/*
 * Gives tests a booted game and the means to lay a chosen track and look at it. Lay sets seed,
 * zone and level, then resets the track and waits until the new one is generated. Standing and
 * Pieces read the result from the one TrackGenerator, so they describe the latest track.
 */
#pragma once
#include "run/track/entities/TrackInfo.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/pacing/Difficulty.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/templates/GameplayTemplateGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "support/BootedGameTest.h"

// Test fixture with the whole game in its menu, where the first track of a run is generated with everything on it.
class LaidTrackTest : public BootedGameTest {
protected:
    using Kind = TrackEntity::Kind;
    using Lane = Track::Lane;
    static constexpr std::array lanes{Lane::Left, Lane::Middle, Lane::Right};

    void SetUp() override {
        ASSERT_TRUE(Boot() && RunUntil([] { return Generator().IsTrackGenerated(); }));
    }

    [[nodiscard]] bool Lay(int seed, int zone = 0, int level = 1) {
        EXPECT_TRUE(SettingBase::SetByName("track-seed", std::to_string(seed)));
        TrackDatabaseAccessor::Instance()->SetStartZone(zone);
        SetLevel(level);
        // Seed, zone and level must be set before this event, which starts the new track. SetLevel
        // may cancel the run, so it cannot come later either.
        EventDispatch::GenerateEvent("ResetTrackState");
        return RunUntil([] { return Generator().IsTrackGenerated(); });
    }
    static void SetLevel(int level) {
        // The level can only be raised step by step, so going down from 10 to 1 first needs a
        // cancelled run. The level must be one that raising can reach, or the loop below would not
        // end.
        if (Difficulty::GetCurrentDifficultyLevel() > float(level)) EventDispatch::GenerateEvent("RunCancelled");
        while (Difficulty::GetCurrentDifficultyLevel() < float(level)) Difficulty::IncreaseDifficultyLevel();
    }

    static TrackGenerator& Generator() { return *TrackGenerator::Instance(); }
    static GameplayTemplateGenerator& Templates() { return Generator().TemplateGenerator(); }
    static std::span<const Ref<TrackSegment>> Pieces() { return Generator().Chain().Pieces(); }
    // Returns the entities of these kinds on a lane, sorted by distance.
    static TrackInfo::DistanceEntities Standing(Kind kinds, Lane lane, float from = 0, float to = largestFloat) {
        TrackInfo::DistanceEntities found;
        Generator().Info().DistanceEntitiesInRange(from, to, kinds, lane, found);
        std::ranges::sort(found, {}, [](const auto& entry) { return entry.first; });
        return found;
    }
};
