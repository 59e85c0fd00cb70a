#pragma once
#include "core/Engine.h"
#include "engine/ui/Align.h"
#include "engine/ui/layout/SizeFitter.h"

// A SizeFitter with a minimum and a maximum size.
class ConstrainedContentSizeFitter : public SizeFitter {
public:
    void FitAlong(Axis axis) override;

private:
    Vector2 m_minimumSize, m_maximumSize{largestFloat};

    DESCRIBE(ConstrainedContentSizeFitter, SizeFitter, m_minimumSize, m_maximumSize)
};
