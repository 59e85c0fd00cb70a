#include "shell/loading/LoadingScreenTypeFade.h"
#include "engine/ui/CanvasGroup.h"

REGISTER_TYPE(LoadingScreenTypeFade);

void LoadingScreenTypeFade::SetTransitionState(float value) {
    const bool wasShowing = m_alpha > 0, isShowing = value > 0;
    if (isShowing && !wasShowing) m_onShow();
    if (wasShowing && !isShowing) m_onHide();
    m_alpha = std::clamp(value, 0.0f, 1.0f);
    if (const Ref<CanvasGroup> group = GetObject().Find<CanvasGroup>()) group->SetAlpha(m_alpha);
}
