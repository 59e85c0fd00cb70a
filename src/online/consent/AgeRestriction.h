#pragma once
#include "core/Engine.h"

// Tells which features are closed to a player who is too young for them.
// Stand-in: every player counts as an adult, so there are no rules yet.
class AgeRestriction {
public:
    ENUMERATION(RestrictedFeature, None, Facebook_NOT_IN_USE, IAP_NOT_IN_USE, Adverts_NOT_IN_USE, PushNotif,
                Kamcord_NOT_IN_USE, Propeller_NOT_IN_USE, GameCenter, GooglePlay, Twitter_NOT_IN_USE,
                Rewarded_NOT_IN_USE)

    static bool IsRestricted(RestrictedFeature) { return false; }
};
