#pragma once
#include "common/messages/Enumerations.h"
#include "common/ui/buttons/QVButton.h"

namespace engine {
class Text;
}
class ToolTip;

// The button of one of the offerwall's places. It hides as it is created.
class OfferwallButton : public QVButton {
public:
    // For TapjoyOfferwallManager::AddPlacementReadyChangeCallback.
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
