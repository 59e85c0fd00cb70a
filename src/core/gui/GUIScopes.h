#pragma once
#include "core/Engine.h"
#include "engine/ui/gui/Gui.h"

// Objects that change the look of the immediate-mode GUI while they exist. With the argument `condition` false, they
// change nothing.
namespace Quovell {

// Changes the colours of the GUI until this object is destroyed. Colours that are not given stay as they are.
class GUIColourScope : Gui::Scope {
public:
    using Given = std::optional<Colour>;

    explicit GUIColourScope(Given colour, Given contentColour = {}, Given backgroundColour = {})
        : GUIColourScope(true, colour, contentColour, backgroundColour) {}
    GUIColourScope(bool condition, Given colour, Given contentColour = {}, Given backgroundColour = {}) {
        if (!condition) return;
        Gui::Tint() = {colour.value_or(m_original.all), contentColour.value_or(m_original.content),
                       backgroundColour.value_or(m_original.background)};
    }
    ~GUIColourScope() { Gui::Tint() = m_original; }

private:
    const Gui::Tints m_original = Gui::Tint();
};

class GUISkinScope : Gui::Scope {
public:
    explicit GUISkinScope(Ref<GuiSkin> newSkin) : GUISkinScope(true, newSkin) {}
    GUISkinScope(bool condition, Ref<GuiSkin> newSkin) {
        if (condition) Gui::SetSkin(newSkin);
    }
    ~GUISkinScope() { Gui::SetSkin(OriginalSkin); }

    const Ref<GuiSkin> OriginalSkin = Gui::Skin();
};

// Centres everything that is drawn while this object exists: horizontally if `Group` is Gui::SideBySide, and vertically
// if it is Gui::Block.
template <class Group> class GUICentreScope : Gui::Scope {
public:
    explicit GUICentreScope(bool condition = true) {
        if (!condition) return;
        m_group.emplace();
        Gui::FlexibleSpace();
    }
    ~GUICentreScope() {
        if (m_group) Gui::FlexibleSpace();
    }

private:
    std::optional<Group> m_group;
};
using GUIHorizontalCentreScope = GUICentreScope<Gui::SideBySide>;
using GUIVerticalCentreScope = GUICentreScope<Gui::Block>;

}
