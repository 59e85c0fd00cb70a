#include "spare/common/events/Dispatcher.h"
#include <mutex>

REGISTER_TYPE(Dispatcher);

namespace {

// A static variable instead of Shared<T>(), which only the main thread may use.
std::mutex s_lock;
std::deque<Dispatcher::DispatcherTask> s_tasks;

std::optional<Dispatcher::DispatcherTask> TakeTask() {
    const std::scoped_lock lock(s_lock);
    if (s_tasks.empty()) return {};
    Dispatcher::DispatcherTask task = std::move(s_tasks.front());
    s_tasks.pop_front();
    return task;
}

}

void Dispatcher::AddTask(DispatcherTask task) {
    const std::scoped_lock lock(s_lock);
    s_tasks.push_back(std::move(task));
}

void Dispatcher::ProcessTasks() {
    while (const std::optional<DispatcherTask> task = TakeTask()) {
        try {
            (*task)();
        } catch (const std::exception&) {
            // Ignore the error, so that the other tasks still run.
        }
    }
}

void Dispatcher::OnCreate() {
    MonoSingleton::OnCreate();
    if (IsInstance()) StartRoutine(CallRepeatedly(EndOfFrame(), EndOfFrame(), &ProcessTasks));
}
