#pragma once
#include "engine/device/FramePacer.h"
#include "engine/device/Options.h"
#include "engine/graphics/assets/Picture.h"
#include "engine/io/FolderLock.h"
#include "engine/scene/World.h"

namespace engine {

// Runs the game, from reading the command line until the game quits. Owns the World.
class Application {
public:
    enum ExitCode { Success, Failed, WrongOption };

    // Runs the whole program. `arguments` doesn't include the program's name.
    static ExitCode Main(std::span<const std::string> arguments);

    explicit Application(Options options);
    // Opens window, speakers and package. The first scene is created in the first frame.
    Result<> Start();
    void Frame();
    // Runs the next frame and returns a screenshot of it.
    Result<Picture> DrawnFrame();
    bool HasQuit() const { return m_world.HasQuit(); }

private:
    static ExitCode Run(const Options& options);
    Result<> OpenDevices() const;
    Result<> LoadFirstScene() const;
    void Advance();
    void NoticeSleep();
    float AwaitFrame();
    std::vector<std::string> PicturesOf(int frame) const;

    const Options m_options;
    // Keeps a second running copy of the game away from the data folder: the two would overwrite each other's progress.
    std::optional<FolderLock> m_dataLock;
    World m_world;
    FramePacer m_pacer;
    double m_secondsAsleep = 0;
};

}
