#include "progress/store/StorePopulator.h"
#include "common/time/TimeValidation.h"
#include "progress/characters/CharacterState.h"
#include "progress/store/StoreUtils.h"
#include "progress/store/VideoWindow.h"
#include "services/tuning/GameData.h"

namespace {

using State = StoreEntry::State;

constexpr VideoWindow::Keys saveKeys{"CharacterUpgradeRewardedAdTimeWindowStart",
                                     "CharacterUpgradeNumUsesSinceTimeWindowStart"};

struct Offers {
    VideoWindow::Limit limit{.hours = 3, .uses = 5};
    int allowedPerCharacter = 2;
    bool tuned = false;

    VideoWindow window;
    std::set<const StoreEntry*> handedOut;
    // The upgrades that GetRewardedVideoUpgrades last returned, by character id
    std::map<std::string, StorePopulator::UpgradeList, std::less<>> lists;
    StorePopulator::UpgradeList none = std::make_shared<std::vector<StoreEntry*>>();
    std::vector<StoreEntry*> candidates; // reused, so that no memory is allocated
};

}

StorePopulator::PurchaseOptions StorePopulator::DeterminePurchaseOption(const StoreEntry& entry, Display flags) {
    using enum PurchaseOptions;
    if (entry.Has(State::Downloading)) return Downloading;
    if (StoreUtils::IsStoreBusy() && !HasFlag(flags, Display::IgnoreTimeOut)) return Pending;
    if (entry.Has(State::Purchased)) return Purchased;
    if (entry.m_type == StoreEntryType::Upgrade && StoreUtils::IsAtMaximumLevel(entry)) return Purchased;
    return entry.m_payment == PaymentMethod::EventLinked ? Unavailable : Available;
}

bool StorePopulator::IsRewardedVideoUpgradeAllowed(std::string_view characterID) {
    const Offers& videos = Shared<Offers>();
    if (!videos.tuned || !StoreUtils::IsVideoAdAvailable() || !TimeValidation::TrustedTime()) return false;
    if (!CharacterState::CharacterUnlocked(characterID) || StoreUtils::CharacterUpgrades(characterID).empty())
        return false;
    return videos.window.HasRoom(videos.limit, TimeValidation::GetCurrentTimeUtc());
}

bool StorePopulator::IsRewardedVideoUpgradeAllowed(const StoreEntry& upgrade) {
    return StoreUtils::GetAllowedVideoRewardForUpgrade(&upgrade) && IsRewardedVideoUpgradeAllowed(upgrade.m_character);
}

StorePopulator::UpgradeList StorePopulator::GetRewardedVideoUpgrades(std::string_view characterID) {
    Offers& videos = Shared<Offers>();
    if (!IsRewardedVideoUpgradeAllowed(characterID)) return videos.none;

    std::vector<StoreEntry*>& offered = videos.candidates;
    offered.clear();
    std::ranges::copy_if(StoreUtils::CharacterUpgrades(characterID), std::back_inserter(offered),
                         &StoreUtils::GetAllowedVideoRewardForUpgrade);
    std::ranges::sort(offered, {}, [](const StoreEntry* upgrade) {
        return std::pair(StoreUtils::CurrentCost(*upgrade).m_playerCost, upgrade->m_powerUpType);
    });
    offered.resize(std::clamp<int>(videos.allowedPerCharacter, 0, offered.size()));
    if (offered.empty()) return videos.none;

    for (const StoreEntry* upgrade : offered) videos.handedOut.insert(upgrade);
    if (const auto last = videos.lists.find(characterID); last != videos.lists.end() && *last->second == offered)
        return last->second;
    return videos.lists[std::string(characterID)] = std::make_shared<std::vector<StoreEntry*>>(offered);
}

void StorePopulator::ConsumeRewardedVideoUpgrade(const StoreEntry& upgrade) {
    Offers& videos = Shared<Offers>();
    if (!videos.handedOut.erase(&upgrade)) return;
    videos.window.Count(videos.limit, TimeValidation::GetCurrentTimeUtc());
    videos.window.Store(saveKeys);
}

void StorePopulator::LoadPropertyStoreData(const ActiveProperties& save) {
    Shared<Offers>().window.Load(save, saveKeys);
}

void StorePopulator::UpdateGameData(const GameData& serverData) {
    Offers& videos = Shared<Offers>();
    const GameData_CharacterUpgrades& tuning = serverData.CharacterUpgrades();
    videos.limit = {tuning.timeWindowLengthHours, tuning.allowedUsesInTimeWindow};
    videos.allowedPerCharacter = tuning.allowedPerCharacter;
    videos.tuned = true;
}
