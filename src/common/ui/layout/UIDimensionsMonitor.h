/*
 * Turns the resize notification into a described callback list, so that objects can react without
 * being watchers themselves.
 */
#pragma once
#include "core/Engine.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiComponent.h"

// Calls m_onDimensionsChanged whenever its rectangle changes size.
class UIDimensionsMonitor : public UiComponent, public RectangleWatcher {
public:
    void OnResized() override { m_onDimensionsChanged(); }

private:
    // Passes no arguments, so a callback has to read the new size itself.
    CallbackList<> m_onDimensionsChanged;

    DESCRIBE(UIDimensionsMonitor, UiComponent, m_onDimensionsChanged)
};
