#pragma once
#include "menus/characters/dialogs/DownloadDialog.h"

// Shows the progress of the download that brings the enemies, bosses and sounds of a run.
class Dialog_ContentDownload : public DownloadDialog {
public:
    static void Display(Callback<void()> onCloseButton);

    DESCRIBE(Dialog_ContentDownload, DownloadDialog)
};
