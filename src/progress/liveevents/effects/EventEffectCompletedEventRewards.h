#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "progress/liveevents/EventEffect.h"
#include "shell/stacks/MenuEnums.h"

struct StoreEntry;

namespace ZoltVrisk::Server {

// The prize of an event, a character, which is owed to the player once all its goals are reached. The save keeps what
// is owed, so it is handed over even if the event has gone. Until then the event does not close. A player who has the
// character already gets cards in its place.
class EventEffectCompletedEventRewards : public NetworkEventEffect<GameServerAPI::EventEffectCompletedEventRewards> {
public:
    // Hands over all that are owed, each when the dialog of the last has been closed, and always ends with the call.
    // Before a dialog the menus move to the page, unless that is none.
    static void ProvideAllRewards(MenuEnums transitionMenu, Callback<void()> onAllRewardFlowsCompleted);

    // Says what the event's prize is for a player who has its character already. Empty for everybody else.
    static std::string TextForOwner(std::string_view eventUniqueId);

    const std::string& MainReward() const { return *EffectNetworkData().mainReward; }
    bool DoesUserOwnRewards() const;
    bool ShouldProvideRewards() const { return !IsCompleted() && m_areRewardRequirementsMet; }

    bool IsActive(EventStatus status) const override;
    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;
    void OnParentEventAction(Event& event, EventActions action) override;
    void OnSiblingEffectAction(EventEffect&, EffectActions) override { CacheRequirementsMet(); }

private:
    static Routine HandOverInTurn(MenuEnums transitionMenu, Callback<void()> onAllHandedOver);
    static void HandOverCards(const std::string& id, MenuEnums transitionMenu);
    static void Settle(const std::string& id);
    void ClaimPrize();
    bool IsEarned() const;
    void CacheRequirementsMet();
    StoreEntry* FindPrize(std::string_view asker) const;

    bool m_areRewardRequirementsMet = false, m_hasOpenGoals = false;
};

}

using ZoltVrisk::Server::EventEffectCompletedEventRewards;
