#pragma once
#include "progress/characters/Characters.h"
#include "progress/store/pictures/VisualContentLoader.h"

class QVButton;

// Shows the portrait of the chosen character, as on the main menu's background, and follows the choice.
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
    // Authored
    Ref<Object> m_selectedCharacterRoot;
    Ref<QVButton> m_button;
    CallbackList<> m_onSelectedCharacterChanged; // after every refresh

    std::vector<CharacterImageOffset> m_characterOffsets;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(ActiveCharacterView, Component, m_selectedCharacterRoot, m_button, m_onSelectedCharacterChanged)
};
