#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Signals.h"

int main(int count, char** arguments) {
    engine::Signals::Install();
#ifndef BUILD_DEVELOPMENT
    engine::Device::developmentBuild.Withdraw();
#endif
    return engine::Application::Main(std::vector<std::string>(arguments + 1, arguments + count));
}
