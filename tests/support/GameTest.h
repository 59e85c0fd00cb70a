#pragma once
#include "engine/Engine.h"
#include "engine/device/Application.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"
#include <gmock/gmock.h>

// Past the tutorial and the calendar, and without live events.
inline constexpr std::string_view usualSettings[] = {"skip-tutorial=true", "skip-calendar=true", "skip-gifts=true",
                                                     "home-events=false"};

// A test that starts the whole program headless, with the built content, and plays it frame by frame.
class GameTest : public testing::Test {
protected:
    // With options as on the command line; unless they say otherwise, with the seed 1 and the usual settings. A game
    // that is running quits first; the data folder stays, so this is also how a player comes back.
    void Start(std::vector<std::string> arguments = {});
    // In the ordinary way.
    void Quit();
    // Without a notice, and so without a last save.
    void Kill();

    void RunFrames(int count);
    void RunSeconds(double seconds);
    // False if it still does not hold after that much unscaled time.
    [[nodiscard]] bool RunUntil(const std::function<bool()>& holds, double seconds = 10);
    // Runs until these lines of a touch script have been played: Play("tap PlayButton"), Play("swipe left \n 1 key
    // Up").
    void Play(std::string_view script);

    // Each runs one more frame. Saved pictures are for people: they go to pictures/NAME.png beside the test program.
    engine::Picture TakePicture();
    void SavePicture(std::string_view name);

    std::optional<engine::Application> m_game;
};
