#pragma once

namespace engine {

// Code without a scene object that runs at every start of the game. It is a variable of its source file:
//   const StartupTask attachLog(StartupTask::ProgramStart, &AttachLog);
class StartupTask {
public:
    enum When { ProgramStart, BeforeFirstScene, AfterFirstScene };

    StartupTask(When when, void (*task)());
    static void RunAll(When when);
};

}
