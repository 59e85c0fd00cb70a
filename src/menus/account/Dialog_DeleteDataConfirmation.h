#pragma once
#include "shell/stacks/DialogRoot.h"

// Asks whether all data should really be deleted, and calls the callback of the button that was pressed.
class Dialog_DeleteDataConfirmation : public DialogRoot {
public:
    static constexpr std::string_view DialogIdentifier = "Delete Data Confirmation";

    // Returns null if the DialogStack has no such dialog.
    static Ref<Dialog_DeleteDataConfirmation> Display(Callback<void()> decline, Callback<void()> accept);

    void Action_OnDecline() { Answer(m_declineCallback); }
    void Action_OnAccept() { Answer(m_acceptCallback); }

private:
    void Answer(Callback<void()> callback);

    Callback<void()> m_declineCallback, m_acceptCallback;

    DESCRIBE(Dialog_DeleteDataConfirmation, DialogRoot, Action_OnDecline, Action_OnAccept)
};
