#include "services/social/Achievements.h"
#include "common/events/EventDispatch.h"

Achievements::Achievements() {
    for (int type = 0; type < Count; ++type) {
        m_achievements[type] = SocialPlatformApi::Active().CreateAchievement();
        m_achievements[type].id = PlatformID(Types(type));
    }
    EventDispatch::RegisterInterest("RequestAchievementDisplay", this, &Achievements::Event_RequestAchievementDisplay,
                                    EventDispatch::Priority::Highest);
    s_instance = this;
}

const SocialAchievement* Achievements::FindAchievement(Types type, std::span<const SocialAchievement> records) {
    const auto found = std::ranges::find(records, PlatformID(type), &SocialAchievement::id);
    return found == records.end() ? nullptr : &*found;
}

bool Achievements::TryAwardAchievement(Types type, float percent) {
    if (!s_instance) return false;
    if (PercentCompleted(type) < 100) s_instance->m_achievements.at(int(type)).percentCompleted = percent;
    return PercentCompleted(type) >= 100;
}

float Achievements::PercentCompleted(Types type) {
    if (!s_instance) return 0;
    const SocialAchievement& record = s_instance->m_achievements.at(int(type));
    return record.completed ? 100 : float(record.percentCompleted);
}

void Achievements::LoadAchievements() {
    m_hasPendingRequest = m_isLoading;
    if (std::exchange(m_isLoading, true)) return;
    SocialPlatformApi::Active().LoadAchievements([self = Ref(this)](const std::vector<SocialAchievement>& records) {
        if (self) self->OnAchievementsLoaded(records);
    });
}

void Achievements::OnAchievementsLoaded(std::span<const SocialAchievement> records) {
    for (int type = 0; type < Count; ++type)
        if (const SocialAchievement* record = FindAchievement(Types(type), records)) m_achievements[type] = *record;
    m_isLoading = false;
    if (m_hasPendingRequest) LoadAchievements();
}
