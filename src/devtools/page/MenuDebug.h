#pragma once
#include "core/systems/HasInstance.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class DeveloperPanel;
class DeveloperRows;
}

// The debug page, with cheats, gifts, device information and tools for the save. Only exists in development builds.
class MenuDebug : public MenuRoot, public HasInstance<MenuDebug> {
public:
    void Close() override;
    bool OnBackButton() override;

    void Trigger_ToggleInvincibility();
    void Trigger_ToggleAutofillVriskMeter();
    void Trigger_ToggleOrderedGameplay();
    // Shows or hides the HUD. After a jump from a spring, the HUD normally shows which swipes to make. While the HUD is
    // hidden, the game makes these swipes itself.
    void Trigger_ToggleHUD();
    void Action_ToggleDebugInfo();
    void Action_ToggleDebugHUD();
    void Trigger_ScreenshotEnabled();
    void Trigger_DEV_ToggleTouchRendering();
    void Trigger_DEV_ChangeWaterType();

    void Trigger_AwardPlayerRings();
    void Trigger_ToggleHiddenStoreItems();
    void Trigger_ToggleAutoskipTutorial();
    void Trigger_DEV_CopySaveGameToClip();
    void Trigger_DEV_ListPropertiesInDebugConsole();
    void Trigger_DeleteSaveData();

    void Trigger_Notif5Sec() { RequestNotification(5); }
    void Trigger_Notif10Sec() { RequestNotification(10); }
    void Trigger_DeleteBundleCache();
    void Trigger_DEV_ResetGCAchievements();
    void SetCMPDebugLocation(int location); // pretends that the player is in this region; deletes the player's consent
    void UpdateCMPDebugText();

    // Cheats that the game does not implement. Each function only changes a value that the debug page can show.
    void Trigger_SkipMissionTimer() { m_missionSkipTimer ^= true; }
    void Trigger_AlwaysAwardWheelJackpot() { m_alwaysAwardWheelJackpot ^= true; }
    void Trigger_MissionDebugButtons() { m_missionDebugOptions ^= true; }
    void Trigger_SkipVideoAds() { m_skipRewardedVideo ^= true; }
    void Trigger_SkipInterstitials() { m_skipInterstitial ^= true; }

    // Empty functions: content files can call them, but nothing happens.
    void Trigger_AwardCharacterCards(int /*amount*/) {}
    void Trigger_ResetCharacterCardCount() {}
    void Trigger_ToggleCharacterCardDebugHUD() {}
    void Trigger_ToggleForceBossEncounter() {}
    void Trigger_ToggleBoss() {}
    void Trigger_LowMemory() {}
    void Trigger_DEV_ClearAgeDeclaration() {}
    void Trigger_DEV_UnlockAllCharacters() {}
    void Trigger_RepeatTrack() {}
    void Trigger_EmptyTrack() {}
    void Trigger_StraightTrack() {}
    void Trigger_DisableGaps() {}
    void Trigger_AddGems() {}
    void Trigger_AddGems1() {}
    void Trigger_AddGems2() {}
    void Trigger_IncreaseLevel() {}
    void Trigger_IncreaseXP() {}
    void Trigger_DeleteBuilderData(bool /*currentZoneOnly*/) {}
    void Trigger_ResetAnimalCount() {}
    void UpdateAnimalButtons() {}
    void Trigger_ToggleAll() {}
    void Trigger_ToggleAnimal(std::string_view /*type*/) {}
    void Trigger_AwardAnimals(int /*amount*/) {}
    void Trigger_SkipBuilderProgression() {}
    void Trigger_ChangePerformanceThrottle(int /*step*/) {}
    void Trigger_OpenLogConsole() {}
    void Trigger_OpenProfiler() {}
    void Trigger_ResetCMP() {}
    void Trigger_SetCMPDebugLocationEEA() {}
    void Trigger_SetCMPDebugLocationNonEEA() {}

protected:
    void OnCreate() override;
    void BeforeShow(const std::any&) override;
    void AfterHide() override;

private:
    void UpdateOneTimeData();
    void UpdateDataRegularly();
    static void RequestNotification(int seconds);
    void GiveWayToDialogs();

    Ref<DeveloperPanel> m_panel;
    Ref<DeveloperRows> m_trackRows; // rows that reset the track, and are therefore disabled during a run

