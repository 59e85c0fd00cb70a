#include "menus/store/purchases/Dialog_OfferwallReward.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/motion/QVPop.h"
#include "engine/ui/Text.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_OfferwallReward);
REGISTER_TYPE(Dialog_OfferwallStoreBackout);

Ref<DialogRoot> Dialog_OfferwallReward::Display(int currencyQuantity) {
    return DialogStack::ShowDialog(DialogID, currencyQuantity);
}

void Dialog_OfferwallReward::BeforeShow(const std::any& parameters) {
    const int* quantity = std::any_cast<int>(&parameters);
    m_currencyQuantity = quantity ? *quantity : 0;
    m_currencyQuantityText->SetText(std::to_string(m_currencyQuantity));
    m_collectButton->SetInteractable(true);
    m_pause.emplace();
    RewardParticleSystem::Instance()->AddTargetParticleCallback(
        m_rewardParticleType, Bind<&Dialog_OfferwallReward::FirstParticleReachedTarget>(this));
}

void Dialog_OfferwallReward::AfterHide() {
    m_pause.reset();
    RewardParticleSystem::Instance()->RemoveTargetParticleCallback(
        m_rewardParticleType, Bind<&Dialog_OfferwallReward::FirstParticleReachedTarget>(this));
}

void Dialog_OfferwallReward::Action_CollectOfferwallReward() {
    if (m_collectButton->Interactable()) StartWhileShown(StartCurrencyRewardAnimation());
}

bool Dialog_OfferwallReward::OnBackButton() {
    Action_CollectOfferwallReward();
    return BackButtonHandler::BackButtonProcessed;
}

Routine Dialog_OfferwallReward::StartCurrencyRewardAnimation() {
    m_collectButton->SetInteractable(false);
    co_await RealSeconds(m_currencySpawnDelay);
    RewardParticleSystem& icons = *RewardParticleSystem::Instance();
    icons.SetParticleSourceFromUIPosition(m_rewardParticleType, m_currencyParticleSpawnSource->Position());
    icons.AnimateParticles(m_rewardParticleType, m_currencyQuantity);
    // Close the dialog now if no reward icons are flying. If some are, FirstParticleReachedTarget() closes it.
    if (!RewardParticleSystem::AnimatingParticle(m_rewardParticleType)) m_dialogPop->UnPop();
}

void Dialog_OfferwallReward::FirstParticleReachedTarget(RewardParticleType, float duration) {
    StopRoutine(m_finishCurrencyAwardAnimation);
    m_finishCurrencyAwardAnimation = StartWhileShown(
        CallAfter(RealSeconds(m_postParticleCloseDelaySeconds + duration), [this] { m_dialogPop->UnPop(); }));
}
