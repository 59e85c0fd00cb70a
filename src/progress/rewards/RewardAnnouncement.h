#pragma once
#include "core/Engine.h"
#include "progress/rewards/RewardReason.h"

struct StoreEntry;

// Something that the player has just been given, and is to be told of. The rewards' dialog listens.
struct RewardAnnouncement {
    static constexpr std::string_view DialogID = "Rewards Dialog";

    static Listeners<const RewardAnnouncement&>& OnDisplay();
    static void Display(RewardReason dialogReason, const StoreEntry& entry, int quantity, RewardDialogType dialogType,
                        std::string_view reason);

    RewardReason dialogReason = RewardReason::None;
    std::shared_ptr<const StoreEntry> entry; // as it was given: some entries are filled anew for each reward
    int quantity = 0;
    RewardDialogType dialogType = RewardDialogType::SimpleReward;
    std::string reason; // that of the analytics
};
