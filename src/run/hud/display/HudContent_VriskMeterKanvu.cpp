#include "run/hud/display/HudContent_VriskMeterKanvu.h"
#include "run/powerups/monitors/VriskMeter.h"

REGISTER_TYPE(HudContent_VriskMeterKanvu);

bool HudContent_VriskMeterKanvu::VriskButtonActive() const {
    return VriskMeter::NotNull() && VriskMeter::Instance()->CanVriskMeterBeTriggered();
}

void HudContent_VriskMeterKanvu::Trigger_VriskMeterSelected() { VriskMeter::Instance()->Trigger_VriskMeterSelected(); }

void HudContent_VriskMeterKanvu::OnUpdate() {
    m_vriskFillDisplay->SetFill(VriskMeter::Instance()->Value());
    const bool ready = VriskButtonActive();
    for (const Ref<Object> object : m_vriskEnabled) object->SetActive(ready);
}
