#include "run/hud/gestures/HudContent_HintBox.h"
#include "common/ui/motion/QVPop.h"

REGISTER_TYPE(HudContent_HintBox);

void HudContent_HintBox::ShowHintBoxDelayed() {
    StopRoutines();
    StartRoutine(CallAfter(Seconds(m_popDelay), [this] { ShowHintBox(); }));
}

void HudContent_HintBox::ShowHintBox() { m_hintBoxPopper->Pop(); }

void HudContent_HintBox::HideHintBox() {
    StopRoutines();
    m_hintBoxPopper->UnPop();
}
