#include "common/AppModes.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/NamedMember.h"
#include "menus/builder/BuilderPin.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/CameraProperties.h"
#include "run/cameras/CameraScheduler.h"
#include "run/cameras/CameraUtils.h"
#include "run/cameras/FrontCamera.h"
#include "run/cameras/types/CameraTypeAnimation.h"
#include "run/cameras/types/CameraTypeSpline.h"
#include "run/player/RunnerTest.h"

namespace {

class RunnerCameraTest : public RunnerTest {
protected:
    static CameraTypeMain& Main() { return *BehindCamera::GetMainCamera(); }
    static const std::string& Followed() { return Main().GetCurrentCameraType()->Name(); }
    static Vector3 FromRunner() { return Main().GetObject().Position() - Runner().GetObject().Position(); }
    static bool SeesHim() {
        const Vector3 head = Main().GetCamera()->WorldToViewport(Zolt::FindBone("Head")->Position());
        return head.z > 0 && Rect{0, 0, 1, 1}.Contains(Vector2(head));
    }
    // Returns the largest distance that the camera moves in one frame, relative to the runner. Fails if the runner
    // leaves the picture.
    float LargestJoltUntil(const std::function<bool()>& done) {
        float largest = 0;
        for (int frame = 0; !done() && frame < 1800; ++frame) {
            const Vector3 before = FromRunner();
            RunFrames(1);
            largest = std::max(largest, Distance(FromRunner(), before));
            EXPECT_GT(Zolt::MeshTransform()->Up().y, 0.9f);
            if (!SeesHim()) ADD_FAILURE() << "out of sight at " << Clock::Time() << " for " << Followed();
            if (HasFailure()) break;
        }
        return largest;
    }
};

TEST_F(RunnerCameraTest, DrawsNothingWhileALoadingScreenCoversAReset) {
    EXPECT_TRUE(Main().IsMenuCameraActive());
    AppModes::RequestReset(AppMode::Game);
    ASSERT_TRUE(RunUntilEvent("ResetGameState"));
    RunFrames(1);
    EXPECT_FALSE(Main().GetCamera()->Enabled());
    ASSERT_TRUE(RunUntilEvent("OnLoadingScreenTransitionedOut"));
    RunFrames(1);
    EXPECT_TRUE(Main().GetCamera()->Enabled());

    ASSERT_TRUE(RunUntilEvent("PreRunRotationFinished"));
    EXPECT_EQ(Followed(), "PreRun");
    RunSeconds(4);
    EXPECT_EQ(m_events->Count("PreRunRotationFinished"), 1);
}

TEST_F(RunnerCameraTest, FollowsLaneChangesSoftlyAndStaysDownForAJump) {
    GetGoing();
    RunSeconds(1);
    EXPECT_EQ(Followed(), "Run");
    const float height = Main().GetObject().Position().y;
    for (const KeyName key : {KeyName::Left, KeyName::Up, KeyName::Right, KeyName::Right}) {
        Press(key);
        const double began = Clock::Time();
        EXPECT_LT(LargestJoltUntil([&] { return Clock::Time() > began + 0.35; }), 0.5f);
        EXPECT_NEAR(Main().GetObject().Position().y, height, 0.05f);
    }
}

TEST_F(RunnerCameraTest, KeepsHimInSightThroughASpringAndHandsTheViewBack) {
    GetGoing();
    RunToSpring();
    EventDispatch::GenerateEvent("OnBankingFinished");
    RunSeconds(0.5);
    EXPECT_EQ(Followed(), "Spring");
    EXPECT_LT(LargestJoltUntil([&] { return m_events->Has("OnSpringEnd"); }), 1.5f);
    EXPECT_TRUE(m_events->Has("MotionSpringGestureWindowStarted"));

    const double landed = Clock::Time();
    EXPECT_LT(LargestJoltUntil([&] { return Clock::Time() > landed + 0.6; }), 1.5f);
    EXPECT_EQ(Followed(), "Run");
    EXPECT_LT(Dot(FromRunner(), Runner().GetObject().Forward()), -3);
}

TEST_F(RunnerCameraTest, SeesTheWaterFromBelowOnceItHasPassedTheSurface) {
    GetGoing();
    for (const auto [height, isBelow] : {std::pair(-8, false), {-9, false}, {-10, true}, {-9, true}, {-8, false}}) {
        SCOPED_TRACE(height);
        Main().GetObject().SetPosition({0, float(height), 0});
        Runner().UpdateWorldWithDelta({});
        EXPECT_EQ(Main().GetCamera()->CullingMask().Has(LayerNamed("Underwater")), isBelow);
        EXPECT_EQ(bool(Scene::FindByTag("WaterBottom")), isBelow);
    }
}

TEST_F(RunnerCameraTest, KeepsUpWithTheBoostsOfALongRun) {
    GetGoing();
    Runner().SetInvulnerable(true);
    Shared<AppModes::State>().startTime -= 20 * 60;
    for (int frame = 0; frame < 2400; ++frame) {
        if (!Zolt::IsBoosting() && !Runner().IsSpringJumping()) EventDispatch::GenerateEvent("InstantVrisk");
        RunFrames(1);
        if (Followed() == "Run") ASSERT_TRUE(SeesHim()) << "at " << Clock::Time();
    }
}

TEST_F(RunnerCameraTest, ReturnsToHimAfterARevive) {
    GetGoing();
    PlaceHazard(Outcome::ZoltDeath, 10);
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 1));
    Revive();
    const double revived = Clock::Time();
    EXPECT_LT(LargestJoltUntil([&] { return Clock::Time() > revived + 0.6; }), 0.5f);
    EXPECT_LT(Dot(FromRunner(), Runner().GetObject().Forward()), -3);
}

