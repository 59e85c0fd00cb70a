#pragma once
#include "play/Autopilot.h"
#include "shell/stacks/MenuStack.h"
#include "support/BootedGameTest.h"

// Test fixture that plays the whole game by touches, and records these for a replay.
class PlayedGameTest : public BootedGameTest {
protected:
    // Starts the game as a new player, with an empty data folder.
    void LaunchNew(int seed, std::vector<std::string> arguments) {
        m_events.reset();
        Quit();
        m_hand = {};
        arguments.insert(arguments.end(), {"--seed", std::to_string(seed), "--data", m_data.emplace().Path()});
        Launch(std::move(arguments));
    }
    // Starts the game as a new player and waits for the main menu.
    [[nodiscard]] bool Install(int seed, std::vector<std::string> arguments = {}) {
        LaunchNew(seed, std::move(arguments));
        return ReachMenu();
    }
    // Returns the options of a device. Even seeds get the weakest one: it is slow, and switches off distant parts of
    // the track.
    static std::vector<std::string> DeviceOf(int seed) {
        if (seed % 2) return {};
        return {"--set", "memory=256", "--frame-time", "0.0666"};
    }
    std::string DataFolder() const { return m_data->Path(); }
    // Starts the game again as the same player, and waits for the main menu.
    [[nodiscard]] bool ComeBack() { return Boot({"--data", m_data->Path()}); }
    [[nodiscard]] bool PressPlay() {
        return RunUntil([this] { return m_hand.Tap("PlayButton"); }) && RunUntilEvent("OnNewGameStarted");
    }
    // Lets the autopilot play until the condition holds.
    [[nodiscard]] bool FlyUntil(const std::function<bool()>& holds, double seconds) {
        Autopilot pilot(m_hand);
        return RunUntil(
            [&] {
                pilot.Steer();
                return holds();
            },
            seconds);
    }
    [[nodiscard]] bool ReachPage(MenuEnums page, double seconds = 10) {
        return RunUntil([page] { return MenuStack::GetCurrentPageEnum() == page; }, seconds);
    }
    bool Tap(std::string_view button) {
        RunSeconds(0.4); // until the page has appeared
        return m_hand.Tap(button);
    }
    [[nodiscard]] bool FlyUntilEvent(std::string_view name) {
        const int before = m_events->Count(name);
        return FlyUntil([&] { return m_events->Count(name) > before; }, 90);
    }
    // Plays the tutorial up to its spring.
    [[nodiscard]] bool FollowTheLessons() {
        constexpr std::pair<std::string_view, std::string_view> lessons[] = {
            {"TutorialStrafeBegin", "swipe left"},      {"TutorialJumpBegin", "swipe up"},
            {"TutorialRollBegin", "swipe down"},        {"TutorialAttackBegin", "swipe down"},
            {"TutorialSnapfinJump", "swipe up"},        {"TutorialSnapfinTapBegin", "tap 0.5 0.5"},
            {"TutorialPressToVrisk", "tap BoostButton"}};
        for (const auto& [prompt, answer] : lessons) {
            if (!RunUntil([&] { return m_events->Has(prompt); }, 30)) return false;
            RunSeconds(2);
            Play(answer);
        }
        return true;
    }
    // Waits until the runner dies. Without touches, he soon runs into something.
    [[nodiscard]] bool Die() { return ReachPage(MenuEnums::menu_revive_continue, 120); }
    // Goes from the end of a run to its results, without waiting for anything to be counted.
    [[nodiscard]] bool PassTheAnimals(MenuEnums next = MenuEnums::menu_game_over) {
        if (!ReachPage(MenuEnums::menu_animal_screen, 20)) return false;
        Tap("SkipButton");
        return Tap("NextButton") && ReachPage(next);
    }

    // Reads a number that ./test passes in an environment variable.
    static int NumberFromEnvironment(const char* name, int byDefault) {
        const char* text = std::getenv(name);
        return text ? std::stoi(text) : byDefault;
    }

    void TearDown() override {
        m_events.reset();
        m_game.reset(); // destroys the game before its data folder
    }

    RecordingHand m_hand;

private:
    std::optional<TemporaryFolder> m_data;
};
