#pragma once
#include "play/Autopilot.h"
#include "support/BootedGameTest.h"

// A test in which a program plays the whole game by touches, which can be played again.
class PlayedGameTest : public BootedGameTest {
protected:
    // A new player starts the game, and comes to the main menu.
    [[nodiscard]] bool Install(int seed, std::vector<std::string> arguments = {}) {
        m_events.reset();
        Quit();
        m_hand = {};
        arguments.insert(arguments.end(), {"--seed", std::to_string(seed), "--data", m_data.emplace().Path()});
        return Boot(std::move(arguments));
    }
    // The same player starts it again.
    [[nodiscard]] bool ComeBack() { return Boot({"--data", m_data->Path()}); }
    [[nodiscard]] bool PressPlay() {
        return RunUntil([this] { return m_hand.Tap("PlayButton"); }) && RunUntilEvent("OnNewGameStarted");
    }
    // The autopilot plays.
    [[nodiscard]] bool FlyUntil(const std::function<bool()>& holds, double seconds) {
        Autopilot pilot(m_hand);
        return RunUntil(
            [&] {
                pilot.Steer();
                return holds();
            },
            seconds);
    }

    // What ./test hands over in the environment.
    static int NumberFromEnvironment(const char* name, int byDefault) {
        const char* text = std::getenv(name);
        return text ? std::stoi(text) : byDefault;
    }

    void TearDown() override {
        m_events.reset();
        m_game.reset(); // before its folder
    }

    RecordingHand m_hand;

private:
    std::optional<TemporaryFolder> m_data;
};
