/*
 * Holds the state that offerwall systems share and leaves the work with the external service to
 * derived classes. Initialise and Shutdown attach and detach callbacks, and the connection and
 * reward states change through the protected functions. Nothing here checks the order of state
 * changes or starts a connection, so derived classes must do both.
 */
#pragma once
#include "core/systems/ISystem.h"

namespace Quovell::Advertisement {

ENUMERATION(OfferwallRewardState, NoRewardDue, CheckingReward, RewardPending, RewardAwarding)
ENUMERATION(OfferwallConnectionState, NotConnected, Connecting, Connected, FailedToConnect)

// Base class for systems that connect a game to an offerwall: an external page where players earn rewards. Location is
// an enumeration of the places that can open this page.
template <class Location> class OfferwallManager : public PlainSystem {
public:
    virtual bool OfferwallContentReadyToDisplay(Location location) const = 0;
    virtual void DisplayPlacement(Location location) = 0;
    // True until a derived class calls SetSystemKillswitch(false), unless this function is
    // overridden.
    virtual bool IsDisabled() const { return m_systemKillswitch; }

    OfferwallRewardState RewardState() const { return m_rewardState; }
    bool LegalFlowComplete() const { return m_legalFlowComplete; }
    bool UserUnderage() const { return m_userUnderage; }
    bool OfferwallConnected() const { return m_offerwallConnectionState == OfferwallConnectionState::Connected; }
    bool OfferwallConnecting() const { return m_offerwallConnectionState == OfferwallConnectionState::Connecting; }
    // Also true after a failed connection, so it can't tell a failure from a connection that was
    // never tried.
    bool OfferwallNotConnected() const { return !OfferwallConnected() && !OfferwallConnecting(); }

protected:
    // An override must call this version or bind both sets of callbacks itself.
    virtual void Initialise() {
        BindOfferwallCallbacks();
        BindOfferwallRewardCallbacks();
    }
    // Mirrors Initialise: whatever the two Bind functions attach, the matching Unbind functions
    // have to detach.
    virtual void Shutdown() {
        UnbindOfferwallCallbacks();
        UnbindOfferwallRewardCallbacks();
    }
    virtual void InitialiseFromCompletedLegalFlow() {
        InitialiseLegalParameters();
        // Set last, so that LegalFlowComplete() doesn't report true before the legal parameters
        // are in place.
        m_legalFlowComplete = true;
    }
    // This function and the next one end the Connecting state. An override that skips them leaves
    // OfferwallConnecting() true.
    virtual void OfferwallConnectionSucceeded() { m_offerwallConnectionState = OfferwallConnectionState::Connected; }
    virtual void OfferwallConnectionFailed() { m_offerwallConnectionState = OfferwallConnectionState::FailedToConnect; }

    virtual void BindOfferwallCallbacks() = 0;
    virtual void UnbindOfferwallCallbacks() = 0;
    virtual void BindOfferwallRewardCallbacks() = 0;
    virtual void UnbindOfferwallRewardCallbacks() = 0;
    virtual void InitialiseLegalParameters() = 0;
    // Nothing in this class calls this function or the three after it. The derived class decides
    // when they run.
    virtual void AttemptOfferwallConnection() = 0;
    virtual void CreatePlacements() = 0;
    virtual void CheckForPendingReward() = 0;
    virtual void AwardPlayerReward(std::string_view storeEntry, int amount) = 0;

    // Has to be called by the derived class when it starts an attempt, or the state stays at its
    // earlier value.
    void SetStateConnecting() { m_offerwallConnectionState = OfferwallConnectionState::Connecting; }
    void SetUserUnderage(bool isUnderage) { m_userUnderage = isUnderage; }
    void SetSystemKillswitch(bool isOff) { m_systemKillswitch = isOff; }
    void SetRewardState(OfferwallRewardState state) { m_rewardState = state; }

private:
    OfferwallRewardState m_rewardState = OfferwallRewardState::NoRewardDue;
    OfferwallConnectionState m_offerwallConnectionState = OfferwallConnectionState::NotConnected;
    // The defaults are the restrictive ones: the user counts as underage and the system as
    // disabled until a derived class sets other values.
    bool m_legalFlowComplete = false, m_userUnderage = true, m_systemKillswitch = true;
};

}
