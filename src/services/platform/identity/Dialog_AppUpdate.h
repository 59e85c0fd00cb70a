#pragma once
#include "shell/stacks/DialogRoot.h"

// Announces a newer version of the game and opens its store page.
class Dialog_AppUpdate : public DialogRoot {
public:
    static void Display();
    static bool IsShown();
    void UpdateToNewVersion();

private:
    static constexpr std::string_view identifier = "App Update Dialog";

    DESCRIBE(Dialog_AppUpdate, DialogRoot, UpdateToNewVersion)
};
