#include "menus/characters/dialogs/Dialog_CharacterDownload.h"
#include "progress/characters/CharacterContentManager.h"

REGISTER_TYPE(Dialog_CharacterDownload);

void Dialog_CharacterDownload::Display(std::string_view characterID, Callback<void()> onCloseButton) {
    DownloadDialog::Display("Character Download Progress Dialog", onCloseButton, std::string(characterID));
}

void Dialog_CharacterDownload::BeforeShow(const std::any& parameters) {
    DownloadDialog::BeforeShow(parameters);
    VisualContentLoader::RequestedVisualData portrait;
    portrait.visualType = VisualContentLoader::VisualTypes::FullCharacterImage;
    portrait.characterID = std::any_cast<std::string>(parameters);
    m_visualContentLoader.PlaceVisual(*m_characterImageRoot, portrait, /*showQuantity=*/false);
    m_characterNameLabel = CharacterContentManager::GetLocalisedName(portrait.characterID);
}
