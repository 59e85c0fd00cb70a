#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// Counts the paid spins of a session, on the page of the wheel. Nothing limits them, so the count stays hidden.
class QZMenuWheelOfFortune : public Component {
public:
    static constexpr std::string_view CurCountTag = "CurCount";

    void SetCurCount(); // one more
    bool IsCanWheel() const { return true; }
    void QZShowProPage(); // the odds

protected:
    void OnCreate() override { SetShowCurCount(); }

private:
    void SetShowCurCount();

    // Authored
    Ref<Text> m_wheelCountText;
    Ref<Object> m_wheelCountTextObj; // holds it
    int m_maxCount = 30, m_curCount = 0;

    DESCRIBE(QZMenuWheelOfFortune, Component, m_wheelCountText, m_wheelCountTextObj, m_maxCount, m_curCount, IsCanWheel,
             QZShowProPage)
};
