#pragma once
#include "progress/rewards/StarRingsRewards.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Tells the player why StarRingsRewards has given a star ring, for example for a new high score. Opens once for each of
// these star rings.
class Dialog_StarRingReward : public DialogRoot {
public:
    static constexpr std::string_view DialogID = "Star Ring Reward";

protected:
    void OnStart() override;
    void BeforeShow(const std::any&) override;

private:
    void Display(StarRingsRewards::Reason reason);

    Ref<Text> m_reasonForReward;

    std::vector<StarRingsRewards::Reason> m_stackedContent; // reasons that the dialog still has to show, newest last

    DESCRIBE(Dialog_StarRingReward, DialogRoot, m_reasonForReward)
};
