#include "support/GameTest.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include <fmt/chrono.h>
#include <unistd.h>

using namespace engine;

namespace {

// Returns the value. Throws, and so ends the test, if there is an error instead.
template <class T> T Required(Result<T> result) {
    if (!result) throw std::runtime_error(result.error());
    return *std::move(result);
}

}

void GameTest::Start(std::vector<std::string> arguments) {
    Quit();
    arguments.insert(arguments.begin(), {"--headless", "--seed", "1"});
    for (const std::string_view setting : usualSettings)
        arguments.insert(arguments.begin(), {"--set", std::string(setting)});
    Required(m_game.emplace(Required(Options::Parse(arguments))).Start());
}

void GameTest::Quit() {
    if (!m_game) return;
    World::RequestQuit();
    m_game->Frame();
    Kill();
}

void GameTest::Kill() {
    const std::time_t nextStart = Clock::DeviceMilliseconds() / 1000 + 1;
    SettingBase::SetByName("now", fmt::format("{:%FT%T}Z", fmt::gmtime(nextStart))).value();
    m_game.reset();
}

void GameTest::RunFrames(int count) {
    for (int i = 0; i < count; ++i) m_game.value().Frame();
}

void GameTest::RunSeconds(double seconds) {
    (void)RunUntil([] { return false; }, seconds);
}

bool GameTest::RunUntil(const std::function<bool()>& holds, double seconds) {
    const double end = Clock::UnscaledTime() + seconds;
    while (!holds()) {
        if (Clock::UnscaledTime() >= end || m_game.value().HasQuit()) return false;
        m_game->Frame();
    }
    return true;
}

void GameTest::Play(std::string_view script) {
    const Ref<Running> playing = Required(TouchScript::Parse(script)).Play();
    // Don't check the result: the game may quit before the script ends.
    (void)RunUntil([playing] { return !playing; }, infinity);
}

Picture GameTest::TakePicture() { return Required(m_game.value().DrawnFrame()); }

void GameTest::SavePicture(std::string_view name) {
    const std::string path = Paths::Join(Paths::Folder(Folders::Package()), fmt::format("pictures/{}.png", name));
    // Another test may save the same picture at this moment, so write a file of our own first.
    const std::string own = fmt::format("{}.{}", path, ::getpid());
    Required(Files::Write(own, TakePicture().ToPng()));
    Required(Files::Move(own, path));
}
