#pragma once
#include "core/Engine.h"
#include <string>
#include <vector>

// Scales its object by a factor for the chosen character, so that all characters take up the same space.
class CharacterTransformScaleOverride : public Component {
public:
    // For tools: the id of a character to use instead of the character that the player has chosen. Ignored if blank.
    static std::string& CharacterToUse();

protected:
    void OnCreate() override { m_originalScale = GetObject().LocalScale(); }
    void OnLateUpdate() override;

private:
    struct CharacterScaleSettings {
        std::string characterID;
        float scaleMultiplier = 1;

        DESCRIBE(CharacterScaleSettings, void, characterID, scaleMultiplier)
    };

    float m_globalScaleMultiplier = 1;
    std::vector<CharacterScaleSettings> m_overrides;

    Vector3 m_originalScale;

    DESCRIBE(CharacterTransformScaleOverride, Component, m_globalScaleMultiplier, m_overrides)
};
