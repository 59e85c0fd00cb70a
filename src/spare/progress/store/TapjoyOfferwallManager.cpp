/*
 * Runs the offerwall: connects the SDK, requests content for the placements, tells listeners when
 * content becomes ready or stops being so, and turns the SDK's currency balance into rewards in
 * the game. Server data and legal access arrive as events, while a timer in Update drives
 * reconnection, content requests and reward checks. Placements need both game data and a
 * connection, which can come in either order, so the handlers of both try to create them. A reward
 * passes from CheckingReward through RewardPending to RewardAwarding, and it is paid only on the
 * main menu.
 */
#include "spare/progress/store/TapjoyOfferwallManager.h"
#include "common/AppModes.h"
#include "common/bundles/Internet.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreReason.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/VriskServer.h"
#include "services/tuning/GameData.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"
#include "spare/services/adverts/offerwall/OfferwallSdk.h"

namespace {

using Self = TapjoyOfferwallManager;
using enum Quovell::Advertisement::OfferwallRewardState;

OfferwallSdk& Sdk() { return Shared<OfferwallSdk>(); }

// A server system that doesn't exist counts as not connected.
bool IsServerConnected() {
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    return server && server->ConnectionStatus() == VriskServer::ConnectStatus::Connected;
}

bool IsOnMainMenu() {
    return AppModes::InMenu() && MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main &&
           !LoadingScreenFlow::IsLoadingScreenActive();
}

}

TapjoyOfferwallManager::TapjoyOfferwallManager() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&Self::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&Self::Update>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&Self::Shutdown>(this));
}

void TapjoyOfferwallManager::Initialise() {
    EventDispatch::RegisterInterest("GameDataUpdated", this, &Self::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("LegalAccessGranted", this, &Self::Event_LegalAccessGranted);
    OfferwallManager::Initialise();
}

void TapjoyOfferwallManager::Shutdown() {
    EventDispatch::UnregisterAllInterest(this);
    OfferwallManager::Shutdown();
}

void TapjoyOfferwallManager::BindOfferwallCallbacks() {
    Sdk().OnConnectSuccess = Bind<&Self::OfferwallConnectionSucceeded>(this);
    Sdk().OnConnectFailure = Bind<&Self::OnConnectFailure>(this);
    Sdk().OnContentReady = Bind<&Self::OnContentReady>(this);
    Sdk().OnContentDismiss = Bind<&Self::OnContentDismiss>(this);
    Sdk().OnRequestFailure = Bind<&Self::OnRequestFailure>(this);
}

void TapjoyOfferwallManager::UnbindOfferwallCallbacks() {
    Sdk().OnConnectSuccess = Sdk().OnConnectFailure = {};
    Sdk().OnContentReady = Sdk().OnContentDismiss = {};
    Sdk().OnRequestFailure = {};
}

void TapjoyOfferwallManager::BindOfferwallRewardCallbacks() {
    Sdk().OnCurrencyBalance = Bind<&Self::OnCurrencyBalance>(this);
    Sdk().OnCurrencyBalanceFailure = Bind<&Self::OnCurrencyBalanceFailure>(this);
}

void TapjoyOfferwallManager::UnbindOfferwallRewardCallbacks() {
    Sdk().OnCurrencyBalance = {};
    Sdk().OnCurrencyBalanceFailure = {};
}

// Does its work only when the timer has passed RefreshTimerFrequency. The timer begins at that
// limit, so the first permitted frame gets through: 5 + 0.02 is more than 5. Time doesn't count
// while MayRun is false.
void TapjoyOfferwallManager::Update() {
    if (!MayRun()) return;
    m_currentRefreshTimer += Clock::FrameTime();
    if (m_currentRefreshTimer <= RefreshTimerFrequency) return;
    m_currentRefreshTimer = 0;

    RefreshConnection();
    // RefreshConnection may only have started an attempt, so requests wait for a later refresh.
    if (!OfferwallConnected()) return;
    for (const std::string_view name : PlacementNames())
        if (!Sdk().IsContentAvailable(name)) Sdk().RequestContent(name);
    // A new balance is requested only when no reward is in progress. Otherwise this tries again to
    // pay a reward that arrived while the player was away from the main menu; in the other states
    // that call does nothing.
    if (RewardState() == NoRewardDue) CheckForPendingReward();
    else RewardPlayerIfRewardDue();
}

void TapjoyOfferwallManager::Event_LegalAccessGranted() {
    InitialiseFromCompletedLegalFlow();
    RefreshConnection();
}

// The age is stored first because UserUnderage depends on it. For an underage player the consent
// settings are not passed on, and IsDisabled then keeps the manager from running.
void TapjoyOfferwallManager::InitialiseLegalParameters() {
    SetUserUnderage(VriskLegalPlugin::RestrictedAgeMode());
    if (UserUnderage()) return;
    Sdk().SubjectToGDPR(VriskLegalPlugin::IsCountryGDPR());
    Sdk().SetUserConsent(VriskLegalPlugin::ConsentedBehaviouralAds() ? "1" : "0");
    Sdk().BelowConsentAge(false);
}

const GameData_Offerwall& TapjoyOfferwallManager::Tuning() const { return m_gameData->Offerwall(); }

// Takes only server data. The placements are cleared first, because try_emplace would otherwise
// keep entries with the old settings. Without a connection the map stays empty until
// OfferwallConnectionSucceeded fills it.
void TapjoyOfferwallManager::Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated) {
    if (typeUpdated != GameDataTypes::Server) return;
    m_gameData = gameData;
    SetSystemKillswitch(Tuning().hardKillswitch);
    m_gameOfferwallPlacements.clear();
    if (OfferwallConnected()) CreatePlacements();
}

