#pragma once
#include "menus/characters/dialogs/DownloadDialog.h"
#include "progress/store/pictures/VisualContentLoader.h"

// Shows the progress of a character's download, with the picture and title of the character's store entry.
class Dialog_CharacterDownload : public DownloadDialog {
public:
    static void Display(std::string_view characterID, Callback<void()> onCloseButton);

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override { m_visualContentLoader.Unload(); }

private:
    Ref<Object> m_characterImageRoot;

    std::string m_characterNameLabel;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_CharacterDownload, DownloadDialog, m_characterImageRoot, m_characterNameLabel)
};
