#pragma once
#include "core/Engine.h"

// Shows in green or red whether the clock is trusted.
class TrustedTime : public Component {
protected:
    void OnUpdate() override;

private:
    std::string m_trustedTime;
    Colour m_textColor = Colours::red;

    DESCRIBE(TrustedTime, Component, m_trustedTime, m_textColor)
};
