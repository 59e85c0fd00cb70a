#pragma once
#include "core/Engine.h"

namespace engine {
class CanvasGroup;
}

class DialogRoot;
class QVPop;

// Opens and closes a dialog together with its panel. The panel pops in when the dialog is shown, and the dialog closes
// when the panel has popped out.
class DialogPanel : public Component {
public:
    // Lets the panel disappear, and then closes the dialog. Meanwhile, the panel ignores touches. Called by buttons.
    void Dismiss();

protected:
    void OnCreate() override;

private:
    void OnShow();
    void OnGone();

    Ref<QVPop> m_pop;
    Ref<CanvasGroup> m_group;

    Ref<DialogRoot> m_dialog;

    DESCRIBE(DialogPanel, Component, m_pop, m_group, Dismiss)
};
