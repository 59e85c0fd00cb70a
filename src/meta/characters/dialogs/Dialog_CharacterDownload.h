#pragma once

#include <string_view>

#include "core/Engine.h"

// Shows how far the download of a character has come.
// Stand-in: there is no dialog, and no character is ever downloaded.
class Dialog_CharacterDownload {
public:
    static void Display(std::string_view /*characterID*/, Callback<void()> /*onClosed*/) {}
    static void SetDownloadProgress(float) {}
    static void CloseDialog() {}
};
