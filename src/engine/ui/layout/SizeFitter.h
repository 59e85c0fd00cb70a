#pragma once
#include "engine/ui/UiComponent.h"

namespace engine {

// Gives its rectangle the size that its content asks for. A group around it that sets this size has the last word.
class SizeFitter : public UiComponent {
public:
    ENUMERATION(Fit, Unconstrained, MinSize, PreferredSize)

    Fit GetFit(Axis axis) const { return axis == Axis::Horizontal ? m_width : m_height; }
    void SetFit(Axis axis, Fit fit);

    // The layout's step for one axis. An override should write the size once, so that the layout comes to rest.
    virtual void FitAlong(Axis axis);

protected:
    // The present size along an axis that is unconstrained.
    float WantedSize(Axis axis) const;

    void OnEnable() override;
    void OnValuesWritten() override;

private:
    Fit m_width = Fit::Unconstrained, m_height = Fit::Unconstrained;

    DESCRIBE(SizeFitter, UiComponent, m_width, m_height)
};

}
