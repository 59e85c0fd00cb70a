/*
 * Scales the drag threshold by screen density, once: at 320 dots per inch and a base of 160, 10
 * becomes 20.
 */
#include "common/ui/layout/EventSystemDpiAware.h"
#include "engine/device/Screen.h"
#include "engine/ui/pointers/PointerSystem.h"
#include <algorithm>

REGISTER_TYPE(EventSystemDpiAware);

void EventSystemDpiAware::OnCreate() {
    PointerSystem& pointers = GetObject().Get<PointerSystem>();
    const float threshold = pointers.DragThreshold();
    // The maximum keeps the original threshold on screens below the base density.
    pointers.SetDragThreshold(std::max(threshold, std::trunc(Screen::DotsPerInch() * threshold / m_baseDPI)));
}
