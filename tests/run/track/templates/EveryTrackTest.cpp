/*
 * Generates hundreds of tracks from different seeds, zones and difficulties, and checks that a
 * runner can get through each of them to the springs at its end. For the main check, the hazards
 * and gaps of the track are written into a Course, which searches all sequences of moves. Other
 * checks look at gaps, joins, crossings, shared places and room for rings. The check of the
 * springs comes first, because their distance is the length of the Course. Over all seeds, the
 * test also collects the templates it met, so that no standard template stays untested.
 */
#include "LaidTrackTest.h"
#include "common/AppModes.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/rings/RingGenerator.h"
#include "support/AllZones.h"

namespace {

constexpr int seedCount = 980;
constexpr float secondsPerTrack = 27; // includes the flight from the spring to the track
constexpr float speedOfExperiencedPlayers = 40;

// A track in steps of one unit. Stores for each step and lane which moves get the runner through.
class Course {
public:
    enum Move { Run = 1, Jump = 2, Roll = 4 };

    explicit Course(float length) : m_steps(std::size_t(length), {anyMove, anyMove, anyMove}) {}
    // Moves are masked with those already allowed, so overlapping hazards can only narrow the
    // choice, and 0 closes the lane. Both ends are included: from 19.4 to 21.4 covers the steps
    // 19, 20 and 21. Steps beyond the end are ignored, but from must be above -1.
    void Allow(int moves, Track::Lane lane, float from, float to) {
        for (int step = int(from); step <= int(to) && step < std::ssize(m_steps); ++step)
            m_steps[step][int(lane)] &= moves;
    }

    // Returns how far a careful player gets, in units. The player makes one move at a time, and passes each hazard in
    // the middle half of a jump or roll. In the middle third of a lane change, both lanes must be free. An experienced
    // player can also change lanes in the second half of a jump or roll.
    int Furthest(int laneChange, int move, bool isExperienced) const {
        const int count = int(m_steps.size());
        // The extra steps behind the end hold the landing of the longest move that starts on the
        // last step, so no write below needs a check of its bounds. Both lengths must be at least
        // 1, because the loop goes forward once and relies on each move leading to a later step.
        std::vector<std::array<bool, Track::LaneCount>> reached(count + std::max(laneChange, move) + 1);
        reached[0][int(Track::Lane::Middle)] = true;
        int furthest = 0;
        for (int step = 0; step < std::ssize(reached); ++step) {
            for (int lane = 0; lane < Track::LaneCount; ++lane) {
                if (!reached[step][lane]) continue;
                if (step >= count) return count; // a runner in the air reaches the springs too
                // If the runner gets stuck, this stays at one past the last step reached: 42 if
                // step 41 leads nowhere.
                furthest = step + 1;
                if (Passes(Run, lane, step, step + 1)) reached[step + 1][lane] = true;

                // With a move of 18, the quarter is rounded down to 4, so the hazard must lie in
                // steps 4 to 13 after the start. The four steps before and after it must be free
                // for running.
                const int up = step + move / 4, down = step + move - move / 4;
                // With a lane change of 7, the old lane must be free in steps 0 to 4 and the new
                // one in steps 2 to 6, so both are needed in 2 to 4.
                const int arriving = step + laneChange / 3, leaving = step + laneChange - laneChange / 3;
                if (Passes(Run, lane, step, up) && Passes(Run, lane, down, step + move) &&
                    (Passes(Jump, lane, up, down) || Passes(Roll, lane, up, down)))
                    reached[step + move][lane] = true;
                for (const int other : {lane - 1, lane + 1})
                    if (other >= 0 && other < Track::LaneCount && Passes(Run, lane, step, leaving) &&
                        Passes(Run, other, arriving, step + laneChange))
                        reached[step + laneChange][other] = true;
                if (!isExperienced || !Passes(Run, lane, step, up)) continue;
                // With a move of 16, the runner is in the old lane up to step 7, where steps 4 to
                // 7 may hold the hazard, and needs the other lane free from step 8 to 15.
                const int top = step + move / 2;
                for (const int other : {lane - 1, lane + 1})
                    if (other >= 0 && other < Track::LaneCount && Passes(Run, other, top, step + move) &&
                        (Passes(Jump, lane, up, top) || Passes(Roll, lane, up, top)))
                        reached[step + move][other] = true;
            }
        }
        return furthest;
    }

private:
    static constexpr int anyMove = Run | Jump | Roll;

    // The end is excluded here, unlike in Allow, so that adjoining parts of a move share no step.
    // Steps behind the end of the track count as free.
    bool Passes(Move move, int lane, int from, int to) const {
        for (int step = from; step < to && step < std::ssize(m_steps); ++step)
            if (!(m_steps[step][lane] & move)) return false;
        return true;
    }

