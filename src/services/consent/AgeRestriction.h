#pragma once
#include "core/systems/MonoSingleton.h"

struct GameData_AgeGate;

// Tells which features are closed to a player who is too young for them. Until the AgeGateController has set the
// status, all are. Lives in the global scene.
class AgeRestriction : public MonoSingleton<AgeRestriction> {
public:
    ENUMERATION(RestrictedFeature, None, Facebook_NOT_IN_USE, IAP_NOT_IN_USE, Adverts_NOT_IN_USE, PushNotif,
                Kamcord_NOT_IN_USE, Propeller_NOT_IN_USE, GameCenter, GooglePlay, Twitter_NOT_IN_USE,
                Rewarded_NOT_IN_USE)

    // A feature without an entry is closed to children.
    static bool IsRestricted(RestrictedFeature feature);
    static bool AgeRestrictionInited() { return NotNull() && Instance()->m_inited; }
    static bool RestrictionsActive() { return IsNull() || Instance()->m_ageRestrictionActive; }
    static std::string DEV_GetStatus();
    // Whenever the status has been set: who was refused asks again.
    static Listeners<>& OnStatusSet();

    void SetAgeRestrictionStatus(bool restrictionsEnabled);
    void UpdateRestrictions(const GameData_AgeGate& ageGateData);

private:
    struct Restriction {
        bool restrictIfAgeBlocked = true;
        RestrictedFeature feature = RestrictedFeature::None;

        DESCRIBE(Restriction, void, restrictIfAgeBlocked, feature)
    };

    std::vector<Restriction> m_restrictionList; // authored
    bool m_inited = false, m_ageRestrictionActive = true;

    DESCRIBE(AgeRestriction, MonoSingleton<AgeRestriction>, m_restrictionList)
};
