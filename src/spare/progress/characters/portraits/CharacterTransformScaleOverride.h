#pragma once
#include "core/Engine.h"

#include <string>
#include <vector>

// Scales its object by a factor of the chosen character, so that all of them fill the same room.
class CharacterTransformScaleOverride : public Component {
public:
    // For tools: unless it is blank, it counts in place of the chosen character.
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
