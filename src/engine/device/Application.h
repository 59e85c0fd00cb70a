#pragma once
#include "engine/device/FramePacer.h"
#include "engine/device/Options.h"
#include "engine/graphics/assets/Picture.h"
#include "engine/io/FolderLock.h"
#include "engine/scene/World.h"

namespace engine {

// One life of the game, from its options to its quitting. It owns the world; `main` or a test owns it.
class Application {
public:
    enum ExitCode { Success, Failed, WrongOption };

    // The whole program. The arguments are those after its name.
    static ExitCode Main(std::span<const std::string> arguments);

    explicit Application(Options options);
    // Opens window, speakers and package. The first scene is created in the first frame.
    Result<> Start();
    void Frame();
    // Has the next frame drawn, and runs it.
    Result<Picture> DrawnFrame();
    bool HasQuit() const { return m_world.HasQuit(); }

private:
    static ExitCode Run(const Options& options);
    Result<> OpenDevices() const;
    Result<> LoadFirstScene() const;
    void Advance();
    float AwaitFrame();
    std::vector<std::string> PicturesOf(int frame) const;

    const Options m_options;
    std::optional<FolderLock> m_dataLock; // two games on one folder would undo each other's progress
    World m_world;
    FramePacer m_pacer;
};

}
