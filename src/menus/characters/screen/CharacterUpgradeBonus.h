#pragma once
#include "progress/rewards/Reward.h"

namespace engine {
class Image;
class Text;
}

// Shows one reward of the next upgrade level on the upgrade page.
class CharacterUpgradeBonus : public Component {
public:
    void ShowBonus(Reward::Prize rewardType, int value);
    void HideBonus() { GetObject().SetActive(false); }
    Object& GetIconTransform() const;

private:
    Ref<Image> m_icon;
    Ref<Text> m_valueTextElement;

    DESCRIBE(CharacterUpgradeBonus, Component, m_icon, m_valueTextElement)
};
