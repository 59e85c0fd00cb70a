#pragma once
#include "core/config/SystemConfiguration.h"
#include "core/logging/LogListener.h"
#include "core/platform/QVCore.h"
#include "core/systems/ProcessManager.h"
#include "support/WorldTest.h"

// Test fixture for game code: a world with a QVCore. Errors that the game reports to the QVCore are written to the log.
class CoreTest : public WorldTest {
protected:
    CoreTest() { MakeCore(); }

    void Restart() {
        WorldTest::Restart();
        MakeCore();
    }

    static void MakeCore() {
        // An empty configuration, because the package's list of settings needs classes of higher floors.
        ProcessManager::RegisterSystem<SystemConfiguration>();
        Quovell::LogListener::Attach();
        Make<QVCore>("QVCore").GetObject().KeepAcrossScenes();
    }
};
