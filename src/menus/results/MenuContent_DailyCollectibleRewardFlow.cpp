#include "menus/results/MenuContent_DailyCollectibleRewardFlow.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Text.h"
#include "menus/characters/dialogs/Dialog_CharacterUnlock.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/collectables/DailyCollectibleReward.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/store/StoreEntry.h"
#include "run/hud/display/HudTopBarOverlay.h"
#include "run/hud/inventory/PermanentInventoryController.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(MenuContent_DailyCollectibleRewardFlow);
DOWNLOADABLE(MenuContent_DailyCollectibleRewardFlow, Action_OnCombineAnimationEnd, Action_CollectReward,
             Action_IntroCurrencyCounter, Action_NotifyReward, Action_MoveToNextPage);

using Flow = MenuContent_DailyCollectibleRewardFlow;

namespace {

DailyCollectibleSystem& Daily() { return *ProcessManager::GetSystem<DailyCollectibleSystem>(); }
Ref<PermanentInventoryController> TopBar() { return PermanentInventoryController::Instance(); }

InventoryType CounterFor(const StoreEntry::Awards& awards) {
    if (awards.m_playerRings > 0) return InventoryType::GoldRings;
    if (awards.m_playerStars > 0) return InventoryType::Korvex;
    return awards.m_playerGems > 0 ? InventoryType::Gems : InventoryType::None;
}

}

bool Flow::Initialise(Callback<void()> moveToNextPageAction) {
    m_moveToNextPageAction = moveToNextPageAction;
    const auto reward = Daily().GetReward();
    if (!reward) return false;
    m_currencyQuantity = reward->GetQuantity();
    if (reward->IsCardsReward()) ShowCards(*reward);
    else if (!reward->GetRewardStoreEntry() || !ShowEntry(*reward->GetRewardStoreEntry())) return false;

    m_currencyRewardRectTransform->SetActive(m_kind != Kind::Character);
    m_characterRewardImage->SetActive(m_kind == Kind::Character);
    m_allowCollect = true;
    return true;
}

void Flow::ShowCards(const DailyCollectibleReward& reward) {
    m_kind = Kind::Cards;
    m_character = reward.CardsRewardCharacterID();
    m_visualContentLoader.PlaceVisual(*m_currencyRewardRectTransform,
                                      {.visualType = VisualContentLoader::VisualTypes::CharacterCard,
                                       .cardRequest = {{.characterID = m_character,
                                                        .cardType = CharacterCardUISystem::CardType::Stacked,
                                                        .quantity = m_currencyQuantity}}},
                                      /*showQuantity=*/false);
    m_rewardDescription->SetText(StringTable::Format(m_cardsRewardLocID,
                                                     LanguageUtils::FormatNumber(m_currencyQuantity),
                                                     CharacterContentManager::GetLocalisedName(m_character)));
}

bool Flow::ShowEntry(const StoreEntry& entry) {
    if (entry.m_type == StoreEntryType::Character) {
        m_kind = Kind::Character;
        m_character = entry.m_character;
        m_visualContentLoader.PlaceVisual(
            *m_characterRewardImage,
            {.visualType = VisualContentLoader::VisualTypes::FullCharacterImage, .characterID = m_character},
            /*showQuantity=*/false);
        m_rewardDescription->SetText(StringTable::GetString(m_characterRewardLocsID));
        return true;
    }
    if (entry.m_type != StoreEntryType::Currency) {
        QVOutput::LogError("Unhandled reward type: {}", NameOf(entry.m_type));
        return false;
    }
    m_inventoryType = CounterFor(entry.m_awards);
    m_visualContentLoader.PlaceVisual(*m_currencyRewardRectTransform, {.storeEntryRequest = &entry},
                                      /*showQuantity=*/true);
    m_rewardDescription->SetText(entry.m_description.empty()
                                     ? "+" + LanguageUtils::FormatNumber(m_currencyQuantity)
                                     : StringTable::Format(TextId(entry.m_description), m_currencyQuantity));
    return m_inventoryType != InventoryType::None;
}

void Flow::Action_OnCombineAnimationEnd() {
    m_combineAnimationRoot->SetActive(false);
    m_rewardDialogRoot->SetActive(true);
    m_rewardDialogAnimation->Play("intro");
}

bool Flow::OnBackButton() {
    if (m_rewardDialogRoot->Active() && !m_rewardDialogAnimation->IsPlayingAny()) m_collectButton->SimulateClick();
    return true;
}

void Flow::CollectReward() {
    if (!std::exchange(m_allowCollect, false)) return;
    if (TopBar()) TopBar()->PrepareForRewardParticles(m_inventoryType);
    Daily().CollectDailyReward();
    if (m_kind == Kind::Cards) StartRoutine(LeaveAfterDialogs());
    else PlayDialogOutro();
}

void Flow::PlayDialogOutro() const {
    if (!m_rewardDialogAnimation->Play(OutroName())) m_moveToNextPageAction();
}

void Flow::SetOutroSpeed(float speed) const { m_rewardDialogAnimation->State(OutroName())->SetSpeed(speed); }

void Flow::Action_IntroCurrencyCounter() {
    if (TopBar()) TopBar()->ShowCounterForRewardParticles(m_inventoryType);
}

void Flow::Action_NotifyReward() {
    if (m_kind == Kind::Character) {
        OverlaySystem::Instance().HideOverlay(HudTopBarOverlay::OverlayID);
        DialogStack::ShowDialog(CharacterUnlockParameters::DialogId,
                                CharacterUnlockParameters{m_character, CharacterUnlockParameters::State::Unlocked});
        StartRoutine(LeaveAfterDialogs());
    } else if (TopBar() &&
               TopBar()->SpawnRewardParticles(m_inventoryType, m_currencyParticleSpawnSource, m_currencyQuantity)) {
        RewardParticleSystem::Instance()->Show();
        EventDispatch::RegisterInterest("PermanentInventoryParticleReachedTarget", this,
                                        &Flow::Event_PermanentInventoryParticleReachedTarget);
        SetOutroSpeed(0);
    }
}

void Flow::Event_PermanentInventoryParticleReachedTarget(InventoryType type, RewardParticleType, float duration) {
    if (type != m_inventoryType) return;
    EventDispatch::UnregisterAllInterest(this);
    StartRoutine(CallAfter(Seconds(m_delayAfterParticlesSeconds + duration), [this] {
        TopBar()->HideCounterForRewardParticles(m_inventoryType);
        SetOutroSpeed(1);
    }));
}

void Flow::Action_MoveToNextPage() {
    if (m_kind == Kind::Currency) m_moveToNextPageAction();
}

Routine Flow::LeaveAfterDialogs() {
    m_rewardDialogRoot->SetActive(false);
    co_await NextFrame();
    co_await Until([] { return !DialogStack::IsDialogShown(); });
    m_moveToNextPageAction();
}
