#include "engine/ui/pointers/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace engine {

REGISTER_TYPE(Button);

void Button::OnPointerClick(const PointerEvent&) {
    if (m_interactable && CanvasGroup::EffectOn(GetObject()).interactable) m_onClick();
}

}
