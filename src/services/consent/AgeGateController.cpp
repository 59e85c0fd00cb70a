/*
 * Turns two inputs, the age gate settings from the game data and the age mode known to the
 * VriskLegalPlugin, into one on/off status for the AgeRestriction. The inputs can arrive in either
 * order, so the events for both lead to SetAgeRestrictions, which does nothing until it has both.
 * Confirming an age also starts a routine that writes the time of declaration to the save, and
 * CooldownIsActive measures from that time.
 */
#include "services/consent/AgeGateController.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/consent/AgeRestriction.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/plugins/NQAndroidPermissionsManager.h"
#include "services/tuning/GameData.h"

REGISTER_TYPE(AgeGateController);

namespace {

constexpr std::string_view timeOfDeclarationProperty = "AGE_GATE_DECLARATION_TIME";

}

int AgeGateController::UserAge() { return VriskLegalPlugin::UserAge(); }

bool AgeGateController::UserHasEnteredAValidAge() { return VriskLegalPlugin::UserHasEnteredAValidAge(); }

void AgeGateController::OnStart() {
    LoadEvent::RegisterRoot(this, &AgeGateController::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &AgeGateController::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("LegalAccessGranted", this, &AgeGateController::SetAgeRestrictions);
}

void AgeGateController::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    if (const auto declared = properties.TryGetDateTime(timeOfDeclarationProperty)) m_userTimeOfDeclaration = *declared;
}

void AgeGateController::Event_GameDataUpdated(const GameData& gameData, GameDataTypes type) {
    if (type != GameDataTypes::Gatekeeper) return;
    m_ageGateData = {gameData.AgeGate().enabled, gameData.AgeGate().cooldownMinutes};
    AgeRestriction::Instance()->UpdateRestrictions(gameData.AgeGate());
    SetAgeRestrictions();
}

void AgeGateController::SetAgeRestrictions() const {
    if (!m_ageGateData || !VriskLegalPlugin::RestrictedAgeModeInited()) return;
    // A player without a valid age counts as a child. If age gating is disabled, the status
    // becomes false even for a child, and the flags in the list then have no effect.
    const bool isChild = !UserHasEnteredAValidAge() || VriskLegalPlugin::RestrictedAgeMode();
    AgeRestriction::Instance()->SetAgeRestrictionStatus(isChild && AgeGatingEnabled());
}

bool AgeGateController::CooldownIsActive() const {
    const DateTime now = DateTime::LocalNow(),
                   declared = TimeValidation::Believable(m_userTimeOfDeclaration, now.AddDays(1), DateTime());
    // With a cooldown of 60 minutes and a declaration at 10:00, this is true at 10:59 and false at
    // 11:00. A negative difference, from a declaration later than now, also counts as active.
    return m_ageGateData && (now - declared).TotalMinutes() < m_ageGateData->cooldownMinutes;
}

// The age is not used here: the VriskLegalPlugin gets it with the event "AgeSetAtBoot" or "AgeChanged".
void AgeGateController::PlayerConfirm_Age(int, bool fromOptions) {
    StartRoutine(PlayerConfirm_Age_Async(!fromOptions));
}

Routine AgeGateController::PlayerConfirm_Age_Async(bool onBoot) {
    if (onBoot) {
        co_await Until(&VriskLegalPlugin::AccessGranted);
        SetAgeRestrictions();
        if (!VriskLegalPlugin::RestrictedAgeMode())
            NQAndroidPermissionsManager::Instance()->RequestPermissions({AndroidPermission::WRITE_EXTERNAL_STORAGE});
    }
    // The properties below belong to the save, so it must be loaded first. Loading can also
    // replace m_userTimeOfDeclaration with the stored time, so a new time set before this wait
    // could be lost.
    co_await Until(&PropertyStore::IsSaveGameLoaded);
    GameAnalyticsCollector::NewAgeGateDataEvent(
        "Age", PropertyStore::GetActiveProperties().GetIntWithDefault(TimesTriggeredProperty, 1));
    m_userTimeOfDeclaration = DateTime::LocalNow();
    PropertyStore::Store(timeOfDeclarationProperty, Utilities::DateTimeToString(m_userTimeOfDeclaration));
    PropertyStore::SaveDelayed();
}
