#pragma once
#include "shell/stacks/KanvuRoot.h"

// An overlay: a screen that is shown together with a page or the run. The OverlaySystem shows it by its identifier.
class OverlayRoot : public KanvuRoot {
public:
    void Close() override;

protected:
    void OnStart() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

    DESCRIBE(OverlayRoot, KanvuRoot)
};
