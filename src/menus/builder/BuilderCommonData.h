#pragma once
#include "core/systems/MonoSingleton.h"

// Settings that all builder sites share. Lives in the global scene.
class BuilderCommonData : public MonoSingleton<BuilderCommonData> {
public:
    static const Curve& BounceAnimCurve() { return Instance()->m_bounceAnimCurve; }
    static float BounceSpeed() { return Instance()->m_bounceSpeed; }
    static float PreviewPulseSpeed() { return Instance()->m_previewPulseSpeed; }
    static float PreviewAlphaMin() { return Instance()->m_previewAlphaMin; }
    static float PreviewAlphaMax() { return Instance()->m_previewAlphaMax; }
    static float SelectedVariantScale() { return Instance()->m_selectedVariantScale; }

private:
    Curve m_bounceAnimCurve; // scale of a newly built object over time in seconds
    float m_bounceSpeed = 1;
    float m_previewPulseSpeed = 4; // radians per second
    float m_previewAlphaMin = 0.5f, m_previewAlphaMax = 0.75f;
    float m_selectedVariantScale = 1.1f;

    DESCRIBE(BuilderCommonData, MonoSingleton<BuilderCommonData>, m_bounceAnimCurve, m_bounceSpeed, m_previewPulseSpeed,
             m_previewAlphaMin, m_previewAlphaMax, m_selectedVariantScale)
};
