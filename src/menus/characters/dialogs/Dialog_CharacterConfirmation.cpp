#include "menus/characters/dialogs/Dialog_CharacterConfirmation.h"
#include "menus/characters/CharacterSelection.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_CharacterConfirmation);

void Dialog_CharacterConfirmation::Display() { DialogStack::ShowDialog("Character Confirmation Dialog"); }

// It closes first, or the store's own dialogs would wait behind it.
void Dialog_CharacterConfirmation::Trigger_AcceptPurchase() {
    Close();
    CharacterSelection::Instance()->Trigger_AcceptPurchase();
}
