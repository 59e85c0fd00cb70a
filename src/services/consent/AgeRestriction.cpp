/*
 * Answers whether a feature is closed, using a status that is set at run time and a list with one
 * flag per entry; until the status has been set once, every feature except None counts as closed.
 */
#include "services/consent/AgeRestriction.h"
#include "services/tuning/GatekeeperSections.h"

REGISTER_TYPE(AgeRestriction);

bool AgeRestriction::IsRestricted(RestrictedFeature feature) {
    if (feature == RestrictedFeature::None) return false;
    if (!AgeRestrictionInited()) return true;
    if (!RestrictionsActive()) return false;
    const std::vector<Restriction>& list = Instance()->m_restrictionList;
    const auto entry = std::ranges::find(list, feature, &Restriction::feature);
    // A feature without an entry counts as restricted, so a new feature stays closed to children
    // until it is listed with its flag off.
    return entry == list.end() || entry->restrictIfAgeBlocked;
}

std::string AgeRestriction::DEV_GetStatus() {
    if (!RestrictionsActive()) return "unrestricted";
    const std::vector<Restriction>& list = Instance()->m_restrictionList;
    return fmt::format("RESTRICTED ({}/{})", std::ranges::count_if(list, &Restriction::restrictIfAgeBlocked),
                       list.size());
}

void AgeRestriction::SetAgeRestrictionStatus(bool restrictionsEnabled) {
    m_ageRestrictionActive = restrictionsEnabled;
    m_inited = true;
}

void AgeRestriction::UpdateRestrictions(const GameData_AgeGate& ageGateData) {
    // The names bind to the fields of Restriction in the order of their declaration. Entries for
    // other features keep their flag, and no entries are added.
    for (auto& [restricted, feature] : m_restrictionList) {
        if (feature == RestrictedFeature::PushNotif) restricted = ageGateData.pushNotificationsRestricted;
        else if (feature == RestrictedFeature::GameCenter) restricted = ageGateData.gameCenterRestricted;
        else if (feature == RestrictedFeature::GooglePlay) restricted = ageGateData.googlePlayRestricted;
        else if (feature == RestrictedFeature::None) throw std::logic_error("An age restriction names no feature.");
    }
}
