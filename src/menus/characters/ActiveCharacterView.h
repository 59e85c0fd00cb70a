#pragma once
#include "progress/characters/Characters.h"
#include "progress/store/pictures/VisualContentLoader.h"

class QVButton;

// Shows the portrait of the selected character, for example on the main menu's background, and updates it when the
// selection changes.
class ActiveCharacterView : public Component {
public:
    static constexpr float CharacterScaleMultiplier = 0.75f;

    void Refresh();
    void SetCharacterOffsets(std::span<const CharacterImageOffset> offsets);
    void SetButtonActive(bool isActive);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<Object> m_selectedCharacterRoot;
    Ref<QVButton> m_button;
    CallbackList<> m_onSelectedCharacterChanged; // also called if the portrait is updated for the same character

    std::vector<CharacterImageOffset> m_characterOffsets;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(ActiveCharacterView, Component, m_selectedCharacterRoot, m_button, m_onSelectedCharacterChanged)
};
