/*
 * Measures how well the runner stands out from the ground in each combination of zone and time of
 * day. Run starts a run with a hero, then two pictures are taken of the same frozen moment, with
 * and without his body. The pixels that differ are the runner, and the contrast is measured along
 * their edge. The runs follow each other in one game, so each step must leave time running and the
 * body visible for the next.
 */
#include "common/AppModes.h"
#include "engine/graphics/renderers/SkinnedRenderer.h"
#include "engine/particles/ParticleEffect.h"
#include "play/PlayedGameTest.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/Characters.h"
#include "run/environment/DayNightController.h"
#include "run/player/Zolt.h"
#include "run/rings/RingGenerator.h"
#include "run/track/pacing/TimeScaler.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "support/AllZones.h"
#include "support/Contrast.h"

namespace {

class RunnerContrastTest : public PlayedGameTest {
protected:
    static constexpr int width = 540, height = 960;

    // The hero, the time of day and the zone are set before the reset that starts the run. A
    // failed assertion leaves only this method, so callers need ASSERT_NO_FATAL_FAILURE to stop as
    // well.
    void Run(std::string_view hero, int zone, TimeOfDay time) {
        CharacterState::UnlockCharacter(hero, "Test");
        Carousel::SetFrontCharacterID(hero);
        ASSERT_TRUE(SettingBase::SetByName("time-of-day", NameOf(time)));
        TrackDatabaseAccessor::Instance()->SetStartZone(zone);
        AppModes::RequestReset(AppMode::Game, /*exitingRace=*/AppModes::InGame());
        ASSERT_TRUE(RunUntilEvent("OnNewGameStarted", 30));
        RunSeconds(2.1);
    }

    // Returns the contrast between the runner's edge and the ground right behind it. Nine tenths of the edge have at
    // least this contrast.
    static float ContrastOfTheRunner(const Picture& with, const Picture& without) {
        const auto differs = [&](int x, int y) { return with.At(x, y) != without.At(x, y); };
        // Ignores single pixels, which differ because scenery sways.
        const auto isRunner = [&](int x, int y) {
            // A differing pixel counts only if at least two of its four neighbours differ too. It
            // reads one pixel beyond its own place, which the loops below must allow for.
            return differs(x, y) && differs(x - 1, y) + differs(x + 1, y) + differs(x, y - 1) + differs(x, y + 1) >= 2;
        };
        std::vector<float> contrasts;
        for (int y = height / 8; y < height / 2; ++y) { // between the boost bar and the horizon
            // The search goes 4 pixels sideways and isRunner one more, so x runs from 5 to 534 in
            // a picture 540 wide.
            for (int x = reach + 1; x < width - reach - 1; ++x) {
                const bool isBesideHim =
                    isRunner(x - 1, y) || isRunner(x + 1, y) || isRunner(x, y - 1) || isRunner(x, y + 1);
                // Keeps only pixels of the ground that touch the runner.
                if (!isBesideHim || isRunner(x, y)) continue;
                // 1 is the contrast of equal colours. The best pixel of the runner within reach
                // counts, so a thin outline is enough to set him off.
                float best = 1;
                for (int v = y - reach; v <= y + reach; ++v)
                    for (int u = x - reach; u <= x + reach; ++u)
                        if (isRunner(u, v))
                            best = std::max(best, ContrastOf(ToColour(with.At(u, v)), ToColour(with.At(x, y))));
                contrasts.push_back(best);
            }
        }
        if (contrasts.size() < 100) return 0; // the runner is not in the picture
        // With 500 edge pixels this is index 50: after nth_element, 50 values are no higher than
        // the result and the other 449 are no lower.
        const auto tenth = contrasts.begin() + contrasts.size() / 10;
        std::ranges::nth_element(contrasts, tenth);
        return *tenth;
    }

    // Time stands still, and rings and particles are removed, so that little but the runner
    // differs between the pictures. The bodies are found once, before they are hidden, and the
    // same list shows them again. Time must run again at the end, because the next run waits for
    // events and seconds.
    std::pair<Picture, Picture> TakePicturesWithAndWithoutHim() {
        TimeScaler::SetScale(0);
        Scene::FindFirst<RingGenerator>()->ClearAllRings();
        for (const Ref<ParticleEffect>& effect : Scene::FindAll<ParticleEffect>()) effect->StopAndClear();
        RunFrames(8); // the camera needs some frames to stand completely still
        Picture with = TakePicture();
        const auto bodies = Zolt::Transform()->FindAllBelow<SkinnedRenderer>();
        for (const Ref<SkinnedRenderer>& body : bodies) body->GetObject().SetActive(false);
        Picture without = TakePicture();
        for (const Ref<SkinnedRenderer>& body : bodies) body->GetObject().SetActive(true);
        TimeScaler::SetScale(1);
        return {std::move(with), std::move(without)};
    }

private:
    static constexpr int reach = 4; // in pixels, from the runner's edge inwards
};

}

TEST_F(RunnerContrastTest, IsPlainInEveryZoneAtEveryTimeOfDay) {
    ASSERT_TRUE(Install(1, {"--size", fmt::format("{}x{}", width, height)}));
    UnlockAllZones();
    const std::vector<std::string>& heroes = Characters::Tuning().CharacterIDs(); // each run has another hero
    int runs = 0;
    for (int zone = 0; zone < zoneCount; ++zone) {
        for (int time = 0; time < DayNightController::timesOfDay; ++time) {
            // The modulo starts again with the first hero when there are more runs than heroes.
            const std::string& hero = heroes[runs++ % heroes.size()];
            SCOPED_TRACE(fmt::format("{} in zone {} at {}", hero, zone, NameOf(TimeOfDay(time))));
            ASSERT_NO_FATAL_FAILURE(Run(hero, zone, TimeOfDay(time)));
            const auto [with, without] = TakePicturesWithAndWithoutHim();
            // The aim is 3, but some poses lower the contrast a little.
            EXPECT_GE(ContrastOfTheRunner(with, without), 2.8);
        }
    }
}
