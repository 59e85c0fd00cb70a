#pragma once
#include "common/messages/OfferwallLocation.h"
#include "common/ui/buttons/QVButton.h"

namespace engine {
class Text;
}
class ToolTip;

// A button for the offerwall. The button is hidden at first: other code must activate its object.
class OfferwallButton : public QVButton {
public:
    // Disables the button if the offerwall is no longer available at this button's location. Must be registered with
    // TapjoyOfferwallManager::AddPlacementReadyChangeCallback.
    void OnPlacementReadyChange(bool isReady, GameServerAPI::OfferwallPlacementLocation location);

protected:
    void OnCreate() override;

private:
    void OnClickAttempt(bool accepted);

    GameServerAPI::OfferwallPlacementLocation m_placementLocation = GameServerAPI::OfferwallPlacementLocation::MainMenu;
    bool m_disableOnPlacementUnavailable = false, m_useTooltip = false, m_placementReady = false;
    Ref<ToolTip> m_tooltip;
    Ref<Text> m_tooltipText;

    DESCRIBE(OfferwallButton, QVButton, m_placementLocation, m_disableOnPlacementUnavailable, m_useTooltip,
             m_placementReady, m_tooltip, m_tooltipText)
};