bool TapjoyOfferwallManager::EvaluatePayloadConditions(Location location) const {
    return m_gameData && Tuning().Evaluate(location);
}

GameServerAPI::KorvexShortfallOfferwallLocation TapjoyOfferwallManager::GetShortfallOfferwallLocation() const {
    return m_gameData ? Tuning().shortfallButtonLocation : GameServerAPI::KorvexShortfallOfferwallLocation::None;
}

void TapjoyOfferwallManager::RefreshConnection() {
    if (!MayRun()) return;
    if (!Internet::ConnectionAvailable() || !IsServerConnected()) return OfferwallConnectionFailed();
    // The SDK can lose its connection while the state here still says connected, so the two are
    // compared.
    if (OfferwallConnected() && !Sdk().IsConnected()) OfferwallConnectionFailed();
    if (m_gameData && FTUEManager::Initialised() && FTUEManager::AllowNormalGameplay() && OfferwallNotConnected())
        AttemptOfferwallConnection();
}

void TapjoyOfferwallManager::AttemptOfferwallConnection() {
    Sdk().SetDebugEnabled(false);
    // An SDK that is already connected needs no Connect call, so the success path runs directly.
    if (Sdk().IsConnected()) return OfferwallConnectionSucceeded();
    Sdk().Connect(ServiceSettings::offerwallKey());
    SetStateConnecting();
}

// Builds the placements from nothing after each connection. If the game data have not arrived yet,
// Event_GameDataUpdated creates them later.
void TapjoyOfferwallManager::OfferwallConnectionSucceeded() {
    OfferwallManager::OfferwallConnectionSucceeded();
    m_gameOfferwallPlacements.clear();
    if (m_gameData) CreatePlacements();
}

void TapjoyOfferwallManager::CreatePlacements() {
    if (IsDisabled() || Tuning().offerwallPlacements.empty()) return;
    // If the data list a location twice, the first entry wins.
    for (const auto& placement : Tuning().offerwallPlacements)
        m_gameOfferwallPlacements.try_emplace(placement.placementLocation, placement.softKillswitch,
                                              placement.backendPlacementName);
    for (const std::string_view name : PlacementNames()) Sdk().RequestContent(name);
    // Only the first build that gets this far notifies the listeners, because exchange returns the
    // old flag. It is already true when they run, so a listener that queries it sees the new
    // value.
    if (!std::exchange(m_placementsReadyForEvaluation, true)) m_readyForEvaluation.Invoke();
}

// Returns a set, because several locations in the game may share a placement.
std::set<std::string_view> TapjoyOfferwallManager::PlacementNames() const {
    // The views point into the strings of m_gameOfferwallPlacements, so the set must not be used
    // after that map is cleared.
    std::set<std::string_view> names;
    for (const auto& [location, placement] : m_gameOfferwallPlacements) names.insert(placement.backendPlacement);
    return names;
}

bool TapjoyOfferwallManager::IsClientPlacementSoftKillswitched(Location location) const {
    const auto found = m_gameOfferwallPlacements.find(location);
    return found == m_gameOfferwallPlacements.end() || found->second.softKillswitch;
}

