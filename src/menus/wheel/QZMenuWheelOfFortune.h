#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// Part of the page with the wheel of fortune. Counts the paid spins, and stores their number in the preferences.
class QZMenuWheelOfFortune : public Component {
public:
    static constexpr std::string_view CurCountTag = "CurCount";

    void SetCurCount(); // adds 1 to the number of paid spins
    bool IsCanWheel() const { return true; }
    void QZShowProPage(); // opens the dialog that lists the probability of each prize

protected:
    void OnCreate() override { SetShowCurCount(); }

private:
    void SetShowCurCount();

    Ref<Text> m_wheelCountText;
    // Parent of m_wheelCountText; always hidden, because the number of spins isn't limited.
    Ref<Object> m_wheelCountTextObj;
    int m_maxCount = 30, m_curCount = 0;

    DESCRIBE(QZMenuWheelOfFortune, Component, m_wheelCountText, m_wheelCountTextObj, m_maxCount, m_curCount, IsCanWheel,
             QZShowProPage)
};
