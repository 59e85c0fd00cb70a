#pragma once
#include "engine/ui/gui/Gui.h"
#include <imgui.h>
#include <map>

namespace engine {

// What the controls of the GUI and its surface share. For the sources of this folder alone.
struct GuiPass {
    // A panel, block or row that is being filled.
    struct Group {
        bool isRow = false;
        float width = 0; // 0 if it has none of its own
        float left = 0;
        int items = 0, flexibleSpaces = 0;
    };
    struct Control {
        std::string text;
        Vector2 middle;
        ImGuiID panel;
    };

    float Scale() const;
    void NotePanels(); // at the end of the pass
    std::optional<ImGuiID> PanelAt(Vector2 point) const;

    std::vector<Group> groups;
    std::vector<Control> controls;                // those in sight
    std::vector<std::pair<ImGuiID, Rect>> panels; // the topmost last
    Ref<GuiSkin> skin, builtInSkin;
    Gui::Tints tints;
    std::optional<float> scale; // while the pass runs

    // These last from pass to pass.
    std::optional<float> wantedScale;
    std::map<ImGuiID, Vector2> scrolledTo;
    ImGuiID grabbedWindow = 0;
};

inline ImVec2 ToIm(Vector2 vector) { return {vector.x, vector.y}; }
inline ImVec4 ToIm(Colour colour) { return {colour.r, colour.g, colour.b, colour.a}; }
inline Vector2 FromIm(ImVec2 vector) { return {vector.x, vector.y}; }

}
