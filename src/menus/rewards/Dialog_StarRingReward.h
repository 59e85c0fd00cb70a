#pragma once
#include "progress/rewards/StarRingsRewards.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Says what a single star ring was given for; of several, the newest first.
class Dialog_StarRingReward : public DialogRoot {
public:
    static constexpr std::string_view DialogID = "Star Ring Reward";

protected:
    void OnStart() override;
    void BeforeShow(const std::any&) override;

private:
    void Display(StarRingsRewards::Reason reason);
    Routine ShowWhenThereIsRoom();

    Ref<Text> m_reasonForReward; // authored

    std::vector<StarRingsRewards::Reason> m_stackedContent; // waiting; the newest last

    DESCRIBE(Dialog_StarRingReward, DialogRoot, m_reasonForReward)
};
