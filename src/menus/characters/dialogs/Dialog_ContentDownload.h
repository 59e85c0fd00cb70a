#pragma once
#include "menus/characters/dialogs/DownloadDialog.h"

// The download of a run's enemies, bosses and sounds.
class Dialog_ContentDownload : public DownloadDialog {
public:
    static void Display(Callback<void()> onCloseButton);

    DESCRIBE(Dialog_ContentDownload, DownloadDialog)
};
