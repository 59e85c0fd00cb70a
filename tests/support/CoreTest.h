#pragma once
#include "core/logging/LogListener.h"
#include "core/platform/QVCore.h"
#include "support/WorldTest.h"

// Test fixture for game code: a world with a QVCore. Errors that the game reports to the QVCore are written to the log.
class CoreTest : public WorldTest {
protected:
    CoreTest() { MakeCore(); }

    void Restart() {
        WorldTest::Restart();
        MakeCore();
    }

private:
    static void MakeCore() {
        Quovell::LogListener::Attach();
        Make<QVCore>("QVCore").GetObject().KeepAcrossScenes();
    }
};
