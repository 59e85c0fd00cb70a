#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

// Grows its rectangle from one edge of its parent while its children keep their size. With a Clipper it uncovers them.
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
