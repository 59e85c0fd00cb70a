#pragma once
#include "common/localisation/Strings.h"
#include "core/Engine.h"

namespace engine {
class SceneText;
class Text;
}

// Shows a translated text on the label of its object, and updates the label when the translations change. The label can
// be a Text or a SceneText.
class LocalisedUIString : public Component {
public:
    Strings Identifier() const { return m_identifier; }
    // Shows the translated text with this identifier, from the next frame on.
    void SetIdentifier(Strings identifier);
    // Updates the label in the next frame.
    void MakeDirty();

    // Updates the label without waiting for the next frame.
    void UpdateString();
    // Shows `overrideText` until UpdateString() without an argument restores the translated text.
    void UpdateString(std::string_view overrideText);
    std::string_view GetLocalisedText() const;
    void FindTextTargets();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine UpdateInNextFrame();

    Strings m_identifier = Strings::NONE;
    Ref<Text> m_label;
    Ref<SceneText> m_sceneLabel;
    // A routine instead of OnUpdate, which would be called in every frame for hundreds of labels that do not change.
    Ref<Running> m_updating;

    DESCRIBE(LocalisedUIString, Component, m_identifier, Identifier, SetIdentifier, MakeDirty)
};
