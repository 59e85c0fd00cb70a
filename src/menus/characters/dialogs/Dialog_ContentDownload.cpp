#include "menus/characters/dialogs/Dialog_ContentDownload.h"

REGISTER_TYPE(Dialog_ContentDownload);

void Dialog_ContentDownload::Display(Callback<void()> onCloseButton) {
    DownloadDialog::Display("Content Download Progress Dialog", "Dialog_ContentDownload", onCloseButton);
}
