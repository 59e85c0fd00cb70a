#include "engine/device/Application.h"
#include "engine/assets/Package.h"
#include "engine/assets/SceneLoading.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/StartupTask.h"
#include "engine/device/Device.h"
#include "engine/device/Fatal.h"
#include "engine/device/Preview.h"
#include "engine/device/Screen.h"
#include "engine/device/Signals.h"
#include "engine/device/Window.h"
#include "engine/graphics/renderers/Painter.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/maths/Random.h"
#include "engine/profiling/EngineCounters.h"
#include "engine/sound/Speakers.h"
#include <climits>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <malloc.h>
#include <sys/mman.h>
#include <thread>
#include <unistd.h>

namespace engine {
namespace {

constexpr std::string_view firstScene = "s_boot";
constexpr float headlessFrameTime = 1 / 60.0f;

// fmt::print would throw if nobody reads the output any more.
void Complain(std::string_view text) { std::fputs(fmt::format("zolt-vrisk: {}\n", text).c_str(), stderr); }

// Called after the objects of the first scene were created, and before OnStart is called on them.
void RunTasksAfterFirstScene() {
    if (Clock::Frame() == 1) StartupTask::RunAll(StartupTask::AfterFirstScene);
}

// Reserves 1 GB of heap in large memory pages (2 MB), because many small pages would be slower. Unused pages take no
// memory.
void PrepareHeap() {
    constexpr int room = 1 << 30, largestOnHeap = 32 << 20, largePage = 2 << 20;
    mallopt(M_MMAP_THRESHOLD, largestOnHeap);
    mallopt(M_TRIM_THRESHOLD, INT_MAX);
    mallopt(M_TOP_PAD, room);
    void* const block = std::malloc(largePage);
    const std::uintptr_t begin = (std::uintptr_t(block) + largePage - 1) / largePage * largePage;
    madvise(reinterpret_cast<void*>(begin), room, MADV_HUGEPAGE);
    std::free(block);
    mallopt(M_TOP_PAD, largestOnHeap);
}

// Returns whether the program runs without a player, for example to save screenshots. In this case, don't open message
// boxes: nobody may be there to close them.
bool HasAnotherUse(const Options& options) {
    return options.headless || options.frames || options.series || !options.pictures.empty();
}

// Returns how long the computer has slept since it was switched on.
double SecondsAsleep() {
    const auto read = [](clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return double(time.tv_sec) + time.tv_nsec * 1e-9;
    };
    return read(CLOCK_BOOTTIME) - read(CLOCK_MONOTONIC);
}

Result<> Save(const Result<Picture>& picture, std::string_view path) {
    if (!picture) return Failure(picture.error());
    return Files::Write(path, picture->ToPng());
}

}

Application::ExitCode Application::Main(std::span<const std::string> arguments) {
    Device::FollowUsersLanguage();
    const Result<Options> options = Options::Parse(arguments);
    if (!options) {
        Complain(options.error());
        return WrongOption;
    }
    if (options->help) {
        std::fputs(Options::Help().c_str(), stdout);
        return Success;
    }
    PrepareHeap();
    const ExitCode code = Run(*options);
    // Count the errors only after the World is destroyed, because the last calls of OnDestroy may log some too.
    return code == Success && options->frames && Logger::ErrorCount() > 0 ? Failed : code;
}

Application::ExitCode Application::Run(const Options& options) {
    Application application(options);
    if (const Result<> started = application.Start(); !started) {
        Complain(started.error());
        const bool isFromItsIcon = !HasAnotherUse(options) && !isatty(STDERR_FILENO);
        if (isFromItsIcon) {
            // If both games were started in the same moment, the other window is not open yet. It would hide the
            // message.
            if (application.m_dataLock && application.m_dataLock->IsTakenByAnother())
                std::this_thread::sleep_for(std::chrono::seconds(2));
            Window::ShowMessage(started.error());
        }
        return !options.scene.empty() && Package::Open() ? WrongOption : Failed;
    }
    while (!application.HasQuit()) application.Frame();
    if (!Fatal::Reason()) return Success;
    Complain(*Fatal::Reason());
    if (!HasAnotherUse(options)) Window::ShowMessage(*Fatal::Reason());
    return Failed;
}

Application::Application(Options options) : m_options(std::move(options)) {
    Clock::SetRepeatable(m_options.headless || m_options.frameTime);
    Random::Seed(m_options.seed.value_or(std::int32_t(Clock::DeviceMilliseconds())));
    if (m_options.size) Window::SetSize(m_options.size->width, m_options.size->height);
    Painter::Start();
}

Result<> Application::Start() {
    if (m_options.scene.empty() && m_dataLock.emplace(Folders::Data()).IsTakenByAnother())
        return Failure(fmt::format("the game is running already, with the data in {}", Folders::Data()));
    if (const Result<> opened = OpenDevices(); !opened) return opened;
    StartupTask::RunAll(StartupTask::ProgramStart);
    if (const auto package = Package::Open(); !package) return Failure(Fatal::DamagedInstallation(package.error()));

    StartupTask::RunAll(StartupTask::BeforeFirstScene);
    if (const Result<> loaded = LoadFirstScene(); !loaded) return loaded;
    // Keep this below LoadFirstScene(), which registers another function for this stage: it creates the scene's
    // objects. The tasks need these objects, so they must run after that function.
    World::During(Stage::Loading, &RunTasksAfterFirstScene);
    m_options.touches.Play();
    m_pacer = {};
    m_secondsAsleep = SecondsAsleep();
    return {};
}

Result<> Application::OpenDevices() const {
    if (m_options.headless) return {};
    if (const Result<> shown = Window::Show(); !shown) {
        if (!HasAnotherUse(m_options))
            return Failure(fmt::format("no window: {} (--headless runs without one)", shown.error()));
        Complain(fmt::format("it runs on without a window: {}", shown.error()));
    }
    if (const Result<> opened = Speakers::Open(); !opened)
        LogWarning("The game runs on without sound: {}", opened.error());
    return {};
}

Result<> Application::LoadFirstScene() const {
    if (!m_options.scene.empty()) return Preview(m_options.scene);
    if (!SceneExists(firstScene)) return Failure(fmt::format("the package has no scene \"{}\"", firstScene));
    LoadScene(firstScene);
    return {};
}

void Application::Frame() {
    const std::vector<std::string> paths = PicturesOf(Clock::Frame() + 1);
    if (paths.empty()) return Advance();
    const Result<Picture> picture = DrawnFrame();
    for (const std::string& path : paths)
        if (const Result<> saved = Save(picture, path); !saved) LogError("No picture {}: {}", path, saved.error());
}

Result<Picture> Application::DrawnFrame() {
    Window::RequestPicture();
    Advance();
    const std::optional<FramePixels> frame = Window::TakePicture();
    if (!frame) return Failure("nothing was drawn");
    Picture picture = Picture::Filled(frame->width, frame->height);
    std::memcpy(picture.pixels.data(), frame->rgba.data(), frame->rgba.size());
    return picture;
}

void Application::Advance() {
    float seconds = 0;
    EngineCounters::Time(EngineCounters::Id::Waiting, [&] { seconds = AwaitFrame(); });
    Window::PollEvents();
    NoticeSleep();
    if (Signals::QuitAsked() || m_options.frames == Clock::Frame() + 1) World::RequestQuit();
    m_world.Frame(seconds);
}

// If the computer has slept, reports a pause and a loss of focus, as a phone does when its screen was off.
void Application::NoticeSleep() {
    const double before = std::exchange(m_secondsAsleep, SecondsAsleep());
    if (m_secondsAsleep < before + 1 || World::IsPaused()) return;
    const bool wasFocused = World::IsFocused();
    World::SetFocus(false);
    World::SetPaused(true);
    World::SetPaused(false);
    World::SetFocus(wasFocused);
}

float Application::AwaitFrame() {
    const float passed = m_options.headless ? headlessFrameTime : m_pacer.AwaitFrame(Screen::TargetFrameRate());
    return m_options.frameTime.value_or(passed);
}

std::vector<std::string> Application::PicturesOf(int frame) const {
    std::vector<std::string> paths;
    for (const Options::Pictures& picture : m_options.pictures)
        if (picture.frame == frame) paths.push_back(picture.path);
    if (m_options.series && frame % m_options.series->frame == 0)
        paths.push_back(Paths::Join(m_options.series->path, fmt::format("{:06}.png", frame)));
    return paths;
}

}
