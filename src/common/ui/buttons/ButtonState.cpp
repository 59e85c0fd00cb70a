/*
 * Keeps two flags, usable and highlighted, and shows them by running the callbacks and colours
 * stored for each state. Enable, Disable and SetHighlight all go through SetState, which applies
 * the look again even if neither flag has changed. The label and the icon are set separately and
 * leave the flags alone.
 */
#include "common/ui/buttons/ButtonState.h"
#include "common/localisation/LocalisedUIString.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(ButtonState);
DOWNLOADABLE(ButtonState, Enable, Disable, SetHighlight, SetText, SetButtonIcon);

void ButtonState::OnCreate() {
    if (m_buttonIcon && m_buttonIconChild) m_buttonIconChild->SetSprite(m_buttonIcon->GetSprite());
}

void ButtonState::State::Apply() {
    m_objectProperties();
    for (ColourProperty& property : m_colourProperties) property.m_colourEvent(property.m_colour);
}

void ButtonState::SetState(bool usable, bool highlight) {
    m_usable = usable;
    m_highlightEnabled = highlight;
    (usable ? m_enabledState : m_disabledState).Apply();
    // The highlight comes last so that it can override the enabled look. Applying only the enabled
    // look is also how a highlight is removed.
    if (usable && highlight) m_highlightState.Apply();
}

bool ButtonState::ToggleHighlight() {
    SetHighlight(!m_highlightEnabled);
    return m_highlightEnabled;
}

void ButtonState::UpdateLocalisation(Strings id) {
    if (!m_buttonLocalisation) {
        QVOutput::LogError("Attempting to update localisation for button: " + Name() +
                           " when it has no localisation component set.");
        return;
    }
    m_buttonLocalisation->SetIdentifier(id);
    // An earlier SetText may have disabled the component.
    m_buttonLocalisation->SetEnabled(true);
    m_buttonLocalisation->UpdateString();
}

void ButtonState::SetText(std::string_view text) {
    if (!m_buttonLocalisation) return;
    m_buttonLocalisation->SetEnabled(false); // otherwise it would replace the text later
    m_buttonLocalisation->SetIdentifier(Strings::NONE);
    m_buttonLocalisation->UpdateString(text);
}

void ButtonState::SetButtonIcon(Ref<Sprite> icon) {
    // Without a group, the images keep their sprites even if they are set.
    if (!m_buttonIconGroup) return;
    for (const Ref<Image>& image : {m_buttonIcon, m_buttonIconChild})
        if (image) image->SetSprite(icon);
    m_buttonIconGroup->SetActive(bool(icon));
}

void ButtonState::Action_ClearImageMaterial(Image& image) { image.SetMaterial({}); }
