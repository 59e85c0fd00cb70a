#pragma once
#include "core/Engine.h"

// Destroys its object on devices that don't support the feature `m_featureToGuard`.
class FeatureGuard : public Component {
protected:
    void OnStart() override;

private:
    std::string m_featureToGuard;

    DESCRIBE(FeatureGuard, Component, m_featureToGuard)
};

// Destroys its object on devices without a keyboard.
class KeyboardGuard : public Component {
protected:
    void OnCreate() override;

    DESCRIBE(KeyboardGuard, Component)
};
