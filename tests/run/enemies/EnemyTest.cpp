/*
 * Checks enemies from the pool to the track: which template serves a request, what a contact leads
 * to, and how patrols move between lanes. The fixture puts templates into the generator's pools,
 * Place requests one on the middle lane, and LanesVisited gives it leave to move and records its
 * route. Templates must be added before Place, and an enemy's life is tied to the track piece that
 * owns the lanes.
 */
#include "run/enemies/Enemy.h"
#include "run/enemies/EnemyGenerator.h"
#include "run/enemies/GapEnemy.h"
#include "run/enemies/InPlaceEnemy.h"
#include "run/enemies/MultiLanePatrolEnemy.h"
#include "run/lanes/Lanes.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"

using testing::ElementsAre;
using Kind = TrackEntity::Kind;
using enum Track::Lane;

namespace {

// Test fixture with three lanes, 2 apart, and an enemy generator, but without a runner.
class EnemyTest : public CoreTest {
protected:
    EnemyTest() {
        // The lanes belong to m_piece, so destroying that object takes away the ground under the
        // enemies.
        for (const float x : {-2, 0, 2}) m_lanes.push_back(MakeStraight({x, 0, 0}, 100, m_piece));
        m_generator.GetObject().Add<SpawnPool>();
    }
    // Takes the behaviour as a type, so one helper builds each sort of enemy. The fields go to the
    // Enemy and the tuning to its behaviour.
    Object& AddTemplate(std::string name, std::string_view fields, const Type& behaviour,
                        std::string_view tuning = "{}") {
        Object& source = Object::MakeTemplate(std::move(name));
        AddAuthored<Enemy>(source, fields);
        AddAuthored(source, behaviour, tuning);
        // Pools are made last, when the template has both components. One that is changed later
        // needs its idle copies destroyed.
        m_generator.CreatePools(std::array{Ref(source)});
        return source;
    }
    // Returns null when no template fits the request.
    Ref<Enemy> Place(Kind kinds, EnemyDirection heading = EnemyDirection::ToPlayersRight) {
        const Ref<Object> made =
            m_generator.GenerateEnemy(kinds, {{0, 0, 50}, noRotation}, m_track, m_lanes[1], heading, 50);
        return made ? made->Find<Enemy>() : nullptr;
    }
    std::vector<Track::Lane> LanesVisited(Enemy& enemy, double seconds) {
        // Begins with the present lane and adds a lane just when it changes, so {Middle, Right,
        // Middle} means there and back.
        std::vector lanes{enemy.GetLane()};
        enemy.SetMovementPermission(true, false);
        for (double time = 0; time < seconds; time += frameTime) {
            RunFrames(1);
            if (enemy.GetLane() != lanes.back()) lanes.push_back(enemy.GetLane());
        }
        return lanes;
    }

