#pragma once
#include "core/Engine.h"
#include "progress/rewards/RewardReason.h"

struct StoreEntry;

// A reward that the player has just received. The rewards dialog listens to RewardAnnouncement::OnDisplay, and
// announces the reward.
struct RewardAnnouncement {
    static Listeners<const RewardAnnouncement&>& OnDisplay();
    static void Display(RewardReason dialogReason, const StoreEntry& entry, int quantity, RewardDialogType dialogType,
                        std::string_view reason);

    RewardReason dialogReason = RewardReason::None;
    // A copy, because the store uses the same entry for all cards and changes it for each reward.
    std::shared_ptr<const StoreEntry> entry;
    int quantity = 0;
    RewardDialogType dialogType = RewardDialogType::SimpleReward;
    std::string reason; // for analytics
};
