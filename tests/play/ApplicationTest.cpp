#include "engine/base/StartupTask.h"
#include "engine/device/Window.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/sound/SoundSource.h"
#include "engine/text/Strings.h"
#include "support/GameTest.h"

using namespace engine;
using testing::ElementsAre;
using testing::EndsWith;

namespace {

using ApplicationTest = GameTest;

struct Startup {
    std::vector<std::string> steps;
};
void NoteFirstScene() {
    const Ref<Scene> scene = Scene::Find("s_boot");
    Shared<Startup>().steps.push_back(!scene                   ? "none"
                                      : scene->Loaded()        ? "started"
                                      : scene->Roots().empty() ? "empty"
                                                               : "created");
}
const StartupTask before(StartupTask::BeforeFirstScene, &NoteFirstScene),
    after(StartupTask::AfterFirstScene, &NoteFirstScene);

Application::ExitCode RunProgram(std::string_view line) { return Application::Main(Split(line, ' ')); }

TEST_F(ApplicationTest, BootsWithoutTouchingGraphics) {
    Start();
    RunFrames(60);
    EXPECT_THAT(Shared<Startup>().steps, ElementsAre("none", "created"));
    EXPECT_NEAR(Clock::UnscaledTime(), 1, 1e-4);
    EXPECT_FALSE(Window::HasContext());
}

TEST_F(ApplicationTest, ShowsOneThingAlone) {
    Start({"--scene", "start_jingle", "--size", "60x80"});
    EXPECT_FALSE(Scene::Find("s_boot"));
    EXPECT_TRUE(Scene::FindFirst<SoundSource>()->Playing());
    const Picture picture = TakePicture();
    EXPECT_EQ(picture.height, 80);
    EXPECT_GT(picture.At(30, 40).b, 200);
}

TEST_F(ApplicationTest, SavesPicturesUpToItsLastFrame) {
    const std::string folder = Folders::Data() + "/run";
    EXPECT_EQ(
        RunProgram(fmt::format("--headless --size 36x64 --frames 5 --pictures 2={0} --picture 5={0}/last.png", folder)),
        Application::Success);
    EXPECT_THAT(Files::List(folder).value(),
                ElementsAre(EndsWith("000002.png"), EndsWith("000004.png"), EndsWith("last.png")));
    EXPECT_EQ(Picture::Decode(Files::Read(folder + "/last.png").value())->width, 36);
}

TEST_F(ApplicationTest, ItsExitCodeTellsWhatWentWrong) {
    const std::string script = Folders::Data() + "/touches.txt";
    Files::Write(script, "0 tap NoSuchButton").value();
    const ExpectedErrors errors;
    EXPECT_EQ(RunProgram("--headless --frames 30 --frame-time 0.5 --touches " + script), Application::Failed);
    EXPECT_EQ(RunProgram("--headless --frames 1"), Application::Success);
    EXPECT_EQ(RunProgram("--headless --frames none"), Application::WrongOption);
    EXPECT_EQ(RunProgram("--headless --scene no_such_thing"), Application::WrongOption);
    EXPECT_EQ(RunProgram("--headless --set package=" + Folders::Data()), Application::Failed);
}

}
