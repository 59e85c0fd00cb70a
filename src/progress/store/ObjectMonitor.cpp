#include "progress/store/ObjectMonitor.h"
#include "common/localisation/Language.h"
#include "common/localisation/QVLanguageState.h"
#include "progress/stats/PlayerStats.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/platform/plugins/NQPlugin.h"

REGISTER_TYPE(ObjectMonitor);

namespace {

constexpr auto build = ObjectMonitor::Build::Distribution;
// Must be the same store as in StoreContent::GetCurrentPlatform.
constexpr auto store = ObjectMonitor::AndroidConfigs::Google;

ObjectMonitor::Region CurrentRegion() {
    const bool isJapan = QVLanguageState::GetCurrentLocale() == QVLanguageState::Locale::Japan ||
                         Language::GetLanguage() == Languages::Japanese;
    return isJapan ? ObjectMonitor::Region::JapanOnly : ObjectMonitor::Region::ExcludeJapan;
}

}

bool ObjectMonitor::CheckPlugInsAvailable(PlugIns needed) {
    if (HasFlag(needed, PlugIns::Social) && !NQSocial::IsAvailable()) return false;
    if (HasFlag(needed, PlugIns::NuvaroNetwork) &&
        PlayerStats::GetStat(PlayerStats::StatNames::RegisteredFacebook) != 0)
        return false;
    return !HasFlag(needed, PlugIns::Videos) ||
           RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true);
}

bool ObjectMonitor::SuitsDeviceAndServices() const {
    return HasFlag(m_buildConfigs, build) && HasFlag(m_androidPlatforms, store) && CheckPlugInsAvailable(m_plugins) &&
           (m_limitedRegion == Region::Any || m_limitedRegion == CurrentRegion());
}

bool ObjectMonitor::IsObjectNeeded() const {
    return SuitsDeviceAndServices() && !AgeRestriction::IsRestricted(m_ageGateRequirement);
}

void ObjectMonitor::OnStart() {
    if (!m_target) m_target = GetObject();
    // Don't call IsObjectNeeded here: it checks the player's age, which isn't known yet.
    if (!m_destoryIfNotNeeded || SuitsDeviceAndServices()) return;
    m_target->Destroy();
    SetEnabled(false);
}

void ObjectMonitor::OnUpdate() {
    if (m_target) m_target->SetActive(IsObjectNeeded());
}
