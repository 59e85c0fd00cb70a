#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// Shows a number in the Text component on the same object, for example the number of held rings or star rings.
class RingCountDisplay : public Component {
public:
    ENUMERATION(DisplayType, TotalBanked, RunBanked, Held, StarRings, ReviveTokens)

    int GetRingCount() const;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Forget() { m_shown.reset(); }

    DisplayType m_displayType = DisplayType::TotalBanked;

    Ref<Text> m_ringText;
    std::optional<int> m_shown;

    DESCRIBE(RingCountDisplay, Component, m_displayType)
};
