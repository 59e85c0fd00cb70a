#pragma once

#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"

// What the authored calls of dialogs can ask for. Lives in the interface scene.
class DialogTriggers : public MonoSingleton<DialogTriggers> {
public:
    void Trigger_HideDialog();
    void Trigger_FillBoosters();

private:
    bool m_finishedOpening = false;

    DESCRIBE(DialogTriggers, MonoSingleton<DialogTriggers>, Trigger_HideDialog, Trigger_FillBoosters)
};
