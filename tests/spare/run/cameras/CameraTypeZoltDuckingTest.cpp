#include "spare/run/cameras/types/CameraTypeZoltDucking.h"
#include "common/AppModes.h"
#include "engine/graphics/Camera.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/CameraProperties.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "support/BootedGameTest.h"

using CameraTypeZoltDuckingTest = BootedGameTest;

TEST_F(CameraTypeZoltDuckingTest, FramesTheRunnerFromBehind) {
    ASSERT_TRUE(Boot());
    Object& object = Object::Make("Ducking");
    object.Add<CameraProperties>();
    CameraType& ducking = object.Add<CameraTypeZoltDucking>();
    AppModes::RequestReset(AppMode::Game);
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted", 30));
    ASSERT_TRUE(RunUntilEvent("OnNewGameHudShown"));

    BehindCamera::Instance()->SetActiveCamera(ducking, 0.2f);
    RunSeconds(0.6);
    const CameraTypeMain& camera = *BehindCamera::GetMainCamera();
    const Object& runner = Zolt::Tracker()->GetObject();
    const Vector3 place = runner.DirectionToLocal(camera.GetObject().Position() - runner.Position());
    EXPECT_LT(Distance(place, {0, 3, -6.5f}), 1.5f);
    const Vector3 head = camera.GetCamera()->WorldToViewport(Zolt::FindBone("Head")->Position());
    EXPECT_TRUE(head.z > 0 && Rect(0, 0, 1, 1).Contains(Vector2(head)));
}
