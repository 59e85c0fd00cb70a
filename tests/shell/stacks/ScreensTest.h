#pragma once
#include "core/systems/ProcessManager.h"
#include "engine/scene/NamedMember.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/OverlayRoot.h"
#include "shell/stacks/OverlaySystem.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"
#include "support/TestScreens.h"

// Test fixture with the managers of all pages, dialogs and overlays, but without any screen.
class ScreensTest : public CoreTest {
protected:
    ScreensTest() {
        ProcessManager::AdoptSystem(std::make_unique<MenuStack>(nullptr, [] { DialogStack::ShowDialog("Quit"); }));
        ProcessManager::RegisterSystem<OverlaySystem>();
        ProcessManager::RegisterSystem<BackButtonHandler>();
        ProcessManager::ProcessSystemAction(SystemAction::Initialise);
        m_background.SetActive(false);
        NamedMember(Make<DialogStack>(), "m_DialogCanvas").Write(m_background);
    }

    // Makes a screen and runs a frame, so that the screen's manager knows it.
    template <class T> T& MakeScreen(const std::string& fields) {
        T& screen = AddScreen<T>(fields);
        RunFrames(1);
        return screen;
    }
    static void PressBack() { BackButtonHandler::Instance().BackToExit(); }

    Object& m_background = Object::Make("Background");
    EventLog m_events;
};
