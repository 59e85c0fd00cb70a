#include "engine/ui/gui/GuiPass.h"
#include "engine/device/Screen.h"
#include <imgui_internal.h>

namespace engine {

float GuiPass::Scale() const {
    if (scale) return *scale;
    const Vector2 fitting = Screen::Size() / Vector2(480, 800);
    return std::max(wantedScale.value_or(std::min(fitting.x, fitting.y)), 0.1f);
}

void GuiPass::NotePanels() {
    for (const ImGuiWindow* window : GImGui->Windows)
        if (window->Active && !window->Hidden && window == window->RootWindow)
            panels.push_back({window->ID, {window->Pos.x, window->Pos.y, window->Size.x, window->Size.y}});
}

std::optional<ImGuiID> GuiPass::PanelAt(Vector2 point) const {
    for (const auto& [id, rect] : panels | std::views::reverse)
        if (rect.Contains(point)) return id;
    return {};
}

}
