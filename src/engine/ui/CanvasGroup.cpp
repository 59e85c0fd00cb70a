/*
 * Combines the settings of nested groups from the root down: EffectOn() first asks the parent,
 * then lets the object's own group change that result in Within(). A changed setting redraws the
 * canvas and is passed on at once to the active watchers.
 */
#include "engine/ui/CanvasGroup.h"
#include "engine/base/Log.h"
#include "engine/maths/Scalar.h"
#include "engine/ui/Canvas.h"

namespace engine {

REGISTER_TYPE(CanvasGroup);
DOWNLOADABLE(CanvasGroup, SetAlpha);

CanvasGroup::Effect CanvasGroup::EffectOn(const Object& object) {
    const Ref<Object> parent = object.Parent();
    const Effect above = parent ? EffectOn(*parent) : Effect();
    const Ref<CanvasGroup> group = object.Find<CanvasGroup>();
    return group ? group->Within(above) : above;
}

CanvasGroup::Effect CanvasGroup::Within(Effect above) const {
    if (!Enabled()) return above;
    if (m_ignoreParents) above = {};
    return {above.alpha * Clamp01(m_alpha), above.interactable && m_interactable,
            above.blocksTouches && m_blocksTouches};
}

// NaN fails the comparison and so becomes 0; 1.5 becomes 1.
void CanvasGroup::SetAlpha(float alpha) { Write(m_alpha, alpha > 0 ? std::min(alpha, 1.0f) : 0); }

void CanvasGroup::Changed() {
    if (!GetObject().Active()) return;
    Canvas::RedrawAbove(GetObject());
    for (const Ref<CanvasGroupWatcher>& watcher : GetObject().FindAllBelow<CanvasGroupWatcher>()) {
        const Ref<Component> component = watcher.As<Component>();
        if (!component || !component->Active()) continue;
        // An exception from one watcher is logged, so that the remaining watchers are still
        // called.
        try {
            watcher->OnCanvasGroupChanged();
        } catch (...) {
            LogCaught("OnCanvasGroupChanged");
        }
    }
}

}
