#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

#include <string>
#include <vector>

namespace engine {
class Image;
}

// Places the picture of a character by the spot that its sprite marks, with an offset of its own for some characters.
class CenterImagePivotOnLocation : public UiComponent {
public:
    // For tools: unless it is blank, it counts in place of the chosen character.
    static std::string& CharacterToUse();
    void UpdatePivotAndPosition();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct CharacterPivotSettings {
        std::string m_characterID;
        Vector2 m_additionalOffset;

        DESCRIBE(CharacterPivotSettings, void, m_characterID, m_additionalOffset)
    };

    Vector2 m_localOffset;
    std::vector<CharacterPivotSettings> m_characterOffsets;

    Ref<Image> m_image;

    DESCRIBE(CenterImagePivotOnLocation, UiComponent, m_localOffset, m_characterOffsets)
};
