#include "spare/core/statemachines/FSMUserBehaviour.h"
#include "support/GameTest.h"

using StateMachineSceneTest = GameTest;

TEST_F(StateMachineSceneTest, AToyWalksRoundItsYardAndTwirlsAtHome) {
    Start({"--scene", "state_machine"});
    ASSERT_TRUE(RunUntil([] { return bool(Scene::FindFirst<Quovell::FSMUserBehaviourObject>()); }));
    auto& toy = *Scene::FindFirst<Quovell::FSMUserBehaviourObject>();
    const auto& host = *Scene::FindFirst<Quovell::FiniteStateMachineBehaviour>();
    const auto isIn = [&](const char* state) {
        return host.FSM() && host.FSM()->GetActiveState(toy) == host.FSM()->FindState(state);
    };

    ASSERT_TRUE(RunUntil([&] { return isIn("Turn"); }));
    EXPECT_NEAR(toy.GetObject().Position().z, 3, 0.1);
    ASSERT_TRUE(RunUntil([&] { return isIn("Celebrate"); }));
    EXPECT_LT(glm::length(toy.GetObject().Position()), 0.1);
    EXPECT_TRUE(RunUntil([&] { return isIn("Walk"); }));
}
