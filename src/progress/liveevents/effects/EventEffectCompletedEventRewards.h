#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "progress/liveevents/EventEffect.h"
#include "shell/stacks/MenuEnums.h"

struct StoreEntry;

namespace ZoltVrisk::Server {

// The prize of an event, a character, which is due once all its goals are reached. Until it has been handed over the
// event does not close.
class EventEffectCompletedEventRewards : public NetworkEventEffect<GameServerAPI::EventEffectCompletedEventRewards> {
public:
    // Hands over all that are due, each when the dialog of the last has been closed, and always ends with the call.
    // Before a dialog the menus move to the page, unless that is none.
    static void ProvideAllRewards(MenuEnums transitionMenu, Callback<void()> onAllRewardFlowsCompleted);

    const std::string& MainReward() const { return *EffectNetworkData().mainReward; }
    bool DoesUserOwnRewards() const;
    bool ShouldProvideRewards() const { return !IsCompleted() && m_areRewardRequirementsMet; }

    bool IsActive(EventStatus status) const override;
    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;
    void OnParentEventAction(Event& event, EventActions action) override;
    void OnSiblingEffectAction(EventEffect&, EffectActions) override { CacheRequirementsMet(); }

private:
    using Prizes = std::vector<Ref<EventEffectCompletedEventRewards>>;

    static Routine ProvideInTurn(Prizes prizes, MenuEnums transitionMenu, Callback<void()> onAllProvided);
    void CacheRequirementsMet();
    StoreEntry* FindPrize(std::string_view asker) const;
    void ProvideRewards(MenuEnums transitionMenu);
    void Event_CloseDialog(std::string_view identifier);

    bool m_areRewardRequirementsMet = false, m_isDialogOpen = false;
};

}

using ZoltVrisk::Server::EventEffectCompletedEventRewards;
