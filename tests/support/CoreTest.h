#pragma once
#include "core/logging/LogListener.h"
#include "core/platform/QVCore.h"
#include "support/WorldTest.h"

// A world with a QVCore whose reports reach the log: the set-up for game code.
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