    std::vector<std::array<int, Track::LaneCount>> m_steps;
};

class EveryTrackTest : public LaidTrackTest {
protected:
    // Empty air for which EndSegment() holds is no gap to cross, so it neither asks for a jump nor
    // has its length checked.
    static bool IsAir(const TrackSegment& piece) {
        return piece.PieceType() == TrackDatabase::PieceType::EmptyAir && !piece.EndSegment();
    }
    // Generates the next track, with set pieces.
    [[nodiscard]] bool LaySetPieces() {
        // The destination is the current zone, so the zone stays what the test asked for. The
        // result is false if the track has no set piece, as the run would then not test what it is
        // meant to.
        Generator().RequestNewTrackMidGame(
            {.springType = SpringTV::Type::SetPiece, .destination = Generator().CurrentZoneIndex()});
        return RunUntil(
                   [] { return TrackGenerator::GenerationState() == TrackGenerator::TrackGenerationState::None; }) &&
               std::ranges::any_of(Pieces(), [](auto piece) { return piece->IsSetpieceCameraAvailable(); });
    }
    static float SpringsDistance() { return Standing(Kind::Spring, Lane::Middle).at(0).first; }

    static void ExpectAWayThrough(float speed) {
        Course course(SpringsDistance());
        for (const Lane lane : lanes) {
            for (const auto& [distance, hazard] :
                 Standing(TrackEntity::InanimateHazards | TrackEntity::GroundEnemy, lane)) {
                const Kind kind = hazard->InstanceKind();
                // A hazard with neither flag gives 0, which closes its lane. Running is never
                // among the moves, so the hazard has to be avoided by a move or a lane change.
                const int moves =
                    (HasFlag(kind, TrackEntity::JumpOverEntity) ? Course::Jump : 0) |
                    (HasFlag(kind, TrackEntity::RollUnderEntity | TrackEntity::GroundEnemy) ? Course::Roll : 0);
                course.Allow(moves, lane, distance - 1, distance + 1);
            }
            for (const Ref<TrackSegment>& piece : Pieces()) {
                const float from = piece->TrackPosition(), to = from + piece->Length();
                // A gap only needs a jump at its start. ExpectGapsWithinReach checks its length.
                if (IsAir(*piece)) course.Allow(Course::Jump, lane, from, from);
                else if (piece->IsMissingLane(lane)) course.Allow(0, lane, from, to);
            }
        }
        const ZoltHandling& handling = *Zolt::Handling();
        // Speed times duration gives the length of a lane change in units, rounded up to whole
        // steps. Course cuts the springs' distance down to whole steps, and so does the expected
        // value.
        EXPECT_EQ(course.Furthest(int(std::ceil(speed * handling.StrafeDuration())),
                                  int(std::ceil(handling.GetJumpLength(speed))), speed > speedOfExperiencedPlayers),
                  int(SpringsDistance()));
    }

    // Checks that the runner can cross every gap: with a jump, or by attacking the enemies above the gap. An attack
    // reaches further than a jump.
    static void ExpectGapsWithinReach() {
        const float jump = Zolt::Handling()->GetJumpLength(Templates().RunnerSpeed());
        for (const Ref<TrackSegment>& piece : Pieces()) {
            if (!IsAir(*piece)) continue;
            // The foothold moves from the edge to each enemy in turn. With a jump of 20, enemies
            // at 20 and 38 in a gap of 50 need attacks of 20 and 18, both below 25, and a last
            // leap of 12, below 16. Without enemies, the whole gap must be below 16.
            float foothold = piece->TrackPosition();
            const float farSide = foothold + piece->Length();
            for (const auto& [distance, enemy] : Standing(Kind::GapEnemy, Lane::Middle, foothold, farSide))
                EXPECT_LT(distance - std::exchange(foothold, distance), 1.25f * jump);
            EXPECT_LT(farSide - foothold, 0.8f * jump);
        }
    }

    static void ExpectSpringsAtTheEnd() {
        const TrackSegment& cap = *Pieces().back()->PreviousSegment();
        EXPECT_EQ(cap.PieceType(), TrackDatabase::PieceType::TrackEnd);
        for (const Lane lane : lanes) {
            const auto springs = Standing(Kind::Spring, lane);
            // Stops here if the lane has no spring, as the next lines read the first one. The
            // caller has to stop too, because SpringsDistance needs a spring in the middle lane.
            ASSERT_EQ(springs.size(), 1u);
            EXPECT_EQ(springs[0].first, SpringsDistance());
            EXPECT_NEAR(cap.TrackPosition() - springs[0].first, 16, 2);
        }
    }

