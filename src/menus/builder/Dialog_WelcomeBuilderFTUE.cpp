#include "menus/builder/Dialog_WelcomeBuilderFTUE.h"
#include "common/events/EventDispatch.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/tutorial/FTUEManager.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(Dialog_WelcomeBuilderFTUE);

void Dialog_WelcomeBuilderFTUE::Action_OnConfirmClicked() {
    if (std::exchange(m_awarded, true)) return;
    StorePurchases::RequestReward(storeEntryID, 1, RewardReason::FtueFirstBuild, StorePurchases::ShowDialog::No,
                                  StoreReason::WelcomeGems);
    // Save the completed phase together with the gems. Otherwise, a player who quits now would get the gems again.
    FTUEManager::QZMarkPhaseComplete(FTUEPhase::BuilderDialogShow, /*performSave=*/true);
    RewardParticleSystem& icons = *RewardParticleSystem::Instance();
    icons.SetParticleSourceFromUIPosition(RewardParticleType::Gems, m_gemSpawnTransform->Position());
    icons.AnimateParticles(RewardParticleType::Gems, StoreContent::GetStoreEntry(storeEntryID)->m_awards.m_baseGems);
    EventDispatch::GenerateEvent("ClosedWelcomeBuilderFTUE");
    GameAnalyticsCollector::FtueEvent("Collect gems", "240", "First build");
}

bool Dialog_WelcomeBuilderFTUE::OnBackButton() {
    Action_OnConfirmClicked();
    return DialogRoot::OnBackButton();
}
