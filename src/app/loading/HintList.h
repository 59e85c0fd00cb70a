#pragma once
#include "engine/graphics/assets/Sprite.h"
#include "services/consent/AgeRestriction.h"

class HintList : public Component {
public:
    struct HintData {
        bool IsAllowed() const { return !AgeRestriction::IsRestricted(ageGateFeature); }

        std::string hint; // identifier of a translated text, such as "LOADING_HINT_01"
        Ref<Sprite> sprite;
        AgeRestriction::RestrictedFeature ageGateFeature = AgeRestriction::RestrictedFeature::None;

        DESCRIBE(HintData, void, hint, sprite, ageGateFeature)
    };

    const std::vector<HintData>& Hints() const { return m_hintList; }
    // Returns the hints that are allowed for the player's age.
    std::vector<HintData> GetPossibleHints() const;
    std::optional<HintData> GetRandomHint() const;

private:
    std::vector<HintData> m_hintList;

    DESCRIBE(HintList, Component, m_hintList)
};
