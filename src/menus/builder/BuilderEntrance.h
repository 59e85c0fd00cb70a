#pragma once
#include "core/Engine.h"

// The way from the main menu into the builder, behind the curtain. Stands on the main menu's root.
class BuilderEntrance : public Component {
public:
    void ShowBuilder();

private:
    Routine OpenBuilder();

    DESCRIBE(BuilderEntrance, Component, ShowBuilder)
};
