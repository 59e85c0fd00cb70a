#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

// A progress bar that grows by moving one edge of its rectangle. Its children keep their size, so a Clipper on the same
// object uncovers them as the bar grows.
class ProgressBarRectMaskFill : public UiComponent {
public:
    ENUMERATION(Direction, LeftToRight, RightToLeft, TopToBottom, BottomToTop)

    float FillAmount() const { return m_normalisedFill; }
    void SetFillAmount(float share);

protected:
    void OnStart() override { SetFillAmount(m_normalisedFill); }
    void OnValuesWritten() override { SetFillAmount(m_normalisedFill); }

private:
    Direction m_fillDirection = Direction::LeftToRight;
    float m_normalisedFill = 0;

    DESCRIBE(ProgressBarRectMaskFill, UiComponent, m_fillDirection, m_normalisedFill, FillAmount, SetFillAmount)
};
