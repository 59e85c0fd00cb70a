#pragma once

#include "shell/stacks/OverlayRoot.h"

namespace engine {
class Text;
}
struct VriskServerConnectionInfo;

// Shows the name of the server environment above the game, unless it is "DEV". Opens by itself at the start and stays
// open.
class EnvironmentWatermarkOverlay : public OverlayRoot {
protected:
    void OnStart() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;
    void AddBackButtonListener() override {}
    void RemoveBackButtonListener() override {}

private:
    void UpdateWatermark();
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo&) { UpdateWatermark(); }
    void Event_OnDebugPanelToggle();

    Ref<Text> m_watermarkText;

    bool m_debugDisplayOverride = true;

    DESCRIBE(EnvironmentWatermarkOverlay, OverlayRoot, m_watermarkText)
};
