#pragma once
#include "core/Engine.h"

ENUMERATION(AppMode, Undefined, Menu, Game, PauseMenu)

// The mode that the application is in and the one that it is heading for. GameState changes them.
struct AppModes {
    static AppMode Current() { return Shared<AppModes>().current; }
    static AppMode Next() { return Shared<AppModes>().next; }

    AppMode current = AppMode::Undefined, next = AppMode::Undefined;
};
