/*
 * Checks that tasks added by another thread wait for the frame to run.
 */
#include "spare/common/events/Dispatcher.h"
#include "support/CoreTest.h"
#include <thread>

namespace {

using MainThreadTasks = CoreTest;

TEST_F(MainThreadTasks, RunInOrderAtTheEndOfTheFrameWhateverFails) {
    Make<Dispatcher>();
    std::string done;
    std::thread([&] {
        Dispatcher::AddTask([&] { Dispatcher::AddTask([&] { done += "late"; }); });
        Dispatcher::AddTask([] { throw std::runtime_error("out of order"); });
        Dispatcher::AddTask([&] { done += "early "; });
    }).join();
    EXPECT_EQ(done, "");
    RunFrames(1);
    // The throwing task does not stop the next one, and a task added by a task runs last in the
    // same frame.
    EXPECT_EQ(done, "early late");
}

}
