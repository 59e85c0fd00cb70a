#include "progress/rewards/RewardAnnouncement.h"
#include "progress/store/StoreEntry.h"

Listeners<const RewardAnnouncement&>& RewardAnnouncement::OnDisplay() {
    return Shared<Listeners<const RewardAnnouncement&>>();
}

void RewardAnnouncement::Display(RewardReason dialogReason, const StoreEntry& entry, int quantity,
                                 RewardDialogType dialogType, std::string_view reason) {
    OnDisplay()({dialogReason, std::make_shared<StoreEntry>(entry), quantity, dialogType, std::string(reason)});
}
