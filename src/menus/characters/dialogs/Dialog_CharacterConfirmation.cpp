#include "menus/characters/dialogs/Dialog_CharacterConfirmation.h"
#include "menus/characters/CharacterSelection.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_CharacterConfirmation);

void Dialog_CharacterConfirmation::Display() { DialogStack::ShowDialog("Character Confirmation Dialog"); }

// Closes this dialog first, because the store's dialogs would otherwise wait behind it.
void Dialog_CharacterConfirmation::Trigger_AcceptPurchase() {
    Close();
    CharacterSelection::Instance()->Trigger_AcceptPurchase();
}
