#include "progress/zones/HappinessSystem.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/saves/PropertyStore.h"
#include "core/maths/Utils.h"
#include "progress/characters/CharacterState.h"
#include "progress/levels/XpSystem.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/wallets/GemStorage.h"
#include "progress/zones/PresentZone.h"
#include "progress/zones/ZoneIndexMapper.h"

REGISTER_TYPE(HappinessSystem);

namespace {

std::string NextRewardProperty(int zone) { return fmt::format("NextRewardZone{}", zone); }

}

std::string HappinessSystem::HappinessProperty(int zone) { return fmt::format("HappinessZone{}", zone); }

void HappinessSystem::OnCreate() {
    MonoSingleton::OnCreate();
    if (!IsInstance()) return;
    m_zones.resize(Utils::GetEnumCount<TrackZone>() - 1); // all zones except TrackZone::Invalid
    LoadEvent::RegisterInterest(this, &HappinessSystem::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &HappinessSystem::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("ResetTrackState", this, &HappinessSystem::Event_ResetTrackState);
}

void HappinessSystem::Event_ResetTrackState() { m_currentZone = PresentZone::ID(); }

std::string HappinessSystem::GetProgressStringForHappiness(int happiness) const {
    return fmt::format("{0}/{1}", LanguageUtils::FormatNumber(happiness),
                       LanguageUtils::FormatNumber(GetMaxHappiness()));
}

bool HappinessSystem::IsRewardAvailableAtHappiness(TrackZone zone, int happiness) const {
    const int next = Of(zone).nextReward;
    if (next == allCollected) return false;
    if (next == m_happinessSystemData->GetRewardCount(zone))
        return happiness == m_happinessSystemData->GetMaxHappiness(zone);
    return happiness >= m_happinessSystemData->GetHappinessRequiredForReward(zone, next);
}

bool HappinessSystem::RewardAvailableInZones(int startPosition, int endPosition) const {
    for (int position = startPosition; position < endPosition; ++position)
        if (WaitingForRewardCollection(ZoneIndexMapper::Instance()->GetMappedZoneIndex(position))) return true;
    return false;
}

int HappinessSystem::GetHighestRewardCount() const {
    int highest = 0;
    for (const BuilderHappiness& zone : m_happinessSystemData->Zones()) highest = std::max(highest, zone.RewardCount());
    return highest;
}

bool HappinessSystem::OwnCharacterAward() const {
    const std::string& character = GetZoneMetaData().CompletedReward().Character();
    return Trimmed(character).empty() || CharacterState::CharacterUnlocked(character);
}

void HappinessSystem::AwardHappiness(int happinessToAward, Vector3 sourceWorldPos, float particlesAnimatedDelay) {
    if (const Ref<RewardParticleSystem> particles = RewardParticleSystem::Instance())
        particles->AnimateParticlesDelayed(RewardParticleType::Hearts, happinessToAward, sourceWorldPos,
                                           particlesAnimatedDelay);
    Current().happiness = TruncateToInt(double(GetHappiness()) + happinessToAward);
    EventDispatch::GenerateEvent("OnHappinessIncreased");
    if (GetHappiness() == GetMaxHappiness()) EventDispatch::GenerateEvent("OnHappinessMaxed");
    CheckAwards();
}

void HappinessSystem::CheckAwards() const {
    if (WaitingForRewardCollection() || GetNextReward() == GetZoneMetaData().RewardCount())
        EventDispatch::GenerateEvent("OnHappinessBarRewardAvailable", GetNextReward());
}

void HappinessSystem::ClaimReward() {
    if (!WaitingForRewardCollection()) return;
    const HappinessReward* step = m_happinessSystemData->GetReward(m_currentZone, GetNextReward());
    Current().nextReward = step ? GetNextReward() + 1 : allCollected;
    if (step) GiveAward(*step);
    else GiveCharacterCardAward();
    PropertyStore::SaveDelayed();
}

void HappinessSystem::GiveAward(const Reward& reward) {
    constexpr std::string_view reason = StoreReason::UpgradedBuilder;
    const auto request = [&](std::string_view storeID) {
        StorePurchases::RequestReward(storeID, reward.Amount(), RewardReason::UpgradedBuilderZone,
                                      StorePurchases::ShowDialog::No, reason);
    };
    switch (reward.Type()) {
        using enum Reward::Prize;
    case Rings: request("Builder Reward Rings"); break;
    case Prismors: request("Builder Reward Korvex"); break;
    case Xp: XpSystem::AwardXp(reward.Amount(), reason, /*saveData=*/true, /*skipLevelUpSequence=*/false); break;
    case Gems: GemStorage::AwardGems(reward.Amount(), reason); break;
    default: break;
    }
    EventDispatch::GenerateEvent("ReceivingHappinessBarReward", reward);
}

void HappinessSystem::GiveCharacterCardAward() const {
    const FinalReward& cards = GetZoneMetaData().CompletedReward();
    if (Trimmed(cards.Character()).empty()) return;
    cards.AwardCharacterCards(BuilderCardsStoreEntry, StoreReason::CompletedBuilder,
                              RewardReason::CompletedBuilderZone);
    EventDispatch::GenerateEvent("ReceivingHappinessBarCharacterReward");
}

void HappinessSystem::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    for (int zone = 0; zone < std::ssize(m_zones); ++zone) {
        const int next = properties.GetInt(NextRewardProperty(zone));
        const int ladder = m_happinessSystemData->GetRewardCount(TrackZone(zone));
        m_zones[zone] = {.happiness = properties.GetInt(HappinessProperty(zone)),
                         // Valid values are `allCollected` (-1) and the indices 0 to `ladder`. Correct all others.
                         .nextReward = next < allCollected ? 0 : std::min(next, ladder)};
    }
}

void HappinessSystem::Event_OnGameDataSaveRequest() {
    for (int zone = 0; zone < std::ssize(m_zones); ++zone) {
        PropertyStore::Store(HappinessProperty(zone), m_zones[zone].happiness);
        PropertyStore::Store(NextRewardProperty(zone), m_zones[zone].nextReward);
    }
}
