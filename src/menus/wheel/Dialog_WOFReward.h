#pragma once
#include "progress/store/pictures/VisualContentLoader.h"
#include "progress/wheel/WheelPrize.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Announces a prize of the wheel of fortune.
class Dialog_WOFReward : public DialogRoot {
public:
    static void Display(const WheelPrize& prize);

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override { m_visualContentLoader.Unload(); }

private:
    Ref<Text> m_rewardReason;
    Ref<Object> m_spriteObjectRoot;

    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_WOFReward, DialogRoot, m_rewardReason, m_spriteObjectRoot)
};

// Announces that the player has won the jackpot of the wheel of fortune.
class Dialog_WOFJackpot : public Dialog_WOFReward {
public:
    static void Display(const WheelPrize& prize);

    DESCRIBE(Dialog_WOFJackpot, Dialog_WOFReward)
};
