#include "menus/liveevents/Dialog_CharacterEventSwitchWait.h"
#include "common/localisation/StringTable.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_CharacterEventSwitchWait);

void Dialog_CharacterEventSwitchWait::Display(const StoreEntry* character) {
    Shared<Download>().characterEntryToDisplay = character;
    DialogStack::ShowDialog(DialogName);
}

void Dialog_CharacterEventSwitchWait::SetProgress(float progress, bool force) {
    Download& download = Shared<Download>();
    if (download.currentlyDisplayed && (force || download.allowProgress)) download.downloadProgress = Clamp01(progress);
}

void Dialog_CharacterEventSwitchWait::CloseDialog() {
    if (CurrentlyDisplayed()) DialogStack::HideDialog();
}

void Dialog_CharacterEventSwitchWait::BeforeShow(const std::any&) {
    const StoreEntry* character = Shared<Download>().characterEntryToDisplay;
    Shared<Download>() = {.characterEntryToDisplay = character, .currentlyDisplayed = true};
    m_visualContentLoader.PlaceVisual(*m_characterSpriteRoot, {.storeEntryRequest = character}, /*showQuantity=*/true);
    m_characterNameLabel = character ? StringTable::GetString(character->m_title) : "";
}

void Dialog_CharacterEventSwitchWait::AfterHide() {
    Shared<Download>().currentlyDisplayed = false;
    m_visualContentLoader.Unload();
}
