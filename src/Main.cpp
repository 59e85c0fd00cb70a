#include "engine/base/Setting.h"
#include "engine/device/Application.h"
#include "engine/device/Signals.h"
#include <algorithm>

int main(int count, char** arguments) {
    engine::Signals::Install();
#ifndef BUILD_DEVELOPMENT
    using engine::SettingBase;
    for (const std::string_view name : {"development-build", "draw-camera-path", "draw-lanes"})
        (*std::ranges::find(SettingBase::All(), name, &SettingBase::Name))->Withdraw();
#endif
    return engine::Application::Main(std::vector<std::string>(arguments + 1, arguments + count));
}
