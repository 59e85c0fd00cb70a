#include "menus/newsletter/Dialog_EmailRegistrationReward.h"
#include "core/logging/QVOutput.h"
#include "menus/newsletter/VriskEmailRegistrationPlugin.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "shell/dialogs/DialogPanel.h"

REGISTER_TYPE(Dialog_EmailRegistrationReward);

namespace {

// All gifts of cards share one entry of the store, which is told whose and how many.
void Give(const VriskEmailRegistrationPlugin::SubscriptionReward& reward) {
    StoreEntry* entry = StoreContent::GetStoreEntry(reward.RewardStoreID);
    if (!entry) return;
    if (reward.IsCharacterCardReward) {
        if (IsBlank(reward.CardCharacterID)) return;
        entry->m_type = StoreEntryType::CharacterCards;
        entry->m_character = reward.CardCharacterID;
        entry->m_awards.m_baseCharacterCards = entry->m_awards.m_playerCharacterCards = reward.RewardQuantity;
    }
    StorePurchases::RequestReward(entry->m_identifier, reward.IsCharacterCardReward ? 1 : reward.RewardQuantity,
                                  RewardReason::EmailRegistrationReward, StorePurchases::ShowDialog::Yes,
                                  "EmailRegReward");
}

}

void Dialog_EmailRegistrationReward::Action_Collect() {
    m_panel->Dismiss();
    const VriskEmailRegistrationPlugin& plugin = *ProcessManager::GetSystem<VriskEmailRegistrationPlugin>();
    if (!plugin.RewardPending()) return;

    const auto reward = plugin.OwnsDefaultReward() ? plugin.FallbackReward() : plugin.DefaultReward();
    Give(reward);
    if (plugin.RewardPending())
        QVOutput::LogError("The newsletter's reward \"{}\" cannot be given.", reward.RewardStoreID);
}
