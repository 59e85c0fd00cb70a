#pragma once
#include "common/Edition.h"
#include "menus/options/QZLevelAdjusDialogs.h"

// The row of level presets on the main menu, and what the publisher's test accounts are given.
class QZMenuMainLevelAdjusController : public Component {
public:
    void ShowLevelAdJus(); // shows the four presets, or hides them again
    void SetClickInit() { Choose(LevelAdjusType::Init); }
    void SetClickLow() { Choose(LevelAdjusType::Low); }
    void SetClickMid() { Choose(LevelAdjusType::Mid); }
    void SetClickTop() { Choose(LevelAdjusType::Top); }

    // Gives nearly everything to an account that a list on the content network names. That list is not signed, so
    // nothing in the game starts this, and content cannot call it.
    static Routine StartCheckSuperAccount();

    static void ClearTutorial();
    static void UnLockCharacters(int lastLegacyPosition, int upgrades);
    static void PowerUpsInventoryUpgrade(std::string_view characterID, int quantity);
    static void AddAnimalFriendStorageElement(int count);
    static void UnLockZoneInfo();

protected:
    void OnCreate() override { m_levelAdJusButton->SetActive(Edition::hasLevelPresets); }

private:
    void Choose(LevelAdjusType type);
    static void GrantEverything();

    // Authored
    Ref<Object> m_levelAdJusButton;
    std::array<Ref<Object>, 4> m_presetButtons;

    bool m_isShowLevelAdJus = false;

    DESCRIBE(QZMenuMainLevelAdjusController, Component, m_levelAdJusButton, m_presetButtons, ShowLevelAdJus,
             SetClickInit, SetClickLow, SetClickMid, SetClickTop)
};
