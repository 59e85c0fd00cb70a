/*
 * Connects fuzz targets to libFuzzer: FuzzTarget constructors enter their readers in a map, the
 * initialiser picks one by its --target argument, and each input then runs that reader in a fresh
 * World.
 */
#include "engine/Engine.h"
#include "fuzz/Fuzz.h"
#include "support/TemporaryFolder.h"
#include <cstdio>

using namespace engine;
using Reader = void (*)(std::string_view input);

static Reader s_chosen;
static World* s_world;

// A static inside the function, so that the map exists whichever file registers its target first.
static std::map<std::string_view, Reader>& Targets() {
    static std::map<std::string_view, Reader> targets;
    return targets;
}

FuzzTarget::FuzzTarget(std::string_view name, Reader read) { Targets()[name] = read; }

// Works only while a reader runs, because the world is a local variable of LLVMFuzzerTestOneInput.
void RunFrame() { s_world->Frame(1 / 60.0f); }

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    for (const std::string_view argument : std::span(*arguments, *count))
        for (const auto& [name, read] : Targets())
            if (argument == fmt::format("--target={}", name)) s_chosen = read;
    if (!s_chosen) {
        for (const auto& [name, read] : Targets()) fmt::print(stderr, "--target={}\n", name);
        std::exit(2);
    }
    static const TemporaryFolder dataFolder;
    SettingBase::SetByName("data", dataFolder.Path()).value();
    Logger::SetSink([](const LogLine&) {});
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    World world;
    s_world = &world;
    s_chosen({reinterpret_cast<const char*>(bytes), size});
    return 0;
}
