#include "common/AppModes.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/scene/WorldSettings.h"
#include "play/PlayedGameTest.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/types/CameraTypeSetPiece.h"
#include "run/cameras/types/CameraTypeSpline.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/objects/Spring.h"
#include "support/AllZones.h"

namespace {

class SetPieceTest : public PlayedGameTest {
protected:
    // Lets the autopilot play until the condition holds. Every spring leads to the set pieces of this zone.
    [[nodiscard]] bool FlyIn(int zone, const std::function<bool()>& holds) {
        Ref<TrackSegment> rigged;
        return FlyUntil(
                   [&] {
                       const auto pieces = TrackGenerator::Instance()->Chain().Pieces();
                       if (!pieces.empty() && pieces.back()->EndSegment() &&
                           std::exchange(rigged, pieces.back()) != pieces.back())
                           for (const Ref<Spring>& spring :
                                TrackGenerator::Instance()->GetObject().FindAllBelow<Spring>())
                               spring->GetObject().FindBelow<SpringTV>()->PlaceOnSpring(
                                   *spring, SpringTV::Type::SetPiece, SpringTV::Type::SetPiece, zone, {});
                       return holds() || Runner().IsDead();
                   },
                   120) &&
               !Runner().IsDead();
    }

    static ZoltSplineTracker& Runner() { return *Zolt::Tracker(); }
    static bool IsOnSetPiece() { return Runner().GetIsOnSetPiece(); }
    static bool HasSetPieceView() {
        return BehindCamera::Instance()->CurrentCameraType().Get() == BehindCamera::Instance()->SetPieceCamera().Get();
    }

    // Rides on a set piece, from its boost pads to its end, and checks what the camera sees.
    void RideAndWatch(int zone) {
        const std::string name = Runner().CurrentSegment()->Template().fullPath;
        SCOPED_TRACE(name);
        const Camera& camera = *Camera::Main();
        Quaternion before = camera.GetObject().Rotation();
        int frames = 0, filmed = 0, unseen = 0, hidden = 0;
        float sharpestTurn = 0; // in degrees for each unit that the runner moves
        ASSERT_TRUE(FlyIn(zone, [&] {
            const Vector3 ball = Runner().GetObject().Position() + Runner().GetObject().Up() * 0.6f;
            const Vector3 seen = camera.WorldToViewport(ball);
            hidden +=
                Physics::TestLine(camera.GetObject().Position(), ball, LayerMask::Of(LayerNamed("Track Collision")))
                    .has_value();
            unseen += seen.z <= 0 || std::max(std::abs(seen.x - 0.5f), std::abs(seen.y - 0.5f)) > 0.5f;
            sharpestTurn = std::max(sharpestTurn, Angle(before, camera.GetObject().Rotation()) /
                                                      (Runner().Speed() * Clock::FrameTime()));
            before = camera.GetObject().Rotation();
            filmed += HasSetPieceView();
            ++frames;
            return !IsOnSetPiece();
        }));
        EXPECT_GT(filmed, frames / 2);
        EXPECT_FALSE(HasSetPieceView());
        EXPECT_EQ(unseen, 0);
        EXPECT_LE(hidden, 10) << "frames behind the way";
        EXPECT_LT(sharpestTurn, 8);
    }
};

}

TEST_F(SetPieceTest, EachOfEveryZoneIsRiddenInSightOfACalmCamera) {
    for (int zone = 0; zone < zoneCount; ++zone) {
        std::set<TrackDatabase::PieceType> ridden;
        // The autopilot sometimes fails, so it may need more than one run to meet all three set pieces.
        for (int seed = 1; seed <= 4 && ridden.size() < 3; ++seed) {
            ASSERT_TRUE(Install(10 * zone + seed));
            UnlockAllZones();
            ASSERT_TRUE(PressPlay());
            while (ridden.size() < 3 && FlyIn(zone, IsOnSetPiece)) {
                ASSERT_EQ(TrackGenerator::Instance()->CurrentZoneIndex(), zone);
                ridden.insert(Runner().CurrentSegment()->PieceType());
                ASSERT_NO_FATAL_FAILURE(RideAndWatch(zone));
            }
        }
        EXPECT_EQ(ridden.size(), 3u) << "in zone " << zone;
    }
}

TEST_F(SetPieceTest, WhoQuitsInsideOneFindsTheMenusOwnView) {
    ASSERT_TRUE(Install(1) && PressPlay() && FlyIn(0, HasSetPieceView));
    RunSeconds(0.5);
    AppModes::RequestReset(AppMode::Menu, /*exitingRace=*/true);
    ASSERT_TRUE(ReachMenu());
    const Ref<CameraType> menuView = BehindCamera::Instance()->CurrentCameraType();
    EXPECT_FALSE(HasSetPieceView());
    RunSeconds(3);
    EXPECT_EQ(BehindCamera::Instance()->CurrentCameraType(), menuView);
    EXPECT_EQ(menuView.Get(), BehindCamera::Instance()->MenuCameraTypeSpline().Get());
}
