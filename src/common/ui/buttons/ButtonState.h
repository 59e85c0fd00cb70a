#pragma once
#include "common/localisation/Strings.h"
#include "core/Engine.h"
#include <string_view>
#include <vector>

namespace engine {
class Image;
class Sprite;
}

class LocalisedUIString;

// The look of a button: its label, its icon, and what changes when the button becomes usable, unusable or highlighted.
class ButtonState : public Component {
public:
    void Enable() { SetState(true, m_highlightEnabled); }
    void Disable() { SetState(false, m_highlightEnabled); }

    // The highlight is only visible while the button is usable.
    bool HighlightEnabled() const { return m_highlightEnabled; }
    void SetHighlight(bool highlight) { SetState(m_usable, highlight); }
    bool ToggleHighlight();
    void Action_EnableHighlight() { SetHighlight(true); }
    void Action_DisableHighlight() { SetHighlight(false); }

    void UpdateLocalisation(Strings id);
    void SetText(std::string_view text);
    void SetButtonIcon(Ref<Sprite> icon); // null hides the icon
    void Action_ClearImageMaterial(Image& image);

protected:
    void OnCreate() override;

private:
    struct ColourProperty {
        Colour m_colour = Colours::white;
        CallbackList<Colour> m_colourEvent;

        DESCRIBE(ColourProperty, void, m_colour, m_colourEvent)
    };

    struct State {
        void Apply();

        CallbackList<> m_objectProperties;
        std::vector<ColourProperty> m_colourProperties;

        DESCRIBE(State, void, m_objectProperties, m_colourProperties)
    };

    void SetState(bool usable, bool highlight);

    Ref<LocalisedUIString> m_buttonLocalisation;
    Ref<Object> m_buttonIconGroup; // null if the button has no icon
    Ref<Image> m_buttonIcon, m_buttonIconChild;
    State m_enabledState, m_disabledState, m_highlightState;
    bool m_highlightEnabled = false, m_usable = true;

    DESCRIBE(ButtonState, Component, m_buttonLocalisation, m_buttonIconGroup, m_buttonIcon, m_buttonIconChild,
             m_enabledState, m_disabledState, m_highlightState, m_highlightEnabled, Enable, Disable, SetHighlight,
             Action_EnableHighlight, Action_DisableHighlight, UpdateLocalisation, SetText, SetButtonIcon,
             Action_ClearImageMaterial)
};
