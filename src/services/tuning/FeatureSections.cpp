/*
 * Decides from server settings and the current state whether bosses, detailed analytics and the
 * video link are active, and prepares the cross-promotion conditions.
 */
#include "services/tuning/FeatureSections.h"
#include "common/messages/schema/FeatureMessages.h"
#include "common/time/TimeValidation.h"
#include "services/consent/AgeGateController.h"
#include <algorithm>

// Identifiers without a flag, such as Invalid, give false.
bool GameData_Bosses::IsBossEnabled(BossIdentifiers boss) const {
    return (boss == BossIdentifiers::Thrudd && thruddEnabled) || (boss == BossIdentifiers::Hexmor && hexmorEnabled) ||
           (boss == BossIdentifiers::Vorzo && vorzoEnabled);
}

void GameData_CrossPromotionDialog::Derive(const GameServerAPI::GameDataCrossPromotionDialog& message) {
    m_conditions.Replace(message.crossPromotionDisplayConditions, "CrossPromotionDialogGameData");
}

bool GameData_Analytics::IsHighFrequencyAnalyticsActive() const {
    if (!TimeValidation::TrustedTime()) return false;
    const DateTime now = TimeValidation::GetCurrentTimeUtc();
    // Both ends are inclusive. With the default dates, the period is a single instant in 1970.
    return highFrequencyStart <= now && now <= highFrequencyEnd;
}

bool GameData_Tumblink::IsEnabled() const { return enabled && AgeGateController::UserAge() <= maximumAge; }
