#pragma once
#include "core/Engine.h"

// Features that can be closed to young players. AgeRestriction decides which of them are closed.
ENUMERATION(RestrictedFeature, None, Facebook_NOT_IN_USE, IAP_NOT_IN_USE, Adverts_NOT_IN_USE, PushNotif,
            Kamcord_NOT_IN_USE, Propeller_NOT_IN_USE, GameCenter, GooglePlay, Twitter_NOT_IN_USE, Rewarded_NOT_IN_USE)