    static void ExpectSmoothJoins() {
        for (const Ref<TrackSegment>& piece : Pieces().subspan(1)) {
            for (const Lane lane : lanes) {
                const Spline& before = *piece->PreviousSegment()->GetSpline(lane);
                // Both points lie 0.001 inside their pieces, so each transform comes from its own
                // side of the join.
                const LightweightTransform from = before.GetTransform(before.Length() - 0.001f);
                const LightweightTransform to = piece->GetSpline(lane)->GetTransform(0.001f);
                EXPECT_LT(Distance(from.Location(), to.Location()), 0.02f) << piece->Name();
                EXPECT_LT(Angle(from.Orientation(), to.Orientation()), 6) << piece->Name();
            }
        }
    }

    static void ExpectItNeverMeetsItself() {
        constexpr std::size_t neighbours = 5;
        // Pieces close to each other in the chain are naturally near, so the five before each
        // piece are skipped: piece 8 is compared with pieces 0 to 2.
        for (std::size_t i = neighbours; i < Pieces().size(); ++i)
            for (std::size_t j = 0; j + neighbours < i; ++j)
                EXPECT_GT(Distance(Pieces()[i]->GetObject().Position(), Pieces()[j]->GetObject().Position()), 60)
                    << Pieces()[i]->Name() << " and " << Pieces()[j]->Name();
    }

    // Checks that rings have different places, and that hazards have too. A ring may share the place of a hazard,
    // because it can float above it.
    static void ExpectNothingTwiceInACell() {
        for (const Lane lane : lanes) {
            for (const Kind kinds : {Kind::Ring, ~(Kind::Ring | Kind::DistanceTV | Kind::GapStart)}) {
                const auto entities = Standing(kinds, lane);
                // The entities are sorted by distance, so comparing neighbours is enough to find
                // any two that are too close.
                for (std::size_t i = 1; i < entities.size(); ++i)
                    EXPECT_GT(entities[i].first - entities[i - 1].first, 1)
                        << entities[i].second->ToString() << " at " << entities[i].first;
            }
        }
    }

    static void ExpectRoomForAllRings() {
        RingGenerator& rings = *Templates().GetRingGenerator();
        EXPECT_TRUE(rings.GetFreeSequence());
        // A sequence filled to its last place fails as well, since it has no room left.
        for (const auto& sequence : rings.GetSequences()) EXPECT_LT(sequence->Length(), sequence->Capacity());
    }
};

}

TEST_F(EveryTrackTest, CanBeRunThroughToItsSprings) {
    m_events.reset();
    UnlockAllZones();
    std::set<const GameplayTemplate*> met;
    for (int seed = 0; seed < seedCount && !HasFailure(); ++seed) {
        // After six minutes, a run has the highest difficulty. After thirty, the runner's speed is 120.
        const bool isLongRun = seed % 7 == 0;
        // Multiplying first matters in whole numbers, as seed / seedCount would be 0. Each zone
        // gets one block of consecutive seeds.
        const int zone = seed * zoneCount / seedCount;
        // The level rises every 14 seeds: seeds 0 to 13 have level 1 and 14 to 27 level 2, apart
        // from the two long runs in each group.
        const int level =
            isLongRun ? Difficulty::maximumDifficultyLevel : 1 + seed / 14 % Difficulty::maximumDifficultyLevel;
        ASSERT_TRUE(Lay(seed, zone, level));
        float speed = Zolt::Handling()->RunSpeedAt(float(level - 1) * secondsPerTrack);
        if (isLongRun) {
            // Moves the start of the run back by 6 to 30 minutes, 13 for seed 7. This must come
            // before LaySetPieces, so that the next track is generated for that time.
            Shared<AppModes::State>().startTime = Clock::Time() - (6 + seed % 25) * 60;
            ASSERT_TRUE(LaySetPieces());
            speed = Templates().RunnerSpeed();
        }
        ASSERT_EQ(Generator().CurrentZoneIndex(), zone);

        std::string story =
            fmt::format("track-seed {}, zone {}, difficulty {}, speed {:.0f}:", seed, zone, level, speed);
        for (const Ref<TrackSegment>& piece : Pieces()) {
            for (const GameplayTemplate* started : piece->TemplatesStartedOnThis()) {
                story += fmt::format(" {} at {:.0f}", started->Name(), piece->TrackPosition());
                met.insert(started);
            }
        }
        // Added to each failure message below, so that the track can be laid again from its seed,
        // zone and level.
        SCOPED_TRACE(story);
        ASSERT_NO_FATAL_FAILURE(ExpectSpringsAtTheEnd());
        ExpectAWayThrough(speed);
        ExpectGapsWithinReach();
        ExpectSmoothJoins();
        ExpectItNeverMeetsItself();
        ExpectNothingTwiceInACell();
        ExpectRoomForAllRings();
    }
    // The loop ends at the first failure, so templates of later seeds would be reported as missing
    // without reason.
    if (HasFailure()) return;
    for (const auto& standard : GameplayTemplateDatabase::Instance()->TemplatesOf(GameplayTemplate::Group::Standard))
        EXPECT_TRUE(met.contains(standard.Get())) << standard->ToString();
}