    // Values that the page shows
    std::string m_PlayerID, m_DeviceProfile, m_RingsPerMinute, m_WaterType, m_cdnURL, m_cmpDebugLocation = "INVALID";
    bool m_HudEnabled = false; // true while the HUD is hidden
    bool m_OrderedGameplayEnabled = false, m_InvincibilityEnabled = false, m_ShowHiddenStoreItems = false;
    bool m_AutofillVriskMeter = false, m_AutoSkipTutorial = false, m_TouchRenderingEnabled = false;
    bool m_debugHUDOff = false, m_debugInfoOff = false, m_screenshotEnabledDebug = false;
    bool m_missionSkipTimer = false, m_alwaysAwardWheelJackpot = false, m_missionDebugOptions = false;
    bool m_skipRewardedVideo = false, m_skipInterstitial = false;

    // Not used by the game. Content files may still refer to these fields by name.
    bool m_characterCardDebugHUD = false, m_ForceBossEncounter = false, m_BossBattlesDisabled = false;
    bool m_repeatTrack = false, m_emptyTrack = false, m_straightTrack = false, m_disableGaps = false;
    std::string m_XPSystemLevel, m_XPProgress, m_XPToIncrease = "+{0}XP", m_gems, m_prismors;
    std::string m_GemToAdd = "ADD {0} GEMS", m_GemToAdd1 = m_GemToAdd, m_GemToAdd2 = m_GemToAdd;
    std::string m_performanceThrottle, m_socialID = "INVALID", m_deviceModelID = "INVALID";

    DESCRIBE(MenuDebug, MenuRoot, m_panel, m_trackRows, m_PlayerID, m_DeviceProfile, m_RingsPerMinute, m_WaterType,
             m_cdnURL, m_cmpDebugLocation, m_HudEnabled, m_OrderedGameplayEnabled, m_InvincibilityEnabled,
             m_ShowHiddenStoreItems, m_AutofillVriskMeter, m_AutoSkipTutorial, m_TouchRenderingEnabled, m_debugHUDOff,
             m_debugInfoOff, m_screenshotEnabledDebug, m_missionSkipTimer, m_alwaysAwardWheelJackpot,
             m_missionDebugOptions, m_skipRewardedVideo, m_skipInterstitial, m_characterCardDebugHUD,
             m_ForceBossEncounter, m_BossBattlesDisabled, m_repeatTrack, m_emptyTrack, m_straightTrack, m_disableGaps,
             m_XPSystemLevel, m_XPProgress, m_XPToIncrease, m_gems, m_prismors, m_GemToAdd, m_GemToAdd1, m_GemToAdd2,
             m_performanceThrottle, m_socialID, m_deviceModelID, Trigger_ToggleInvincibility,
             Trigger_ToggleAutofillVriskMeter, Trigger_ToggleOrderedGameplay, Trigger_ToggleHUD, Action_ToggleDebugInfo,
             Action_ToggleDebugHUD, Trigger_ScreenshotEnabled, Trigger_DEV_ToggleTouchRendering,
             Trigger_DEV_ChangeWaterType, Trigger_AwardPlayerRings, Trigger_ToggleHiddenStoreItems,
             Trigger_ToggleAutoskipTutorial, Trigger_DEV_CopySaveGameToClip, Trigger_DEV_ListPropertiesInDebugConsole,
             Trigger_DeleteSaveData, Trigger_Notif5Sec, Trigger_Notif10Sec, Trigger_DeleteBundleCache,
             Trigger_DEV_ResetGCAchievements, SetCMPDebugLocation, UpdateCMPDebugText, Trigger_SkipMissionTimer,
             Trigger_AlwaysAwardWheelJackpot, Trigger_MissionDebugButtons, Trigger_SkipVideoAds,
             Trigger_SkipInterstitials, Trigger_AwardCharacterCards, Trigger_ResetCharacterCardCount,
             Trigger_ToggleCharacterCardDebugHUD, Trigger_ToggleForceBossEncounter, Trigger_ToggleBoss,
             Trigger_LowMemory, Trigger_DEV_ClearAgeDeclaration, Trigger_DEV_UnlockAllCharacters, Trigger_RepeatTrack,
             Trigger_EmptyTrack, Trigger_StraightTrack, Trigger_DisableGaps, Trigger_AddGems, Trigger_AddGems1,
             Trigger_AddGems2, Trigger_IncreaseLevel, Trigger_IncreaseXP, Trigger_DeleteBuilderData,
             Trigger_ResetAnimalCount, UpdateAnimalButtons, Trigger_ToggleAll, Trigger_ToggleAnimal,
             Trigger_AwardAnimals, Trigger_SkipBuilderProgression, Trigger_ChangePerformanceThrottle,
             Trigger_OpenLogConsole, Trigger_OpenProfiler, Trigger_ResetCMP, Trigger_SetCMPDebugLocationEEA,
             Trigger_SetCMPDebugLocationNonEEA)
};
