#pragma once
#include "menus/options/QZLevelAdjusDialogs.h"

// For testers: a row of buttons on the main menu, which delete the player's progress. Nothing shows the button that
// opens the row. The static functions unlock nearly everything for the publisher's test accounts.
class QZMenuMainLevelAdjusController : public Component {
public:
    void ShowLevelAdJus(); // shows or hides the row of buttons
    void SetClickInit() { Choose(LevelAdjusType::Init); }
    void SetClickLow() { Choose(LevelAdjusType::Low); }
    void SetClickMid() { Choose(LevelAdjusType::Mid); }
    void SetClickTop() { Choose(LevelAdjusType::Top); }

    // Unlocks nearly everything if a list on the content network names this account. Only tests may call this function:
    // the list isn't signed, so the game must not trust it.
    static Routine StartCheckSuperAccount();

    static void ClearTutorial();
    static void UnLockCharacters(int lastLegacyPosition, int upgrades);
    static void PowerUpsInventoryUpgrade(std::string_view characterID, int quantity);
    static void AddAnimalFriendStorageElement(int count);
    static void UnLockZoneInfo();

protected:
    void OnCreate() override { m_levelAdJusButton->SetActive(false); }

private:
    void Choose(LevelAdjusType type);
    static void GrantEverything();

    Ref<Object> m_levelAdJusButton;
    std::array<Ref<Object>, 4> m_presetButtons;

    bool m_isShowLevelAdJus = false;

    DESCRIBE(QZMenuMainLevelAdjusController, Component, m_levelAdJusButton, m_presetButtons, ShowLevelAdJus,
             SetClickInit, SetClickLow, SetClickMid, SetClickTop)
};
