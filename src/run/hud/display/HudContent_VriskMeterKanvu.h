#pragma once
#include "core/Engine.h"
#include "engine/ui/Image.h"

// The bar of the boost. Its button shows while a boost can be had. Lives on the HUD.
// Stand-in: it neither slides away for springs and bosses nor waits for the offer of a head start.
class HudContent_VriskMeterKanvu : public Component {
public:
    bool VriskButtonActive() const;
    void Trigger_VriskMeterSelected();

protected:
    void OnUpdate() override;

private:
    // Authored
    Ref<Image> m_vriskFillDisplay;
    std::vector<Ref<Object>> m_vriskEnabled;

    DESCRIBE(HudContent_VriskMeterKanvu, Component, m_vriskFillDisplay, m_vriskEnabled, VriskButtonActive,
             Trigger_VriskMeterSelected)
};
