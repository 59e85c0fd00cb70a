/*
 * Fills in the steps of the offerwall base class with the game's SDK calls, server settings and
 * store rewards. Callers ask whether a location meets its conditions and has content ready, and
 * then call DisplayPlacement; callbacks tell them when either answer may have changed. Private
 * handlers for SDK and game events keep the placement map and the reward state up to date.
 */
#pragma once
#include "common/messages/OfferwallLocation.h"
#include "core/events/FastAction.h"
#include "spare/services/adverts/offerwall/OfferwallManager.h"

class GameData;
struct GameData_Offerwall;
enum class GameDataTypes : int;

// Connects the game to the offerwall service, and pays the player's rewards in star rings. Not used at present. To turn
// it on, register it before the systems are initialised.
class TapjoyOfferwallManager
    : public Quovell::Advertisement::OfferwallManager<GameServerAPI::OfferwallPlacementLocation> {
public:
    using Location = GameServerAPI::OfferwallPlacementLocation;
    // Update compares this with a sum of Clock::FrameTime, so both must use the same unit.
    static constexpr float RefreshTimerFrequency = 5;
    // The store entry used for each offerwall reward; the SDK's balance gives the amount.
    static constexpr std::string_view OfferwallStoreRewardCurrency = "Single Star Reward";

    TapjoyOfferwallManager();

    // Adds the player's age to the base class's reasons. MayRun, CreatePlacements and
    // ReadyPlacement all rely on this.
    bool IsDisabled() const override { return UserUnderage() || OfferwallManager::IsDisabled(); }
    bool OfferwallContentReadyToDisplay(Location location) const override;
    void DisplayPlacement(Location location) override;
    bool PlacementMeetsDisplayConditions(Location location) const;
    // Returns true if the server's settings turn this location off or don't contain it.
    bool IsClientPlacementSoftKillswitched(Location location) const;
    bool EvaluatePayloadConditions(Location location) const;
    GameServerAPI::KorvexShortfallOfferwallLocation GetShortfallOfferwallLocation() const;

    using ReadyChange = Callback<void(bool isReady, Location location)>;
    void AddPlacementReadyChangeCallback(ReadyChange callback) { m_placementReadyChangeCallbacks += callback; }
    void RemovePlacementReadyChangeCallback(ReadyChange callback) { m_placementReadyChangeCallbacks -= callback; }
    // The callback is called once, when the offerwall is connected and the server has sent the list of placements.
    void AddPlacementReadyForEvaluationCallback(Callback<void()> callback) { m_readyForEvaluation += callback; }
    void RemovePlacementReadyForEvaluationCallback(Callback<void()> callback) { m_readyForEvaluation -= callback; }
    // Check this before adding a callback for the event above, since a callback added after the
    // single call is not called for it.
    bool PlacementsReadyForEvaluation() const { return m_placementsReadyForEvaluation; }

protected:
    void Initialise() override;
    void Shutdown() override;
    void OfferwallConnectionSucceeded() override;
    void BindOfferwallCallbacks() override;
    void UnbindOfferwallCallbacks() override;
    void BindOfferwallRewardCallbacks() override;
    void UnbindOfferwallRewardCallbacks() override;
    void InitialiseLegalParameters() override;
    void AttemptOfferwallConnection() override;
    void CreatePlacements() override;
    void CheckForPendingReward() override;
    void AwardPlayerReward(std::string_view storeEntry, int amount) override;

private:
    struct GameOfferwallPlacement {
        // Turns off just this location, whereas hardKillswitch in the server's settings goes to
        // the system-wide switch.
        bool softKillswitch = false;
        std::string backendPlacement;
    };

    // Needs m_gameData, which it uses without a test, so callers must make sure that it is set.
    const GameData_Offerwall& Tuning() const;
    // Update and RefreshConnection do nothing until this is true.
    bool MayRun() const { return LegalFlowComplete() && !IsDisabled(); }
    void Update();
    void RefreshConnection();
    std::set<std::string_view> PlacementNames() const;
    const std::string* ReadyPlacement(Location location) const;
    void TellReadiness(std::string_view placement, bool isReady);
    void RewardPlayerIfRewardDue();

    void Event_LegalAccessGranted();
    void Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated);
    void OnConnectFailure() { OfferwallConnectionFailed(); }
    void OnContentReady(std::string_view placement) { TellReadiness(placement, /*isReady=*/true); }
    void OnRequestFailure(std::string_view placement, std::string_view error);
    void OnContentDismiss(std::string_view placement);
    void OnCurrencyBalance(std::string_view currency, int amount);
    void OnCurrencyBalanceFailure(std::string_view error);

    Ref<const GameData> m_gameData; // null until the server's data have arrived
    // Holds the server's settings by location. It is cleared on each new connection and each
    // update of server data, so don't keep pointers into it.
    std::map<Location, GameOfferwallPlacement> m_gameOfferwallPlacements;
    FastAction<bool, Location> m_placementReadyChangeCallbacks;
    FastAction<> m_readyForEvaluation;
    float m_currentRefreshTimer = RefreshTimerFrequency;
    // Set from a positive balance, and back to 0 when the reward is paid.
    int m_pendingRewardAmount = 0;
    // Never returns to false, even when the placements are cleared.
    bool m_placementsReadyForEvaluation = false;
};
