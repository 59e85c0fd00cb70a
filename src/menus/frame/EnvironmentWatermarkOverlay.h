#pragma once

#include "shell/stacks/OverlayRoot.h"

namespace engine {
class Text;
}
struct VriskServerConnectionInfo;

// Writes the name of the server's environment over the game, unless that is "DEV". It opens itself and stays.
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

    Ref<Text> m_watermarkText; // authored

    bool m_debugDisplayOverride = true;

    DESCRIBE(EnvironmentWatermarkOverlay, OverlayRoot, m_watermarkText)
};
