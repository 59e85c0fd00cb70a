#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"
#include <string>
#include <vector>

namespace engine {
class Image;
}

// Places the picture of a character so that the pivot of its sprite is always at the same point. Some characters have
// an additional offset.
class CenterImagePivotOnLocation : public UiComponent {
public:
    // For tools: the id of a character to use instead of the character that the player has chosen. Ignored if blank.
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
