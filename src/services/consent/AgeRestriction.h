#pragma once
#include "common/RestrictedFeature.h"
#include "core/systems/MonoSingleton.h"

struct GameData_AgeGate;

// Knows which features are closed to players who are too young for them. Until the AgeGateController has set the
// status, all features are closed. Lives in the global scene.
class AgeRestriction : public MonoSingleton<AgeRestriction> {
public:
    using RestrictedFeature = ::RestrictedFeature;

    // Returns true if the player is too young for the feature, or if the player's age is not known yet.
    static bool IsRestricted(RestrictedFeature feature);
    static bool AgeRestrictionInited() { return NotNull() && Instance()->m_inited; }
    static bool RestrictionsActive() { return IsNull() || Instance()->m_ageRestrictionActive; }
    static std::string DEV_GetStatus();

    void SetAgeRestrictionStatus(bool restrictionsEnabled);
    void UpdateRestrictions(const GameData_AgeGate& ageGateData);

private:
    struct Restriction {
        bool restrictIfAgeBlocked = true;
        RestrictedFeature feature = RestrictedFeature::None;

        DESCRIBE(Restriction, void, restrictIfAgeBlocked, feature)
    };

    // Tells for each listed feature whether it is closed to children. Features that are not listed are always closed to
    // children.
    std::vector<Restriction> m_restrictionList;
    bool m_inited = false, m_ageRestrictionActive = true;

    DESCRIBE(AgeRestriction, MonoSingleton<AgeRestriction>, m_restrictionList)
};
