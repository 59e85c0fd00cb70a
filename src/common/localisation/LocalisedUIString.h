#pragma once
#include "common/localisation/Strings.h"
#include "core/Engine.h"

namespace engine {
class SceneText;
class Text;
}

// Keeps the label of its object, on a canvas or in the scene, showing the text of an id.
class LocalisedUIString : public Component {
public:
    Strings Identifier() const { return m_identifier; }
    // Both show in the next frame.
    void SetIdentifier(Strings identifier);
    void MakeDirty();

    // At once: its own text, or another until the next change.
    void UpdateString();
    void UpdateString(std::string_view overrideText);
    std::string_view GetLocalisedText() const;
    void FindTextTargets();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine UpdateInNextFrame();

    Strings m_identifier = Strings::NONE; // authored
    Ref<Text> m_label;
    Ref<SceneText> m_sceneLabel;
    Ref<Running> m_updating; // a routine, since hundreds of idle labels should not take a step each frame

    DESCRIBE(LocalisedUIString, Component, m_identifier, Identifier, SetIdentifier, MakeDirty)
};
