#pragma once

#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"

// Functions that the content files can connect to the buttons of dialogs. Lives in the interface scene.
class DialogTriggers : public MonoSingleton<DialogTriggers> {
public:
    void Trigger_HideDialog();
    void Trigger_FillBoosters();

private:
    bool m_finishedOpening = false;

    DESCRIBE(DialogTriggers, MonoSingleton<DialogTriggers>, Trigger_HideDialog, Trigger_FillBoosters)
};