TEST_F(RunnerCameraTest, GoesOnWithoutAJoltAfterAPause) {
    GetGoing();
    Press(KeyName::Left);
    RunSeconds(2);
    AppModes::RequestMode(AppMode::PauseMenu);
    RunSeconds(0.5);
    AppModes::RequestMode(AppMode::Game);
    const double resumed = Clock::Time();
    EXPECT_LT(LargestJoltUntil([&] { return Clock::Time() > resumed + 0.3; }), 0.2f);
}

TEST_F(RunnerCameraTest, SwingsRoundFromTheFrontAndYieldsToAnAnimatedCamera) {
    GetGoing();
    RunSeconds(1.5);
    const auto ahead = [] { return Dot(FromRunner(), Runner().GetObject().Forward()); };
    CameraScheduler::Instance()->SwitchToCamera(GameCameraType::Front);
    RunSeconds(1.1);
    EXPECT_GT(ahead(), 8);
    Object& boss = Object::Make("Boss");
    boss.SetParent(Runner().GetObject());
    boss.SetLocalPosition({0, 5, 10});
    FrontCamera::Instance()->TransitionToBackCamera(3, boss);
    RunSeconds(0.2); // the view has moved back, and now shows the runner and the boss
    const double began = Clock::Time();
    EXPECT_LT(LargestJoltUntil([&] { return Clock::Time() > began + 3; }), 4);
    EXPECT_LT(ahead(), -3);

    Object& rig = Object::Make("Rig");
    rig.SetPosition({0, 100, 0});
    const NamedMember weight(rig.Add<CameraTypeAnimation>(), "m_weight");
    for (const float share : {1.0f, 0.0f}) {
        weight.Write(share);
        RunFrames(2);
        EXPECT_NEAR(Main().GetObject().Position().y, 100 * share, 10);
    }
}

TEST_F(RunnerCameraTest, TheMenusViewTravelsOnRequest) {
    CameraTypeSpline& menu = *BehindCamera::Instance()->MenuCameraTypeSpline();
    const Vector3 start = menu.GetObject().Position();
    menu.SetTransitionTime(1);
    menu.StartMovement();
    RunSeconds(1.1);
    EXPECT_GT(Distance(menu.GetObject().Position(), start), 10);
    menu.PrepareForMovement();
    EXPECT_EQ(menu.GetObject().Position(), start);
}

TEST_F(RunnerCameraTest, TurnsToABuildersPinAndBack) {
    EventDispatch::GenerateEvent("BuilderMenuShown");
    RunSeconds(1);
    const Vector3 overview = Main().CachedLookAt();
    const Ref<BuilderPin> pin = Object::Make("Pin").Add<BuilderPin>();
    pin->GetObject().SetPosition(overview + Vector3(10, 0, 0));
    for (const auto& [event, shift] : {std::pair("OnBuilderPinSelected", 10), {"OnBuilderPinDeselected", 0}}) {
        EventDispatch::GenerateEvent(std::string_view(event), pin);
        RunSeconds(1);
        EXPECT_NEAR(Main().CachedLookAt().x, overview.x + shift, 0.01f) << event;
        EXPECT_FALSE(Main().IsCameraTransitioning());
    }
}

TEST_F(RunnerCameraTest, TheOtherViewsFrameHimToo) {
    GetGoing();
    const struct {
        const char* name;
        Vector3 place; // relative to the runner
    } views[] = {{"FromTheSide", {6, 4.6f, 0}}, {"FromTheFront", {0, 4.4f, 11.5f}}};
    for (const auto& [name, place] : views) {
        BehindCamera::Instance()->SetActiveCamera(Scene::FindByName(name)->Get<CameraType>(), 0.2f);
        RunSeconds(0.6);
        EXPECT_LT(Distance(Runner().GetObject().DirectionToLocal(FromRunner()), place), 1.5f) << name;
        EXPECT_TRUE(SeesHim()) << name;
    }
}

TEST_F(RunnerCameraTest, ANarrowScreenShowsTheSameWidth) {
    ASSERT_TRUE(Boot({"--size", "640x360"}));
    const CameraProperties& lens = Object::Make("Lens").Add<CameraProperties>();
    EXPECT_EQ(lens.FOVOnScreen(), lens.FOV());
    Window::SetSize(360, 800);
    EXPECT_NEAR(CameraUtils::VerticalToHorizontalFOVDeg(lens.FOVOnScreen(), 0.45f), 46.69f, 0.01f);
}

}
