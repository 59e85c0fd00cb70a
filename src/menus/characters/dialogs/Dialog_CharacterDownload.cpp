#include "menus/characters/dialogs/Dialog_CharacterDownload.h"
#include "common/localisation/StringTable.h"
#include "progress/store/StoreContent.h"

REGISTER_TYPE(Dialog_CharacterDownload);

void Dialog_CharacterDownload::Display(std::string_view characterID, Callback<void()> onCloseButton) {
    const StoreEntry* entry = StoreContent::GetStoreEntryForCharacter(characterID);
    DownloadDialog::Display("Character Download Progress Dialog", "Dialog_CharacterDownload", onCloseButton, entry);
}

void Dialog_CharacterDownload::BeforeShow(const std::any& parameters) {
    DownloadDialog::BeforeShow(parameters);
    const auto* entry = std::any_cast<const StoreEntry*>(parameters);
    m_visualContentLoader.PlaceVisual(*m_characterImageRoot, {.storeEntryRequest = entry}, /*showQuantity=*/false);
    if (entry) m_characterNameLabel = StringTable::GetString(entry->m_title);
}
