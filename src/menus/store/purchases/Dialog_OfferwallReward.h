#pragma once
#include "menus/frame/CurrencyPause.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}
class QVButton;

// Shows the currency that the player has earned at the offerwall. Closes once the currency's flying icons have reached
// the top bar.
class Dialog_OfferwallReward : public DialogRoot {
public:
    static constexpr std::string_view DialogID = "Offerwall Dialog";

    static Ref<DialogRoot> Display(int currencyQuantity);
    void Action_CollectOfferwallReward();
    bool OnBackButton() override;

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    Routine StartCurrencyRewardAnimation();
    void FirstParticleReachedTarget(RewardParticleType, float duration);

    Ref<Text> m_currencyQuantityText;
    Ref<QVButton> m_collectButton;
    Ref<QVPop> m_dialogPop;
    RewardParticleType m_rewardParticleType = RewardParticleType::Prismor;
    Ref<Object> m_currencyParticleSpawnSource;
    float m_currencySpawnDelay = 0.5f, m_postParticleCloseDelaySeconds = 0.5f;

    int m_currencyQuantity = 0;
    std::optional<CurrencyPause> m_pause;
    Ref<Running> m_finishCurrencyAwardAnimation;

    DESCRIBE(Dialog_OfferwallReward, DialogRoot, m_currencyQuantityText, m_collectButton, m_dialogPop,
             m_rewardParticleType, m_currencyParticleSpawnSource, m_currencySpawnDelay, m_postParticleCloseDelaySeconds,
             Action_CollectOfferwallReward)
};

// Reminds the player of the offerwall when leaving the store.
class Dialog_OfferwallStoreBackout : public DialogRoot {
    DESCRIBE(Dialog_OfferwallStoreBackout, DialogRoot)
};
