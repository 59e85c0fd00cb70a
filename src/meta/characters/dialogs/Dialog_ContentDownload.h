#pragma once

#include "core/Engine.h"

// Shows how far the download of a run's enemies and sounds has come.
// Stand-in: there is no dialog, and no content is ever downloaded.
class Dialog_ContentDownload {
public:
    static void Display(Callback<void()> /*onClosed*/) {}
    static void SetDownloadProgress(float) {}
    static void CloseDialog() {}
};
