#include "run/player/states/MotionStateMachine.h"
#include "support/WorldTest.h"

namespace {

class MotionStateMachineTest : public WorldTest {
protected:
    // A state that records "+name" when it is entered and "-name" when it is left.
    class Noting final : public MotionState {
    public:
        Noting(std::string& story, char name, InterruptCode code) : m_story(story), m_name(name), m_code(code) {}
        void Enter() override { m_story += {'+', m_name}; }
        void Exit() override { m_story += {'-', m_name}; }
        InterruptCode OnInterrupt() const override { return m_code; }

    private:
        std::string& m_story;
        char m_name;
        InterruptCode m_code;
    };

    MotionStateMachineTest() {
        m_machine.Start(std::make_unique<Noting>(m_story, 'S', MotionState::InterruptCode::SuspendMe));
        m_machine.Update();
    }
    MotionState::Next Short(char name) {
        return std::make_unique<Noting>(m_story, name, MotionState::InterruptCode::KillMe);
    }

    std::string m_story;
    MotionStateMachine m_machine;
};

TEST_F(MotionStateMachineTest, TheFirstRequestWinsUnlessAnotherIsForced) {
    m_machine.RequestState(Short('a'));
    m_machine.RequestState(Short('b'));
    m_machine.Update();
    m_machine.RequestState(Short('c'));
    m_machine.ForceState(Short('d'));
    m_machine.ForceState(nullptr);
    m_machine.Update();
    m_machine.PopTopState();
    EXPECT_EQ(m_story, "+S-S+a-a+d-d+S");
    EXPECT_EQ(m_machine.Depth(), 1);
}

TEST_F(MotionStateMachineTest, AStateOutlivesItsOwnEndUntilTheNextUpdate) {
    m_machine.RequestState(Short('a'));
    m_machine.Update();
    const Ref<MotionState> ended = m_machine.CurrentState();
    m_machine.RequestState(Short('b'));
    m_machine.PopTopState();
    EXPECT_TRUE(ended);
    m_machine.Update();
    EXPECT_FALSE(ended);
    // "+a" enters the state a, and "-a" leaves it. S is not entered again while b is requested.
    EXPECT_EQ(m_story, "+S-S+a-a-S+b");
}

}
