#pragma once
#include "engine/graphics/assets/Sprite.h"
#include "services/consent/AgeRestriction.h"

// The hints that loading screens give.
class HintList : public Component {
public:
    struct HintData {
        bool IsAllowed() const { return !AgeRestriction::IsRestricted(ageGateFeature); }

        std::string hint; // the id of its text
        Ref<Sprite> sprite;
        AgeRestriction::RestrictedFeature ageGateFeature = AgeRestriction::RestrictedFeature::None;

        DESCRIBE(HintData, void, hint, sprite, ageGateFeature)
    };

    const std::vector<HintData>& Hints() const { return m_hintList; }
    // Of those that the player's age allows.
    std::vector<HintData> GetPossibleHints() const;
    std::optional<HintData> GetRandomHint() const;

private:
    std::vector<HintData> m_hintList; // authored

    DESCRIBE(HintList, Component, m_hintList)
};
