/*
 * Tests in which frames the coroutine helpers call their action and how long the object that hosts
 * the routines lives. Each case of the table starts in a fresh world, and its action notes the
 * current frame number. The collected digits are then compared with the expected ones.
 */
#include "core/routines/CoroutineUtils.h"
#include "core/routines/QVCoroutine.h"
#include "support/WorldTest.h"

using namespace Quovell;

namespace {

using Action = std::function<void()>;
using RoutinesTest = WorldTest;

// Turns a wait into something visible by running the action once the wait is over. The routine is
// taken by value, so it lives as long as this one.
Routine Then(Routine first, Action action) {
    co_await std::move(first);
    action();
}

template <int frame> bool Before() { return Clock::Frame() < frame; }

// Checks in which frames the routines act. Each routine starts in frame 1 and runs for six more frames of 0.25 s.
TEST_F(RoutinesTest, StandardRoutinesActInTheirFrames) {
    using Utils = CoroutineUtils;
    // At 0.25 s a frame, a wait of 1 s that starts in frame 1 ends in frame 5, and an interval of
    // 0.5 s acts in frames 1, 3, 5 and 7. With a time scale of 0, the scaled waits do not end and
    // leave an empty string.
    const struct {
        const char* frames;
        float timeScale;
        void (*start)(Action);
    } cases[] = {
        {"5", 0, [](Action act) { Utils::RunCoroutine(Then(Utils::WaitForSecondsUnscaled(1), act)); }},
        {"5", 0, [](Action act) { Utils::RunCoroutine(Then(Utils::WaitForRealSeconds(1), act)); }},
        {"", 0, [](Action act) { Utils::RunCoroutine(Then(Utils::WaitForSeconds(1), act)); }},
        {"", 0, [](Action act) { Utils::Delay(act, 1); }},
        {"5", 1, [](Action act) { Utils::Delay(act, 1); }},
        {"2", 0, [](Action act) { Utils::OnNextFrame(act); }},
        {"2", 0, [](Action act) { Utils::OnFrameEnd(act); }},
        {"2", 1, [](Action act) { Utils::OnFixedUpdate(act); }},
        {"3", 0, [](Action act) { Utils::WaitForUI(act); }},
        {"1", 0, [](Action act) { Utils::WaitNumberOfFrames(act, 0); }},
        {"4", 0, [](Action act) { Utils::OnPredicateActive(act, std::not_fn(Before<4>)); }},
        {"123", 0, [](Action act) { Utils::Predicate(act, Before<4>); }},
        {"1357", 1, [](Action act) { Utils::Interval(act, 0.5f); }},
        {"4", 1, [](Action act) { Utils::PredicateActiveInterval(Before<2>, act, Before<6>, 0.5f); }},
        {"1", 1,
         [](Action act) {
             // The action has already run once, in frame 1, when the handle comes back. Stopping
             // it prevents further calls.
             Ref<Running> handle = Utils::Update(act);
             Utils::StopUtilCoroutine(handle);
         }},
    };
    for (const auto& [frames, timeScale, start] : cases) {
        m_world.emplace();
        Make<CoroutineUtils>();
        Clock::SetMaximumFrameTime(1);
        Clock::SetScale(timeScale);
        RunFrames(1, 0.25f);
        std::string acted;
        // The last frame is 7, so each number is a single digit and the string stays unambiguous.
        start([&] { acted += std::to_string(Clock::Frame()); });
        RunFrames(6, 0.25f);
        EXPECT_EQ(acted, frames);
    }
}

TEST_F(RoutinesTest, TheHostOutlivesScenesAndComesBackAfterItsEnd) {
    Scene& scene = Scene::Open("s_menu");
    scene.Wake();
    const Ref<Running> running = QVCoroutine::Start(CoroutineUtils::WaitNumberOfFramesCoroutine([] {}, 9));
    scene.Close();
    RunFrames(2);
    // The routine still has frames to wait, and closing the scene did not end it.
    EXPECT_TRUE(running);

    QVCoroutine::Instance()->GetObject().DestroyNow();
    EXPECT_FALSE(running);
    EXPECT_FALSE(QVCoroutine::InstanceIsValid());
    // Asking for the instance makes a new host, whereas InstanceIsValid above did not.
    EXPECT_EQ(QVCoroutine::Instance()->Name(), "QVCoroutine");
}

}
