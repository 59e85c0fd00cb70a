#include "common/events/EventDispatch.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/WorldSettings.h"
#include "run/track/obstacles/ObstacleGenerator.h"
#include "run/track/segments/TrackSegmentScenicLayer.h"
#include "support/AllZones.h"
#include "support/FlightTest.h"

namespace {

class EveryZoneTest : public FlightTest {
protected:
    void SpringTo(int zone, SpringTV::Type type = SpringTV::Type::ZoneChange) {
        EventDispatch::GenerateEvent("OnSpringStart", type);
        Generator().RequestNewTrackMidGame({.springType = type, .destination = zone});
        ASSERT_TRUE(FinishBuild());
    }

    // Gives colliders to all visible parts of the track pieces and their scenery, but not to what templates have
    // placed.
    static void MakeLooksSolid() {
        const auto solidify = [](const MeshRenderer& look) {
            Object& body = Object::Make(look.Name(), look.GetObject());
            body.SetLayer(LayerNamed("Occluders"));
            body.Add<MeshCollider>().SetMesh(look.GetMesh());
        };
        for (const Ref<TrackSegment>& piece : Pieces()) {
            if (const Ref<MeshRenderer> look = piece->GetObject().Find<MeshRenderer>()) solidify(*look);
            const Ref<TrackSegmentScenicLayer> layer = piece->GetObject().Find<TrackSegmentScenicLayer>();
            if (!layer || !layer->ScenicInstance()) continue;
            for (const Ref<MeshRenderer>& look : layer->ScenicInstance()->FindAllBelow<MeshRenderer>())
                if (look->Name() == layer->ScenicInstance()->Name() || look->GetObject().Tag() == "Dynamic")
                    solidify(*look);
        }
    }
    static void NoteWhatIsIn(Vector3 from, Vector3 to, const TrackSegment& piece, std::set<std::string>& found) {
        if (const auto hit = Physics::TestLine(from, to, LayerMask::Of(LayerNamed("Occluders"))))
            found.insert(fmt::format("{} on {}", hit->collider->Name(), piece.Template().fullPath));
    }
    // Records objects that are in the way of the runner or the camera. Up to a height of 14, the track must be free,
    // because a chain of attacks lifts the runner and the camera by ten. Above springs, 40 units must be free. In set
    // pieces, the path of the camera is checked.
    static void NoteWhatIsInTheWay(const TrackSegment& piece, std::set<std::string>& found) {
        constexpr float step = 2;
        const float height = piece.IsSetpieceCameraAvailable() ? 2.5f : 14.0f;
        const Ref<TrackSegment> next = piece.NextSegment();
        const bool hasSprings = next && next->NextSegment() && next->NextSegment()->EndSegment();
        for (float distance = 0; distance + step < piece.Length(); distance += step) {
            const LightweightTransform here = piece.MiddleSpline()->GetTransform(distance);
            const LightweightTransform ahead = piece.MiddleSpline()->GetTransform(distance + step);
            if (hasSprings)
                NoteWhatIsIn(here.Location() + Direction::up, here.Location() + Direction::up * 40.0f, piece, found);
            for (const float x : {-2.6f, 0.0f, 2.6f})
                for (const float y : {0.5f, height / 4, height / 2, height * 3 / 4, height})
                    NoteWhatIsIn(here.Location() + here.Orientation() * Vector3(x, y, 0),
                                 ahead.Location() + ahead.Orientation() * Vector3(x, y, 0), piece, found);
        }
        const auto keys = piece.SetpieceCameraKeyframes();
        for (std::size_t i = 1; i < keys.size(); ++i)
            NoteWhatIsIn(keys[i - 1].camera->Position(), keys[i].camera->Position(), piece, found);
    }
};

// Returns true for coral red, but not for pink, which has more blue.
bool IsCoral(Colour32 pixel) {
    return pixel.r > 110 && pixel.r > 2 * pixel.g && pixel.r > 1.45f * pixel.b && pixel.b > pixel.g;
}

}

TEST_F(EveryZoneTest, NothingOfItsLooksStandsInTheWay) {
    StartOver(0);
    std::set<std::string> found;
    for (int track = 0; track < 12 * zoneCount; ++track) {
        SpringTo(track / 12, track % 2 ? SpringTV::Type::SetPiece : SpringTV::Type::ZoneChange);
        MakeLooksSolid();
        RunFrames(2);
        for (const Ref<TrackSegment>& piece : Pieces()) NoteWhatIsInTheWay(*piece, found);
        for (const Ref<MeshCollider>& body : Generator().GetObject().FindAllBelow<MeshCollider>())
            if (body->GetObject().Layer() == LayerNamed("Occluders")) body->GetObject().DestroyNow();
    }
    EXPECT_TRUE(found.empty()) << fmt::to_string(fmt::join(found, "\n"));
}

TEST_F(EveryZoneTest, ItsWallsAreCoralAtEveryTimeOfDayAndNothingElseIs) {
    using Kind = TrackEntity::Kind;
    for (int zone = 0; zone < zoneCount; ++zone) {
        for (const char* time : {"day", "sunset", "night", "sunrise"}) {
            SCOPED_TRACE(fmt::format("zone {} at {}", zone, time));
            StartOver(zone, zone + 1, {"--size", "216x384", "--set", fmt::format("time-of-day={}", time)});
            Flight().SetSpeed(60);
            RunSeconds(1);
            Flight().SetSpeed(0);
            const Picture bare = TakePicture();

            ObstacleGenerator& obstacles = *Scene::FindFirst<ObstacleGenerator>();
            const Object& flight = Flight().GetObject();
            const std::pair<Kind, Vector3> walls[] = {{Kind::ShortWall, {0, 0, 3}},
                                                      {Kind::MedWall, {0, 0, 8}},
                                                      {Kind::TallWall, {-2, 0, 8}},
                                                      {Kind::SolidWall, {2, 0, 8}}};
            for (const auto& [kind, place] : walls)
                obstacles.GenerateSpawnable(obstacles.ChooseObstacle(kind, 1, Generator().Rng()),
                                            {flight.ToWorld(place), flight.Rotation()}, Generator(),
                                            Pieces()[1]->MiddleSpline());
            const Picture walled = TakePicture();

            const auto share = [](const Picture& picture) {
                return float(std::ranges::count_if(picture.pixels, IsCoral)) / float(picture.pixels.size());
            };
            EXPECT_LT(share(bare), 0.01f);
            EXPECT_GT(share(walled) - share(bare), 0.02f);
        }
    }
}

TEST_F(EveryZoneTest, NoneLeavesAnythingBehindWhenTheRunGoesOn) {
    StartOver(0, 1, {"--size", "90x160"});
    const auto tour = [this] {
        for (int zone = 1; zone <= zoneCount; ++zone) {
            SpringTo(zone % zoneCount);
            TakePicture();
        }
        return Asset::All().size();
    };
    const std::size_t early = tour();
    for (int i = 0; i < 9; ++i) tour();
    // The number varies by about 25 by chance. If each zone left one asset behind, it would grow by 70.
    EXPECT_LE(tour(), early + 40);
}
