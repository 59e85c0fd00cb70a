#pragma once
#include "core/systems/MonoSingleton.h"

// Brings work from other threads to the main thread, where it runs at the end of the frame in the order of its coming.
// One for the whole game; belongs into the game scene.
class Dispatcher : public MonoSingleton<Dispatcher> {
public:
    using DispatcherTask = std::function<void()>;

    static void AddTask(DispatcherTask task); // on any thread
    // Also those that come meanwhile. One that fails is dropped.
    static void ProcessTasks();

protected:
    void OnCreate() override;

    DESCRIBE(Dispatcher, MonoSingleton<Dispatcher>)
};
