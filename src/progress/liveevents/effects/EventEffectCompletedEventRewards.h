#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "progress/liveevents/EventEffect.h"
#include "shell/stacks/MenuEnums.h"

struct StoreEntry;

namespace ZoltVrisk::Server {

// The prize for reaching all goals of a live event: a character.
class EventEffectCompletedEventRewards : public NetworkEventEffect<GameServerAPI::EventEffectCompletedEventRewards> {
public:
    // Gives the player all won prizes, one dialog after the other, then calls the callback. Before each dialog, the
    // menus move to the page `transitionMenu`, unless that is `none`.
    static void ProvideAllRewards(MenuEnums transitionMenu, Callback<void()> onAllRewardFlowsCompleted);

    const std::string& MainReward() const { return *EffectNetworkData().mainReward; }
    bool DoesUserOwnRewards() const;
    bool ShouldProvideRewards() const { return !IsCompleted() && m_areRewardRequirementsMet; }

    bool IsActive(EventStatus status) const override;
    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;
    void OnParentEventAction(Event& event, EventActions action) override;
    void OnSiblingEffectAction(EventEffect&, EffectActions) override { CacheRequirementsMet(); }

private:
    static Routine HandOverInTurn(MenuEnums transitionMenu, Callback<void()> onAllHandedOver);
    static void Settle(const std::string& id);
    void ClaimPrize();
    void CacheRequirementsMet();
    StoreEntry* FindPrize(std::string_view asker) const;

    bool m_areRewardRequirementsMet = false;
};

}

using ZoltVrisk::Server::EventEffectCompletedEventRewards;
