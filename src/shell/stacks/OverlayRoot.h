#pragma once
#include "shell/stacks/KanvuRoot.h"

// A screen beside or above the page or the run, which the OverlaySystem opens by its identifier.
class OverlayRoot : public KanvuRoot {
public:
    void Close() override;

protected:
    void OnStart() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

    DESCRIBE(OverlayRoot, KanvuRoot)
};
