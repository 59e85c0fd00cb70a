/*
 * Queues functions that StartupTask variables register and runs the chosen list in order of
 * registration, where an exception ends only its own task.
 */
#include "engine/base/StartupTask.h"
#include "engine/base/Log.h"
#include <vector>

namespace engine {

static std::vector<void (*)()>& Tasks(StartupTask::When when) {
    // Created at the first call, since variables in other source files may register before this
    // file's statics are initialized.
    static std::vector<void (*)()> tasks[StartupTask::AfterFirstScene + 1];
    return tasks[when];
}

StartupTask::StartupTask(When when, void (*task)()) { Tasks(when).push_back(task); }

void StartupTask::RunAll(When when) {
    for (const auto task : Tasks(when)) try {
            task();
        } catch (...) {
            LogCaught("a start-up task");
        }
}

}
