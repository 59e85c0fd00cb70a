#include "menus/account/Dialog_DeleteDataConfirmation.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_DeleteDataConfirmation);

Ref<Dialog_DeleteDataConfirmation> Dialog_DeleteDataConfirmation::Display(Callback<void()> decline,
                                                                          Callback<void()> accept) {
    const auto dialog = DialogStack::ShowDialog(DialogIdentifier).As<Dialog_DeleteDataConfirmation>();
    if (!dialog) return {};
    dialog->m_declineCallback = decline;
    dialog->m_acceptCallback = accept;
    return dialog;
}

void Dialog_DeleteDataConfirmation::Answer(Callback<void()> callback) {
    m_declineCallback = m_acceptCallback = {};
    callback();
    Close();
}