// The pointer refers to a string in the placement map and is valid only until the placements are
// cleared. The lookup with at() can't throw, because an unknown location already counts as
// switched off in the test above it.
const std::string* TapjoyOfferwallManager::ReadyPlacement(Location location) const {
    if (IsDisabled() || IsClientPlacementSoftKillswitched(location)) return nullptr;
    const std::string& name = m_gameOfferwallPlacements.at(location).backendPlacement;
    return Sdk().IsContentReady(name) ? &name : nullptr;
}

bool TapjoyOfferwallManager::OfferwallContentReadyToDisplay(Location location) const {
    return IsServerConnected() && OfferwallConnected() && ReadyPlacement(location);
}

// Unlike OfferwallContentReadyToDisplay, this looks at settings and the tutorial, not at the
// connection or loaded content. A location can therefore pass here and still have nothing to show.
bool TapjoyOfferwallManager::PlacementMeetsDisplayConditions(Location location) const {
    return !IsDisabled() && !TutorialProgress::IsTrackTutorialEnabled() &&
           !IsClientPlacementSoftKillswitched(location) && EvaluatePayloadConditions(location);
}

void TapjoyOfferwallManager::DisplayPlacement(Location location) {
    const std::string* placement = ReadyPlacement(location);
    if (!placement) return;
    ScreenBlockController::Instance()->BlockForFiveSeconds();
    Sdk().ShowContent(*placement);
}

void TapjoyOfferwallManager::TellReadiness(std::string_view name, bool isReady) {
    // Loops over a copy, so a listener may cause the placements to be rebuilt without breaking the
    // iteration. If two locations share the placement, listeners are called twice, once for each
    // location.
    for (const auto& [location, placement] : std::map(m_gameOfferwallPlacements))
        if (placement.backendPlacement == name) m_placementReadyChangeCallbacks.Invoke(isReady, location);
}

void TapjoyOfferwallManager::OnRequestFailure(std::string_view placement, std::string_view) {
    if (!Sdk().IsConnected()) OfferwallConnectionFailed();
    TellReadiness(placement, /*isReady=*/false);
}

void TapjoyOfferwallManager::OnContentDismiss(std::string_view placement) {
    // Listeners hear this before the new request goes out, so a quick answer that content is ready
    // can't be followed by an outdated "not ready".
    TellReadiness(placement, /*isReady=*/false);
    if (!IsDisabled()) Sdk().RequestContent(placement);
    ScreenBlockController::Instance()->Lift();
}

void TapjoyOfferwallManager::CheckForPendingReward() {
    // Must come before the request: OnCurrencyBalance ignores an answer in any other state, even
    // one that arrives during the call.
    SetRewardState(CheckingReward);
    Sdk().GetCurrencyBalance();
}

void TapjoyOfferwallManager::OnCurrencyBalanceFailure(std::string_view) { SetRewardState(NoRewardDue); }

void TapjoyOfferwallManager::OnCurrencyBalance(std::string_view currency, int amount) {
    if (RewardState() != CheckingReward) return;
    // Reset before the checks, so that each early return leaves the manager free to ask again at a
    // later refresh. A balance of 30 in the configured currency becomes a pending reward of 30; a
    // balance of 0 leaves nothing due.
    SetRewardState(NoRewardDue);
    if (!m_gameData) return;
    if (currency != Tuning().rewardCurrency)
        return QVOutput::LogError("Unable to award Offerwall currency.Tapjoy API Returned Currency Name {} when Vrisk "
                                  "Offerwall GameData is configured to use {}",
                                  currency, Tuning().rewardCurrency);
    if (amount <= 0) return;
    m_pendingRewardAmount = amount;
    SetRewardState(RewardPending);
    RewardPlayerIfRewardDue();
}

void TapjoyOfferwallManager::RewardPlayerIfRewardDue() {
    if (RewardState() != RewardPending || !IsOnMainMenu()) return;
    SetRewardState(RewardAwarding);
    // Returns the state to NoRewardDue when the function ends, after the award has been made.
    const Finally done([this] { SetRewardState(NoRewardDue); });
    // The pending amount is set to 0 before the award begins, so the same amount can't be taken
    // twice.
    AwardPlayerReward(OfferwallStoreRewardCurrency, std::exchange(m_pendingRewardAmount, 0));
}

void TapjoyOfferwallManager::AwardPlayerReward(std::string_view storeEntry, int amount) {
    StorePurchases::RequestReward(storeEntry, amount, RewardReason::OfferWallReward, StorePurchases::ShowDialog::Yes,
                                  StoreReason::OfferwallRewardReceived, RewardDialogType::SimpleReward);
    // Takes the amount off the SDK's balance; otherwise the next balance check would find it again
    // and pay it a second time.
    Sdk().SpendCurrency(amount);
}
