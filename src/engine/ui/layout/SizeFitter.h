#pragma once
#include "engine/ui/UiComponent.h"

namespace engine {

// Gives its rectangle the size that the content needs. If a LayoutGroup around it sets the size too, the group wins.
class SizeFitter : public UiComponent {
public:
    ENUMERATION(Fit, Unconstrained, MinSize, PreferredSize)

    Fit GetFit(Axis axis) const { return axis == Axis::Horizontal ? m_width : m_height; }
    void SetFit(Axis axis, Fit fit);

    // Sets the width or the height, depending on the axis. An override should change the size only once in each call,
    // because every change causes another layout update.
    virtual void FitAlong(Axis axis);

protected:
    // Returns the size that the content needs. Returns the current size if GetFit(axis) is Unconstrained.
    float WantedSize(Axis axis) const;

    void OnEnable() override;
    void OnValuesWritten() override;

private:
    Fit m_width = Fit::Unconstrained, m_height = Fit::Unconstrained;

    DESCRIBE(SizeFitter, UiComponent, m_width, m_height)
};

}
