#pragma once

namespace engine {

// A function that runs at every start of the game, for code that has no object in a scene. Declare it as a variable in
// a source file:
//   const StartupTask attachLog(StartupTask::ProgramStart, &AttachLog);
class StartupTask {
public:
    enum When { ProgramStart, BeforeFirstScene, AfterFirstScene };

    StartupTask(When when, void (*task)());
    static void RunAll(When when);
};

}
