/*
 * Moves a canvas by an offset from the sorting order that OnCreate read from it. Offsets don't add
 * up: with an initial order of 10, offsets 5 and then 3 give 15 and then 13.
 */
#include "spare/shell/stacks/MenuLayerDisplay.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/Canvas.h"

REGISTER_TYPE(MenuLayerDisplay);

void MenuLayerDisplay::OnCreate() {
    if (m_canvas) m_initialLayer = m_canvas->SortingOrder();
}

void MenuLayerDisplay::SetLayerOffset(int offset) {
    if (m_canvas) m_canvas->SetSortingOrder(m_initialLayer + offset);
    else
        QVOutput::LogError(
            "MenuLayerDisplay::SetLayerOffset() Attempting to set a layer offset but the canvas is null.");
}

void MenuLayerDisplay::ResetLayerOffset() {
    if (m_canvas) m_canvas->SetSortingOrder(m_initialLayer);
    else
        QVOutput::LogError(
            "MenuLayerDisplay::ResetLayerOffset() Attempting to reset the layer offset but the canvas is null.");
}
