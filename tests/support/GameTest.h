#pragma once
#include "engine/Engine.h"
#include "engine/device/Application.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"
#include <gmock/gmock.h>

// Settings of most tests: no tutorial, no calendar, no gifts and no live events. Analytics events go into a file.
inline constexpr std::string_view usualSettings[] = {"skip-tutorial=true", "skip-calendar=true", "skip-gifts=true",
                                                     "home-events=false", "analytics-to-file=true"};

// Test fixture that starts the whole program without a window, with the built content, and plays it frame by frame.
class GameTest : public testing::Test {
protected:
    // Starts the game with these command-line options, after quitting a game that is running. The data folder is kept,
    // so a second start is that of a returning player. By default the seed is 1 and `usualSettings` apply.
    void Start(std::vector<std::string> arguments = {});
    // Lets the game save and shut down normally.
    void Quit();
    // Destroys the game without a warning, so it can't save.
    void Kill();

    void RunFrames(int count);
    void RunSeconds(double seconds);
    // Runs frames until the condition holds. Returns false if it doesn't within this many seconds of unscaled time.
    [[nodiscard]] bool RunUntil(const std::function<bool()>& holds, double seconds = 10);
    // Plays the lines of a touch script, such as "tap PlayButton", and returns when they are done.
    void Play(std::string_view script);

    // Runs one more frame and returns its picture.
    engine::Picture TakePicture();
    // Runs one more frame and saves its picture for people, as pictures/NAME.png beside the test program.
    void SavePicture(std::string_view name);

    std::optional<engine::Application> m_game;
};
