#pragma once
#include "menus/boosters/BoosterWidgets.h"
#include "progress/store/StorePurchases.h"
#include "run/powerups/Boosters.h"
#include "shell/stacks/MenuRoot.h"

class BoostersHelpController;

// The page on which the player selects boosters for the next run, and buys missing ones.
class MenuBoosters : public MenuRoot {
public:
    using enum PowerUpType;
    // Makes the next call of FillBoosters() fill the free slots. Without this request, FillBoosters() does nothing.
    static void RequestFillBoosters() { Shared<FillRequest>().due = true; }

    bool OnBackButton() override;
    bool CanRun() const;

    void FillBoosters();
    void Trigger_AddSpringBonus() { Toggle(Booster_SpringBonus); }
    void Trigger_AddEnemyCombo() { Toggle(Booster_EnemyComboBonus); }
    void Trigger_AddRingStreakCombo() { Toggle(Booster_RingStreakBonus); }
    void Trigger_AddScoreMultiplier() { Toggle(Booster_ScoreMultiplier); }
    void Trigger_AddGoldenEnemy() { Toggle(Booster_GoldenEnemy); }
    void Trigger_RemoveBooster(PowerUpType booster);
    void Trigger_RemoveSlot(int slot);
    void Trigger_ShowInfoSlot(int slot) { ShowMultiplierOf(Boosters::GetSelectedBoosters().at(slot)); }
    void Trigger_DisplayHelpDialog();
    void Trigger_RequestStartGame();
    void Trigger_Back();

protected:
    void OnStart() override;
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    struct FillRequest {
        bool due = false;
    };

    void Toggle(PowerUpType booster);
    void RequestBooster(PowerUpType booster);
    void AddBooster(PowerUpType booster);
    Routine AddOnceStoreIsFree(PowerUpType booster);

    void ShowRemoval() const;
    void Refresh() const;
    void ShowMultiplierOf(PowerUpType booster) const { m_boosterMultiplier.Show(booster); }

    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result result);
    void Event_OnStoreUpdateFinished() const;

    std::array<Ref<BoosterDesc>, Boosters::NumberOfBoosters> m_kanvuBooster; // in the order of PowerUpType
    std::array<Ref<SlotDesc>, Boosters::BoostersSlots> m_kanvuActBooster;
    // Shows the factor, such as "x2", of the booster that the player has just tapped.
    BoosterMultiplier m_boosterMultiplier;
    Ref<QVButton> m_helpButton;
    Ref<BoostersHelpController> m_boostersHelpController;
    Ref<SoundClip> m_slotAvailableChoice, m_slotUnavailableChoice, m_slotRemove;

    std::optional<PowerUpType> m_requestedType; // booster to add once the player has bought the missing currency
    bool m_characterUnlocked = false;

    DESCRIBE(MenuBoosters, MenuRoot, m_kanvuBooster, m_kanvuActBooster, m_boosterMultiplier, m_helpButton,
             m_boostersHelpController, m_slotAvailableChoice, m_slotUnavailableChoice, m_slotRemove, CanRun,
             FillBoosters, Trigger_AddSpringBonus, Trigger_AddEnemyCombo, Trigger_AddRingStreakCombo,
             Trigger_AddScoreMultiplier, Trigger_AddGoldenEnemy, Trigger_RemoveBooster, Trigger_RemoveSlot,
             Trigger_ShowInfoSlot, Trigger_DisplayHelpDialog, Trigger_RequestStartGame, Trigger_Back)
};
