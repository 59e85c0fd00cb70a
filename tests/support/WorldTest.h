#pragma once
#include "engine/Engine.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"
#include <gmock/gmock.h>

// Test fixture with its own world. The test itself runs the frames.
class WorldTest : public testing::Test {
protected:
    static constexpr float frameTime = 1 / 60.0f;

    void RunFrames(int count, float seconds = frameTime) {
        for (int i = 0; i < count; ++i) m_world->Frame(seconds);
    }
    void RunSeconds(double seconds) { RunFrames(int(std::ceil(seconds / frameTime))); }
    // Runs frames until the condition holds. Returns false if it doesn't within this many seconds of unscaled time.
    [[nodiscard]] bool RunUntil(const std::function<bool()>& holds, double seconds = 10) {
        for (double time = 0; !holds() && time < seconds; time += frameTime) RunFrames(1);
        return holds();
    }
    // Quits normally and starts a new world with the same data folder and settings.
    void Restart() {
        engine::World::RequestQuit();
        RunFrames(1);
        m_world.emplace();
    }
    // Makes a component on a new object.
    template <class T> static T& Make(std::string name = "Object") {
        return engine::Object::Make(std::move(name)).Add<T>();
    }

    std::optional<engine::World> m_world{std::in_place};
};
