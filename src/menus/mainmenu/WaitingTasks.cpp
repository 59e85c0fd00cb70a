#include "menus/mainmenu/WaitingTasks.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/missions/MissionSystem.h"
#include "progress/store/StoreUtils.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "progress/zones/HappinessSystem.h"
#include "progress/zones/SelectedZone.h"
#include "progress/zones/SiteProgress.h"
#include "services/tuning/RunTuning.h"
#include <algorithm>

int WaitingTasks::BuildablePins() {
    return SiteProgress::GetBuildablePinCountForZone(SelectedZone::ID(), /*affordableOnly=*/false);
}

int WaitingTasks::CharacterUpgrades() {
    int count = 0;
    for (const std::string& id : RunTuning().Characters().CharacterIDs())
        if (CharacterState::CharacterUnlocked(id)) count += StoreUtils::AvailableUpgradesCountForCharacter(id);
    return count;
}

bool WaitingTasks::CanUnlockCharacter() {
    const auto canBeUnlocked = [](const std::string& id) {
        return CharacterCardSystem::Instance().CanUnlockWithCards(id);
    };
    return std::ranges::any_of(RunTuning().Characters().CharacterIDs(), canBeUnlocked);
}

bool WaitingTasks::HasReward() {
    return WheelOfFortuneSettings::Instance()->IsSpinAvailable() || MissionSystem::Instance().IsAnyMissionComplete();
}

bool WaitingTasks::HasHappinessReward() {
    return HappinessSystem::Instance()->RewardAvailableInZones(0, ProgressionManager::GetAvailableZonesCount());
}
