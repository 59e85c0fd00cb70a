#pragma once
#include "common/localisation/Strings.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "run/hud/inventory/InventoryType.h"
#include "shell/stacks/PrefabContentScreen.h"

namespace engine {
class ClipPlayer;
class Text;
}
class DailyCollectibleReward;
class QVButton;
enum class RewardParticleType : int;

// The content of the page on which the player gets the daily reward of a live event. Shows the collected items, then
// the reward. The page's animation clips call the Action_ methods.
class MenuContent_DailyCollectibleRewardFlow : public Component, public IPrefabContentInteractionHandler {
public:
    // Returns false if the reward can't be shown.
    bool Initialise(Callback<void()> moveToNextPageAction);
    void CollectReward();
    void PlayDialogOutro() const;

    bool OnBackButton() override;
    void SetCloseAction(Callback<void()>) override {}

    void Action_OnCombineAnimationEnd();
    void Action_CollectReward() { CollectReward(); }
    void Action_IntroCurrencyCounter();
    void Action_NotifyReward();
    void Action_MoveToNextPage();

private:
    ENUMERATION(Kind, Currency, Character, Cards)

    void ShowCards(const DailyCollectibleReward& reward);
    bool ShowEntry(const StoreEntry& entry);
    std::string_view OutroName() const { return m_kind == Kind::Currency ? "outroCurrency" : "outroCharacter"; }
    void SetOutroSpeed(float speed) const;
    Routine LeaveAfterDialogs();
    void Event_PermanentInventoryParticleReachedTarget(InventoryType type, RewardParticleType, float duration);

    Ref<Object> m_combineAnimationRoot, m_rewardDialogRoot;
    Ref<ClipPlayer> m_rewardDialogAnimation; // needs the clips "intro", "outroCurrency" and "outroCharacter"
    Ref<Object> m_currencyRewardRectTransform, m_currencyParticleSpawnSource, m_characterRewardImage;
    Ref<Text> m_rewardDescription;
    Ref<QVButton> m_collectButton;
    Strings m_characterRewardLocsID = Strings::NONE, m_cardsRewardLocID = "REWARD_CHARACTER_CARDS"_text;
    float m_delayAfterParticlesSeconds = 0.5f;

    Callback<void()> m_moveToNextPageAction;
    VisualContentLoader m_visualContentLoader;
    Kind m_kind = Kind::Currency;
    InventoryType m_inventoryType = InventoryType::None;
    int m_currencyQuantity = 0;
    std::string m_character;
    bool m_allowCollect = false;

    DESCRIBE(MenuContent_DailyCollectibleRewardFlow, Component, m_combineAnimationRoot, m_rewardDialogRoot,
             m_rewardDialogAnimation, m_currencyRewardRectTransform, m_currencyParticleSpawnSource,
             m_characterRewardImage, m_rewardDescription, m_collectButton, m_characterRewardLocsID, m_cardsRewardLocID,
             m_delayAfterParticlesSeconds, Action_OnCombineAnimationEnd, Action_CollectReward,
             Action_IntroCurrencyCounter, Action_NotifyReward, Action_MoveToNextPage)
};
