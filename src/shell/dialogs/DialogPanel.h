#pragma once
#include "core/Engine.h"

namespace engine {
class CanvasGroup;
}

class DialogRoot;
class QVPop;

// Ties the panel of the shared dialog template to whichever dialog is built on it: the panel pops in when the dialog
// shows, and the dialog closes when the panel has popped out.
class DialogPanel : public Component {
public:
    // For buttons. From here on the panel takes no touches.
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
