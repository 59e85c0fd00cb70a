#pragma once
#include "core/systems/MonoSingleton.h"

// Runs tasks from other threads on the main thread, at the end of each frame. Belongs in the game scene.
class Dispatcher : public MonoSingleton<Dispatcher> {
public:
    using DispatcherTask = std::function<void()>;

    static void AddTask(DispatcherTask task); // may be called on any thread
    // Runs all waiting tasks, and those that are added meanwhile. A task that throws is dropped.
    static void ProcessTasks();

protected:
    void OnCreate() override;

    DESCRIBE(Dispatcher, MonoSingleton<Dispatcher>)
};