    Track& m_track = Make<Track>();
    Object& m_piece = Object::Make("Piece");
    std::vector<Ref<Spline>> m_lanes;
    EnemyGenerator& m_generator = Make<EnemyGenerator>();
};

TEST_F(EnemyTest, WhatAContactMeans) {
    using enum CollisionResolver::ResolutionType;
    const auto make = [](const char* fields) { return &AddAuthored<Enemy>(Object::Make("Enemy"), fields); };
    const Enemy *armoured = make("{}"), *softSides = make("{ isAttackableFromGround: true }"),
                *softTop = make("{ isAttackableFromAir: true }");
    // A plain contact kills the runner, and held rings soften that to a stumble. Rushing defeats
    // even an armoured enemy, but being untouchable takes precedence and nothing happens. Rolling
    // needs soft sides and an air strike a soft top. While rising, an air strike on armour has no
    // effect.
    const struct {
        const Enemy* enemy;
        Enemy::Encounter encounter;
        CollisionResolver::ResolutionType outcome;
    } cases[] = {
        {armoured, {}, ZoltDeath},
        {armoured, {.holdsRings = true}, ZoltStumble},
        {armoured, {.rolling = true}, ZoltDeath},
        {armoured, {.strikingFromAir = true, .rising = true}, Nothing},
        {armoured, {.strikingFromAir = true}, ZoltDeath},
        {armoured, {.rushing = true}, EnemyDeath},
        {armoured, {.untouchable = true, .rushing = true}, Nothing},
        {softSides, {.rolling = true}, EnemyDeath},
        {softSides, {.strikingFromAir = true}, ZoltDeath},
        {softTop, {.strikingFromAir = true, .rising = true}, EnemyDeath},
        {softTop, {.rolling = true, .holdsRings = true}, ZoltStumble},
    };
    // The distance from the first row gives the row's index for the failure message.
    for (const auto& row : cases) EXPECT_EQ(row.enemy->Resolve(row.encounter), row.outcome) << "row " << &row - cases;
}

TEST_F(EnemyTest, ARequestIsServedByAnEnemyThatIsAllOfItsKinds) {
    AddTemplate("stander", "{ name: Drubo }", InPlaceEnemy::s_type);
    AddTemplate("leaper", "{ name: Snapfin, kind: GapEnemy, kindAliases: Snapfin }", GapEnemy::s_type);
    // Kinds combine as flags, and an enemy must have each one requested. The leaper serves Snapfin
    // with GapEnemy, but nobody serves Snapfin with InPlacePatrolEnemy.
    const std::pair<Kind, Enemy::Name> cases[] = {
        {Kind::RandomGroundEnemy, Enemy::Name::Drubo},
        {Kind::Snapfin | Kind::GapEnemy, Enemy::Name::Snapfin},
        {Kind::Snapfin | Kind::InPlacePatrolEnemy, Enemy::Name::Invalid},
        {Kind::MultiLanePatrolEnemy, Enemy::Name::Invalid},
    };
    for (const auto& [kinds, name] : cases) {
        const Ref<Enemy> enemy = Place(kinds);
        EXPECT_EQ(enemy ? enemy->EnemyName() : Enemy::Name::Invalid, name) << ToText(kinds);
    }
}

TEST_F(EnemyTest, OneThatHidInAGapIsATargetAgainOnTheGround) {
    AddTemplate("both", "{}", GapEnemy::s_type).Add<InPlaceEnemy>();
    // The idle copies were made before the second behaviour was added, so they must go for the
    // next request to get both.
    m_generator.GetObject().Get<SpawnPool>().DestroyIdle();
    const Ref<Enemy> enemy = Place(Kind::GapEnemy);
    EXPECT_FALSE(enemy->IsAttackable());
    enemy->DestroySelf();

    // The pool hands out the same enemy again, so whatever hiding changed must be undone: it can
    // be attacked, has full size and faces back along the track.
    ASSERT_EQ(Place(Kind::InPlacePatrolEnemy), enemy);
    EXPECT_TRUE(enemy->IsAttackable());
    EXPECT_EQ(enemy->GetObject().LocalScale(), Vector3(1));
    EXPECT_NEAR(enemy->GetObject().Forward().z, -1, 0.001f);
}

TEST_F(EnemyTest, GoesBackToThePoolWithItsPiece) {
    AddTemplate("stander", "{}", InPlaceEnemy::s_type);
    Place(Kind::RandomGroundEnemy);
    RunFrames(2);
    EXPECT_EQ(m_generator.ActiveSpawnables().size(), 1u);
    m_piece.DestroyNow();
    // The return to the pool follows in the frame after the piece is gone.
    RunFrames(1);
    EXPECT_TRUE(m_generator.ActiveSpawnables().empty());
}

TEST_F(EnemyTest, APatrolWaitsForLeaveAndReportsItsNewLaneHalfWay) {
    AddTemplate("walker", "{}", MultiLanePatrolEnemy::s_type);
    Enemy& enemy = *Place(Kind::MultiLanePatrolEnemy);
    RunSeconds(1);
    EXPECT_EQ(enemy.GetObject().Position().x, 0);
    // After 1.4 seconds of leave it has not yet crossed the middle between the lanes. The next 0.2
    // seconds take it over, and the lane changes there, before it arrives.
    EXPECT_THAT(LanesVisited(enemy, 1.4), ElementsAre(Middle));
    EXPECT_THAT(LanesVisited(enemy, 0.2), ElementsAre(Middle, Right));

    // An attack ends the patrol on the spot, so the position must stay exactly equal.
    enemy.BeginAttack();
    const Vector3 held = enemy.GetObject().Position();
    RunSeconds(5);
    EXPECT_EQ(enemy.GetObject().Position(), held);
}

TEST_F(EnemyTest, APatrolTurnsInItsNewLaneBeforeItWaits) {
    AddTemplate("walker", "{ isRotatable: true }", MultiLanePatrolEnemy::s_type);
    Enemy& enemy = *Place(Kind::MultiLanePatrolEnemy);
    EXPECT_THAT(LanesVisited(enemy, 2), ElementsAre(Middle, Right));
    // Leave is withdrawn after the lane change, yet the turn is still made: forward x = -1 looks
    // back to the middle lane.
    enemy.SetMovementPermission(false, false);
    RunSeconds(3);
    EXPECT_EQ(enemy.GetLane(), Right);
    EXPECT_NEAR(enemy.GetObject().Forward().x, -1, 0.001f);
}

TEST_F(EnemyTest, APieceThatComesBackFindsItsEnemiesAtWork) {
    AddTemplate("walker", "{}", MultiLanePatrolEnemy::s_type);
    AddTemplate("leaper", "{ kind: GapEnemy }", GapEnemy::s_type);
    Enemy &walker = *Place(Kind::MultiLanePatrolEnemy), &leaper = *Place(Kind::GapEnemy);
    leaper.GetObject().Get<GapEnemy>().SetIsLastInGap(true);
    // Hiding and showing the objects imitates a piece that is reused. Routines must start again,
    // while the mark for the last in a gap must be kept.
    for (const bool shown : {false, true})
        for (Enemy* enemy : {&walker, &leaper}) enemy->GetObject().SetActive(shown);

    EXPECT_THAT(LanesVisited(walker, 2), ElementsAre(Middle, Right));
    EXPECT_TRUE(leaper.GetObject().Get<GapEnemy>().HasRoutines());
    EXPECT_TRUE(leaper.GetObject().Get<GapEnemy>().IsLastInGap());
}

TEST_F(EnemyTest, PatrolsTakeTheirRoutes) {
    // A rotatable patrol visits both sides in turn. One that cannot rotate swings between the
    // middle and one side, the right one just when heading to the player's right. With
    // moveOneWaypointOnly it stops after the first move.
    const struct {
        const char *fields, *tuning;
        EnemyDirection heading;
        std::vector<Track::Lane> route;
    } cases[] = {
        {"{ isRotatable: true }", "{}", EnemyDirection::ToPlayersRight, {Middle, Right, Middle, Left}},
        {"{}", "{}", EnemyDirection::ToPlayersRight, {Middle, Right, Middle, Right}},
        {"{}", "{}", EnemyDirection::TowardsPlayer, {Middle, Left, Middle, Left}},
        {"{ isRotatable: true }", "{ moveOneWaypointOnly: true }", EnemyDirection::ToPlayersLeft, {Middle, Left}},
    };
    for (const auto& [fields, tuning, heading, route] : cases) {
        // Without this, the walker of the row before could serve the request.
        m_generator.ClearPools();
        AddTemplate("walker", fields, MultiLanePatrolEnemy::s_type, tuning);
        EXPECT_EQ(LanesVisited(*Place(Kind::MultiLanePatrolEnemy, heading), 10), route) << fields << tuning;
    }
}

}
