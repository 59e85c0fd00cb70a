#pragma once
#include "engine/ui/gui/Gui.h"
#include <imgui.h>
#include <map>

namespace engine {

// The state that the controls of the GUI share with GuiSurface. Used only in this folder.
struct GuiPass {
    // A panel, block or row to which controls are being added.
    struct Group {
        bool isRow = false;
        float width = 0; // 0 if the group has no fixed width
        float left = 0;
        int items = 0, flexibleSpaces = 0;
    };
    struct Control {
        std::string text;
        Vector2 middle;
        ImGuiID panel;
    };

    float Scale() const;
    void NotePanels(); // called at the end of each frame to fill `panels`
    std::optional<ImGuiID> PanelAt(Vector2 point) const;

    std::vector<Group> groups;
    std::vector<Control> controls;                // only the visible ones
    std::vector<std::pair<ImGuiID, Rect>> panels; // the topmost is the last
    Ref<GuiSkin> skin, builtInSkin;
    Gui::Tints tints;
    std::optional<float> scale; // scale of the GUI in the present frame; only set while the controls are being drawn

    // This member and those below keep their values from frame to frame.
    std::optional<float> wantedScale;
    std::map<ImGuiID, Vector2> scrolledTo;
    ImGuiID grabbedWindow = 0;
};

inline ImVec2 ToIm(Vector2 vector) { return {vector.x, vector.y}; }
inline ImVec4 ToIm(Colour colour) { return {colour.r, colour.g, colour.b, colour.a}; }
inline Vector2 FromIm(ImVec2 vector) { return {vector.x, vector.y}; }

}
