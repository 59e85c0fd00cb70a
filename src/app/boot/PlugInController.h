#pragma once
#include "core/systems/MonoSingleton.h"

enum class AdFormatType : int;
enum class AdProviderType : int;

// Connects outside services to the game, such as analytics, notifications and adverts. Lives in the boot scene.
class PlugInController : public MonoSingleton<PlugInController> {
public:
    bool IsGameSetUpComplete() const { return m_gameSetUpComplete; }
    static void InitAppsFlyer(); // call this once the player's age is known

protected:
    void OnStart() override;
    void OnPause(bool paused) override;

private:
    Routine WatchAdverts();
    void Event_AgeConfirmed() const;
    void Event_OnAllAssetsLoaded() { m_gameSetUpComplete = true; }

    void OnAdShown(AdProviderType provider, AdFormatType format) const;
    void OnAdHidden(AdProviderType provider, AdFormatType format) const;
    void OnAdError(AdProviderType provider, AdFormatType format, std::string_view code, std::string_view message) const;
    void OnReceivedReward(AdProviderType provider, bool success) const;

    // Called by the attribution service, to tell how the player found the game. The game doesn't use this.
    void onConversionDataSuccess(const std::string&) {}
    void onConversionDataFail(const std::string&) {}
    void onAppOpenAttribution(const std::string&) {}
    void onAppOpenAttributionFailure(const std::string&) {}

    bool m_gameSetUpComplete = false;

    DESCRIBE(PlugInController, MonoSingleton<PlugInController>, onConversionDataSuccess, onConversionDataFail,
             onAppOpenAttribution, onAppOpenAttributionFailure)
};
