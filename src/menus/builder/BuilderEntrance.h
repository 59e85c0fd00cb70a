#pragma once
#include "core/Engine.h"

// Opens the builder page from the main menu, behind the transition curtain. Lives on the main menu's root object.
class BuilderEntrance : public Component {
public:
    void ShowBuilder();

private:
    Routine OpenBuilder();

    DESCRIBE(BuilderEntrance, Component, ShowBuilder)
};
